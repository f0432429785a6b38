/*
 * Compares the searches of a GameHistory with slow reference walks over the same random trees of
 * actions, then pins down single behaviours with small hand-made histories. The walks look at the
 * history's own list, so both sides answer from the same objects and results can be compared by
 * pointer. The JSON tests work on texts that the history keeps between saves, and compare them
 * with the text of a new history that has kept nothing. Random numbers are seeded, so a failing
 * tree comes back on the next run.
 */
#include "Engine/Core/Json.h"
#include "Engine/Core/Random.h"
#include "Rules/Data/GameHistory.h"
#include "TestAction.h"
#include <algorithm>
#include <functional>
#include <gmock/gmock.h>

using namespace VRN2;

namespace {

using Actions = std::vector<GameAction*>;
using Visit = std::function<bool(GameAction&)>; ///< true ends the walk

// Goes from the newest action to the oldest, with consequences before the action that caused them,
// because they happened after it. An action 1 with consequences 2 and 3 is visited as 3, 2, 1. A
// true from the visitor passes up through every level of the recursion, so it ends the whole walk
// and not just the inner list.
bool WalkBackward(const std::vector<std::shared_ptr<GameAction>>& actions, const Visit& visit) {
    for (auto action = actions.rbegin(); action != actions.rend(); ++action) {
        if (WalkBackward((*action)->Consequences(), visit) || visit(**action)) return true;
    }
    return false;
}

/// The searches as plain walks through everything: slow, and plain to see that they are right.
struct Walks {
    // Held by reference, so walks made before the first registration still see what is added
    // later. The list has to outlive them.
    const std::vector<std::shared_ptr<GameAction>>& actions;

    GameAction* FindLastOf(const std::vector<std::string>& types) const {
        GameAction* found = nullptr;
        WalkBackward(actions, [&](GameAction& action) {
            if (std::find(types.begin(), types.end(), action.Type()) == types.end()) return false;
            found = &action;
            return true;
        });
        return found;
    }

    // An action nested in another counts as later than its parent: with 2 as a consequence of 1,
    // the search from 2 can find 1, but the search from 1 does not find 2. An id that does not
    // occur gives null, since nothing is ever passed.
    GameAction* FindLastBefore(int id, const std::string& type) const {
        GameAction* found = nullptr;
        bool passed = false;
        WalkBackward(actions, [&](GameAction& action) {
            // Tested before passed is updated, so the action with the given id is not its own
            // answer.
            if (passed && action.Type() == type) found = &action;
            passed = passed || action.ActionId() == id;
            return found != nullptr;
        });
        return found;
    }

    // The result runs from newest to oldest. The action that ends the walk may be anyone's and is
    // itself included if it matches, so with type equal to since there is at most one hit, and
    // none if the newest such action belongs to the other player.
    Actions ForPlayer(const std::string& player, const std::string& type, const std::string& since) const {
        Actions found;
        WalkBackward(actions, [&](GameAction& action) {
            if (action.PlayerId() == player && action.Type() == type) found.push_back(&action);
            return action.Type() == since;
        });
        return found;
    }

    // Includes the action of the given type and lists it first. If the type does not occur, the
    // result is the whole history, oldest first.
    Actions Since(const std::string& type) const {
        Actions found;
        WalkBackward(actions, [&](GameAction& action) {
            found.push_back(&action);
            return action.Type() == type;
        });
        std::reverse(found.begin(), found.end());
        return found;
    }

    // Gives the actions from the one with this id up to, but without, the first later action of an
    // until type. Walking backwards, each until action throws away itself and all that came after
    // it, so the one nearest to the id decides.
    Actions Since(int id, const std::vector<std::string>& until) const {
        Actions found;
        WalkBackward(actions, [&](GameAction& action) {
            found.push_back(&action);
            // Comes before the check of the until types, so the action with the id stays in the
            // result even if its own type is one of them.
            if (action.ActionId() == id) return true;
            if (std::find(until.begin(), until.end(), action.Type()) != until.end()) found.clear();
            return false;
        });
        std::reverse(found.begin(), found.end());
        return found;
    }

    // Goes forwards, unlike the other searches, and puts a parent before its consequences.
    Actions AllOfType(const std::string& type, int untilId) const {
        Actions found;
        const std::function<void(const std::vector<std::shared_ptr<GameAction>>&)> walk =
            [&](const auto& list) {
                for (const auto& action : list) {
                    // Leaves out this action together with all its consequences, but goes on with
                    // the actions after it; it does not end the search.
                    if (action->ActionId() == untilId) continue;
                    if (action->Type() == type) found.push_back(action.get());
                    walk(action->Consequences());
                }
            };
        walk(actions);
        return found;
    }
};

// The id is taken before the consequences are made, so a parent has a lower id than anything below
// it. The index into five types relies on the upper bound of Range being exclusive.
std::shared_ptr<TestAction> RandomTree(int& nextId, int depth = 0) {
    const char* const types[] = {"ST", "ET", "SPS", "MV", "PCS"};
    auto action = std::make_shared<TestAction>(
        types[Engine::Random::Range(0, 5)], Engine::Random::Range(0, 2) ? "p1" : "p2", nextId++);
    // Up to two consequences on each of three levels, so a tree has at most 1 + 2 + 4 + 8 = 15
    // actions.
    const int count = depth < 3 ? Engine::Random::Range(0, 3) : 0;
    for (int i = 0; i < count; ++i)
        action->Follow(RandomTree(nextId, depth + 1));
    return action;
}

}

