#pragma once

namespace Engine {

// clang-format off: the rows of a keyboard

/// The keys of a keyboard by what is printed on them.
enum class Key {
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Escape, Return, Space, Tab, Backspace, Delete, Insert, Home, End, PageUp, PageDown,
    Left, Right, Up, Down,
    Shift, Control, Alt, Super,
    Minus, Equals, Comma, Period, Slash, Backslash, Semicolon, Quote, Backquote, LeftBracket, RightBracket,
    KeypadEnter,
    Count
};

enum class GamepadButton {
    South, East, West, North, LeftShoulder, RightShoulder, Select, Start, LeftStick, RightStick,
    Up, Down, Left, Right,
    Count
};
enum class GamepadAxis { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger, Count };

}
