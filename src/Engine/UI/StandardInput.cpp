/*
 * Polls touches, mouse, keys and the first gamepad, and turns what it finds into events for
 * objects. The selected object gets its event first; if it uses that, keys and pad are skipped for
 * this call, but pointers are not. Each finger and mouse button has its own PointerEvent, found by
 * id, which is placed before anything is sent about it. Keys and pad add up to one vector, from
 * which Move makes single steps with the help of what it stored in earlier calls.
 */
#include "Engine/Core/Time.h"
#include "Engine/Core/Types.h"
#include "Engine/Input/Input.h"
#include "Engine/UI/PointerModule.h"
#include <cmath>

namespace Engine {

namespace {

constexpr int MouseId = -1; ///< of the left button; the others follow downwards

MoveDirection DirectionOf(const Vector2& vector) {
    // Small deflections count as rest: (0.3, 0.3) is only about 0.42 long. An exact diagonal
    // beyond that goes up or down, as the comparison below is strict.
    if (glm::length(vector) < 0.5f) return MoveDirection::None;
    if (std::abs(vector.x) > std::abs(vector.y))
        return vector.x > 0 ? MoveDirection::Right : MoveDirection::Left;
    return vector.y > 0 ? MoveDirection::Up : MoveDirection::Down;
}

}

void StandardInput::Describe(TypeBuilder<StandardInput>& type) {
    type.Base<PointerModule>()
        .Field("usesKeys", &StandardInput::m_UsesKeys)
        .Field("repeatDelay", &StandardInput::m_RepeatDelay)
        .Field("repeatInterval", &StandardInput::m_RepeatInterval);
}

void StandardInput::Process() {
    UIEvent event{&System()};
    Send(System().Selected(), &IUpdatedWhileSelected::UpdatedWhileSelected, event);
    if (!event.used && m_UsesKeys && System().SendsMoves()) ProcessKeys();
    ProcessTouches();
    ProcessMouse();
}

void StandardInput::ProcessTouches() {
    const std::vector<Touch> touches = Input::Touches();
    for (const Touch& touch : touches) {
        if (touch.id == MouseId) continue; // the mouse speaks for itself
        PointerEvent& pointer = Pointer(touch.id);
        // A new finger starts from its own position, not from the (0, 0) of a fresh event.
        if (touch.phase == Touch::Phase::Began) pointer.position = touch.position;
        PlacePointer(pointer, touch.position);
        if (touch.phase == Touch::Phase::Began) {
            // A finger hovers nowhere before it touches, so the object is entered first and
            // pressed after that.
            Hover(pointer, pointer.hit.object.Get());
            Press(pointer);
        }
        if (touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled) {
            // Has to be cleared before Release, so that a cancelled touch doesn't end as a click.
            if (touch.phase == Touch::Phase::Cancelled) pointer.mayClick = false;
            Release(pointer);
            // The objects under the finger are left while its event still exists; after
            // ForgetPointer the reference must not be used.
            Hover(pointer, nullptr);
            ForgetPointer(touch.id);
        } else {
            Hover(pointer, pointer.hit.object.Get());
            Drag(pointer);
        }
    }
}

void StandardInput::ProcessMouse() {
    for (int button = 0; button < 3; ++button) {
        const bool isLeft = button == 0;
        PointerEvent& pointer = Pointer(MouseId - button);
        if (isLeft) {
            PlacePointer(pointer, Input::MousePosition());
            pointer.scroll = Input::Scroll();
        } else {
            // The left button comes first in the loop, so its place and hit are already those of
            // this frame and can be copied.
            const PointerEvent& left = Pointer(MouseId);
            pointer.button = button == 1 ? PointerButton::Right : PointerButton::Middle;
            pointer.position = left.position;
            pointer.delta = left.delta;
            pointer.hit = left.hit;
        }
        // Press comes before release, so a button that went down and up within one frame still
        // gets both in order.
        if (Input::WasMousePressed(button)) Press(pointer);
        if (Input::WasMouseReleased(button)) Release(pointer);
        // Hovering and scrolling belong to the mouse as a whole; sent for each button, they would
        // arrive three times.
        if (isLeft) Hover(pointer, pointer.hit.object.Get());
        Drag(pointer);
        if (isLeft) Scroll(pointer);
    }
}

void StandardInput::ProcessKeys() {
    Vector2 vector(0, 0);
    vector.x += (Input::IsDown(Key::Right) ? 1.0f : 0.0f) - (Input::IsDown(Key::Left) ? 1.0f : 0.0f);
    vector.y += (Input::IsDown(Key::Up) ? 1.0f : 0.0f) - (Input::IsDown(Key::Down) ? 1.0f : 0.0f);
    bool submits = Input::WasPressed(Key::Return) || Input::WasPressed(Key::KeypadEnter) ||
        Input::WasPressed(Key::Space);
    bool cancels = Input::WasPressed(Key::Escape);
    if (!Input::Gamepads().empty()) {
        const Gamepad& pad = Input::Gamepads().front();
        const auto isDown = [&pad](GamepadButton button) {
            return pad.buttons[static_cast<std::size_t>(button)];
        };
        const auto step = [&](GamepadButton less, GamepadButton more) {
            return (isDown(more) ? 1.0f : 0.0f) - (isDown(less) ? 1.0f : 0.0f);
        };
        vector += Vector2(
            step(GamepadButton::Left, GamepadButton::Right), step(GamepadButton::Down, GamepadButton::Up));
        const auto axis = [&pad](GamepadAxis which) { return pad.axes[static_cast<std::size_t>(which)]; };
        vector += Vector2(axis(GamepadAxis::LeftX), -axis(GamepadAxis::LeftY)); // sticks count downwards
        // The pad only tells what is held down. Comparing with the state kept from the last call
        // makes one submit of a long press.
        submits |= isDown(GamepadButton::South) && !m_PadSubmits;
        cancels |= isDown(GamepadButton::East) && !m_PadCancels;
        m_PadSubmits = isDown(GamepadButton::South);
        m_PadCancels = isDown(GamepadButton::East);
    }
    Move(vector);
    UIEvent event{&System()};
    if (submits) {
        Send(System().Selected(), &ISubmitted::Submitted, event);
    } else if (cancels) {
        // Submit wins where both come together. It goes to the selected object alone, while cancel
        // climbs to the nearest parent that takes it.
        SendUp(System().Selected(), &ICancelled::Cancelled, event);
    }
}

/// At once, then after a while again and again.
void StandardInput::Move(const Vector2& vector) {
    const MoveDirection direction = DirectionOf(vector);
    const bool isNew = direction != m_LastMove;
    m_LastMove = direction;
    // m_LastMove is stored even for None, so letting go and pressing again counts as new and
    // doesn't wait. The small tolerance keeps a repeat that is due now from slipping to a later
    // call.
    if (direction == MoveDirection::None || (!isNew && Time::RealNow() + Time::Rounding < m_NextMove)) return;
    // With a delay of 0.5 and an interval of 0.1, a held direction moves at about 0, 0.5, 0.6 and
    // 0.7 seconds.
    m_NextMove = Time::RealNow() + static_cast<double>(isNew ? m_RepeatDelay : m_RepeatInterval);
    // With nothing selected, the move only selects the starting object and isn't sent on to it.
    if (!System().Selected()) return System().Select(System().FirstSelected());
    MoveEvent event;
    event.system = &System();
    event.direction = direction;
    event.vector = vector;
    Send(System().Selected(), &IMoved::Moved, event);
}

}