TEST(GameHistory, SearchesAnswerAsPlainWalksDo) {
    Engine::Random::Seed(7);
    for (int game = 0; game < 30; ++game) {
        GameHistory history;
        const Walks walks{history.Actions()};
        int nextId = 1;
        for (int turn = 0; turn < 12; ++turn) {
            const auto newest = RandomTree(nextId);
            history.RegisterAction(newest);
            EXPECT_EQ(history.FindAction("MV", "ST"), walks.FindLastOf({"MV", "ST"}));
            EXPECT_EQ(history.FindAction("XX"), nullptr);
            // Comes after searches have already been answered, so whatever the history remembered
            // about the newest action must not hide these new consequences.
            newest->Follow(RandomTree(nextId)); // the newest action grows while it is applied

            int top = 0;
            EXPECT_EQ(
                history.FindLastActionOf("ET", top, {"SPS", "PCS"}), walks.FindLastOf({"ET", "SPS", "PCS"}));
            EXPECT_EQ(history.FindLastActionOf("ET", {}), walks.FindLastOf({"ET"}));
            EXPECT_EQ(history.SearchActionsForPlayer("p1", "MV", "ST"), walks.ForPlayer("p1", "MV", "ST"));
            EXPECT_EQ(history.SearchActionsForPlayer("p2", "ST", "ST"), walks.ForPlayer("p2", "ST", "ST"));
            EXPECT_EQ(history.GetActionsSince("ST"), walks.Since("ST"));
            EXPECT_EQ(history.GetActionsSince("XX"), walks.Since("XX"));
            // Covers the oldest id, two in between, the highest one given out and one not yet
            // used. Two trees exist by now, so nextId is at least 3 and nextId / 3 does not fall
            // to 0.
            for (const int id : {1, nextId / 3, nextId / 2, nextId - 1, nextId}) {
                EXPECT_EQ(history.FindLastActionBeforeAction(id, "SPS"), walks.FindLastBefore(id, "SPS"));
                EXPECT_EQ(history.GetActionsSince(id, {"PCS", "ET"}), walks.Since(id, {"PCS", "ET"}));
                EXPECT_EQ(history.FindAllActionsOfType("SPS", id), walks.AllOfType("SPS", id));
                GameAction* const found = history.FindAction(id);
                ASSERT_EQ(found != nullptr, id < nextId);
                if (found) EXPECT_EQ(found->ActionId(), id);
            }
        }
    }
}

TEST(GameHistory, FindsItsWayWhileTheNewestActionHasNoIdYet) {
    GameHistory history;
    history.RegisterAction(std::make_shared<TestAction>("STW", "p1", 5));
    history.RegisterAction(std::make_shared<TestAction>("SRB", "p1", 0));
    // The newest action is still findable under id 0 as a starting point, and the search goes on
    // to the one before it.
    ASSERT_NE(history.FindLastActionBeforeAction(0, "STW"), nullptr);
    EXPECT_EQ(history.FindLastActionBeforeAction(0, "STW")->ActionId(), 5);
    EXPECT_EQ(history.FindLastActionBeforeAction(5, "STW"), nullptr);
}

TEST(GameHistory, TellsWhichTopLevelActionAHitBelongsTo) {
    GameHistory history;
    auto first = std::make_shared<TestAction>("ST", "p1", 1);
    first->Follow(std::make_shared<TestAction>("SPS", "p1", 2));
    history.RegisterAction(first);
    history.RegisterAction(std::make_shared<TestAction>("MV", "p1", 3));
    // Receives the index in the top-level list, even when the hit is nested: action 2 sits inside
    // the first action and gives 0. Without a hit it is set to -1 and does not keep its earlier
    // value.
    int top = 0;
    EXPECT_EQ(history.FindLastActionOf({}, top, {"SPS"})->ActionId(), 2);
    EXPECT_EQ(top, 0);
    history.FindLastActionOf({}, top, {"MV"});
    EXPECT_EQ(top, 1);
    EXPECT_EQ(history.FindLastActionOf({}, top, {"EG"}), nullptr);
    EXPECT_EQ(top, -1);
}

// NONE lets the walk go on and NOT_FOUND ends it with null, so action 1 is not shown to the filter
// after 2 has answered.
TEST(GameHistory, AFilterEndsTheWalk) {
    struct Filter : GameHistory::IActionFilter {
        std::vector<int> seen;
        GameHistory::EActionFilterReturnCode Check(GameAction& action) override {
            seen.push_back(action.ActionId());
            return action.ActionId() == 2 ? GameHistory::EActionFilterReturnCode::NOT_FOUND
                                          : GameHistory::EActionFilterReturnCode::NONE;
        }
    } filter;
    GameHistory history;
    for (int id = 1; id <= 4; ++id)
        history.RegisterAction(std::make_shared<TestAction>("MV", "p1", id));
    EXPECT_EQ(history.FindAction(filter), nullptr);
    EXPECT_THAT(filter.seen, testing::ElementsAre(4, 3, 2));
}

