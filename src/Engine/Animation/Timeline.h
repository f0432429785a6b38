#pragma once
#include "Engine/Animation/Clip.h"
#include "Engine/Assets/Calls.h"
#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"
#include <string>
#include <vector>

namespace Engine {

/// A scene played to a plan: clips on objects, objects that appear for a while, and calls, each at its time.
/// It comes to its end by itself, with or without a display.
class Timeline : public Component {
public:
    struct ClipEntry {
        float start = 0;
        Ref<Object> target;
        std::string clip;
        float speed = 1;
        static void Describe(TypeBuilder<ClipEntry>& type);
    };
    struct ShowEntry { ///< active from Start to End, and not before and after
        float start = 0;
        float end = 0;
        Ref<Object> target;
        static void Describe(TypeBuilder<ShowEntry>& type);
    };
    struct CallEntry {
        float time = 0;
        Calls<> call;
        static void Describe(TypeBuilder<CallEntry>& type);
    };

    static void Describe(TypeBuilder<Timeline>& type);

    void Play();
    /// Ends it where it is.
    void Stop();
    bool IsPlaying() const { return m_IsPlaying; }
    float GetTime() const { return m_Time; }
    void SetTime(float time) { m_Time = time; }
    float GetDuration() const;

    /// Raised at its end and when it is stopped.
    Signal<Timeline&> stopped;

    float speed = 1;
    bool playOnStart = false;

    void Started() override;
    void Disabled() override { Stop(); }

private:
    static void AdvanceAll(float dt);
    void Advance(float dt);
    void Show(float before);

    float m_Duration = 0;
    std::vector<ClipEntry> m_Clips;
    std::vector<ShowEntry> m_Shown;
    std::vector<CallEntry> m_Calls;
    std::vector<ClipPlayer> m_Players; ///< one for each clip entry
    float m_Time = 0;
    bool m_IsPlaying = false;
};

}
