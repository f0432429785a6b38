#pragma once
#include "Engine/Core/Signal.h"
#include "Engine/Core/Types.h"
#include "Engine/Input/Input.h"
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Engine {

/// Something with buttons and axes that a player can hold: the keyboard, the mouse, a gamepad.
class Controller {
public:
    enum class Kind { Keyboard = 0, Mouse = 1, Joystick = 2, Custom = 20 };

    Kind kind = Kind::Keyboard;
    int id = 0; ///< among those of its kind
    std::string name;
    std::string guid; ///< of its hardware

    bool IsGamepad() const { return kind == Kind::Joystick; } ///< all that we know have the usual buttons
    /// The names of its buttons and axes, as prompts show them.
    std::vector<std::string> Elements() const;
    /// 0 or 1 for a button, -1 to 1 for an axis; "Left Stick X", "A", "Mouse Left".
    float Value(const std::string& element) const;
    bool IsAnythingHeld() const;
};

/// Which elements of a kind of controller do what, for one category of actions. The set of all stands in
/// content/input/mapping.json.
struct ControllerMap {
    struct Element {
        std::string element;
        std::string action;
        bool negative = false; ///< a button that pushes an axis the other way

        static void Describe(TypeBuilder<Element>& type);
    };

    Controller::Kind controller = Controller::Kind::Keyboard;
    std::string category;
    std::string layout = "Default";
    bool enabled = true;
    std::vector<Element> elements;

    static void Describe(TypeBuilder<ControllerMap>& type);
};

/// What can happen to an action. The numbers are used in files.
enum class ActionEvent {
    Held = 1,
    NotHeld = 2,
    JustPressed = 3,
    JustReleased = 4,
    DoubleHeld = 5,
    JustDoublePressed = 6,
    Repeating = 16,
    AxisActive = 33,
    AxisInactive = 34,
    RawAxisActive = 35,
    RawAxisInactive = 36,
    DoubleJustReleased = 100
};

/// One of the people with controllers in their hands. Actions are asked by name; a negative query means the
/// axis pushed the other way.
class MappedPlayer {
public:
    int id = 0;
    std::string name;
    bool isPlaying = false;

    bool GetButton(const std::string& action, bool negative = false) const;
    bool GetButtonDown(const std::string& action, bool negative = false) const;
    bool GetButtonUp(const std::string& action, bool negative = false) const;
    bool GetButtonDouble(const std::string& action, bool negative = false) const; ///< pressed twice and held
    bool GetButtonRepeating(const std::string& action, bool negative = false) const;
    float GetAxis(const std::string& action) const;
    bool Happens(const std::string& action, ActionEvent event) const;
    bool IsAnythingHeld() const;

    const std::vector<std::shared_ptr<Controller>>& Controllers() const { return m_Controllers; }
    bool Holds(const Controller& controller) const;
    void Add(const std::shared_ptr<Controller>& controller);
    void Remove(const Controller& controller);
    void ClearControllers();
    Controller* LastActive() const { return m_LastActive.get(); }

    /// The player's own map for a controller; none where there is none.
    ControllerMap* FindMap(
        const Controller& controller, const std::string& category, const std::string& layout);
    /// Takes a map from the defaults; none where the defaults don't have it.
    ControllerMap* LoadMap(
        const Controller& controller, const std::string& category, const std::string& layout, bool enabled);
    std::vector<ControllerMap*> Maps(bool skipDisabled = false);
    /// The elements of a controller that an action is bound to, disabled maps included.
    std::vector<std::string> ElementsFor(const Controller& controller, const std::string& action) const;

    Signal<Controller&> controllerAdded;
    Signal<Controller&> controllerRemoved;
    Signal<Controller&> lastActiveChanged;

private:
    friend class InputMapping;
    struct Held {
        std::string action;
        float axis = 0, last = 0;
        /// For both directions: since when held, when pressed before that, and whether that was the second
        /// press.
        struct Side {
            double since = -1, before = -10;
            bool isDouble = false, wasDouble = false;
        } sides[2];
    };
    struct OwnMap {
        std::shared_ptr<Controller> controller;
        std::unique_ptr<ControllerMap> map;
    };

    void Update();
    const Held* Find(const std::string& action) const;

    std::vector<std::shared_ptr<Controller>> m_Controllers;
    std::vector<OwnMap> m_Maps;
    std::vector<Held> m_Held; ///< one for each action
    std::shared_ptr<Controller> m_LastActive;
};

/// Turns what hands do into named actions of players. Of the players one, the system, has every controller.
class InputMapping {
public:
    /// Reads the maps and makes the players. Afterwards it follows Input, frame by frame.
    static void Start(int playerCount);
    static bool IsReady();

    static const std::vector<std::unique_ptr<MappedPlayer>>& Players(); ///< without the system one
    static MappedPlayer& System();
    static const std::vector<std::shared_ptr<Controller>>& Controllers();
    static const std::vector<std::string>& Actions(); ///< their positions are their ids
    static const std::vector<ControllerMap>& Defaults();

    /// Calls back in every frame in which this happens to a player's action.
    using Callback = std::function<void(MappedPlayer&, const std::string& action, ActionEvent event)>;
    static void AddCallback(int player, const std::string& action, ActionEvent event, Callback call);

    static Signal<Controller&>& Connected();
    static Signal<Controller&>& AboutToDisconnect();
    static Signal<Controller&>& Disconnected();
};

}
