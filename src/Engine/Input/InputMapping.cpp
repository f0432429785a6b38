/*
 * Translates keys, mouse and gamepads into named actions for each player. Start reads the actions
 * and default maps, makes a Controller for each device and adds a step to every frame. That step
 * lets each MappedPlayer gather the values of its enabled maps in Update and then calls the
 * listeners whose event happens. A player gets values only from controllers given to it with Add,
 * which copies the fitting default maps. Controllers are shared by pointer, so one that is
 * unplugged stays alive until its last signal has been raised.
 */
#include "Engine/Input/InputMapping.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Frame.h"
#include <algorithm>
#include <cmath>
#include <deque>

namespace Engine {

namespace {

constexpr float Pushed = 0.5f;      ///< how far an axis counts as a button
constexpr float DeadZone = 0.12f;   ///< sticks never rest quite in the middle
constexpr double DoublePress = 0.3; ///< seconds between two presses that belong together
constexpr double FirstRepeat = 0.4; ///< seconds until a held button repeats
constexpr double RepeatInterval = 0.12;

// A name's place here is used directly as the index into Gamepad::buttons, and in AxisNames into
// Gamepad::axes, so the order must match GamepadButton and GamepadAxis.
constexpr const char* ButtonNames[] = {"A", "B", "X", "Y", "Left Shoulder", "Right Shoulder", "Back", "Start",
    "Left Stick Button", "Right Stick Button", "D-Pad Up", "D-Pad Down", "D-Pad Left", "D-Pad Right"};
constexpr const char* AxisNames[] = {
    "Left Stick X", "Left Stick Y", "Right Stick X", "Right Stick Y", "Left Trigger", "Right Trigger"};
// The first three stand at the numbers of the mouse buttons; Controller::Value treats places 3, 4
// and 5 as movement and wheel.
constexpr const char* MouseNames[] = {
    "Mouse Left", "Mouse Right", "Mouse Middle", "Mouse Horizontal", "Mouse Vertical", "Mouse Wheel"};

// Answers -1 for an unknown name, so callers must check before they use it as an index.
template <std::size_t Count>
int PlaceOf(const char* const (&names)[Count], const std::string& name) {
    const auto found = std::find(std::begin(names), std::end(names), name);
    return found != std::end(names) ? static_cast<int>(found - std::begin(names)) : -1;
}

struct MappingState {
    struct Listener {
        int player;
        std::string action;
        ActionEvent event;
        InputMapping::Callback call;
    };
    bool isReady = false;
    std::vector<std::unique_ptr<MappedPlayer>> players;
    MappedPlayer system;
    std::vector<std::shared_ptr<Controller>> controllers;
    std::vector<std::string> actions;
    std::vector<ControllerMap> defaults;
    std::deque<Listener> listeners; ///< stay in place when one adds another
    Signal<Controller&> connected, leaving, disconnected;
};

// Never deleted, so signals and players can still be reached while static objects are being
// destroyed.
MappingState& The() {
    static auto* const state = new MappingState;
    return *state;
}

struct MappingFile {
    std::vector<std::string> actions;
    std::vector<ControllerMap> maps;
    static void Describe(TypeBuilder<MappingFile>& type) {
        type.Field("actions", &MappingFile::actions).Field("maps", &MappingFile::maps);
    }
};

// Without the file, actions and defaults stay empty and Add finds no map to load. Problems in the
// text are only logged: what could be read is taken over all the same.
void ReadMaps() {
    const auto text = ReadFile(Folders::Content() / "input/mapping.json");
    if (!text) return LogError("There is no content/input/mapping.json: no action can be mapped");
    MappingFile file;
    JsonReader json = JsonReader::ForContent(*text);
    ValueTypeOf<MappingFile>().Read(json, &file);
    for (const std::string& problem : json.Problems())
        LogError("content/input/mapping.json:" + problem);
    The().actions = std::move(file.actions);
    The().defaults = std::move(file.maps);
}

std::shared_ptr<Controller> MakeController(
    Controller::Kind kind, int id, std::string name, std::string guid) {
    auto controller = std::make_shared<Controller>();
    controller->kind = kind;
    controller->id = id;
    controller->name = std::move(name);
    controller->guid = std::move(guid);
    return controller;
}

}

void ControllerMap::Element::Describe(TypeBuilder<Element>& type) {
    type.Field("element", &Element::element)
        .Field("action", &Element::action)
        .Field("negative", &Element::negative);
}
void ControllerMap::Describe(TypeBuilder<ControllerMap>& type) {
    type.Field("controller", &ControllerMap::controller)
        .Field("category", &ControllerMap::category)
        .Field("layout", &ControllerMap::layout);
    type.Field("enabled", &ControllerMap::enabled).Field("elements", &ControllerMap::elements);
}

// The names that Value understands and that maps use in their elements. A gamepad lists its
// buttons first and then its axes.
std::vector<std::string> Controller::Elements() const {
    if (kind == Kind::Mouse) return {std::begin(MouseNames), std::end(MouseNames)};
    if (kind == Kind::Keyboard) return EnumOf<Key>().Names();
    std::vector<std::string> names(std::begin(ButtonNames), std::end(ButtonNames));
    names.insert(names.end(), std::begin(AxisNames), std::end(AxisNames));
    return names;
}

float Controller::Value(const std::string& element) const {
    if (kind == Kind::Keyboard) {
        const auto key = EnumFromName<Key>(element);
        // A key pressed and let go between two frames is no longer down, but still counts as 1 for
        // the frame that saw the press. An unknown name gives 0.
        return key && *key != Key::Count && (Input::IsDown(*key) || Input::WasPressed(*key)) ? 1.0f : 0.0f;
    }
    if (kind == Kind::Mouse) {
        const int place = PlaceOf(MouseNames, element);
        if (place < 0) return 0;
        if (place < 3) return Input::IsMouseDown(place) || Input::WasMousePressed(place) ? 1.0f : 0.0f;
        // These are distances and not limited to the range -1 to 1: a mouse moved 25 pixels gives
        // 25.
        return place == 3 ? Input::MouseDelta().x : place == 4 ? Input::MouseDelta().y : Input::Scroll().y;
    }
    // Looked up by id at each call, since the list changes when gamepads come and go. A gamepad
    // that has left gives 0 for everything.
    for (const Gamepad& pad : Input::Gamepads()) {
        if (pad.id != id) continue;
        if (const int button = PlaceOf(ButtonNames, element); button >= 0) {
            const auto place = static_cast<std::size_t>(button);
            return pad.buttons[place] || pad.pressed[place] ? 1.0f : 0.0f;
        }
        if (const int axis = PlaceOf(AxisNames, element); axis >= 0) {
            const float value = pad.axes[static_cast<std::size_t>(axis)];
            // Cut off but not rescaled: 0.1 becomes 0, while 0.13 stays 0.13.
            return std::abs(value) > DeadZone ? value : 0;
        }
    }
    return 0;
}

bool Controller::IsAnythingHeld() const {
    // Asks for the buttons only, as movement and wheel are among the mouse's elements and would
    // pass for something held.
    if (kind == Kind::Mouse) return Input::IsMouseDown(0) || Input::IsMouseDown(1) || Input::IsMouseDown(2);
    const std::vector<std::string> elements = Elements();
    return std::any_of(elements.begin(), elements.end(),
        [this](const std::string& element) { return std::abs(Value(element)) > Pushed; });
}

// Null until the action has had its first value other than 0, because Update makes the entry only
// then. Callers take null for an action at rest.
const MappedPlayer::Held* MappedPlayer::Find(const std::string& action) const {
    const auto found =
        std::find_if(m_Held.begin(), m_Held.end(), [&](const Held& held) { return held.action == action; });
    return found != m_Held.end() ? &*found : nullptr;
}

// The bool serves as index: sides[0] is the positive direction, sides[1] the negative. A side that
// is up has since at -1.
bool MappedPlayer::GetButton(const std::string& action, bool negative) const {
    const Held* held = Find(action);
    return held && held->sides[negative].since >= 0;
}

bool MappedPlayer::GetButtonDown(const std::string& action, bool negative) const {
    const Held* held = Find(action);
    // Equal only in the frame in which Update noted the press, which relies on RealNow keeping one
    // value throughout a frame.
    return held && held->sides[negative].since == Time::RealNow();
}

// Compares the axis of the frame before with the present state: from 0.8 to 0.3 is a release, as
// 0.3 no longer passes Pushed. For the negative side the sign is turned first.
bool MappedPlayer::GetButtonUp(const std::string& action, bool negative) const {
    const Held* held = Find(action);
    const float last = held ? (negative ? -held->last : held->last) : 0;
    return last > Pushed && !GetButton(action, negative);
}

bool MappedPlayer::GetButtonDouble(const std::string& action, bool negative) const {
    const Held* held = Find(action);
    return held && held->sides[negative].since >= 0 && held->sides[negative].isDouble;
}

bool MappedPlayer::GetButtonRepeating(const std::string& action, bool negative) const {
    if (GetButtonDown(action, negative)) return true;
    if (!GetButton(action, negative)) return false;
    // Time since the first repeat was due; negative while the button still waits for it. Find
    // cannot be null here, as GetButton has just found the entry.
    const double now = Time::RealNow() - Find(action)->sides[negative].since - FirstRepeat;
    const double before = now - static_cast<double>(Time::UnscaledDelta());
    // True when this frame crossed a step of the interval. With 0.13 now and 0.11 before, the
    // steps are 1 and 0, so it repeats. A long frame that crosses several steps still repeats
    // once.
    return now >= 0 && (before < 0 || std::floor(now / RepeatInterval) > std::floor(before / RepeatInterval));
}

float MappedPlayer::GetAxis(const std::string& action) const {
    const Held* held = Find(action);
    return held ? held->axis : 0;
}

// Looks at the positive side only, except for the axis events, which take any value other than 0
// as active.
bool MappedPlayer::Happens(const std::string& action, ActionEvent event) const {
    const Held* held = Find(action);
    if (!held) return event == ActionEvent::NotHeld || event == ActionEvent::AxisInactive;
    const bool active = held->axis != 0;
    switch (event) {
    case ActionEvent::Held:
        return GetButton(action);
    case ActionEvent::NotHeld:
        return !GetButton(action);
    case ActionEvent::JustPressed:
        return GetButtonDown(action);
    case ActionEvent::JustReleased:
        return GetButtonUp(action);
    case ActionEvent::DoubleHeld:
        return GetButtonDouble(action);
    case ActionEvent::JustDoublePressed:
        return GetButtonDown(action) && GetButtonDouble(action);
    case ActionEvent::Repeating:
        return GetButtonRepeating(action);
    case ActionEvent::AxisActive:
    case ActionEvent::RawAxisActive:
        return active;
    case ActionEvent::AxisInactive:
    case ActionEvent::RawAxisInactive:
        return !active;
    case ActionEvent::DoubleJustReleased:
        // Update clears isDouble on release, so the frame of the release has to ask wasDouble,
        // which kept the value from before.
        return GetButtonUp(action) && held->sides[0].wasDouble;
    }
    return false;
}

bool MappedPlayer::IsAnythingHeld() const {
    return std::any_of(m_Controllers.begin(), m_Controllers.end(),
        [](const auto& controller) { return controller->IsAnythingHeld(); });
}

bool MappedPlayer::Holds(const Controller& controller) const {
    return std::any_of(m_Controllers.begin(), m_Controllers.end(),
        [&](const auto& held) { return held.get() == &controller; });
}

// The controller joins the list before its maps are loaded, because LoadMap refuses one that it
// does not find there. The signal comes last, so listeners see the maps in place.
void MappedPlayer::Add(const std::shared_ptr<Controller>& controller) {
    if (Holds(*controller)) return;
    m_Controllers.push_back(controller);
    for (const ControllerMap& map : The().defaults) {
        if (map.controller == controller->kind && map.layout == "Default" && map.enabled)
            LoadMap(*controller, map.category, map.layout, true);
    }
    controllerAdded.Raise(*controller);
}

// Takes the controller's maps along, including changes made to them; adding it again starts from
// the defaults.
void MappedPlayer::Remove(const Controller& controller) {
    const auto found = std::find_if(m_Controllers.begin(), m_Controllers.end(),
        [&](const auto& held) { return held.get() == &controller; });
    if (found == m_Controllers.end()) return;
    // Keeps the controller alive, as the list may have held its last owner and the argument may
    // refer to that very object.
    const std::shared_ptr<Controller> removed = *found;
    m_Controllers.erase(found);
    std::erase_if(m_Maps, [&](const OwnMap& own) { return own.controller == removed; });
    // The player then has no last active controller, and lastActiveChanged is not raised for it.
    if (m_LastActive == removed) m_LastActive.reset();
    controllerRemoved.Raise(*removed);
}

void MappedPlayer::ClearControllers() {
    while (!m_Controllers.empty())
        Remove(*m_Controllers.back());
}

// The pointer outlasts growth of m_Maps, because each map lives in its own allocation, but ends
// when the controller is removed.
ControllerMap* MappedPlayer::FindMap(
    const Controller& controller, const std::string& category, const std::string& layout) {
    for (const OwnMap& own : m_Maps) {
        if (own.controller.get() == &controller && own.map->category == category && own.map->layout == layout)
            return own.map.get();
    }
    return nullptr;
}

// A map that the player already has is only switched on or off and keeps its changes. Returns null
// if the player does not hold the controller or no default fits.
ControllerMap* MappedPlayer::LoadMap(
    const Controller& controller, const std::string& category, const std::string& layout, bool enabled) {
    if (ControllerMap* present = FindMap(controller, category, layout)) {
        present->enabled = enabled;
        return present;
    }
    const auto held = std::find_if(m_Controllers.begin(), m_Controllers.end(),
        [&](const auto& own) { return own.get() == &controller; });
    for (const ControllerMap& map : The().defaults) {
        if (held == m_Controllers.end() || map.controller != controller.kind || map.category != category ||
            map.layout != layout)
            continue;
        // A copy for this player alone, so that changes to it reach neither the defaults nor other
        // players.
        m_Maps.push_back({*held, std::make_unique<ControllerMap>(map)});
        m_Maps.back().map->enabled = enabled;
        return m_Maps.back().map.get();
    }
    return nullptr;
}

std::vector<ControllerMap*> MappedPlayer::Maps(bool skipDisabled) {
    std::vector<ControllerMap*> maps;
    for (const OwnMap& own : m_Maps) {
        if (own.map->enabled || !skipDisabled) maps.push_back(own.map.get());
    }
    return maps;
}

// Disabled maps count too, and an element bound to the action twice appears twice.
std::vector<std::string> MappedPlayer::ElementsFor(
    const Controller& controller, const std::string& action) const {
    std::vector<std::string> names;
    for (const OwnMap& own : m_Maps) {
        if (own.controller.get() != &controller) continue;
        for (const ControllerMap::Element& element : own.map->elements) {
            if (element.action == action) names.push_back(element.element);
        }
    }
    return names;
}

// Gathers each action's axis from the enabled maps, then works out when its two sides went down.
// Meant to run once a frame: last is whatever the previous run found, and a second run would make
// GetButtonUp miss a release.
void MappedPlayer::Update() {
    const std::shared_ptr<Controller> lastActive = m_LastActive;
    // Every entry falls back to 0 here, so an action whose elements are all at rest is let go
    // without further ado.
    for (Held& held : m_Held)
        held.last = std::exchange(held.axis, 0.0f);
    for (const OwnMap& own : m_Maps) {
        if (!own.map->enabled) continue;
        for (const ControllerMap::Element& element : own.map->elements) {
            const float value = own.controller->Value(element.element) * (element.negative ? -1.0f : 1.0f);
            if (value == 0) continue;
            auto held = std::find_if(m_Held.begin(), m_Held.end(),
                [&](const Held& each) { return each.action == element.action; });
            if (held == m_Held.end()) held = m_Held.insert(held, Held{element.action, 0, 0, {}});
            // The strongest element wins and nothing is added up. Of equals the first stays: with
            // -1 and 1 from two keys, the one that comes earlier in the maps decides.
            if (std::abs(value) > std::abs(held->axis)) held->axis = value;
            // Judged by each element and not by the winning axis; if several controllers pass the
            // limit in one frame, the last in map order remains.
            if (std::abs(value) > Pushed) m_LastActive = own.controller;
        }
    }
    const double now = Time::RealNow();
    for (Held& held : m_Held) {
        for (const int side : {0, 1}) {
            Held::Side& each = held.sides[side];
            const bool isDown = (side ? -held.axis : held.axis) > Pushed;
            each.wasDouble = each.isDouble;
            if (isDown && each.since < 0) {
                each.since = now;
                // Presses at 5.0 and 5.2 are 0.2 apart and make a double. The second sets before
                // to -10, so a press at 5.4 counts as single and can start the next pair.
                each.isDouble = now - each.before < DoublePress;
                each.before = each.isDouble ? -10 : now; // a third press begins anew
            } else if (!isDown) {
                each.since = -1;
                each.isDouble = false;
            }
        }
    }
    // Not null here: in this method m_LastActive changes only to the controller of a map. Raised
    // at the end, when axes and sides are complete for listeners.
    if (m_LastActive != lastActive) lastActiveChanged.Raise(*m_LastActive);
}

// Only the first call has an effect; a later one with another playerCount changes nothing. Players
// get ids from 0 and the names Player0, Player1 and so on.
void InputMapping::Start(int playerCount) {
    MappingState& state = The();
    if (state.isReady) return;
    state.isReady = true;
    ReadMaps();
    for (int i = 0; i < playerCount; ++i) {
        state.players.push_back(std::make_unique<MappedPlayer>());
        state.players.back()->id = i;
        state.players.back()->name = "Player" + std::to_string(i);
    }
    state.system.id = 9999999;
    state.system.name = "System";
    // Keyboard and mouse are present from the start and raise no connected signal. They belong to
    // no player until someone calls Add.
    state.controllers = {MakeController(Controller::Kind::Keyboard, 0, "Keyboard", ""),
        MakeController(Controller::Kind::Mouse, 0, "Mouse", "")};

    const auto join = [](const Gamepad& pad) {
        const auto controller = MakeController(Controller::Kind::Joystick, pad.id, pad.name, pad.guid);
        The().controllers.push_back(controller);
        The().connected.Raise(*controller);
    };
    // Gamepads that joined before this call raised their signal unheard, so they are taken in by
    // hand; later ones come through GamepadJoined.
    for (const Gamepad& pad : Input::Gamepads())
        join(pad);
    Input::GamepadJoined().Add(join);
    Input::GamepadLeft().Add([](const Gamepad& pad) {
        auto& controllers = The().controllers;
        const auto found = std::find_if(controllers.begin(), controllers.end(),
            [&](const auto& each) { return each->kind == Controller::Kind::Joystick && each->id == pad.id; });
        if (found == controllers.end()) return;
        const std::shared_ptr<Controller> gone = *found;
        // Raised while the controller is still listed and its players still hold it with their
        // maps, the last chance to save something from them. Disconnected follows when all have
        // let go.
        The().leaving.Raise(*gone);
        std::erase(controllers, gone);
        for (const auto& player : The().players)
            player->Remove(*gone);
        The().system.Remove(*gone);
        The().disconnected.Raise(*gone);
    });
    // Reads what Input holds at that moment, so Input's own step has to run earlier in the frame,
    // or each action comes one frame late. All players are updated before the first listener is
    // called.
    Frame::Add(FrameStage::Clock, "input mapping", [](float) {
        for (const auto& player : The().players)
            player->Update();
        The().system.Update();
        // Listeners that a callback adds wait for the next frame. The deque keeps the reference to
        // the running one valid while others are added at its end.
        const std::size_t count = The().listeners.size();
        for (std::size_t i = 0; i < count; ++i) {
            const MappingState::Listener& listener = The().listeners[i];
            MappedPlayer& player = *The().players[static_cast<std::size_t>(listener.player)];
            if (player.Happens(listener.action, listener.event))
                listener.call(player, listener.action, listener.event);
        }
    });
}

bool InputMapping::IsReady() {
    return The().isReady;
}
const std::vector<std::unique_ptr<MappedPlayer>>& InputMapping::Players() {
    return The().players;
}
MappedPlayer& InputMapping::System() {
    return The().system;
}
const std::vector<std::shared_ptr<Controller>>& InputMapping::Controllers() {
    return The().controllers;
}
const std::vector<std::string>& InputMapping::Actions() {
    return The().actions;
}
const std::vector<ControllerMap>& InputMapping::Defaults() {
    return The().defaults;
}

// The player is a place in Players() and is used as an index unchecked, so it must be below the
// playerCount given to Start. Listeners are called in the order in which they were added.
void InputMapping::AddCallback(int player, const std::string& action, ActionEvent event, Callback call) {
    The().listeners.push_back({player, action, event, std::move(call)});
}

Signal<Controller&>& InputMapping::Connected() {
    return The().connected;
}
Signal<Controller&>& InputMapping::AboutToDisconnect() {
    return The().leaving;
}
Signal<Controller&>& InputMapping::Disconnected() {
    return The().disconnected;
}

}
