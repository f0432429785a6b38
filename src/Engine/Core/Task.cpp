/*
 * Carries cancellation and the outcome of tasks from whoever ends them to whoever waits.
 * Cancelling sets a flag and runs the registered calls on the spot. A finished task hands its
 * calls to the main thread's queue instead, so a waiting coroutine goes on from there and not
 * inside the code that finished the task. Only the cancelled flag is atomic; the lists of calls
 * and of running coroutines have no lock.
 */
#include "Engine/Core/Task.h"
#include "Engine/Core/Log.h"
#include <algorithm>
#include <atomic>

namespace Engine {

struct CancellationToken::State {
    std::atomic<bool> isCancelled = false; // worker threads may look, too
    int lastNumber = 0;
    std::vector<std::pair<int, std::function<void()>>> calls;
    std::vector<std::pair<CancellationToken, int>> links; ///< to those that cancel this one

    // The links hold the other tokens' states alive, so they can still be asked here. Forgetting
    // keeps dead calls from piling up in a token that outlives this state.
    ~State() {
        for (const auto& [token, number] : links)
            token.Forget(number);
    }

    void Cancel() {
        if (isCancelled.exchange(true)) return;
        // Taken out before the first call runs, so a call may use Forget or OnCancelled without
        // disturbing this loop. Forget can't stop a call that is already due.
        const auto due = std::exchange(calls, {});
        for (const auto& [number, call] : due) {
            try {
                call();
            } catch (...) {
                LogFailure("A call on cancellation failed");
            }
        }
    }
};

bool CancellationToken::IsCancelled() const {
    return m_State && m_State->isCancelled;
}

void CancellationToken::ThrowIfCancelled() const {
    if (IsCancelled()) throw Cancelled();
}

int CancellationToken::OnCancelled(std::function<void()> call) const {
    // Real numbers start at 1, so 0 means that nothing was registered.
    if (!m_State) return 0;
    if (IsCancelled()) {
        call();
        return 0;
    }
    m_State->calls.emplace_back(++m_State->lastNumber, std::move(call));
    return m_State->lastNumber;
}

void CancellationToken::Forget(int number) const {
    if (!m_State) return;
    auto& calls = m_State->calls;
    const auto found = std::find_if(
        calls.begin(), calls.end(), [number](const auto& entry) { return entry.first == number; });
    if (found == calls.end()) return;
    const auto call = std::move(found->second); // goes when the list is in order again
    calls.erase(found);
}

CancellationSource::CancellationSource() : m_State(std::make_shared<CancellationToken::State>()) {}

CancellationSource::CancellationSource(const std::vector<CancellationToken>& linked) : CancellationSource() {
    for (const CancellationToken& token : linked) {
        // Weak, so that a linked token doesn't keep this state alive. A token that is cancelled
        // already runs this at once and gives 0, which leaves no link.
        const int number = token.OnCancelled([weak = std::weak_ptr(m_State)] {
            if (const auto state = weak.lock()) state->Cancel();
        });
        if (number > 0) m_State->links.emplace_back(token, number);
    }
}

CancellationToken CancellationSource::Token() const {
    CancellationToken token;
    token.m_State = m_State;
    return token;
}

void CancellationSource::Cancel() {
    m_State->Cancel();
}

void CancellationSource::CancelAfter(float seconds) {
    MainThread::PostAfter(seconds, [weak = std::weak_ptr(m_State)] {
        if (const auto state = weak.lock()) state->Cancel();
    });
}

namespace Detail {

TaskStateBase::~TaskStateBase() {
    if (m_Failure && !m_FailureTaken && !m_Cancelled) LogFailure("A task failed", m_Failure);
}

void TaskStateBase::Fail(std::exception_ptr failure) {
    if (m_Done) return;
    m_Failure = std::move(failure);
    // Rethrowing reveals the type behind the pointer, which must not be null.
    try {
        std::rethrow_exception(m_Failure);
    } catch (const Cancelled&) {
        m_Cancelled = true;
    } catch (...) {
    }
    Finish();
}

void TaskStateBase::WhenDone(std::function<void()> call) {
    if (m_Done) return MainThread::PostNext(std::move(call));
    m_Calls.push_back(std::move(call));
}

void TaskStateBase::Finish() {
    m_Done = true;
    for (auto& call : std::exchange(m_Calls, {}))
        MainThread::PostNext(std::move(call));
}

void Waiting::Begin(TaskStateBase& state, std::coroutine_handle<> coroutine) {
    m_Coroutine = std::make_shared<std::coroutine_handle<>>(coroutine);
    // The call shares the cell that ~Waiting empties. A coroutine destroyed in the meantime leaves
    // null there and isn't resumed.
    state.WhenDone([waiting = m_Coroutine] {
        if (const std::coroutine_handle<> due = *waiting) due.resume();
    });
}

namespace {
RunningTask* s_LastRunning = nullptr;
}

RunningTask::RunningTask() : m_Previous(s_LastRunning) {
    if (m_Previous) m_Previous->m_Next = this;
    s_LastRunning = this;
}

RunningTask::~RunningTask() {
    if (m_Previous) m_Previous->m_Next = m_Next;
    (m_Next ? m_Next->m_Previous : s_LastRunning) = m_Previous;
}

void RunningTask::DestroyAll() {
    // Destroying a coroutine runs ~RunningTask, which moves s_LastRunning back, so the loop ends.
    // Each coroutine in the list must be suspended at this moment.
    while (s_LastRunning)
        s_LastRunning->m_Coroutine.destroy();
}

}

Task<> Finished() {
    const TaskSource<> source;
    source.Succeed();
    return source.Task();
}

Task<> Delay(float seconds, CancellationToken token) {
    const TaskSource<> source;
    if (token.IsCancelled()) {
        source.Cancel();
        return source.Task();
    }
    const int number = token.OnCancelled([source] { source.Cancel(); });
    // Whichever comes first decides the outcome. After a cancellation this still runs, but its
    // Succeed changes nothing.
    MainThread::PostAfter(seconds, [source, token, number] {
        token.Forget(number);
        source.Succeed();
    });
    return source.Task();
}

Task<> NextFrameTask() {
    return Delay(0);
}

}
