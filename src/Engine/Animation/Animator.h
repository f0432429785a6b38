#pragma once
#include "Engine/Animation/Clip.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Scene/Component.h"
#include <string>
#include <vector>

namespace Engine {

/// One state of an animator: a clip, or just a length of time.
struct AnimatorState {
    std::string name;
    std::string clip;
    float length = 0; ///< without a clip
    float speed = 1;

    static void Describe(TypeBuilder<AnimatorState>& type);
};

/// Leads from one state to another as soon as all its conditions hold: "Start" (a bool that is set, or a
/// trigger, which it uses up), "!Start", "IdleSeed = 3", "Speed > 0.5", "Speed < 2". "end" holds when the
/// state has run once.
struct AnimatorTransition {
    std::string from; ///< empty for every other state
    std::string to;
    std::vector<std::string> when;
    float duration = 0; ///< of the mixing of both

    static void Describe(TypeBuilder<AnimatorTransition>& type);
};

/// States of which one is current, beginning with the first.
struct AnimatorLayer {
    std::vector<AnimatorState> states;
    std::vector<AnimatorTransition> transitions;

    static void Describe(TypeBuilder<AnimatorLayer>& type);
};

/// Plays the clips of its states on its object, led by parameters that the program sets. It runs on the
/// scaled time, whether anybody sees it or not, so that whoever waits for a state gets there.
class Animator : public Component {
public:
    static void Describe(TypeBuilder<Animator>& type);

    void SetBool(const std::string& name, bool value) { m_Parameters[name] = value; }
    void SetInteger(const std::string& name, int value) { m_Parameters[name] = static_cast<float>(value); }
    void SetFloat(const std::string& name, float value) { m_Parameters[name] = value; }
    void SetTrigger(const std::string& name);
    void ResetTrigger(const std::string& name);
    float GetParameter(const std::string& name) const;
    bool GetBool(const std::string& name) const { return GetParameter(name) != 0; }

    /// Goes to a state at once, or mixing for a while. An unknown one is reported and changes nothing.
    void Play(std::string_view state, int layer = 0, float mixing = 0);
    const std::string& CurrentState(int layer = 0) const;
    bool IsState(std::string_view name, int layer = 0) const { return CurrentState(layer) == name; }
    bool IsInTransition(int layer = 0) const;
    /// How often the current state has run, with the part of the running round.
    float StateTime(int layer = 0) const;
    float StateLength(int layer = 0) const;
    /// Whether the current state has a clip, and is more than a length of time.
    bool PlaysClip(int layer = 0) const;

    float speed = 1;

    void Enabled() override;
    void Disabled() override;

private:
    struct Running {
        std::size_t state = 0;
        float time = 0;    ///< in this state, at its speed
        float called = -1; ///< the events until then
        float mixing = 0, mixed = 0;
        std::vector<ClipPlayer> players; ///< one for each state, made when first played
    };

    static void AdvanceAll(float dt);
    void Prepare();
    void Advance(float dt);
    void Advance(const AnimatorLayer& layer, Running& running, float dt);
    void Enter(const AnimatorLayer& layer, Running& running, std::size_t state, float mixing);
    bool Holds(const std::string& condition, const AnimatorLayer& layer, const Running& running) const;
    float LengthOf(const AnimatorLayer& layer, const Running& running) const;
    const Running* Layer(int layer) const;

    std::vector<AnimatorLayer> m_Layers;
    std::vector<Running> m_Running;
    OrderedMap<std::string, float> m_Parameters;
    std::vector<std::string> m_Triggers; ///< those that are set
};

}
