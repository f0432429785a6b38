/*
 * Checks how an action applies its tree of consequences, how it is written as JSON, and how gained
 * points turn into accomplishment levels. NotingAction adds its name to a static list when it is
 * applied, which makes the order visible. ShownProgress sums up progress in a map and asks for
 * feedback, so levels are noted with it that its base class leaves out.
 */
#include "Engine/Core/Json.h"
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Import/Accomplishment.h"
#include "TestGame.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Notes when it is applied.
class NotingAction : public GameAction {
public:
    explicit NotingAction(std::string name) : GameAction(std::move(name), "p0") {}
    static void Describe(Engine::TypeBuilder<NotingAction>& type) { type.Base<GameAction>(); }

    // Returns the new child and not this action, so chained calls go deeper while separate calls
    // add siblings.
    std::shared_ptr<NotingAction> Follow(std::string name) {
        auto action = std::make_shared<NotingAction>(std::move(name));
        AddConsequence(action);
        return action;
    }
    void Do(GameContext& gc, bool triggerConsequences) override {
        // Noted before the base class applies the consequences, which puts a parent ahead of its
        // children. A call that throws in the base class is noted too.
        applied.push_back(tid);
        GameAction::Do(gc, triggerConsequences);
    }

    // Shared by all instances and kept between tests, so a test has to clear it first.
    static inline std::vector<std::string> applied;
};

/// Keeps progress and shows levels, as for the device's own player.
class ShownProgress : public DontRegisterAccomplishmentProgress {
public:
    void RegisterProgress(GamePlayer*, EAccomplishmentType type, int progress, std::string_view) override {
        // An entry appears even for a progress of 0, so a missing key proves that nothing was
        // registered for that type.
        values[type] += progress;
    }
    int GetProgress(GamePlayer*, EAccomplishmentType type, std::string_view) const override {
        return values.contains(type) ? values.at(type) : 0;
    }
    bool PlayFeedback() const override { return true; }

    std::map<EAccomplishmentType, int> values;
};

}

TEST(GameAction, AppliesItsTreeDepthFirst) {
    TestGame test(2);
    Engine::TypeOf<NotingAction>();
    NotingAction::applied.clear();
    auto parent = std::make_shared<NotingAction>("parent");
    parent->Follow("first")->Follow("first's own");
    parent->Follow("second");
    test.Apply(parent, true);
    EXPECT_THAT(NotingAction::applied, ElementsAre("parent", "first", "first's own", "second"));
    // Only the root enters the history; the other three hang below it.
    EXPECT_EQ(test.game.GetGameHistory().Actions().size(), 1u);

    EXPECT_THROW(parent->Do(test.gc, true), std::logic_error) << "it has its id already";
    // Once applied, the tree is closed: the late child is dropped with a log entry and the two
    // direct children remain.
    parent->AddConsequence(std::make_shared<NotingAction>("late"));
    EXPECT_EQ(parent->Consequences().size(), 2u);
    EXPECT_TRUE(test.log.Contains("Attempting to add consequence when triggerConsequences == false"));
}

TEST(GameAction, IsWrittenWithItsClassAndItsTree) {
    TestGame test(2);
    const auto& state = test.Do<ActionSetPlayerState>("p1", EState::SpinToMoveState);
    const std::string json =
        Engine::ToJson(test.game.GetGameHistory().Actions().back(), Engine::SavedGameJson);
    // The class name, the keys, their order and the number of the state belong to the saved
    // format, so renaming or moving a field breaks this text. Only the action id is read from the
    // action.
    EXPECT_EQ(json,
        "{\"$type\":\"VRN2.Data.Action.ActionSetPlayerState, Varnley2\",\"m_State\":0,\"tid\":\"SPS\","
        "\"pid\":\"p1\",\"aid\":" +
            std::to_string(state.ActionId()) + ",\"m_Consequences\":[]}");
}

TEST(GameAction, LevelsAreNotedWhereTheyAreShown) {
    TestGame test(2);
    ActionGainAttribute gain("p0", {2, 0, 1}, ActionGainAttribute::EReason::JobSpace, {});
    DontRegisterAccomplishmentProgress hidden;
    gain.RegisterAccomplishmentProgress(test.gc, hidden);
    EXPECT_THAT(gain.GainedAccomplishments(), IsEmpty());

    ShownProgress shown; // the first level takes 2
    gain.RegisterAccomplishmentProgress(test.gc, shown);
    // The 0 in the middle registers nothing. Happiness reaches the 2 of the first level and wealth
    // with its 1 does not, so a single level is noted.
    EXPECT_EQ(shown.values,
        (std::map<EAccomplishmentType, int>{
            {EAccomplishmentType::CollectHappiness, 2}, {EAccomplishmentType::CollectWealth, 1}}));
    ASSERT_EQ(gain.GainedAccomplishments().size(), 1u);
    EXPECT_EQ(gain.GainedAccomplishments()[0].accomplishment->AccomplishmentType,
        EAccomplishmentType::CollectHappiness);
    EXPECT_EQ(gain.GainedAccomplishments()[0].value, 2);
}
