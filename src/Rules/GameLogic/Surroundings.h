#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace TVK {
class AnalyticsEvent;
}

// What the rules ask of everything around them. A game that nobody watches, on one device, needs none of it.

namespace VRN2 {

class ActionStartTurn;
class GameAction;

/// The online room. By itself it stands for a game on this device alone.
class IPhotonController {
public:
    virtual ~IPhotonController() = default;

    virtual std::string UserId() const { return "localPlayerId"; }
    virtual bool IsLocalPlayer(const std::string& playerId) const { return true; }
    virtual bool IsLocalGame() const { return true; }
    /// The master decides for the computer players and starts the game.
    virtual bool IsMasterClient() const { return true; }
    virtual bool IsPlayerBot(const std::string& playerId) const { return false; }
    virtual void PlayerFinished(const std::string& playerId) {}

    /// What arrived from other devices since the last call, oldest first.
    virtual std::vector<std::shared_ptr<GameAction>> FlushCachedActions() { return {}; }
    virtual void SendAction(const std::string& json) {}
    /// The velocity of a computer player's spin, so that all devices show the same one.
    virtual void SendSpin(float velocity) {}
};

/// The program around the game.
class IAppController {
public:
    virtual ~IAppController() = default;

    virtual void LogEvent(const TVK::AnalyticsEvent& event) {}
    virtual void IncrementGamesPassed(bool isWonHere) {}
    virtual void PlaySoundEffect(const std::string& name) {}
    /// The number that a developer typed in place of a choice, from 1; 0 for none.
    virtual int DebugInput() { return 0; }
};

/// Spinner, choices and buttons, as the turn states use them. What they show is put on the screen by the
/// presentation of the actions; the states only switch its input on and off.
class ITurnView {
public:
    using OnSelected = std::function<void(int index)>;
    using OnClick = std::function<void()>;
    enum class EMapButton { Open, Close, Zoom };

    virtual ~ITurnView() = default;

    virtual void ActivateInputContainer() = 0; ///< once, when the game starts

    virtual void ActivateSpinner() = 0; ///< the player may spin it now; the last result is gone
    virtual void DeactivateSpinner() = 0;
    virtual float SimulateSpin() = 0;                     ///< spins by itself; answers the velocity
    virtual std::optional<int> GetSpinResult() const = 0; ///< once it has come to rest after a spin

    /// Calls back with the place of the chosen entry, from 0; with -1 where the player wants none.
    virtual void STATE_ENTER_EnableChoiceInput(OnSelected onSelected) = 0;
    /// In each frame until the choice is made: for what moves meanwhile, as no other presentation does.
    virtual void STATE_UPDATE_ChoiceInput() {}
    virtual void STATE_EXIT_DisableChoiceInput() = 0;
    /// Shows a computer player's choice, and calls nobody.
    virtual void SimulateSelect(int index) = 0;

    virtual void STATE_ENTER_EnableCollectInput(OnClick onCollected) = 0;
    virtual void STATE_EXIT_DisableCollectInput() = 0;

    /// Forgets what the button called before.
    virtual void EnableMapButton(EMapButton button, OnClick onClick) = 0;
    virtual void DisableMapButton(EMapButton button) = 0;
};

/// Presents what happened, one step after the other. The game goes on when nothing is pending.
class IFeedbackController {
public:
    virtual ~IFeedbackController() = default;

    virtual bool HasPending() const = 0;
    virtual void Update() = 0; ///< one frame
    virtual std::string ToString() const = 0;

    /// Skipped, an action is shown as fast as it can be.
    virtual void AppendAction(std::shared_ptr<GameAction> action, bool skip) = 0;
    virtual void AppendPassiveWaitHide() = 0;

    // While a saved game is repeated.
    virtual void AppendLoadGameStart(
        const std::string& playerId) = 0; ///< whose turn is restored; may be empty
    virtual void AppendQuickLoadGameDone(const ActionStartTurn* lastStartTurn) = 0;
    virtual void AppendNotifyLoadingComplete() = 0;
    virtual void AppendLoadGameDone() = 0;
};

}
