#pragma once
#include "LogCapture.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/GameLogic.h"
#include "Rules/GameLogic/PlayerLogic.h"
#include <set>
#include <stdexcept>

namespace VRN2 {

/// A game in the test world, with the least that actions need around them.
class TestGame : GameLogic, IPhotonController, IAppController {
public:
    explicit TestGame(int numPlayers);
    TestGame(const TestGame&) = delete;

    LogCapture log;
    Game game;
    std::unique_ptr<VRNDataStore> dataStore;
    GameContext gc{game, *dataStore, *this, *this, *this};

    GamePlayer& Player(int index) { return game.Players()[static_cast<std::size_t>(index)]; }

    /// Decides an action here.
    template <class T, class... Arguments>
    T& Do(Arguments&&... arguments) {
        auto action = std::make_shared<T>(std::forward<Arguments>(arguments)...);
        Apply(action, true);
        return *action;
    }
    /// Applies an action that another device decided; answers what is wrong with it.
    std::string Receive(const std::string& json);
    void Apply(const std::shared_ptr<GameAction>& action, bool triggerConsequences);

    /// Everything that a replay and other devices must agree on.
    std::string Snapshot() const;

    /// Warnings and errors that the rules logged.
    std::vector<std::string> Problems() const;

    bool isEnded = false;
    std::vector<EAccomplishmentType> progress; ///< what was registered, in order
    std::set<std::string> events;              ///< names of what the actions want counted

private:
    struct Logic : PlayerLogic, DontRegisterAccomplishmentProgress {
        explicit Logic(TestGame& owner) : owner(owner) {}
        IRegisterAccomplishmentProgress& RegisterAccomplishmentProgressHandler() override { return *this; }
        void RegisterProgress(GamePlayer*, EAccomplishmentType type, int, std::string_view) override {
            owner.progress.push_back(type);
        }
        TestGame& owner;
    };

    void Register(GameAction& action);

    EActionErrorCode GameActionReceived(
        GameContext&, std::shared_ptr<GameAction> action, bool replicate) override;
    EActionErrorCode ExecuteConsequence(
        GameContext& gc, GameAction& consequence, bool triggerConsequences) override;
    void EndGame(GameContext&) override { isEnded = true; }
    PlayerLogic* GetPlayerLogicForId(GameContext&, std::string_view) override { return &m_Logic; }

    Logic m_Logic{*this};
};

/// Codes of the follow-on actions, as "SPS ET".
std::string Codes(const GameAction& action);

/// Does what a player in this state may do, drawn at random. False once the game has ended.
bool PlayOn(TestGame& game);

}
