#pragma once
#include "Engine/Animation/Curve.h"
#include "Engine/Scene/Object.h"
#include <memory>
#include <string>
#include <vector>

namespace Engine {

/// A movement of an object and what is below it: curves for placements, colours and numbers, and calls at
/// certain times. Read from content/animations; shared by all who play it.
class Clip {
public:
    struct Track {
        std::string path;     ///< below the animated object; empty for itself
        std::string property; ///< position, rotation, scale, color, alpha, active, or "Class.Field"
        Curve keys;

        static void Describe(TypeBuilder<Track>& type);
    };
    struct Event {
        float time = 0;
        std::string call; ///< an operation of a component on the animated object or above it

        static void Describe(TypeBuilder<Event>& type);
    };

    static void Describe(TypeBuilder<Clip>& type);

    /// None, with an error in the log, where there is no such file.
    static std::shared_ptr<const Clip> Find(const std::string& name);

    /// How long it lasts; without a length of its own as long as its last key or event.
    float GetLength() const;

    float length = 0;
    bool loop = false;
    std::vector<Track> tracks;
    std::vector<Event> events;
};

/// Puts a clip's values onto one object. Where the clip and the object don't fit, that track does nothing.
class ClipPlayer {
public:
    ClipPlayer() = default;
    ClipPlayer(std::shared_ptr<const Clip> clip, Object& object);

    const Clip* GetClip() const { return m_Clip.get(); }

    // Times count on past the clip's end: it then begins anew, or rests.

    /// Shows the moment. `weight` below 1 mixes with what the object looks like now.
    void Show(float time, float weight = 1) const;
    /// Calls the events after `from` up to `to`, in the order of the clip, each once however many rounds that
    /// was.
    void CallEvents(float from, float to) const;

private:
    enum class Property { Position, Rotation, Scale, Color, Alpha, Active, Field };
    struct Target {
        Property property;
        Ref<Object> object;
        Ref<Component> component; ///< whose field it is
        const FieldInfo* field = nullptr;
    };

    void Apply(const Target& target, const Vector3& value, float weight) const;

    std::shared_ptr<const Clip> m_Clip;
    Ref<Object> m_Object;
    std::vector<Target> m_Targets; ///< one for each track
};

}
