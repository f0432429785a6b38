/*
 * Bundles the game record, the data store, the turn engine and the surroundings, so that rules
 * code gets them through one parameter. It holds plain pointers and owns nothing, so whatever is
 * passed in has to outlive it. The getters are const but hand out changeable objects: a const
 * context still lets its user change the game.
 */
#pragma once
#include "Rules/GameLogic/Surroundings.h"

namespace VRN2 {

class Game;
class GameLogic;
class GamePlayer;
class VRNDataStore;

/// Ties the parts of one running game together. View and presentation are missing where nobody watches.
class GameContext {
public:
    GameContext(Game& game, const VRNDataStore& dataStore, GameLogic& gameLogic, IPhotonController& photon,
        IAppController& app, ITurnView* gameView = nullptr, IFeedbackController* feedback = nullptr)
        : m_GameData(&game), m_DataStore(&dataStore), m_GameLogic(&gameLogic), m_Photon(&photon), m_App(&app),
          m_GameView(gameView), m_Feedback(feedback) {}

    Game& GetGameData() const { return *m_GameData; }
    const VRNDataStore& GetDataStore() const { return *m_DataStore; }
    GameLogic& GetGameLogic() const { return *m_GameLogic; }
    void SetGameLogic(GameLogic& gameLogic) { m_GameLogic = &gameLogic; } ///< while a game is repeated
    IPhotonController& GetPhoton() const { return *m_Photon; }
    IAppController& GetApp() const { return *m_App; }
    ITurnView* GetGameView() const { return m_GameView; }
    IFeedbackController* GetFeedback() const { return m_Feedback; }

    bool IsMPGame() const;
    bool IsLocalPlayer(const GamePlayer& player) const;

private:
    Game* m_GameData;
    const VRNDataStore* m_DataStore;
    // A replay puts itself here while it runs, so code that needs the engine should ask for it
    // each time.
    GameLogic* m_GameLogic;
    IPhotonController* m_Photon;
    IAppController* m_App;
    ITurnView* m_GameView;
    IFeedbackController* m_Feedback;
};

}
