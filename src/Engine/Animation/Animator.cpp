/*
 * Runs one state machine for each layer and plays the clips of the current states on the
 * animator's object. In the animation stage AdvanceAll goes over the enabled animators; for each
 * layer with states, Advance lets at most one transition fire, then moves the time on, shows the
 * clip and calls its events. m_Running holds the changing part of a layer under the same index as
 * m_Layers, and Prepare has to size it first. Parameters and triggers belong to the whole
 * animator, so a trigger that one layer uses up is gone for the layers after it.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Frame.h"
#include <algorithm>
#include <cstdlib>
#include <utility>

namespace Engine {

void AnimatorState::Describe(TypeBuilder<AnimatorState>& type) {
    type.Field("name", &AnimatorState::name)
        .Field("clip", &AnimatorState::clip)
        .Field("length", &AnimatorState::length);
    type.Field("speed", &AnimatorState::speed);
}

void AnimatorTransition::Describe(TypeBuilder<AnimatorTransition>& type) {
    type.Field("from", &AnimatorTransition::from)
        .Field("to", &AnimatorTransition::to)
        .Field("when", &AnimatorTransition::when);
    type.Field("duration", &AnimatorTransition::duration);
}

void AnimatorLayer::Describe(TypeBuilder<AnimatorLayer>& type) {
    type.Field("states", &AnimatorLayer::states).Field("transitions", &AnimatorLayer::transitions);
}

void Animator::Describe(TypeBuilder<Animator>& type) {
    type.Base<Component>().Field("layers", &Animator::m_Layers).Field("speed", &Animator::speed);
}

namespace {

// Gives the first state of that name, or states.size() when there is none, which callers have to
// check before they use it as an index.
std::size_t FindState(const AnimatorLayer& layer, std::string_view name) {
    const auto found = std::find_if(layer.states.begin(), layer.states.end(),
        [&](const AnimatorState& state) { return state.name == name; });
    return static_cast<std::size_t>(found - layer.states.begin());
}

}

void Animator::Enabled() {
    // The initializer of a static runs once, so the stage gets a single entry however many
    // animators are enabled.
    static const bool isAdded = [] {
        Frame::Add(FrameStage::Animation, "animators", AdvanceAll);
        return true;
    }();
    static_cast<void>(isAdded);
    Prepare();
    Roster<Animator>::Join(*this);
}

void Animator::Disabled() {
    Roster<Animator>::Leave(*this);
}

// A neighbour may play a state before this one was created.
void Animator::Prepare() {
    // Once the sizes agree this does nothing, so a state that Play entered early survives the call
    // from Enabled.
    if (m_Running.size() == m_Layers.size()) return;
    m_Running.resize(m_Layers.size());
    for (std::size_t i = 0; i < m_Layers.size(); ++i)
        m_Running[i].players.resize(m_Layers[i].states.size());
}

void Animator::AdvanceAll(float dt) {
    const std::vector<Animator*> playing = Roster<Animator>::All(); // events may add and remove
    for (Animator* animator : playing) {
        // The list is a copy, so an animator that an earlier one's event has disabled is still in
        // it and has to be skipped here.
        if (animator->IsActiveAndEnabled() && !animator->IsDestroyed())
            animator->Advance(dt * animator->speed);
    }
}

void Animator::Advance(float dt) {
    for (std::size_t i = 0; i < m_Layers.size(); ++i) {
        if (!m_Layers[i].states.empty()) Advance(m_Layers[i], m_Running[i], dt);
    }
}

void Animator::Advance(const AnimatorLayer& layer, Running& running, float dt) {
    for (const AnimatorTransition& transition : layer.transitions) {
        const std::string& now = layer.states[running.state].name;
        // An empty from fits each state but the target itself; without that exception, a condition
        // that stays true would enter the target anew in each frame.
        if (transition.from.empty() ? transition.to == now : transition.from != now) continue;
        const bool holds = std::all_of(transition.when.begin(), transition.when.end(),
            [&](const std::string& condition) { return Holds(condition, layer, running); });
        if (!holds) continue;
        // Triggers are used up only once all conditions hold, so until then they stay set. The
        // conditions are passed as written; one that names no set trigger erases nothing.
        for (const std::string& used : transition.when)
            ResetTrigger(used);
        const std::size_t next = FindState(layer, transition.to);
        if (next < layer.states.size()) Enter(layer, running, next, transition.duration);
        break;
    }

    const AnimatorState& state = layer.states[running.state];
    // time runs at the state's speed, mixed doesn't, so a fast state doesn't shorten its mixing.
    running.time += dt * state.speed;
    running.mixed += dt;
    ClipPlayer& player = running.players[running.state];
    // The player is made when the state is first played and then kept, so its targets are looked
    // up once. A state without a clip goes no further than the next line, with its time already
    // counted.
    if (!player.GetClip() && !state.clip.empty()) player = ClipPlayer(Clip::Find(state.clip), GetObject());
    if (!player.GetClip()) return;
    // The rest of the way is shared out over the frames that are left, so that the mixing ends with the clip
    // alone.
    const float left = running.mixing - running.mixed + dt;
    // With mixing 0.3 and dt 0.1 the weights are 1/3, 1/2 and 1: each is applied to what the last
    // frame left, so the old pose keeps 2/3, then 1/3, then nothing.
    player.Show(running.time, left > dt ? dt / left : 1);
    // called moves on before the events run, so if one of them calls Play, the -1 that Enter sets
    // is not overwritten.
    player.CallEvents(std::exchange(running.called, running.time), running.time);
}

void Animator::Enter(const AnimatorLayer& layer, Running& running, std::size_t state, float mixing) {
    running.state = state;
    running.time = 0;
    // Lies before 0, so that an event at time 0 is called in the first frame.
    running.called = -1;
    running.mixing = mixing;
    running.mixed = 0;
}

bool Animator::Holds(const std::string& condition, const AnimatorLayer& layer, const Running& running) const {
    // time is not wrapped for clips that loop, so "end" also holds for them after the first round
    // and stays true.
    if (condition == "end") return running.time >= LengthOf(layer, running);
    const std::size_t sign = condition.find_first_of("=<>");
    if (sign != std::string::npos) {
        const float value = GetParameter(Text::Trim(condition.substr(0, sign)));
        // For "Speed > 0.5" sign is 6: the name is "Speed" after trimming, and strtof skips the
        // blank before 0.5. Text that is no number counts as 0.
        const float wanted = std::strtof(condition.c_str() + sign + 1, nullptr);
        return condition[sign] == '=' ? value == wanted
            : condition[sign] == '<'  ? value < wanted
                                      : value > wanted;
    }
    const bool isNot = condition.starts_with('!');
    const std::string name = condition.substr(isNot ? 1 : 0);
    const bool isSet =
        GetBool(name) || std::find(m_Triggers.begin(), m_Triggers.end(), name) != m_Triggers.end();
    // Without "!" this is isSet itself, with it the opposite. A parameter other than 0 and a
    // trigger of that name count alike.
    return isSet != isNot;
}

// The length is in the state's own time: 2 at speed 2 is over after 1 second of the animator. The
// state's length also stands in for a clip that can't be found.
float Animator::LengthOf(const AnimatorLayer& layer, const Running& running) const {
    const AnimatorState& state = layer.states[running.state];
    if (state.clip.empty()) return state.length;
    const auto clip = Clip::Find(state.clip);
    return clip ? clip->GetLength() : state.length;
}

void Animator::SetTrigger(const std::string& name) {
    // Taken out first, so that a name is in the list only once however often it is set.
    ResetTrigger(name);
    m_Triggers.push_back(name);
}

void Animator::ResetTrigger(const std::string& name) {
    std::erase(m_Triggers, name);
}

float Animator::GetParameter(const std::string& name) const {
    const auto found = m_Parameters.find(name);
    return found != m_Parameters.end() ? found->second : 0;
}

void Animator::Play(std::string_view state, int layer, float mixing) {
    Prepare();
    // A negative layer becomes a huge index, fails the check below and ends in the error.
    const auto index = static_cast<std::size_t>(layer);
    if (index < m_Layers.size()) {
        const std::size_t found = FindState(m_Layers[index], state);
        if (found < m_Layers[index].states.size())
            return Enter(m_Layers[index], m_Running[index], found, mixing);
    }
    LogError("The animator of " + GetObject().Path() + " has no state \"" + std::string(state) + "\"");
}

const Animator::Running* Animator::Layer(int layer) const {
    const auto index = static_cast<std::size_t>(layer);
    // Null before Prepare has run, for a layer out of range and for one without states; the
    // queries below turn that into their defaults.
    return index < m_Running.size() && !m_Layers[index].states.empty() ? &m_Running[index] : nullptr;
}

const std::string& Animator::CurrentState(int layer) const {
    static const std::string none;
    const Running* running = Layer(layer);
    return running ? m_Layers[static_cast<std::size_t>(layer)].states[running->state].name : none;
}

bool Animator::IsInTransition(int layer) const {
    const Running* running = Layer(layer);
    return running && running->mixed < running->mixing;
}

bool Animator::PlaysClip(int layer) const {
    const Running* running = Layer(layer);
    return running && !m_Layers[static_cast<std::size_t>(layer)].states[running->state].clip.empty();
}

float Animator::StateLength(int layer) const {
    const Running* running = Layer(layer);
    return running ? LengthOf(m_Layers[static_cast<std::size_t>(layer)], *running) : 0;
}

float Animator::StateTime(int layer) const {
    const Running* running = Layer(layer);
    const float length = StateLength(layer);
    // Three seconds in a state of two give 1.5. Without a length the answer is 1, as if the state
    // had run once.
    return running && length > 0 ? running->time / length : 1;
}

}
