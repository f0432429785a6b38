#include "Engine/Animation/Tween.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/Frame.h"
#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <memory>
#include <vector>

namespace Engine {

namespace {

struct Running {
    int id = 0;
    Ref<Tracked> owner;
    bool hasOwner = false;
    std::function<Vector4()> read;
    std::function<void(const Vector4&)> write;
    std::function<void()> complete;
    Vector4 start{0, 0, 0, 0};
    Vector4 end{0, 0, 0, 0};
    float duration = 0;
    float delay = 0;
    float elapsed = 0;
    int loops = 1;
    Ease ease = Ease::Linear;
    bool pingPong = false;
    bool unscaled = false;
    bool hasStart = false;
    bool isOver = false;

    bool IsAlive() const { return !isOver && (!hasOwner || owner); }

    void Apply(float time) {
        if (!hasStart) {
            if (read) start = read();
            hasStart = true;
        }
        const float way = Eased(ease, time);
        write(way == 1 ? end : start + (end - start) * way);
    }

    /// Where the value rests after the last loop.
    float LastTime() const { return pingPong && loops % 2 == 0 ? 0.0f : 1.0f; }

    /// False when it has come to its end.
    bool Advance(float dt) {
        elapsed += dt;
        if (elapsed < delay) return true;
        const float run = elapsed - delay;
        const float rounds = duration > 0 ? run / duration : 1e9f;
        if (loops >= 0 && rounds >= static_cast<float>(loops)) {
            Apply(LastTime());
            return false;
        }
        const float whole = std::floor(duration > 0 ? rounds : 0);
        const float time = duration > 0 ? rounds - whole : 1;
        const bool back = pingPong && std::fmod(whole, 2.0f) == 1;
        Apply(back ? 1 - time : time);
        return true;
    }
};

class All {
public:
    All() {
        Frame::Add(FrameStage::Tweens, "tweens", [this](float dt) { Advance(dt); });
        Frame::WhenReset().Add([this] { CancelAll(); });
    }

    Running& Add() {
        m_Running.push_back(std::make_unique<Running>());
        m_Running.back()->id = ++m_LastId;
        return *m_Running.back();
    }

    // Ids grow, and so does the list.
    Running* Find(int id) const {
        const auto found = std::lower_bound(m_Running.begin(), m_Running.end(), id, [](const auto& tween, int wanted) { return tween->id < wanted; });
        return found != m_Running.end() && (*found)->id == id && (*found)->IsAlive() ? found->get() : nullptr;
    }

    void CancelAll() {
        for (const auto& tween : m_Running) tween->isOver = true;
    }

    template <class Function>
    void ForEach(Function function) const {
        for (const auto& tween : m_Running) function(*tween);
    }

private:
    void Advance(float dt) {
        if (m_Running.empty()) return;
        const std::size_t count = m_Running.size(); // one that begins now has its first step in the next frame
        for (std::size_t i = 0; i < count; ++i) {
            Running& tween = *m_Running[i]; // stays in place while the list grows
            if (!tween.IsAlive()) continue;
            try {
                if (tween.Advance(tween.unscaled ? Time::UnscaledDelta() : dt)) continue;
                tween.isOver = true;
                if (tween.complete) tween.complete();
            } catch (...) {
                tween.isOver = true;
                LogFailure("a tween");
            }
        }
        std::erase_if(m_Running, [](const auto& tween) { return !tween->IsAlive(); });
    }

