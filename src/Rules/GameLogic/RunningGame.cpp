/*
 * Turns a filled-in set-up into a game state and then runs that state on this device. CreateGame
 * copies the set-up into a Game; the RunningGame constructor takes the Game over, decides for each
 * player who acts for them here, and hands the resulting logics to the turn engine. Start then
 * either begins play or replays an existing history, and Update advances whichever logic the
 * context currently names. The context holds on to the game and the engine inside the same object,
 * so the order of the members matters.
 */
#include "Rules/GameLogic/RunningGame.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "TVK/Debugging/M.h"
#include "TVK/PersistentStorage/PersistentStorage.h"
#include <stdexcept>

namespace VRN2 {

using TVK::M;

namespace {

constexpr const char* C = "GameContextController";

// The two enums are matched by the names of their values, not by number; a name without a
// counterpart becomes NONE.
GamePlayer::EType DeducePlayerType(EPlayerType type) {
    const auto sameName = Engine::EnumFromName<GamePlayer::EType>(Engine::EnumName(type));
    return sameName.value_or(GamePlayer::EType::NONE);
}

// One static object stands in for the room in all games that were given none, so the context can
// hold a reference.
IPhotonController& NoRoom() {
    static IPhotonController room;
    return room;
}

IAppController& NoApp() {
    static IAppController app;
    return app;
}

}

Game CreateGame(const GameSetupParams& setup) {
    Game game;
    game.SetGameType(setup.GameType);
    game.SetGameFlavour(setup.GameFlavour);
    std::vector<std::int32_t> order;
    for (const GameSetupParams::PlayerParams& player : setup.RetrieveUsedPlayers()) {
        // Taken before the player is appended, so it is the index this player is about to get: 0
        // for the first, 1 for the second.
        order.push_back(game.NumPlayers());
        game.Players().emplace_back(player.PlayerId, player.PlayerName, DeducePlayerType(player.Type),
            player.Colour, player.VehicleId, player.PlayerAvatarProvider, player.OutfitId, player.PegBody,
            player.PlayerPlatform, player.Alias);
    }
    game.SetPlayOrder(std::move(order));
    game.SetCurrentPlayerOrderIndex(0);
    game.SetWorldCode(setup.WorldCode);
    game.StartTimeUTC = Engine::Time::UtcNow();
    game.PROTOTYPE_AllowNegativeScores = setup.PROTOTYPE_AllowNegativeScores;
    game.PROTOTYPE_FullyRandomAI = setup.PROTOTYPE_FullyRandomAI;
    game.PROTOTYPE_AlwaysDisplayFinalScore = setup.PROTOTYPE_AlwaysDisplayFinalScore;
    game.PROTOTYPE_IsSimulation = setup.PROTOTYPE_IsSimulation;
    // The menus show the progress made in the world of the latest game.
    if (TVK::PersistentStorage::Handler())
        TVK::PersistentStorage::SetString("accomplishment_world", setup.WorldCode);
    return game;
}

// A local game maps the stored type directly. In a multiplayer game the answer depends on the
// device: a player of type AI is AI on the master client and REMOTE on the others, so that just
// one device decides for it.
EPlayerType DeducePlayerLogicType(const Game& game, int playerIndex, const IPhotonController& photon) {
    const GamePlayer& player = game.Players().at(static_cast<std::size_t>(playerIndex));
    const auto type =
        Engine::EnumFromName<GamePlayer::EType>(player.PlayerType()).value_or(GamePlayer::EType::NONE);
    if (game.GameType() == "LOCAL") {
        return type == GamePlayer::EType::HUMAN ? EPlayerType::HUMAN
            : type == GamePlayer::EType::AI     ? EPlayerType::AI
                                                : EPlayerType::NONE;
    }
    if (game.GameType() != "MULTIPLAYER") return EPlayerType::NONE;

    const std::string localId = photon.UserId();
    // An empty id would be found inside every player id below, and every person would then count
    // as sitting at this device.
    if (Engine::Text::Trim(localId).empty()) throw std::runtime_error("Photon.LocalPlayerId not set");
    M::LogF(C, "Deducing LogicType: {0} ({1}) -- LocalPlayer: {2}", player.PlayerId(), player.PlayerType(),
        localId);
    const bool isHere = player.PlayerId().find(localId) != std::string::npos;
    const EPlayerType bot = photon.IsMasterClient() ? EPlayerType::AI : EPlayerType::REMOTE;
    switch (type) {
    case GamePlayer::EType::HUMAN:
        return isHere ? EPlayerType::HUMAN : EPlayerType::REMOTE;
    case GamePlayer::EType::AI:
        return bot;
    case GamePlayer::EType::REMOTE:
        // A REMOTE player may still be the one at this device, or a bot, which the master client
        // plays.
        return isHere                               ? EPlayerType::HUMAN
            : photon.IsPlayerBot(player.PlayerId()) ? bot
                                                    : EPlayerType::REMOTE;
    default:
        return EPlayerType::NONE;
    }
}

RunningGame::RunningGame(Game game, const VRNDataStore& dataStore, const Surroundings& around)
    : m_Game(std::move(game)),
      m_Context(m_Game, dataStore, m_GameLogic, around.photon ? *around.photon : NoRoom(),
          around.app ? *around.app : NoApp(), around.view, around.feedback) {
    GameLogic::PlayerLogics logics;
    bool hasHuman = false;
    for (int i = 0; i < m_Game.NumPlayers(); ++i) {
        const EPlayerType type = DeducePlayerLogicType(m_Game, i, m_Context.GetPhoton());
        M::LogF(C, "Set PlayerLogic for {0} to {1}", m_Game.Players()[static_cast<std::size_t>(i)].PlayerId(),
            Engine::EnumName(type));
        // In a simulation a player of type NONE also gets a computer logic.
        if (m_Game.PROTOTYPE_IsSimulation && type != EPlayerType::HUMAN && type != EPlayerType::REMOTE) {
            logics.push_back(std::make_shared<AIPlayerLogic>(
                std::make_unique<RegisterAccomplishmentProgressInSimulationStats>()));
        } else {
            // With two people on one device, the first gets true and the second false, because
            // hasHuman is updated after this test.
            const bool keepsProgress =
                type == EPlayerType::HUMAN && !hasHuman && !m_Game.PROTOTYPE_IsSimulation;
            logics.push_back(GameLogic::MakePlayerLogic(type, keepsProgress));
        }
        hasHuman |= type == EPlayerType::HUMAN;
        logics.back()->Init(i);
    }
    m_GameLogic.SetPlayerLogic(m_Context, std::move(logics));
}

void RunningGame::Start() {
    if (m_Game.GetGameHistory().Actions().empty()) return m_GameLogic.StartGame(m_Context);
    m_Replay = std::make_unique<ReplayGameLogic>(m_GameLogic);
    m_Replay->StartGame(m_Context);
}

void RunningGame::Update() {
    // While feedback is pending, only the feedback advances in this frame and the turn logic
    // waits.
    if (IFeedbackController* feedback = m_Context.GetFeedback(); feedback && feedback->HasPending())
        return feedback->Update();
    m_Context.GetGameLogic().Update(m_Context);
    // Dropped only after Update has returned and the context names m_GameLogic again, so the
    // replay is not destroyed while it is still in use.
    if (m_Replay && !IsReplaying()) m_Replay.reset();
}

}
