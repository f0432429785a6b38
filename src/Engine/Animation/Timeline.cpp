#include "Engine/Animation/Timeline.h"
#include "Engine/Scene/Frame.h"
#include <algorithm>
#include <cmath>

namespace Engine {

void Timeline::ClipEntry::Describe(TypeBuilder<ClipEntry>& type) {
    type.Field("Start", &ClipEntry::Start).Field("Target", &ClipEntry::Target).Field("Clip", &ClipEntry::Clip).Field("Speed", &ClipEntry::Speed);
}
void Timeline::ShowEntry::Describe(TypeBuilder<ShowEntry>& type) {
    type.Field("Start", &ShowEntry::Start).Field("End", &ShowEntry::End).Field("Target", &ShowEntry::Target);
}
void Timeline::CallEntry::Describe(TypeBuilder<CallEntry>& type) { type.Field("Time", &CallEntry::Time).Field("Call", &CallEntry::Call); }

void Timeline::Describe(TypeBuilder<Timeline>& type) {
    type.Base<Component>().Field("Duration", &Timeline::m_Duration).Field("Clips", &Timeline::m_Clips).Field("Shown", &Timeline::m_Shown);
    type.Field("Calls", &Timeline::m_Calls).Field("Speed", &Timeline::Speed).Field("PlayOnStart", &Timeline::PlayOnStart);
    type.Operation("Play", &Timeline::Play).Operation("Stop", &Timeline::Stop);
}

namespace {

std::vector<Ref<Timeline>>& Playing() {
    static auto* const timelines = new std::vector<Ref<Timeline>>;
    return *timelines;
}

}

void Timeline::Started() {
    if (PlayOnStart) Play();
}

float Timeline::GetDuration() const {
    if (m_Duration > 0) return m_Duration;
    float duration = 0;
    for (const ClipEntry& entry : m_Clips) {
        const auto clip = Clip::Find(entry.Clip);
        if (clip && entry.Speed > 0) duration = std::max(duration, entry.Start + clip->GetLength() / entry.Speed);
    }
    for (const ShowEntry& entry : m_Shown) duration = std::max(duration, entry.End);
    for (const CallEntry& entry : m_Calls) duration = std::max(duration, entry.Time);
    return duration;
}

void Timeline::Play() {
    static const bool isAdded = [] {
        Frame::Add(FrameStage::Animation, "timelines", AdvanceAll);
        return true;
    }();
    static_cast<void>(isAdded);
    if (m_IsPlaying) return;
    if (m_Time >= GetDuration()) m_Time = 0;
    m_Players.clear();
    for (const ClipEntry& entry : m_Clips) {
        m_Players.push_back(entry.Target ? ClipPlayer(Clip::Find(entry.Clip), *entry.Target) : ClipPlayer());
    }
    m_IsPlaying = true;
    Playing().emplace_back(this);
    Show(m_Time == 0 ? -1 : m_Time);
}

void Timeline::Stop() {
    if (!m_IsPlaying) return;
    m_IsPlaying = false;
    std::erase_if(Playing(), [this](const auto& timeline) { return timeline == this; });
    Stopped.Raise(*this);
}

void Timeline::AdvanceAll(float dt) {
    const std::vector<Ref<Timeline>> playing = Playing(); // one that ends leaves the list
    for (const Ref<Timeline>& timeline : playing) {
        if (timeline && timeline->m_IsPlaying) timeline->Advance(dt);
    }
}

void Timeline::Advance(float dt) {
    const float before = m_Time, duration = GetDuration();
    m_Time = std::min(m_Time + dt * Speed, duration);
    const Ref<Timeline> self = this;
    Show(before);
    if (self && m_Time >= duration) Stop();
}

void Timeline::Show(float before) {
    for (const ShowEntry& entry : m_Shown) {
        if (entry.Target) entry.Target->SetActive(m_Time >= entry.Start && m_Time < entry.End);
    }
    for (std::size_t i = 0; i < m_Players.size(); ++i) {
        const Clip* clip = m_Players[i].GetClip();
        if (!clip || m_Time < m_Clips[i].Start) continue;
        const auto at = [&](float time) { return (time - m_Clips[i].Start) * m_Clips[i].Speed; };
        const float length = clip->GetLength(), now = at(m_Time);
        m_Players[i].Show(clip->Loop && length > 0 ? std::fmod(now, length) : std::min(now, length));
        m_Players[i].CallEvents(before < m_Clips[i].Start ? -1 : at(before), now);
    }
    const Ref<Timeline> self = this;
    for (std::size_t i = 0; self && i < m_Calls.size(); ++i) {
        if (m_Calls[i].Time > before && m_Calls[i].Time <= m_Time) m_Calls[i].Call.Raise();
    }
}

}
