/*
 * Drains SDL's event queue in the clock stage of the frame and translates what it finds. Pass
 * picks the case; small helpers turn key codes, buttons and window positions into the engine's
 * own, and the results go to Input, while focus, minimizing and quitting go to Frame. Places leave
 * here in pixels from the lower left corner. Pads are opened when they join and closed when they
 * leave, because SDL reports buttons and axes only for opened ones.
 */
#include "Engine/Input/WindowEvents.h"
#include "Engine/Input/Input.h"
#include "Engine/Render/Display.h"
#include "Engine/Scene/Frame.h"
#include <SDL.h>
#include <unordered_map>

namespace Engine::WindowEvents {

namespace {

// Letters, digits and F1 to F12 are consecutive in both SDL and Key, so an offset is enough:
// SDLK_c is 2 after SDLK_a and becomes Key::A + 2, Key::C. These runs in Key must therefore keep
// their order. Other codes go through the table, where left and right modifiers become one key and
// Android's back button becomes Escape. What is in neither gives None.
Key KeyOf(SDL_Keycode code) {
    const auto from = [code](int first, Key key) {
        return static_cast<Key>(static_cast<int>(key) + code - first);
    };
    if (code >= SDLK_a && code <= SDLK_z) return from(SDLK_a, Key::A);
    if (code >= SDLK_0 && code <= SDLK_9) return from(SDLK_0, Key::Digit0);
    if (code >= SDLK_F1 && code <= SDLK_F12) return from(SDLK_F1, Key::F1);
    static const std::unordered_map<SDL_Keycode, Key> others = {{SDLK_ESCAPE, Key::Escape},
        {SDLK_AC_BACK, Key::Escape}, {SDLK_RETURN, Key::Return}, {SDLK_SPACE, Key::Space},
        {SDLK_TAB, Key::Tab}, {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete},
        {SDLK_INSERT, Key::Insert}, {SDLK_HOME, Key::Home}, {SDLK_END, Key::End}, {SDLK_PAGEUP, Key::PageUp},
        {SDLK_PAGEDOWN, Key::PageDown}, {SDLK_LEFT, Key::Left}, {SDLK_RIGHT, Key::Right}, {SDLK_UP, Key::Up},
        {SDLK_DOWN, Key::Down}, {SDLK_LSHIFT, Key::Shift}, {SDLK_RSHIFT, Key::Shift},
        {SDLK_LCTRL, Key::Control}, {SDLK_RCTRL, Key::Control}, {SDLK_LALT, Key::Alt}, {SDLK_RALT, Key::Alt},
        {SDLK_LGUI, Key::Super}, {SDLK_RGUI, Key::Super}, {SDLK_MINUS, Key::Minus},
        {SDLK_EQUALS, Key::Equals}, {SDLK_COMMA, Key::Comma}, {SDLK_PERIOD, Key::Period},
        {SDLK_SLASH, Key::Slash}, {SDLK_BACKSLASH, Key::Backslash}, {SDLK_SEMICOLON, Key::Semicolon},
        {SDLK_QUOTE, Key::Quote}, {SDLK_BACKQUOTE, Key::Backquote}, {SDLK_LEFTBRACKET, Key::LeftBracket},
        {SDLK_RIGHTBRACKET, Key::RightBracket}, {SDLK_KP_ENTER, Key::KeypadEnter}};
    const auto found = others.find(code);
    return found != others.end() ? found->second : Key::None;
}

GamepadButton ButtonOf(std::uint8_t button) {
    // The position is SDL's button number: 4, back, gives Select. Number 5, the guide button, has
    // no counterpart and gives Count, as do numbers past the end, such as paddles.
    constexpr GamepadButton buttons[] = {GamepadButton::South, GamepadButton::East, GamepadButton::West,
        GamepadButton::North, GamepadButton::Select, GamepadButton::Count, GamepadButton::Start,
        GamepadButton::LeftStick, GamepadButton::RightStick, GamepadButton::LeftShoulder,
        GamepadButton::RightShoulder, GamepadButton::Up, GamepadButton::Down, GamepadButton::Left,
        GamepadButton::Right};
    return button < std::size(buttons) ? buttons[button] : GamepadButton::Count;
}

/// The window counts from its upper left corner, and may have fewer units than the screen has pixels.
Vector2 InPixels(float x, float y) {
    // Without a window these stay 1, so the divisions below remain defined.
    int width = 1, height = 1;
    if (SDL_Window* window = Display::Window()) SDL_GetWindowSize(window, &width, &height);
    const Vector2Int size = Display::Size();
    // In a window of 800 by 600 units with 1600 by 1200 pixels, the point (200, 150) becomes x =
    // 200 * 1600 / 800 = 400 and y = 1200 * (1 - 0.25) = 900.
    return {x * static_cast<float>(size.x) / static_cast<float>(width),
        static_cast<float>(size.y) * (1 - y / static_cast<float>(height))};
}

void Send(InputEvent::Kind kind, int id, Vector2 position) {
    InputEvent event{.kind = kind, .id = id, .position = position};
    Input::Send(std::move(event));
}

int MouseButtonOf(std::uint8_t button) {
    // SDL counts left, middle, right from 1; here right comes before middle, and side buttons
    // count as the middle one.
    return button == SDL_BUTTON_LEFT ? 0 : button == SDL_BUTTON_RIGHT ? 1 : 2;
}

void Pass(const SDL_Event& event) {
    using Kind = InputEvent::Kind;
    // SDL gives fingers as fractions of the window, not in its units, so they are scaled by the
    // pixels directly instead of going through InPixels. Only y has to be turned over.
    const auto finger = [&](Kind kind) {
        const Vector2Int size = Display::Size();
        Send(kind, static_cast<int>(event.tfinger.fingerId),
            {event.tfinger.x * static_cast<float>(size.x),
                (1 - event.tfinger.y) * static_cast<float>(size.y)});
    };
    switch (event.type) {
    case SDL_QUIT:
        Frame::Quit();
        break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Frame::SetFocused(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Frame::SetFocused(false);
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Frame::SetPaused(true);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) Frame::SetPaused(false);
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        // SDL repeats the key-down event while a key is held; leaving the repeats out gives one
        // KeyDown for each press.
        if (const Key key = KeyOf(event.key.keysym.sym); key != Key::None && !event.key.repeat) {
            Input::Send({.kind = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp, .key = key});
        }
        break;
    case SDL_TEXTINPUT:
        Input::Send({.kind = Kind::Text, .text = event.text.text});
        break;
    case SDL_MOUSEMOTION:
        // SDL also makes mouse events out of touches. They are dropped here and for the buttons
        // below, since the finger events already bring the same touch.
        if (event.motion.which != SDL_TOUCH_MOUSEID)
            Send(Kind::MouseMove, 0,
                InPixels(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.which != SDL_TOUCH_MOUSEID) {
            Send(event.type == SDL_MOUSEBUTTONDOWN ? Kind::MouseDown : Kind::MouseUp,
                MouseButtonOf(event.button.button),
                InPixels(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
        }
        break;
    case SDL_MOUSEWHEEL:
        // The position of a scroll is a distance, not a place, so it isn't converted. The precise
        // values keep the fractions that touchpads report.
        Send(Kind::Scroll, 0, {event.wheel.preciseX, event.wheel.preciseY});
        break;
    case SDL_FINGERDOWN:
        finger(Kind::TouchDown);
        break;
    case SDL_FINGERMOTION:
        finger(Kind::TouchMove);
        break;
    case SDL_FINGERUP:
        finger(Kind::TouchUp);
        break;
    case SDL_CONTROLLERDEVICEADDED:
        // In this event alone, "which" is a device index. The later ones carry the instance id, so
        // that is what goes to Input as the pad's id; otherwise its buttons and axes couldn't be
        // matched to it.
        if (SDL_GameController* pad = SDL_GameControllerOpen(event.cdevice.which)) {
            SDL_Joystick* stick = SDL_GameControllerGetJoystick(pad);
            char guid[40];
            SDL_JoystickGetGUIDString(SDL_JoystickGetGUID(stick), guid, sizeof(guid));
            const char* name = SDL_GameControllerName(pad);
            // SDL may have no name for a pad, and a null pointer must not be made into a string.
            Input::Send({.kind = Kind::PadJoined,
                .id = SDL_JoystickInstanceID(stick),
                .text = name ? name : "",
                .guid = guid});
        }
        break;
    case SDL_CONTROLLERDEVICEREMOVED:
        // Closes what was opened on joining. Input hears of the leaving even if no open pad is
        // found.
        if (SDL_GameController* pad = SDL_GameControllerFromInstanceID(event.cdevice.which))
            SDL_GameControllerClose(pad);
        Input::Send({.kind = Kind::PadLeft, .id = event.cdevice.which});
        break;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        Input::Send({.kind = Kind::PadButton,
            .id = event.cbutton.which,
            .part = static_cast<int>(ButtonOf(event.cbutton.button)),
            .value = event.type == SDL_CONTROLLERBUTTONDOWN ? 1.0f : 0.0f});
        break;
    case SDL_CONTROLLERAXISMOTION:
        // The axis number is passed unchanged, so GamepadAxis must keep SDL's order. A value of
        // 32767 becomes 1, and 16384 about 0.5; the sign stays SDL's, whose stick y grows
        // downward.
        Input::Send({.kind = Kind::PadAxis,
            .id = event.caxis.which,
            .part = event.caxis.axis,
            .value = static_cast<float>(event.caxis.value) / 32767.0f});
        break;
    default:
        break;
    }
}

}

void Start() {
    // Once this runs, SDL also reports pads that were already plugged in as added, so they need no
    // search of their own.
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    Frame::Add(FrameStage::Clock, "window events", [](float) {
        SDL_Event event;
        // Empties the whole queue, so that a press and its release between two frames both arrive
        // now, in their order.
        while (SDL_PollEvent(&event))
            Pass(event);
    });
}

}
