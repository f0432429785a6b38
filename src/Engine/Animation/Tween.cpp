/*
 * Changes values over time through pairs of read and write functions. Each maker ends in
 * Tween::Any, which stores a Running and returns a handle that knows only its id; later calls on
 * the handle look the id up and do nothing once the tween is over. All steps its tweens once a
 * frame, in the order they were made. Finishing and cancelling only set isOver; Advance removes
 * the tweens after its loop, so callbacks may start or cancel others at any moment.
 */
#include "Engine/Animation/Tween.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/Frame.h"
#include "Engine/UI/UIRect.h"
#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <iterator>
#include <memory>
#include <vector>

namespace Engine {

namespace {

// One tween's state. Values of all kinds travel as four numbers, and the read and write functions
// know what these mean.
struct Running {
    int id = 0;
    Ref<Tracked> owner;
    // Tells a tween that never had an owner, which runs freely, from one whose owner is gone,
    // which is dead.
    bool hasOwner = false;
    std::function<Vector4()> read;
    std::function<void(const Vector4&)> write;
    std::function<void()> complete;
    Vector4 start{0, 0, 0, 0};
    Vector4 end{0, 0, 0, 0};
    float duration = 0;
    float delay = 0;
    double elapsed = 0; ///< some go on for days
    // Below 0 it goes round without end; 0 ends it at its first step after the delay.
    int loops = 1;
    Ease ease = Ease::Linear;
    bool pingPong = false;
    bool unscaled = false;
    bool hasStart = false;
    bool isOver = false;

    bool IsAlive() const { return !isOver && (!hasOwner || owner); }

    void Apply(float time) {
        // The start is read at the first step after the delay, not when the tween is made, so it
        // picks up what happened in between. Later loops keep this first start.
        if (!hasStart) {
            if (read) start = read();
            hasStart = true;
        }
        const float way = Eased(ease, time);
        // At 1 the end is taken as it is, since start + (end - start) can miss it by a rounding
        // error.
        write(way == 1 ? end : start + (end - start) * way);
    }

    /// Where the value rests after the last loop.
    float LastTime() const { return pingPong && loops % 2 == 0 ? 0.0f : 1.0f; }

    /// False when it has come to its end.
    bool Advance(float dt) {
        elapsed += dt;
        const double run = elapsed - delay;
        // Nothing is read or written during the delay. The tolerance here and below lets a sum of
        // steps that is a hair short count as arrived.
        if (run < -Time::Rounding) return true;
        // A duration of 0 or less goes straight to the last value, even with endless loops, and
        // never reaches the division below.
        if (duration <= 0 || (loops >= 0 && run + Time::Rounding >= double(duration) * loops)) {
            Apply(LastTime());
            return false;
        }
        const double rounds = std::max(run, 0.0) / duration, whole = std::floor(rounds);
        const auto time = static_cast<float>(rounds - whole);
        // Every second round runs backwards: with duration 2 and run 2.5, rounds is 1.25, so the
        // time is 1 - 0.25 = 0.75.
        const bool back = pingPong && std::fmod(whole, 2.0) == 1;
        Apply(back ? 1 - time : time);
        return true;
    }
};

class All {
public:
    All() {
        Frame::Add(FrameStage::Tweens, "tweens", [this](float dt) { Advance(dt); });
        // A reset only marks the tweens as over; their functions stay until the next Advance.
        Frame::WhenReset().Add([this] { CancelAll(); });
    }

    // The reference stays good while the list grows, because each Running is allocated on its own.
    Running& Add() {
        m_Running.push_back(std::make_unique<Running>());
        m_Running.back()->id = ++m_LastId;
        return *m_Running.back();
    }

    // Ids grow, and so does the list.
    Running* Find(int id) const {
        // A binary search, so the list must stay sorted by id. A tween that is over or has lost
        // its owner is not found, even while it is still in the list.
        const auto found = std::lower_bound(m_Running.begin(), m_Running.end(), id,
            [](const auto& tween, int wanted) { return tween->id < wanted; });
        return found != m_Running.end() && (*found)->id == id && (*found)->IsAlive() ? found->get() : nullptr;
    }

    void CancelAll() {
        for (const auto& tween : m_Running)
            tween->isOver = true;
    }

