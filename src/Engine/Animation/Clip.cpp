/*
 * Loads clips from JSON and plays them on an object. Find reads a clip once and shares it; a
 * ClipPlayer looks up what the tracks move when it is made, so that Show only has to evaluate keys
 * and write values. m_Targets has one entry for each track under the same index, and Show relies
 * on that. The caller keeps the time: it gives Show the moment and CallEvents the span that has
 * gone by, both without wrapping them for loops.
 */
#include "Engine/Animation/Clip.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <map>

namespace Engine {

void Clip::Track::Describe(TypeBuilder<Track>& type) {
    type.Field("path", &Track::path).Field("property", &Track::property).Field("keys", &Track::keys);
}
void Clip::Event::Describe(TypeBuilder<Event>& type) {
    type.Field("time", &Event::time).Field("call", &Event::call);
}

void Clip::Describe(TypeBuilder<Clip>& type) {
    type.Field("length", &Clip::length)
        .Field("loop", &Clip::loop)
        .Field("tracks", &Clip::tracks)
        .Field("events", &Clip::events);
}

std::shared_ptr<const Clip> Clip::Find(const std::string& name) {
    static std::map<std::string, std::shared_ptr<const Clip>> clips;
    // The name is entered with null before the file is read, so a missing clip is reported once
    // and later calls get the null.
    const auto [place, isNew] = clips.emplace(name, nullptr);
    if (!isNew) return place->second;
    const std::string file = "animations/" + name + ".json";
    const auto text = ReadFile(Folders::Content() / file);
    if (!text) {
        LogError("There is no animation " + name);
        return nullptr;
    }
    auto clip = std::make_shared<Clip>();
    JsonReader json = JsonReader::ForContent(*text);
    ValueTypeOf<Clip>().Read(json, clip.get());
    // Problems are only reported; the clip is kept with what could be read.
    for (const std::string& problem : json.Problems())
        LogError("content/" + file + ":" + problem);
    return place->second = clip;
}

float Clip::GetLength() const {
    // A length that was set wins over the content. Otherwise the latest moment counts: keys until
    // 1.2 and an event at 1.5 give 1.5.
    if (length > 0) return length;
    float length = 0;
    for (const Track& track : tracks)
        length = std::max(length, track.keys.Length());
    for (const Event& event : events)
        length = std::max(length, event.time);
    return length;
}

ClipPlayer::ClipPlayer(std::shared_ptr<const Clip> clip, Object& object)
    : m_Clip(std::move(clip)), m_Object(&object) {
    if (!m_Clip) return;
    // The place in this list is cast to Property below, so its order has to match that enum.
    constexpr const char* names[] = {"position", "rotation", "scale", "color", "alpha", "active"};
    for (const Clip::Track& track : m_Clip->tracks) {
        Target target{Property::Field, track.path.empty() ? &object : object.Find(track.path), {}, nullptr};
        const auto name = std::find(std::begin(names), std::end(names), track.property);
        if (name != std::end(names)) {
            target.property = static_cast<Property>(name - names);
        } else if (target.object) {
            // "Animator.speed" is split at 8 into the type's name and the field's. Without a dot
            // no component fits and the track is reported below.
            const std::size_t point = track.property.find('.');
            for (const auto& component : target.object->Components()) {
                const Component& candidate = *component;
                const TypeInfo* type = Types::Find(typeid(candidate));
                if (!type || type->Name() != track.property.substr(0, point) || point == std::string::npos)
                    continue;
                const FieldInfo* field = type->FindField(track.property.substr(point + 1));
                // Apply writes through a float pointer, so fields of other types are refused. The
                // search goes on after a match, so of two components of one type the later is
                // moved.
                if (!field || &field->Type() != &ValueTypeOf<float>()) continue;
                target.component = component.get();
                target.field = field;
            }
        }
        if (!target.object || (target.property == Property::Field && !target.field)) {
            LogError("An animation of " + object.Path() + " moves \"" + track.path + "\" " + track.property +
                ", which is not there");
            // The entry is still added, to keep the indices in step with the tracks; the null
            // makes Show pass over it.
            target.object = nullptr;
        }
        m_Targets.push_back(std::move(target));
    }
}

void ClipPlayer::Show(float time, float weight) const {
    if (!m_Object || !m_Clip) return;
    const float length = m_Clip->GetLength();
    // With a length of 2, time 5 shows 1 in a loop, and otherwise the pose at 2, which then stays.
    time = m_Clip->loop && length > 0 ? std::fmod(time, length) : std::min(time, length);
    for (std::size_t i = 0; i < m_Targets.size(); ++i) {
        if (m_Targets[i].object) Apply(m_Targets[i], m_Clip->tracks[i].keys.At(time), weight);
    }
}

void ClipPlayer::Apply(const Target& target, const Vector3& value, float weight) const {
    Object& object = *target.object;
    // Mixes from what the object has now: 10 towards 20 with weight 0.25 gives 12.5. The full
    // weight sets the value exactly.
    const auto mixed = [&](const Vector3& now) { return weight >= 1 ? value : now + (value - now) * weight; };
    switch (target.property) {
    case Property::Position:
        return object.SetLocalPosition(mixed(object.LocalPosition()));
    case Property::Rotation: {
        const Quaternion turned = FromEuler(value);
        return object.SetLocalRotation(
            weight >= 1 ? turned : glm::slerp(object.LocalRotation(), turned, weight));
    }
    case Property::Scale:
        return object.SetLocalScale(mixed(object.LocalScale()));
    case Property::Active:
        // On and off can't be mixed, so nothing happens until the weight reaches one half.
        if (weight >= 0.5f) object.SetActive(value.x > 0.5f);
        return;
    case Property::Color:
    case Property::Alpha:
        if (ITinted* tinted = object.Get<ITinted>()) {
            const Color now = tinted->GetColor();
            const bool alpha = target.property == Property::Alpha;
            // Alpha travels in x so that both share mixed. Each property leaves the other's
            // channels as they are, so tracks for color and alpha can run together.
            const Vector3 color = mixed(alpha ? Vector3(now.a, 0, 0) : Vector3(now.r, now.g, now.b));
            tinted->SetColor(alpha ? now.WithAlpha(color.x) : Color{color.x, color.y, color.z, now.a});
        }
        return;
    case Property::Field:
        if (Component* component = target.component.Get()) {
            // dynamic_cast to void* gives the start of the whole object, whatever its bases, and
            // In finds the field from there.
            auto& number = *static_cast<float*>(target.field->In(dynamic_cast<void*>(component)));
            number = mixed({number, 0, 0}).x;
        }
    }
}

void ClipPlayer::CallEvents(float from, float to) const {
    if (!m_Clip) return;
    // Without a loop the length is 0, and passed can then only give 0 or 1.
    const float length = m_Clip->loop ? m_Clip->GetLength() : 0;
    // How often a moment has passed until then.
    const auto passed = [length](float moment, float time) {
        // For an event at 0.5 in a loop of 2, time 0.4 gives 0, 2.4 gives 1 and 2.6 gives 2.
        return time < moment ? 0 : length > 0 ? 1 + std::floor((time - moment) / length) : 1;
    };
    for (const Clip::Event& event : m_Clip->events) {
        // Only a difference counts, so a step that spans several rounds still calls the event
        // once.
        if (passed(event.time, to) == passed(event.time, from)) continue;
        bool called = false;
        for (Object* object = m_Object.Get(); object && !called; object = object->Parent()) {
            for (const auto& component : object->Components()) {
                const Component& candidate = *component;
                const TypeInfo* type = Types::Find(typeid(candidate));
                const OperationInfo* operation = type ? type->FindOperation(event.call) : nullptr;
                // The call below passes no argument, so an operation that wants one is passed over
                // and the search goes on, up through the parents.
                if (!operation || operation->Argument()) continue;
                operation->Call(dynamic_cast<void*>(component.get()), nullptr);
                called = true;
                break;
            }
        }
        if (!called && m_Object)
            LogError("Nothing on " + m_Object->Path() + " can be called \"" + event.call + "\"");
    }
}

}
