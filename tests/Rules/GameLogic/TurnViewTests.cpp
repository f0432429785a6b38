/*
 * Plays games through ITurnView, as a person at a screen would. The states of a turn switch inputs
 * on by handing callbacks to Screen and switch them off again; Touch answers one of those that are
 * on. The tests compare this with the engine's list of people who have to act, so that an input
 * left on or missing shows at once. They also swap a person for a computer in the middle of a
 * game, and look at what the screen shows of a computer's picks.
 */
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Games.h"
#include "LogCapture.h"
#include "Rules/Data/Action/TurnActions.h"
#include "TVK/Debugging/M.h"
#include "TemporaryData.h"
#include <gmock/gmock.h>
#include <map>
#include <set>

using namespace VRN2;

namespace {

/// Everything that a person can touch, and a restless one who does.
class Screen : public ITurnView {
public:
    void ActivateInputContainer() override { hasInput = true; }
    void ActivateSpinner() override {
        m_IsSpinnerOn = true;
        // The result is cleared on switching on and on switching off, so that a turn can't read
        // the spin of the one before.
        m_Result.reset();
    }
    void DeactivateSpinner() override {
        m_IsSpinnerOn = false;
        m_Result.reset();
    }
    float SimulateSpin() override {
        // The upper bound is left out, as it is for the index in Touch, so a spin gives 1 to 10.
        m_Result = Engine::Random::Range(1, 11);
        return 2000;
    }
    std::optional<int> GetSpinResult() const override { return m_Result; }
    void STATE_ENTER_EnableChoiceInput(OnSelected onSelected) override {
        m_OnSelected = std::move(onSelected);
    }
    void STATE_EXIT_DisableChoiceInput() override { m_OnSelected = nullptr; }
    void SimulateSelect(int index) override { simulated.insert(index); }
    void STATE_ENTER_EnableCollectInput(OnClick onCollected) override {
        m_OnCollected = std::move(onCollected);
    }
    void STATE_EXIT_DisableCollectInput() override { m_OnCollected = nullptr; }
    void EnableMapButton(EMapButton button, OnClick onClick) override {
        m_Buttons[button] = std::move(onClick);
    }
    void DisableMapButton(EMapButton button) override { m_Buttons.erase(button); }

    // A callback that is set counts as an input that is on, which is why the exits above reset
    // theirs to null.
    bool IsAnythingOn() const { return m_IsSpinnerOn || m_OnSelected || m_OnCollected || !m_Buttons.empty(); }

    // Map buttons are pressed in about one of four touches; otherwise the choice, the collecting
    // or the spinner is answered. If a map button is the sole input, a touch may do nothing and a
    // later frame tries again.
    void Touch() {
        if (!m_Buttons.empty() && Engine::Random::Range(0, 4) == 0) {
            const auto button =
                std::next(m_Buttons.begin(), Engine::Random::Range(0, static_cast<int>(m_Buttons.size())));
            // Called through a copy, here and below: the call may lead the state to switch this
            // input off, which would destroy the stored function while it runs.
            const OnClick onClick = button->second;
            onClick();
        } else if (const OnSelected onSelected = m_OnSelected) {
            onSelected(Engine::Random::Range(-1, 6)); // some of these are not there
        } else if (const OnClick onCollected = m_OnCollected) {
            onCollected();
        } else if (m_IsSpinnerOn) {
            SimulateSpin();
        }
    }

    bool hasInput = false;
    std::set<int> simulated;

private:
    bool m_IsSpinnerOn = false;
    std::optional<int> m_Result;
    OnSelected m_OnSelected;
    OnClick m_OnCollected;
    std::map<EMapButton, OnClick> m_Buttons;
};

class TurnViews : public testing::Test {
protected:
    // These settings belong to the whole process. A frame time of 3 makes waits pass in few
    // frames, and the destructor sets it back to 0.
    TurnViews() {
        TVK::M::Init();
        TVK::M::SetOnlyProblems(true);
        TVK::PersistentStorage::Init(std::make_unique<Keeper>());
        TVK::SaveSystem::Init(std::make_unique<MemorySaves>());
        Engine::Time::SetFixedFrameTime(3);
    }
    ~TurnViews() override {
        Engine::Time::SetFixedFrameTime(0);
        TVK::SaveSystem::Init(nullptr);
        TVK::M::SetOnlyProblems(false);
    }

