#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Core/Signal.h"
#include "Engine/Input/Keys.h"
#include <array>
#include <string>
#include <vector>

namespace Engine {

/// A finger on the screen. On a desktop the mouse is the first touch while its left button is down.
struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Cancelled };
    int id = 0;
    Phase phase = Phase::Began;
    Vector2 position{0, 0}; ///< pixels from the lower left corner
    Vector2 delta{0, 0};    ///< since the last frame
};

struct Gamepad {
    int id = 0;
    std::string name;
    std::string guid; ///< of its kind
    std::array<float, static_cast<int>(GamepadAxis::Count)> axes{};
    std::array<bool, static_cast<int>(GamepadButton::Count)> buttons{}; ///< held
    std::array<bool, static_cast<int>(GamepadButton::Count)> pressed{}; ///< went down in this frame
};

/// One thing that the hands did. Whoever sends them, a device or a script, they are all that the state below
/// is made of.
struct InputEvent {
    enum class Kind {
        KeyDown,
        KeyUp,
        Text,
        MouseMove,
        MouseDown,
        MouseUp,
        Scroll,
        TouchDown,
        TouchMove,
        TouchUp,
        PadJoined,
        PadLeft,
        PadButton,
        PadAxis
    };
    Kind kind = Kind::KeyDown;
    Key key = Key::None;
    int id = 0;   ///< of the mouse button, finger or gamepad
    int part = 0; ///< a gamepad's button or axis
    float value = 0;
    Vector2 position{0, 0}; ///< or how far it scrolled
    std::string text{};     ///< typed; or a gamepad's name
    std::string guid{};
};

/// What keys, mouse, fingers and gamepads do in this frame. It changes only at the frame's beginning; what
/// goes down and up between two frames counts in both ways.
namespace Input {

bool IsDown(Key key);
bool WasPressed(Key key);
bool WasReleased(Key key);
bool IsAnyKeyPressed();
/// What was typed since the last frame, in the letters of the keyboard's language.
const std::string& TypedText();

Vector2 MousePosition();
Vector2 MouseDelta();
Vector2 Scroll();                 ///< in notches of the wheel
bool IsMouseDown(int button = 0); ///< 0 left, 1 right, 2 middle
bool WasMousePressed(int button = 0);
bool WasMouseReleased(int button = 0);

const std::vector<Touch>& Touches();
/// Off, only the first finger counts.
void SetMultiTouch(bool enabled);
bool IsMultiTouch();

const std::vector<Gamepad>& Gamepads();
Signal<const Gamepad&>& GamepadJoined();
Signal<const Gamepad&>& GamepadLeft();

/// Takes part from the next frame on.
void Send(InputEvent event);
/// Lets go of everything that is held.
void ReleaseAll();

/// Reads window and devices at the beginning of each frame.
void Start();

}

}