    std::vector<std::unique_ptr<Running>> m_Running;
    int m_LastId = 0;
};

All& The() {
    static auto* const all = new All; // never freed: handles are still asked while the program's statics die
    return *all;
}

Vector4 Wide(const Vector3& value) { return {value, 0}; }

ITinted* TintedOf(const Ref<Object>& object) { return object ? object->Get<ITinted>() : nullptr; }

Vector4 AsVector(const Color& color) { return {color.r, color.g, color.b, color.a}; }

}

Tween Tween::Any(Tracked* owner, std::function<Vector4()> read, std::function<void(const Vector4&)> write, const Vector4& end, float duration) {
    Running& tween = The().Add();
    tween.owner = owner;
    tween.hasOwner = owner != nullptr;
    tween.read = std::move(read);
    tween.write = std::move(write);
    tween.end = end;
    tween.duration = duration;
    return Tween(tween.id);
}

Tween Tween::Value(float from, float to, float duration, std::function<void(float)> update) {
    return Any(nullptr, [from] { return Vector4(from, 0, 0, 0); }, [update = std::move(update)](const Vector4& value) { update(value.x); }, {to, 0, 0, 0}, duration);
}

// The functions below hold a plain pointer: a tween whose owner is gone never calls them.

Tween Tween::Move(Object& object, const Vector3& position, float duration) {
    Object* target = &object;
    return Any(target, [target] { return Wide(target->Position()); }, [target](const Vector4& value) { target->SetPosition(value); }, Wide(position), duration);
}

Tween Tween::MoveLocal(Object& object, const Vector3& position, float duration) {
    Object* target = &object;
    return Any(target, [target] { return Wide(target->LocalPosition()); }, [target](const Vector4& value) { target->SetLocalPosition(value); }, Wide(position), duration);
}

Tween Tween::MoveAxis(Object& object, int axis, float position, float duration) {
    Object* target = &object;
    return Any(target, [target, axis] { return Vector4(target->Position()[axis], 0, 0, 0); },
        [target, axis](const Vector4& value) {
            Vector3 moved = target->Position();
            moved[axis] = value.x;
            target->SetPosition(moved);
        },
        {position, 0, 0, 0}, duration);
}

Tween Tween::MoveLocalAxis(Object& object, int axis, float position, float duration) {
    Object* target = &object;
    return Any(target, [target, axis] { return Vector4(target->LocalPosition()[axis], 0, 0, 0); },
        [target, axis](const Vector4& value) {
            Vector3 moved = target->LocalPosition();
            moved[axis] = value.x;
            target->SetLocalPosition(moved);
        },
        {position, 0, 0, 0}, duration);
}

Tween Tween::MoveAlong(Object& object, const std::array<Vector3, 4>& curve, float duration) {
    Object* target = &object;
    return Any(target, [] { return Vector4(0, 0, 0, 0); },
        [target, curve](const Vector4& value) {
            const float t = value.x, u = 1 - t;
            target->SetPosition(u * u * u * curve[0] + 3 * u * u * t * curve[1] + 3 * u * t * t * curve[2] + t * t * t * curve[3]);
        },
        {1, 0, 0, 0}, duration);
}

Tween Tween::Scale(Object& object, const Vector3& scale, float duration) {
    Object* target = &object;
    return Any(target, [target] { return Wide(target->LocalScale()); }, [target](const Vector4& value) { target->SetLocalScale(value); }, Wide(scale), duration);
}

Tween Tween::RotateTo(Object& object, int axis, float degrees, float duration) {
    Object* target = &object;
    return Any(target,
        [target, axis, degrees] {
            // The shorter way round.
            const float now = target->LocalEuler()[axis];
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
    auto begin = std::make_shared<Quaternion>(target->LocalRotation());
    return Any(target,
        [target, begin] {
            *begin = target->LocalRotation();
            return Vector4(0, 0, 0, 0);
        },
        [target, begin, about](const Vector4& value) { target->SetLocalRotation(*begin * glm::angleAxis(value.x * ToRadians, about)); }, {degrees, 0, 0, 0}, duration);
}

Tween Tween::Tint(Object& object, const Color& color, float duration) {
    const Ref<Object> target = &object;
    return Any(&object, [target] { return TintedOf(target) ? AsVector(TintedOf(target)->GetColor()) : Vector4(0, 0, 0, 0); },
        [target](const Vector4& value) {
            if (ITinted* tinted = TintedOf(target)) tinted->SetColor({value.x, value.y, value.z, value.w});
        },
        AsVector(color), duration);
}

Tween Tween::Fade(Object& object, float alpha, float duration) {
    const Ref<Object> target = &object;
    return Any(&object, [target] { return Vector4(TintedOf(target) ? TintedOf(target)->GetColor().a : 0, 0, 0, 0); },
        [target](const Vector4& value) {
            if (ITinted* tinted = TintedOf(target)) tinted->SetColor(tinted->GetColor().WithAlpha(value.x));
        },
        {alpha, 0, 0, 0}, duration);
}

Tween& Tween::SetEase(Ease ease) {
    if (Running* tween = The().Find(m_Id)) tween->ease = ease;
    return *this;
}

Tween& Tween::SetDelay(float seconds) {
    if (Running* tween = The().Find(m_Id)) tween->delay = seconds;
    return *this;
}

Tween& Tween::SetLoops(int count) {
    if (Running* tween = The().Find(m_Id)) tween->loops = count;
    return *this;
}

Tween& Tween::SetPingPong() {
    if (Running* tween = The().Find(m_Id)) tween->pingPong = true;
    return *this;
}

Tween& Tween::SetOnComplete(std::function<void()> call) {
    if (Running* tween = The().Find(m_Id)) tween->complete = std::move(call);
    return *this;
}

Tween& Tween::SetOwner(Tracked* owner) {
    if (Running* tween = The().Find(m_Id)) {
        tween->owner = owner;
        tween->hasOwner = owner != nullptr;
    }
    return *this;
}

Tween& Tween::SetUnscaled() {
    if (Running* tween = The().Find(m_Id)) tween->unscaled = true;
    return *this;
}

void Tween::SetDuration(float seconds) {
    if (Running* tween = The().Find(m_Id)) tween->duration = seconds;
}

Tween Tween::OfId(int id) { return Tween(id); }
bool Tween::IsRunning() const { return The().Find(m_Id) != nullptr; }

float Tween::Duration() const {
    const Running* tween = The().Find(m_Id);
    return tween ? tween->duration : 0;
}

bool Tween::HasOnComplete() const {
    const Running* tween = The().Find(m_Id);
    return tween && tween->complete;
}

void Tween::Finish(bool complete) {
    Running* tween = The().Find(m_Id);
    if (!tween) return;
    tween->isOver = true;
    tween->Apply(tween->LastTime());
    if (complete && tween->complete) tween->complete();
}

void Tween::Cancel(bool complete) {
    Running* tween = The().Find(m_Id);
    if (!tween) return;
    tween->isOver = true;
    if (complete && tween->complete) tween->complete();
}

void Tween::CancelAllOf(const Tracked& owner) {
    The().ForEach([&](Running& tween) {
        if (tween.hasOwner && tween.owner == &owner) tween.isOver = true;
    });
}

void Tween::CancelAll() { The().CancelAll(); }

int Tween::RunningCount() {
    int count = 0;
    The().ForEach([&](const Running& tween) { count += tween.IsAlive(); });
    return count;
}

}