    // Keeps whole numbers in memory, since the accomplishments that a test reads back are stored
    // as such. Other kinds read as the default handed in. The map compares with std::less<>, so it
    // can be searched by string_view without making a string.
    struct Keeper : TVK::PersistentStorage {
        void Open() override {}
        float ReadFloat(std::string_view, float value) const override { return value; }
        void WriteFloat(std::string_view, float) override {}
        std::int32_t ReadInt(std::string_view key, std::int32_t value) const override {
            const auto found = numbers.find(key);
            return found != numbers.end() ? found->second : value;
        }
        void WriteInt(std::string_view key, std::int32_t value) override {
            numbers[std::string(key)] = value;
        }
        std::string ReadString(std::string_view, std::string_view value) const override {
            return std::string(value);
        }
        void WriteString(std::string_view, std::string_view) override {}
        bool Contains(std::string_view key) const override { return numbers.contains(key); }
        void RemoveAll() override {}
        void Remove(std::string_view) override {}
        void Flush() override {}
        std::map<std::string, std::int32_t, std::less<>> numbers;
    };

    TemporaryData data;
    LogCapture log;
};

}

/// People and computers in one game: every state can be answered by hand, and none leaves its input on.
TEST_F(TurnViews, LetPeoplePlayWholeGames) {
    std::set<std::string> answered;
    for (int seed = 0; seed < 60; ++seed) {
        SCOPED_TRACE(seed);
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        // Declared before the game, which holds a pointer to it and must be gone first.
        Screen screen;
        // Seed 5 gives four players with two people among them, seed 3 two people and no computer.
        // The six combinations come round ten times in 60 seeds.
        RunningGame running(
            CreateGame(MakeSetup(2 + seed % 3, 1 + seed % 2)), GetTestWorld(), {.view = &screen});
        const Game& game = running.GetGame();
        running.Start();
        EXPECT_TRUE(screen.hasInput);
        for (int frame = 0; !game.HasGameFinished(); ++frame) {
            ASSERT_LT(frame, 5000) << "the game does not end; last came "
                                   << game.GetGameHistory().Actions().back()->ToString();
            Engine::Time::Advance();
            running.Update();
            const std::vector<int> people = running.GetEngine().GetActiveHumanPlayers();
            // Checks both directions: an input that is on while nobody has to act was left behind,
            // and a person without one would be stuck.
            ASSERT_EQ(screen.IsAnythingOn(), !people.empty());
            if (people.empty()) continue;
            // Noted before the touch, which may already move the player on to another state.
            answered.insert(game.GetGamePlayerFromIdx(people.front())->LogicState());
            screen.Touch();
            ASSERT_EQ(FindBrokenRule(game, GetTestWorld()), "");
        }
    }
    EXPECT_FALSE(log.Contains("ends, because")) << "there was always something to do";
    EXPECT_EQ(answered.size(), 27u) << "all states but those in which nobody acts";
    EXPECT_GT(TVK::PersistentStorage::GetInt("accomplishment_CL_TravelSpaces"), 0);
}

/// Somebody leaves and comes back: the computer goes on where the person was, and the other way round.
TEST_F(TurnViews, LetTheComputerTakeOver) {
    Screen screen;
    GameSetupParams setup = MakeSetup(2, 1);
    setup.PROTOTYPE_IsSimulation = true;
    RunningGame running(CreateGame(setup), GetTestWorld(), {.view = &screen});
    GameContext& gc = running.GetContext();
    GameLogic& engine = running.GetEngine();
    running.Start();
    while (engine.GetActiveHumanPlayers().empty())
        running.Update();
    EXPECT_TRUE(screen.IsAnythingOn());

    // The change has to switch off the person's input at once, without waiting for an Update; the
    // next Update then has to bring an action from the computer.
    engine.SetPlayerLogic(gc, 0, std::make_shared<AIPlayerLogic>(nullptr, true));
    EXPECT_FALSE(screen.IsAnythingOn());
    EXPECT_FALSE(engine.IsPlayerHumanLogicType(0));
    EXPECT_TRUE(engine.IsPlayerHumanVisualType(0)) << "the others are to see no difference";
    const std::size_t before = running.GetGame().GetGameHistory().Actions().size();
    running.Update();
    EXPECT_GT(running.GetGame().GetGameHistory().Actions().size(), before);

    engine.SetPlayerLogic(gc, "player_0", EPlayerType::HUMAN);
    EXPECT_TRUE(engine.IsPlayerHumanLogicType(0));
    // The computer may be in the middle of a step, or it may be the other player's turn, so it can
    // take some frames until the person is asked again.
    for (int frame = 0; frame < 200 && engine.GetActiveHumanPlayers().empty(); ++frame)
        running.Update();
    EXPECT_TRUE(screen.IsAnythingOn());
}

TEST_F(TurnViews, ShowWhatAComputerPlayerPicks) {
    Screen screen;
    // The ten games share one screen, so the picks add up in one sorted set; its first and last
    // entries are the lowest and highest index shown.
    for (int i = 0; i < 10; ++i) {
        RunningGame running(CreateGame(MakeSetup(3)), GetTestWorld(), {.view = &screen});
        PlayToEnd(running);
    }
    EXPECT_EQ(*screen.simulated.begin(), 0);
    EXPECT_EQ(*screen.simulated.rbegin(), 5) << "there are six envelopes";
}
