/*
 * Turns a queue of input events into a steady picture of keys, mouse, touches and gamepads for one
 * frame. Send only queues; NextFrame clears what belonged to the frame before and then applies the
 * queue in order. MustWait can stop it early, which leaves the rest for the next frame. ReleaseAll
 * changes the picture at once instead of waiting for the queue. All of it lives in one shared
 * State without a lock, so the calls belong on one thread.
 */
#include "Engine/Input/Input.h"
#include "Engine/Scene/Frame.h"
#include <algorithm>
#include <utility>

namespace Engine::Input {

namespace {

/// Held, and how it changed in this frame.
struct Press {
    bool down = false, pressed = false, released = false;

    // Only a change counts, so a repeated KeyDown for a held key does not press it again. Down and
    // up within one frame leave down false, but pressed and released both true.
    void Set(bool isDown) {
        if (isDown == down) return;
        down = isDown;
        (isDown ? pressed : released) = true;
    }
    void NextFrame() { pressed = released = false; }
};

struct State {
    std::vector<InputEvent> sent;
    std::array<Press, static_cast<std::size_t>(Key::Count)> keys;
    std::array<Press, 3> mouse;
    std::string typed;
    Vector2 mousePosition{0, 0}, mouseDelta{0, 0}, scroll{0, 0};
    std::vector<Touch> touches;
    std::vector<Gamepad> pads;
    Signal<const Gamepad&> padJoined, padLeft;
    bool isMultiTouch = true;
};

State& The() {
    // Never deleted, so it can still be asked while static objects are being destroyed.
    static auto* const state = new State;
    return *state;
}

// The id of the touch that the left mouse button makes; a finger with the same id would be taken
// for the mouse.
constexpr int MouseTouch = -1;

// The pointer leads into the vector and is good only until a touch is added or erased.
Touch* FindTouch(int id) {
    auto& touches = The().touches;
    const auto found =
        std::find_if(touches.begin(), touches.end(), [id](const Touch& touch) { return touch.id == id; });
    return found != touches.end() ? &*found : nullptr;
}

void BeginTouch(int id, Vector2 position) {
    State& state = The();
    // Without multi-touch, even a touch that ended in this frame still blocks a new one. The moves
    // and the end of a refused finger later find no touch and do nothing.
    if (FindTouch(id) || (!state.isMultiTouch && !state.touches.empty())) return;
    state.touches.push_back({id, Touch::Phase::Began, position, {0, 0}});
}

void MoveTouch(int id, Vector2 position) {
    Touch* touch = FindTouch(id);
    if (!touch || touch->phase == Touch::Phase::Ended) return;
    // Several moves in one frame add up: from x 10 to 14 and on to 20 gives a delta of 10. A touch
    // that began in this frame stays Began, so its beginning is not missed.
    touch->delta += position - touch->position;
    touch->position = position;
    if (touch->phase == Touch::Phase::Stationary) touch->phase = Touch::Phase::Moved;
}

Gamepad* FindPad(int id) {
    auto& pads = The().pads;
    const auto found =
        std::find_if(pads.begin(), pads.end(), [id](const Gamepad& pad) { return pad.id == id; });
    return found != pads.end() ? &*found : nullptr;
}

void Apply(const InputEvent& event) {
    State& state = The();
    using Kind = InputEvent::Kind;
    // Keeps the index inside the array of three: a fifth button with id 4 counts as 2, the middle
    // one.
    const auto button = static_cast<std::size_t>(std::clamp(event.id, 0, 2));
    switch (event.kind) {
    case Kind::KeyDown:
    case Kind::KeyUp:
        state.keys[static_cast<std::size_t>(event.key)].Set(event.kind == Kind::KeyDown);
        break;
    case Kind::Text:
        state.typed += event.text;
        break;
    case Kind::MouseMove:
        // Needs the old position, so it comes before the next line overwrites it.
        state.mouseDelta += event.position - state.mousePosition;
        state.mousePosition = event.position;
        MoveTouch(MouseTouch, event.position);
        break;
    case Kind::MouseDown:
        state.mousePosition = event.position;
        state.mouse[button].Set(true);
        if (button == 0) BeginTouch(MouseTouch, event.position);
        break;
    case Kind::MouseUp:
        state.mouse[button].Set(false);
        if (Touch* touch = button == 0 ? FindTouch(MouseTouch) : nullptr) touch->phase = Touch::Phase::Ended;
        break;
    case Kind::Scroll:
        state.scroll += event.position;
        break;
    case Kind::TouchDown:
        BeginTouch(event.id, event.position);
        break;
    case Kind::TouchMove:
        MoveTouch(event.id, event.position);
        break;
    case Kind::TouchUp:
        if (Touch* touch = FindTouch(event.id)) touch->phase = Touch::Phase::Ended;
        break;
    case Kind::PadJoined:
        if (FindPad(event.id)) break;
        state.pads.push_back({event.id, event.text, event.guid, {}, {}, {}});
        state.padJoined.Raise(Gamepad(state.pads.back()));
        break;
    case Kind::PadLeft:
        if (const Gamepad* pad = FindPad(event.id)) {
            // Copied first, because the erase moves or destroys the element that pad points to
            // while its id is still being compared. Listeners find the gamepad already gone from
            // the list.
            const Gamepad left = *pad;
            std::erase_if(state.pads, [&](const Gamepad& other) { return other.id == left.id; });
            state.padLeft.Raise(left);
        }
        break;
    case Kind::PadButton:
        if (Gamepad* pad = FindPad(event.id);
            pad && event.part >= 0 && event.part < static_cast<int>(pad->buttons.size())) {
            const auto place = static_cast<std::size_t>(event.part);
            // Compares with the old button state, so it must come before the next line. Once set,
            // it stays for the frame: values 1 and then 0 leave pressed true and buttons false.
            pad->pressed[place] |= event.value > 0.5f && !pad->buttons[place];
            pad->buttons[place] = event.value > 0.5f;
        }
        break;
    case Kind::PadAxis:
        if (Gamepad* pad = FindPad(event.id);
            pad && event.part >= 0 && event.part < static_cast<int>(pad->axes.size())) {
            pad->axes[static_cast<std::size_t>(event.part)] = event.value;
        }
        break;
    }
}

/// A touch that begins and ends between two frames is seen beginning in one and ending in the next: so its
/// end, and all that came after it, waits.
bool MustWait(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    const bool isMouse = event.kind == Kind::MouseDown || event.kind == Kind::MouseUp;
    const bool isTouch = event.kind == Kind::TouchDown || event.kind == Kind::TouchUp;
    const Touch* touch =
        isTouch || (isMouse && event.id == 0) ? FindTouch(isMouse ? MouseTouch : event.id) : nullptr;
    if (!touch) return false;
    const bool begins = event.kind == Kind::MouseDown || event.kind == Kind::TouchDown;
    // A tap of finger 3 sends down and up together: down makes it Began, so up waits; in the next
    // frame it is Stationary and up ends it. Another down in that same frame finds it Ended and
    // waits until it has been removed.
    return touch->phase == (begins ? Touch::Phase::Ended : Touch::Phase::Began);
}

// Clears before it applies, or the new presses would be wiped before anyone saw them. Each touch
// that remains is Stationary when the queue starts, so the first waiting event gets through and
// the queue cannot stall.
void NextFrame() {
    State& state = The();
    for (Press& key : state.keys)
        key.NextFrame();
    for (Press& button : state.mouse)
        button.NextFrame();
    for (Gamepad& pad : state.pads)
        pad.pressed = {};
    state.typed.clear();
    state.mouseDelta = state.scroll = {0, 0};
    std::erase_if(state.touches, [](const Touch& touch) {
        return touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled;
    });
    for (Touch& touch : state.touches) {
        touch.phase = Touch::Phase::Stationary;
        touch.delta = {0, 0};
    }

    // Taken out first, so events that a signal's listener sends during Apply gather in the emptied
    // queue and wait for the next frame.
    const std::vector<InputEvent> sent = std::exchange(state.sent, {});
    for (std::size_t i = 0; i < sent.size(); ++i) {
        if (MustWait(sent[i])) {
            // Goes in front of what listeners sent meanwhile, which keeps the order of sending.
            state.sent.insert(state.sent.begin(), sent.begin() + static_cast<std::ptrdiff_t>(i), sent.end());
            break;
        }
        Apply(sent[i]);
    }
}

}

bool IsDown(Key key) {
    return The().keys[static_cast<std::size_t>(key)].down;
}
bool WasPressed(Key key) {
    return The().keys[static_cast<std::size_t>(key)].pressed;
}
bool WasReleased(Key key) {
    return The().keys[static_cast<std::size_t>(key)].released;
}
bool IsAnyKeyPressed() {
    return std::any_of(The().keys.begin(), The().keys.end(), [](const Press& key) { return key.pressed; });
}
const std::string& TypedText() {
    return The().typed;
}

Vector2 MousePosition() {
    return The().mousePosition;
}
Vector2 MouseDelta() {
    return The().mouseDelta;
}
Vector2 Scroll() {
    return The().scroll;
}
// The button must be 0, 1 or 2; it is used as an index without clamping, here and in the two
// functions below.
bool IsMouseDown(int button) {
    return The().mouse[static_cast<std::size_t>(button)].down;
}
bool WasMousePressed(int button) {
    return The().mouse[static_cast<std::size_t>(button)].pressed;
}
bool WasMouseReleased(int button) {
    return The().mouse[static_cast<std::size_t>(button)].released;
}

const std::vector<Touch>& Touches() {
    return The().touches;
}
void SetMultiTouch(bool enabled) {
    The().isMultiTouch = enabled;
}
bool IsMultiTouch() {
    return The().isMultiTouch;
}

const std::vector<Gamepad>& Gamepads() {
    return The().pads;
}
Signal<const Gamepad&>& GamepadJoined() {
    return The().padJoined;
}
Signal<const Gamepad&>& GamepadLeft() {
    return The().padLeft;
}

void Send(InputEvent event) {
    The().sent.push_back(std::move(event));
}

// Queued events are dropped too, or a waiting KeyDown would press again. Whatever was down now
// reports its release, and touches stay listed as Cancelled until NextFrame removes them.
void ReleaseAll() {
    State& state = The();
    state.sent.clear();
    for (Press& key : state.keys)
        key.Set(false);
    for (Press& button : state.mouse)
        button.Set(false);
    for (Touch& touch : state.touches)
        touch.phase = Touch::Phase::Cancelled;
    for (Gamepad& pad : state.pads) {
        pad.axes = {};
        pad.buttons = {};
    }
}

void Start() {
    Frame::Add(FrameStage::Clock, "input", [](float) { NextFrame(); });
    // NextFrame follows at once to wipe the release marks and the cancelled touches, so nothing of
    // them is seen after the reset.
    Frame::WhenReset().Add([] {
        ReleaseAll();
        NextFrame();
    });
}

}
