#pragma once
#include "Engine/Animation/Ease.h"
#include "Engine/Core/Math.h"
#include "Engine/Scene/Object.h"
#include <array>
#include <functional>

namespace Engine {

/// Something that has a colour and can be made transparent: pictures, texts, groups, materials' owners.
class ITinted {
public:
    virtual ~ITinted() = default;
    virtual Color GetColor() const = 0;
    virtual void SetColor(const Color& color) = 0;
};

/// Changes a value over time: `Tween::Move (card, target, 0.3f).SetEase (Ease::OutBack).SetDelay (1)`.
///
/// A Tween is a handle; copies name the same one, and after its end it answers and does nothing. While it waits for
/// its delay it touches nothing, and it reads its start value only then. Its last update sets the end value
/// exactly. It follows the scaled time and ends by itself, with or without a display.
class Tween {
public:
    Tween() = default; ///< names none

    static Tween Value(float from, float to, float duration, std::function<void(float)> update);
    static Tween Move(Object& object, const Vector3& position, float duration);
    static Tween MoveLocal(Object& object, const Vector3& position, float duration);
    /// One axis only: 0 is x, 1 is y, 2 is z.
    static Tween MoveAxis(Object& object, int axis, float position, float duration);
    static Tween MoveLocalAxis(Object& object, int axis, float position, float duration);
    /// In the world, along the Bézier curve of these four points.
    static Tween MoveAlong(Object& object, const std::array<Vector3, 4>& curve, float duration);
    static Tween Scale(Object& object, const Vector3& scale, float duration);
    /// Turns about one of the object's own axes until the local angle is reached.
    static Tween RotateTo(Object& object, int axis, float degrees, float duration);
    /// Turns on by an angle, which may be more than a whole turn.
    static Tween RotateBy(Object& object, const Vector3& axis, float degrees, float duration);
    static Tween Tint(Object& object, const Color& color, float duration);
    /// The opacity of the object's first component that has a colour.
    static Tween Fade(Object& object, float alpha, float duration);
    /// Any value of up to four numbers. It dies with its owner.
    static Tween Any(Tracked* owner, std::function<Vector4()> read, std::function<void(const Vector4&)> write, const Vector4& end, float duration);

    Tween& SetEase(Ease ease);
    Tween& SetDelay(float seconds);
    Tween& SetLoops(int count); ///< -1 goes on for ever
    Tween& SetPingPong(); ///< every second loop runs backwards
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
