/*
 * Plays random games to their end and checks that they can be reproduced in two ways. One game
 * decides, and each of its actions goes as JSON to a second game, whose snapshot must match after
 * every step. Then the finished game is saved, loaded and replayed action by action into a third
 * one. Kinds of action and event names are gathered over all seeds, to prove at the end that the
 * games reached everything.
 */
#include "Engine/Core/Json.h"
#include "Engine/Core/Random.h"
#include "Rules/Data/Action/TurnActions.h"
#include "TestGame.h"
#include <gmock/gmock.h>
#include <set>

using namespace VRN2;

namespace {

// Notes the action's dynamic type and then those of its consequences at any depth, since many
// kinds occur only as a follow-on of another action.
void CollectKinds(const GameAction& action, std::set<const Engine::TypeInfo*>& kinds) {
    kinds.insert(Engine::Types::Find(typeid(action)));
    for (const auto& consequence : action.Consequences())
        CollectKinds(*consequence, kinds);
}

}

/// Every kind of action, in games that come as they come: another device that gets only the actions' texts,
/// and a replay of the saved game, must arrive at the same state, member for member.
TEST(WholeGame, OtherDevicesAndReplaysArriveAtTheSameState) {
    std::set<const Engine::TypeInfo*> kinds;
    std::set<std::string> events;
    for (int seed = 1; seed <= 40; ++seed) {
        SCOPED_TRACE(seed);
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        // Two to four players: seeds 1, 2 and 3 give 3, 4 and 2.
        const int numPlayers = 2 + seed % 3;
        TestGame decides(numPlayers), follows(numPlayers);
        decides.Do<ActionDetermineOrderOfPlay>();
        // Counts how many actions the follower has received. One step may add more than one to the
        // history, so the inner loop sends all that are new.
        std::size_t sent = 0;
        do {
            const auto& actions = decides.game.GetGameHistory().Actions();
            // A bound for games that go round in circles, which would otherwise hang the test.
            ASSERT_LT(actions.size(), 3000u) << "the game does not end";
            for (; sent < actions.size(); ++sent) {
                const std::string json = Engine::ToJson(actions[sent], Engine::ActionJson);
                ASSERT_EQ(follows.Receive(json), "") << json;
                CollectKinds(*actions[sent], kinds);
            }
            // Compared before the next step is played, so the first difference names the action
            // that caused it. The last action is covered too: PlayOn answers false only on the
            // call after it.
            ASSERT_EQ(follows.Snapshot(), decides.Snapshot()) << "after " << actions.back()->Type();
        } while (PlayOn(decides));
        EXPECT_TRUE(decides.isEnded);
        // Moves the names out of the game's own set, which isn't read again.
        events.merge(decides.events);
        EXPECT_THAT(decides.Problems(), testing::IsEmpty());

        TestGame replayed(numPlayers);
        Game saved;
        std::string failure;
        ASSERT_TRUE(Engine::FromJson(Engine::ToJson(decides.game, Engine::SavedGameJson), saved, &failure))
            << failure;
        for (const auto& action : saved.GetGameHistory().Actions()) {
            // Each saved action must also pass the check for received ones, judged against the
            // state that the replay has reached by then.
            ASSERT_EQ(FindFault(*action, replayed.game, *replayed.dataStore), "");
            replayed.Apply(action, false);
        }
        ASSERT_EQ(replayed.Snapshot(), decides.Snapshot());
    }
    // A new kind of action fails here until PlayOn, or a consequence of something it does, brings
    // it about within these seeds.
    for (const Engine::TypeInfo* kind : Engine::Types::DerivedFrom(Engine::TypeOf<GameAction>())) {
        EXPECT_TRUE(kinds.contains(kind)) << kind->Name() << " never occurred";
    }
    // The set is sorted and the match is exact, so a new event name has to be entered in its
    // alphabetical place.
    EXPECT_THAT(events,
        testing::ElementsAre("ActionCardCollect", "ActionCardInvest", "ActionCardSelected", "Crossroad",
            "EndTileReached", "FamilyTileChoice", "HouseBought", "HouseSoldAtMaxPrice", "HouseTileChoice",
            "JobChosen", "JobTileChoice", "LandedOnTile", "Retirement", "SpouseChoice"));
}
