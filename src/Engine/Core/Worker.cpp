/*
 * Runs posted functions on three threads that share one queue, guarded by a single mutex. Posting
 * appends to the queue and wakes a thread, which takes the oldest entry and runs it with the mutex
 * released. The pool comes into being at first use and is taken down at program exit, where it
 * drains the queue first.
 */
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

    void WaitUntilIdle() {
        std::unique_lock lock(m_Mutex);
        m_Idle.wait(lock, [this] { return m_Waiting.empty() && m_Working == 0; });
    }

private:
    void Work() {
        std::unique_lock lock(m_Mutex);
        while (true) {
            m_Changed.wait(lock, [this] { return m_IsEnding || !m_Waiting.empty(); });
            // Ending alone stops no thread: with m_IsEnding set and two entries waiting, both
            // still run, and only then is the queue found empty.
            if (m_Waiting.empty()) return;
            auto work = std::move(m_Waiting.front());
            m_Waiting.pop_front();
            // Counted before the lock goes, so that WaitUntilIdle can't see an empty queue and no
            // workers while this work is in hand.
            ++m_Working;
            lock.unlock();
            work();
            work = nullptr; // what it holds goes before anybody waits for the lock
            lock.lock();
            if (--m_Working == 0 && m_Waiting.empty()) m_Idle.notify_all();
        }
    }

    std::mutex m_Mutex;
    std::condition_variable m_Changed;
    std::condition_variable m_Idle;
    std::deque<std::function<void()>> m_Waiting;
    int m_Working = 0;
    bool m_IsEnding = false;
    std::array<std::thread, 3> m_Threads;
};

}

namespace {

Pool& Workers() {
    static Pool pool;
    return pool;
}

}

void PostToWorker(std::function<void()> work) {
    Workers().Post(std::move(work));
}

}

void Engine::WaitForWorkers() {
    Detail::Workers().WaitUntilIdle();
}
