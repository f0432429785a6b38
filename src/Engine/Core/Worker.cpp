#include "Engine/Core/Worker.h"
#include <array>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace Engine::Detail {

namespace {

class Pool {
public:
    Pool() {
        for (std::thread& thread : m_Threads)
            thread = std::thread([this] { Work(); });
    }

    /// Work that waits is still done: it may be a file that somebody relies on.
    ~Pool() {
        {
            const std::lock_guard lock(m_Mutex);
            m_IsEnding = true;
        }
        m_Changed.notify_all();
        for (std::thread& thread : m_Threads)
            thread.join();
    }

    void Post(std::function<void()> work) {
        {
            const std::lock_guard lock(m_Mutex);
            m_Waiting.push_back(std::move(work));
        }
        m_Changed.notify_one();
    }

private:
    void Work() {
        std::unique_lock lock(m_Mutex);
        while (true) {
            m_Changed.wait(lock, [this] { return m_IsEnding || !m_Waiting.empty(); });
            if (m_Waiting.empty()) return;
            auto work = std::move(m_Waiting.front());
            m_Waiting.pop_front();
            lock.unlock();
            work();
            work = nullptr; // what it holds goes before anybody waits for the lock
            lock.lock();
        }
    }

    std::mutex m_Mutex;
    std::condition_variable m_Changed;
    std::deque<std::function<void()>> m_Waiting;
    bool m_IsEnding = false;
    std::array<std::thread, 3> m_Threads;
};

}

void PostToWorker(std::function<void()> work) {
    static Pool pool;
    pool.Post(std::move(work));
}

}