    // The function must not add tweens: the list could move while it is being walked.
    template <class Function>
    void ForEach(Function function) const {
        for (const auto& tween : m_Running)
            function(*tween);
    }

private:
    void Advance(float dt) {
        if (m_Running.empty()) return;
        const std::size_t count =
            m_Running.size(); // one that begins now has its first step in the next frame
        for (std::size_t i = 0; i < count; ++i) {
            Running& tween = *m_Running[i]; // stays in place while the list grows
            if (!tween.IsAlive()) continue;
            try {
                if (tween.Advance(tween.unscaled ? Time::UnscaledDelta() : dt)) continue;
                // Finish inside the update also ends up here, so complete isn't called a second
                // time.
                if (!tween.IsAlive()) continue; // its last update cancelled it
                // Marked before complete runs, so that the callback already sees its own tween as
                // ended.
                tween.isOver = true;
                if (tween.complete) tween.complete();
            } catch (...) {
                // A tween that throws ends alone; the others still get their step.
                tween.isOver = true;
                LogFailure("a tween");
            }
        }
        std::size_t kept = 0;
        for (auto& tween : m_Running) {
            // Swapping the living to the front keeps their order, on which the search in Find
            // relies.
            if (tween->IsAlive()) std::swap(m_Running[kept++], tween);
        }
        // What their functions hold goes last: it may ask for tweens when it dies.
        const auto firstOver = m_Running.begin() + static_cast<std::ptrdiff_t>(kept);
        // Moved out first and destroyed at the end of the function, when m_Running is whole again.
        const std::vector over(std::make_move_iterator(firstOver), std::make_move_iterator(m_Running.end()));
        m_Running.resize(kept);
    }

