/*
 * Hands the voices from the main thread to a thread that owns the mixer. Show leaves the newest
 * list in m_Voices and wakes the thread; Run takes it out and plays it. While the mixer is busy,
 * Run comes back within its patience to have more unpacked; otherwise it sleeps until there is a
 * new list or the end.
 */
#include "Engine/Audio/SoundOutput.h"
#include "Engine/Core/Log.h"
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <optional>
#include <thread>
#include <utility>

namespace Engine {

namespace {

class Output {
public:
    ~Output() {
        {
            const std::lock_guard lock(m_Mutex);
            m_IsEnding = true;
        }
        m_Changed.notify_one();
        // A std::thread that is still joinable when destroyed ends the program.
        if (m_Thread.joinable()) m_Thread.join();
    }

    void Show(std::vector<Voice> voices) {
        // Empty after empty changes nothing, so no thread starts before the first sound.
        const bool wasEmpty = std::exchange(m_IsEmpty, voices.empty());
        if (m_IsSilent || (wasEmpty && m_IsEmpty)) return;
        {
            const std::lock_guard lock(m_Mutex);
            m_Voices = std::move(voices);
        }
        m_Changed.notify_one();
        if (!m_Thread.joinable()) m_Thread = std::thread([this] { Run(); });
    }

private:
    void Run() {
        SoundMixer mixer(SoundMixer::Target::SoundCard);
        m_IsSilent = !mixer.IsOpen();
        if (m_IsSilent) {
            LogInfo("No sound card answers: nothing will be heard");
            return;
        }
        std::vector<Voice> voices;
        std::unique_lock lock(m_Mutex);
        while (!m_IsEnding) {
            if (m_Voices) voices = *std::exchange(m_Voices, std::nullopt);
            // The mutex is free while the mixer unpacks, so Show needn't wait for that.
            lock.unlock();
            const bool isBusy = mixer.Play(voices);
            lock.lock();
            const auto isNeeded = [this] { return m_Voices || m_IsEnding; };
            if (isBusy)
                m_Changed.wait_for(lock, SoundMixer::Patience, isNeeded);
            else
                m_Changed.wait(lock, isNeeded);
        }
    }

    std::mutex m_Mutex;
    std::condition_variable m_Changed;
    std::optional<std::vector<Voice>> m_Voices; ///< that the thread hasn't seen yet
    bool m_IsEnding = false;
    bool m_IsEmpty = true; ///< what the main thread showed last
    // Run sets it and Show reads it, both without the mutex.
    std::atomic<bool> m_IsSilent = false;
    std::thread m_Thread;
};

}

void SoundOutput::Show(std::vector<Voice> voices) {
    static Output output;
    output.Show(std::move(voices));
}

}