TEST(GameHistory, NeverGivesAnIdTwice) {
    Engine::Random::Seed(3);
    GameHistory drawn;
    const int first = drawn.GenerateUniqueId();
    EXPECT_NE(first, 0);
    drawn.RegisterAction(std::make_shared<TestAction>("MV", "p1", first));
    // The same seed makes the first draw repeat the id that is now taken, which forces the
    // generator to notice the clash and choose another.
    Engine::Random::Seed(3);
    EXPECT_NE(drawn.GenerateUniqueId(), first);
}

class GameHistoryJson : public testing::Test {
protected:
    GameHistoryJson() { Engine::Types::Register<GameAction, TestAction>(); }

    /// The text as it comes out when nothing was kept from earlier saves.
    static std::string FreshText(const GameHistory& history) {
        // The new history shares the action objects with the old one; just the texts have to be
        // made again.
        GameHistory copy;
        for (const auto& action : history.Actions())
            copy.RegisterAction(action);
        return Engine::ToJson(copy, Engine::SavedGameJson);
    }
};

TEST_F(GameHistoryJson, KeptTextsStayTrue) {
    GameHistory history;
    EXPECT_EQ(Engine::ToJson(history, Engine::SavedGameJson),
        R"({"$type":"VRN2.Data.GameHistory, Varnley2","m_Actions":[]})");
    std::vector<std::shared_ptr<TestAction>> actions;
    for (int id = 1; id <= 5; ++id) {
        actions.push_back(std::make_shared<TestAction>("MV", "p1", 10 * id));
        actions.back()->Follow(std::make_shared<TestAction>("SPS", "p1", 10 * id + 1));
        history.RegisterAction(actions.back());
        // Writing after every registration gives the history a text to keep for the earlier
        // actions, which the next round then reuses.
        EXPECT_EQ(Engine::ToJson(history, Engine::SavedGameJson), FreshText(history));
    }
    actions[2]->m_Value = 7;
    // The value was changed directly on the object, so the history learns of it through this call.
    history.ActionChanged(*actions[2]);
    EXPECT_EQ(Engine::ToJson(history, Engine::SavedGameJson), FreshText(history));
    // Action 11 lies inside action 10, so a change to it has to renew the text of the top-level
    // action around it.
    auto& nested = static_cast<TestAction&>(*actions[0]->Consequences()[0]);
    nested.m_Value = 8;
    history.ActionChanged(nested);
    EXPECT_EQ(Engine::ToJson(history, Engine::SavedGameJson), FreshText(history));
}

TEST_F(GameHistoryJson, AnActionThatFailedLeavesNoTrace) {
    GameHistory history;
    history.RegisterAction(std::make_shared<TestAction>("ST", "p1", 1));
    const std::string before = history.SavedText();
    const auto failed = std::make_shared<TestAction>("PJ", "p1", 2);
    history.RegisterAction(failed);
    // Called for its effect: the failed action has now been written once, and unregistering must
    // take that text away as well.
    history.SavedText();
    history.UnregisterAction(*failed);
    EXPECT_EQ(history.FindAction(2), nullptr);
    EXPECT_EQ(history.SavedText(), before);
    history.RegisterAction(std::make_shared<TestAction>("MV", "p1", 3));
    EXPECT_EQ(history.FindAction("MV")->ActionId(), 3);
}

TEST_F(GameHistoryJson, ReadsBackWhatItWrites) {
    GameHistory history;
    auto action = std::make_shared<TestAction>("MV", "p1", 1);
    // Follow returns the action it was called on, so the 9 goes to action 1 and not to the new
    // consequence.
    action->Follow(std::make_shared<TestAction>("SPS", "p2", 2)).m_Value = 9;
    history.RegisterAction(action);
    for (const Engine::JsonProfile& profile : {Engine::SavedGameJson, Engine::ActionJson}) {
        GameHistory read;
        std::string failure;
        ASSERT_TRUE(Engine::FromJson(Engine::ToJson(history, profile), read, &failure)) << failure;
        // Both sides are written with the saved-game profile, whichever profile carried the data
        // across.
        EXPECT_EQ(FreshText(read), FreshText(history));
        EXPECT_EQ(read.FindAction(2)->PlayerId(), "p2");
    }
}

// A null makes the whole reading fail, both in the top-level list and deep within an action's
// consequences.
TEST_F(GameHistoryJson, RefusesMissingActions) {
    GameHistory read;
    EXPECT_FALSE(Engine::FromJson(R"({"m_Actions":[null]})", read));
    EXPECT_FALSE(Engine::FromJson(
        R"({"m_Actions":[{"$type":"VRN2.TestAction, Varnley2","m_Consequences":[null]}]})", read));
}
