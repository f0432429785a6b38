/*
 * Plays clips, shown objects and calls along one time. Play prepares a ClipPlayer for each clip
 * entry and puts the timeline on a shared list; AdvanceAll then steps those on the list each frame
 * until Stop takes them off. Each step moves m_Time and hands the time before it to Show, which
 * uses the two to find what falls due between them.
 */
#include "Engine/Animation/Timeline.h"
#include "Engine/Scene/Frame.h"
#include <algorithm>

namespace Engine {

void Timeline::ClipEntry::Describe(TypeBuilder<ClipEntry>& type) {
    type.Field("start", &ClipEntry::start)
        .Field("target", &ClipEntry::target)
        .Field("clip", &ClipEntry::clip)
        .Field("speed", &ClipEntry::speed);
}
void Timeline::ShowEntry::Describe(TypeBuilder<ShowEntry>& type) {
    type.Field("start", &ShowEntry::start).Field("end", &ShowEntry::end).Field("target", &ShowEntry::target);
}
void Timeline::CallEntry::Describe(TypeBuilder<CallEntry>& type) {
    type.Field("time", &CallEntry::time).Field("call", &CallEntry::call);
}

void Timeline::Describe(TypeBuilder<Timeline>& type) {
    type.Base<Component>()
        .Field("duration", &Timeline::m_Duration)
        .Field("clips", &Timeline::m_Clips)
        .Field("shown", &Timeline::m_Shown);
    type.Field("calls", &Timeline::m_Calls)
        .Field("speed", &Timeline::speed)
        .Field("playOnStart", &Timeline::playOnStart);
    type.Operation("Play", &Timeline::Play).Operation("Stop", &Timeline::Stop);
}

namespace {

std::vector<Ref<Timeline>>& Playing() {
    static auto* const timelines = new std::vector<Ref<Timeline>>;
    return *timelines;
}

}

void Timeline::Started() {
    if (playOnStart) Play();
}

// Without a duration of its own, the latest end of all entries: a clip of length 3 that starts at
// 1 with speed 2 ends at 1 + 3 / 2 = 2.5. Clips that aren't found or have no speed above 0 don't
// count.
float Timeline::GetDuration() const {
    if (m_Duration > 0) return m_Duration;
    float duration = 0;
    for (const ClipEntry& entry : m_Clips) {
        const auto clip = Clip::Find(entry.clip);
        if (clip && entry.speed > 0)
            duration = std::max(duration, entry.start + clip->GetLength() / entry.speed);
    }
    for (const ShowEntry& entry : m_Shown)
        duration = std::max(duration, entry.end);
    for (const CallEntry& entry : m_Calls)
        duration = std::max(duration, entry.time);
    return duration;
}

void Timeline::Play() {
    static const bool isAdded = [] {
        Frame::Add(FrameStage::Animation, "timelines", AdvanceAll);
        return true;
    }();
    static_cast<void>(isAdded);
    if (m_IsPlaying) return;
    // After a Stop midway it goes on from there; from the end it begins anew.
    if (m_Time >= GetDuration()) m_Time = 0;
    m_Players.clear();
    for (const ClipEntry& entry : m_Clips) {
        // An entry without a target still gets an empty player, because Show pairs players and
        // clips by index.
        m_Players.push_back(entry.target ? ClipPlayer(Clip::Find(entry.clip), *entry.target) : ClipPlayer());
    }
    m_IsPlaying = true;
    // Listed before Show, whose calls may already stop it again: Stop must find it in the list.
    Playing().emplace_back(this);
    // The -1 lets events and calls at time 0 come due. When it resumes, nothing up to m_Time is
    // called again.
    Show(m_Time == 0 ? -1 : m_Time);
}

void Timeline::Stop() {
    if (!m_IsPlaying) return;
    m_IsPlaying = false;
    std::erase_if(Playing(), [this](const auto& timeline) { return timeline == this; });
    // Raised last, when the timeline already counts as stopped, so that a listener can call Play
    // again.
    stopped.Raise(*this);
}

void Timeline::AdvanceAll(float dt) {
    std::erase(Playing(), nullptr);
    const std::vector<Ref<Timeline>> playing = Playing(); // one that ends leaves the list
    for (const Ref<Timeline>& timeline : playing) {
        // One that an earlier timeline stopped or destroyed in this round is still in the copy and
        // is passed over.
        if (timeline && timeline->m_IsPlaying) timeline->Advance(dt);
    }
}

void Timeline::Advance(float dt) {
    const float before = m_Time, duration = GetDuration();
    // Held at the duration, so the last step shows exactly the end and calls placed there still
    // come.
    m_Time = std::min(m_Time + dt * speed, duration);
    const Ref<Timeline> self = this;
    Show(before);
    // The calls in Show may have destroyed it, so self is asked before any member is touched.
    if (self && m_Time >= duration) Stop();
}

void Timeline::Show(float before) {
    for (const ShowEntry& entry : m_Shown) {
        if (entry.target) entry.target->SetActive(m_Time >= entry.start && m_Time < entry.end);
    }
    for (std::size_t i = 0; i < m_Players.size(); ++i) {
        if (m_Time < m_Clips[i].start) continue;
        const auto at = [&](float time) { return (time - m_Clips[i].start) * m_Clips[i].speed; };
        m_Players[i].Show(at(m_Time));
        // Clip time counts from the entry's start. In the step that passes the start, -1 stands
        // for before it, so that an event at the clip's 0 is called too.
        m_Players[i].CallEvents(before < m_Clips[i].start ? -1 : at(before), at(m_Time));
    }
    const Ref<Timeline> self = this;
    for (std::size_t i = 0; self && i < m_Calls.size(); ++i) {
        // Open at before and closed at m_Time, so neighbouring steps don't raise the same call
        // twice.
        if (m_Calls[i].time > before && m_Calls[i].time <= m_Time) m_Calls[i].call.Raise();
    }
}

}