    std::vector<std::unique_ptr<Running>> m_Running;
    int m_LastId = 0;
};

// The first use creates it and so hooks the tweens into the frame.
All& The() {
    static auto* const all = new All; // never freed: handles are still asked while the program's statics die
    return *all;
}

// The numbers a kind doesn't have are filled with 0 and dropped again when the value is turned
// back.
Vector4 Wide(const Vector3& value) {
    return {value, 0};
}
Vector4 Wide(const Vector2& value) {
    return {value, 0, 0};
}
Vector4 Wide(const Color& color) {
    return {color.r, color.g, color.b, color.a};
}

Object& ObjectOf(Object& object) {
    return object;
}
Object& ObjectOf(UIRect& rect) {
    return rect.GetObject();
}
Object& ObjectOf(ITinted& tinted) {
    // Throws std::bad_cast for an ITinted that isn't also a Component.
    return dynamic_cast<Component&>(tinted).GetObject();
}

/// Changes what one operation of the target reads and the other writes. Both hold a plain pointer: a tween
/// whose owner is gone never calls them.
template <auto Read, auto Write, class T, class Value>
Tween Change(T& changed, const Value& end, float duration) {
    T* target = &changed;
    return Tween::Any(
        &ObjectOf(changed), [target] { return Wide((target->*Read)()); },
        [target](const Vector4& value) { (target->*Write)(Value(value)); }, Wide(end), duration);
}

/// The same for one axis; the others stay as they are at each moment.
template <auto Read, auto Write, class T>
Tween ChangeAxis(T& changed, int axis, float end, float duration) {
    // Because the whole value is read anew at each step, tweens on different axes of one target
    // can run side by side.
    T* target = &changed;
    return Tween::Any(
        &ObjectOf(changed), [target, axis] { return Vector4((target->*Read)()[axis], 0, 0, 0); },
        [target, axis](const Vector4& value) {
            auto all = (target->*Read)();
            all[axis] = value.x;
            (target->*Write)(all);
        },
        {end, 0, 0, 0}, duration);
}

// The object owns the tween, but the tinted component is watched on its own since it can go
// earlier. Without it nothing is written, yet the tween runs its time and completes.
Tween ChangeTint(Object& object, const Ref<ITinted>& target, const Color& end, float duration) {
    return Tween::Any(
        &object, [target] { return target ? Wide(target->GetColor()) : Vector4(0); },
        [target](const Vector4& value) {
            if (target) target->SetColor({value.x, value.y, value.z, value.w});
        },
        Wide(end), duration);
}

// Takes the colour afresh at each step and replaces only its alpha, so red, green and blue can
// change meanwhile.
Tween ChangeAlpha(Object& object, const Ref<ITinted>& target, float end, float duration) {
    return Tween::Any(
        &object, [target] { return Vector4(target ? target->GetColor().a : 0, 0, 0, 0); },
        [target](const Vector4& value) {
            if (target) target->SetColor(target->GetColor().WithAlpha(value.x));
        },
        {end, 0, 0, 0}, duration);
}

}

// The tween takes its first step in a later Advance, so settings chained to the returned handle
// are in place before anything is read or written. A null owner means that it runs until it ends
// or is cancelled.
Tween Tween::Any(Tracked* owner, std::function<Vector4()> read, std::function<void(const Vector4&)> write,
    const Vector4& end, float duration) {
    Running& tween = The().Add();
    tween.owner = owner;
    tween.hasOwner = owner != nullptr;
    tween.read = std::move(read);
    tween.write = std::move(write);
    tween.end = end;
    tween.duration = duration;
    return Tween(tween.id);
}

// Has no owner: what update refers to must outlive the tween, unless SetOwner ties it to
// something.
Tween Tween::Value(float from, float to, float duration, std::function<void(float)> update) {
    return Any(
        nullptr, [from] { return Vector4(from, 0, 0, 0); },
        [update = std::move(update)](const Vector4& value) { update(value.x); }, {to, 0, 0, 0}, duration);
}

Tween Tween::Move(Object& object, const Vector3& position, float duration) {
    return Change<&Object::Position, &Object::SetPosition>(object, position, duration);
}

Tween Tween::MoveLocal(Object& object, const Vector3& position, float duration) {
    return Change<&Object::LocalPosition, &Object::SetLocalPosition>(object, position, duration);
}

Tween Tween::MoveAxis(Object& object, int axis, float position, float duration) {
    return ChangeAxis<&Object::Position, &Object::SetPosition>(object, axis, position, duration);
}

Tween Tween::MoveLocalAxis(Object& object, int axis, float position, float duration) {
    return ChangeAxis<&Object::LocalPosition, &Object::SetLocalPosition>(object, axis, position, duration);
}

Tween Tween::MoveAnchored(UIRect& rect, const Vector2& position, float duration) {
    return Change<&UIRect::Position, &UIRect::SetPosition>(rect, position, duration);
}

Tween Tween::MoveAnchoredAxis(UIRect& rect, int axis, float position, float duration) {
    return ChangeAxis<&UIRect::Position, &UIRect::SetPosition>(rect, axis, position, duration);
}

// A cubic Bezier curve in world space. It runs from curve[0] to curve[3], while the two between
// pull it without being touched in general: halfway the weights are 1/8, 3/8, 3/8 and 1/8. The
// tween itself only moves t from 0 to 1.
Tween Tween::MoveAlong(Object& object, const std::array<Vector3, 4>& curve, float duration) {
    Object* target = &object;
    return Any(
        target, [] { return Vector4(0, 0, 0, 0); },
        [target, curve](const Vector4& value) {
            const float t = value.x, u = 1 - t;
            target->SetPosition(u * u * u * curve[0] + 3 * u * u * t * curve[1] + 3 * u * t * t * curve[2] +
                t * t * t * curve[3]);
        },
        {1, 0, 0, 0}, duration);
}

Tween Tween::Scale(Object& object, const Vector3& scale, float duration) {
    return Change<&Object::LocalScale, &Object::SetLocalScale>(object, scale, duration);
}

Tween Tween::RotateTo(Object& object, int axis, float degrees, float duration) {
    Object* target = &object;
    return Any(
        target,
        [target, axis, degrees] {
            // The shorter way round.
            const float now = target->LocalEuler()[axis];
            // Shifts the start by whole turns and keeps the end: from 350 to 10 the remainder of
            // -340 is 20, so it runs from -10 to 10 and not back through 180.
            return Vector4(degrees - std::remainder(degrees - now, 360.0f), 0, 0, 0);
        },
        [target, axis](const Vector4& value) {
            Vector3 turned = target->LocalEuler();
            turned[axis] = value.x;
            target->SetLocalEuler(turned);
        },
        {degrees, 0, 0, 0}, duration);
}

Tween Tween::RotateBy(Object& object, const Vector3& axis, float degrees, float duration) {
    Object* target = &object;
    const Vector3 about = Normalized(axis);
    // Shared by both functions: the first one fills it when the tween takes its start, the second
    // one turns from there.
    auto begin = std::make_shared<Quaternion>();
    return Any(
        target,
        [target, begin] {
            *begin = target->LocalRotation();
            return Vector4(0, 0, 0, 0);
        },
        [target, begin, about](const Vector4& value) {
            // Each step turns anew from the beginning, so errors don't add up, and turns beyond
            // 360 degrees are possible. Multiplied on the right, the axis is that of the object's
            // rotation at the start.
            target->SetLocalRotation(*begin * glm::angleAxis(value.x * ToRadians, about));
        },
        {degrees, 0, 0, 0}, duration);
}

Tween Tween::Tint(ITinted& component, const Color& color, float duration) {
    return ChangeTint(ObjectOf(component), &component, color, duration);
}

// Takes the object's ITinted now; one that is added later isn't noticed.
Tween Tween::Tint(Object& object, const Color& color, float duration) {
    return ChangeTint(object, object.Get<ITinted>(), color, duration);
}

Tween Tween::Fade(ITinted& component, float alpha, float duration) {
    return ChangeAlpha(ObjectOf(component), &component, alpha, duration);
}

Tween Tween::Fade(Object& object, float alpha, float duration) {
    return ChangeAlpha(object, object.Get<ITinted>(), alpha, duration);
}

Tween& Tween::SetEase(Ease ease) {
    if (Running* tween = The().Find(m_Id)) tween->ease = ease;
    return *this;
}

// Measured from the tween's first step, not from this call: set to 1 after 2 seconds have passed,
// it leaves a run of 1.
Tween& Tween::SetDelay(float seconds) {
    if (Running* tween = The().Find(m_Id)) tween->delay = seconds;
    return *this;
}

// The count includes the way back: with ping-pong, 2 loops go there and back once.
Tween& Tween::SetLoops(int count) {
    if (Running* tween = The().Find(m_Id)) tween->loops = count;
    return *this;
}

Tween& Tween::SetPingPong() {
    if (Running* tween = The().Find(m_Id)) tween->pingPong = true;
    return *this;
}

// Holds one callback; a second call replaces the first. Endless loops don't reach it by
// themselves.
Tween& Tween::SetOnComplete(std::function<void()> call) {
    if (Running* tween = The().Find(m_Id)) tween->complete = std::move(call);
    return *this;
}

// Null sets the tween free. Makers such as Move keep a plain pointer to their target, so a new
// owner must not outlive that target.
Tween& Tween::SetOwner(Tracked* owner) {
    if (Running* tween = The().Find(m_Id)) {
        tween->owner = owner;
        tween->hasOwner = owner != nullptr;
    }
    return *this;
}

// Steps by Time::UnscaledDelta instead of the frame's dt, for the delay as well.
Tween& Tween::SetUnscaled() {
    if (Running* tween = The().Find(m_Id)) tween->unscaled = true;
    return *this;
}

// Time already run stays, so the value can jump: 1 second into 2 is half the way, but a quarter
// once the duration is 4.
void Tween::SetDuration(float seconds) {
    if (Running* tween = The().Find(m_Id)) tween->duration = seconds;
}

// Any number will do: ids begin at 1 and count up, and one that isn't running gives a handle that
// does nothing.
Tween Tween::OfId(int id) {
    return Tween(id);
}
// Also true while the delay lasts; false as soon as the owner is gone.
bool Tween::IsRunning() const {
    return The().Find(m_Id) != nullptr;
}

float Tween::Duration() const {
    const Running* tween = The().Find(m_Id);
    return tween ? tween->duration : 0;
}

bool Tween::HasOnComplete() const {
    const Running* tween = The().Find(m_Id);
    return tween && tween->complete;
}

// Jumps to where the last loop would rest, even during the delay. It is marked as over first, so
// that write or complete can call Finish or Cancel on the same handle without effect.
void Tween::Finish(bool complete) {
    Running* tween = The().Find(m_Id);
    if (!tween) return;
    tween->isOver = true;
    tween->Apply(tween->LastTime());
    if (complete && tween->complete) tween->complete();
}

// Leaves the value where it is now, unlike Finish; complete is called only on request.
void Tween::Cancel(bool complete) {
    Running* tween = The().Find(m_Id);
    if (!tween) return;
    tween->isOver = true;
    if (complete && tween->complete) tween->complete();
}

// Goes by the owner, not by what is changed: tweens handed to another by SetOwner are not met, and
// no complete is called.
void Tween::CancelAllOf(const Tracked& owner) {
    The().ForEach([&](Running& tween) {
        if (tween.hasOwner && tween.owner == &owner) tween.isOver = true;
    });
}

void Tween::CancelAll() {
    The().CancelAll();
}

int Tween::RunningCount() {
    int count = 0;
    // Counts those still in their delay, but not the ended ones that wait to be removed.
    The().ForEach([&](const Running& tween) { count += tween.IsAlive(); });
    return count;
}

}
