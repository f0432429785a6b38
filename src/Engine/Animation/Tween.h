#pragma once
#include "Engine/Animation/Ease.h"
#include "Engine/Animation/Tinted.h"
#include "Engine/Core/Math.h"
#include "Engine/Scene/Object.h"
#include <array>
#include <functional>

namespace Engine {

class UIRect;

/// Changes a value over time: `Tween::Move (card, target, 0.3f).SetEase (Ease::OutBack).SetDelay (1)`.
///
/// A Tween is a handle; copies name the same one, and after its end it answers and does nothing. While it
/// waits for its delay it touches nothing, and it reads its start value only then. Its last update sets the
/// end value exactly. It follows the scaled time and ends by itself, with or without a display, and also
/// while its object is inactive; only an owner that is destroyed takes it along.
class Tween {
public:
    Tween() = default; ///< names none

    static Tween Value(float from, float to, float duration, std::function<void(float)> update);
    static Tween Move(Object& object, const Vector3& position, float duration);
    static Tween MoveLocal(Object& object, const Vector3& position, float duration);
    /// One axis only: 0 is x, 1 is y, 2 is z.
    static Tween MoveAxis(Object& object, int axis, float position, float duration);
    static Tween MoveLocalAxis(Object& object, int axis, float position, float duration);
    /// The distance of a rectangle's pivot from its anchors.
    static Tween MoveAnchored(UIRect& rect, const Vector2& position, float duration);
    static Tween MoveAnchoredAxis(UIRect& rect, int axis, float position, float duration);
    /// In the world, along the Bézier curve of these four points.
    static Tween MoveAlong(Object& object, const std::array<Vector3, 4>& curve, float duration);
    static Tween Scale(Object& object, const Vector3& scale, float duration);
    /// Takes one of the three local angles to a value, the shorter way round. About x only as far as a right
    /// angle: RotateBy goes on.
    static Tween RotateTo(Object& object, int axis, float degrees, float duration);
    /// Turns on by an angle, which may be more than a whole turn.
    static Tween RotateBy(Object& object, const Vector3& axis, float degrees, float duration);
    static Tween Tint(ITinted& component, const Color& color, float duration);
    static Tween Fade(ITinted& component, float alpha, float duration); ///< only its opacity
    /// The object's first component that has a colour.
    static Tween Tint(Object& object, const Color& color, float duration);
    static Tween Fade(Object& object, float alpha, float duration);
    /// Any value of up to four numbers. It dies with its owner.
    static Tween Any(Tracked* owner, std::function<Vector4()> read, std::function<void(const Vector4&)> write,
        const Vector4& end, float duration);

    Tween& SetEase(Ease ease);
    Tween& SetDelay(float seconds);
    Tween& SetLoops(int count); ///< after one delay; -1 goes on for ever
    Tween& SetPingPong();       ///< every second loop runs backwards
    Tween& SetOnComplete(std::function<void()> call);
    Tween& SetOwner(Tracked* owner);
    Tween& SetUnscaled(); ///< goes on while the game is paused
    void SetDuration(float seconds);

    int Id() const { return m_Id; } ///< 0 for none
    static Tween OfId(int id);
    bool IsRunning() const;
    float Duration() const;
    bool HasOnComplete() const;

    /// Sets the end value and ends it; the completion callback runs if wanted.
    void Finish(bool complete = true);
    void Cancel(bool complete = false);

    static void CancelAllOf(const Tracked& owner);
    static void CancelAll();
    static int RunningCount();

private:
    explicit Tween(int id) : m_Id(id) {}
    int m_Id = 0;
};

}
