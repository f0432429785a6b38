/*
 * Runs coroutines that pause on a Wait and go on at a later point of the program's frames. Start
 * runs a routine up to its first wait and puts its State into one of three shared waiting lists;
 * Resume goes through one list and continues those whose wait is over. A routine that awaits
 * another shares its State with it, so one wait stands for the whole chain. The runner keeps the
 * states too, so that StopAll can end them.
 */
#include "Engine/Core/Routine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include <array>

namespace Engine {

/// A started routine with those that it waits for, one inside the other.
struct RoutineHandle::State {
    using List = std::vector<std::shared_ptr<State>>;

    // Owns the outermost coroutine. Each inner one lies in the frame of the one that awaits it, so
    // destroying this one takes the chain along.
    Routine routine;
    std::coroutine_handle<Routine::promise_type> current; ///< the innermost one
    Wait wait;
    double due = 0;
    std::uint64_t frame = 0; ///< in which the wait began
    bool isRunning = false;
    bool hasEnded = false;

    /// Those that wait, in the order in which they go on: during the frame, for a fixed step, for the frame's
    /// end.
    static List& Waiting(Wait::Kind kind) {
        static auto* const lists = new std::array<List, 3>;
        return (*lists)[kind == Wait::Kind::FixedStep ? 1 : kind == Wait::Kind::EndOfFrame ? 2 : 0];
    }

    static void Go(const std::shared_ptr<State>& state);
    bool RunToNextWait();
    bool IsDue() const;
    void End();
};

// The state must not be in a waiting list when this is called. If the routine was stopped from
// inside, the second End, with isRunning now false, is what frees the coroutine.
void RoutineHandle::State::Go(const std::shared_ptr<State>& state) {
    state->isRunning = true;
    const bool waits = state->RunToNextWait();
    state->isRunning = false;
    if (waits) {
        Waiting(state->wait.kind).push_back(state);
    } else {
        state->End();
    }
}

// One routine never resumes another: they are gone through here, one after the other, however deep they lie.
bool RoutineHandle::State::RunToNextWait() {
    while (true) {
        // Remembered because resume may change current. Afterwards the coroutine is done and its
        // outer one goes on, or current is an inner one that runs next, or current is unchanged
        // and the chain has met a real wait.
        const auto running = current;
        running.resume();
        if (hasEnded) return false;
        if (running.done()) {
            const Routine::promise_type& promise = running.promise();
            if (!promise.outer) {
                // Only a failure that left the outermost routine ends up here; an inner one is
                // thrown on into the routine that awaited it.
                if (promise.failure) LogFailure("A routine failed", promise.failure);
                return false;
            }
            current = promise.outer;
        } else if (current == running) {
            return true;
        }
    }
}

bool RoutineHandle::State::IsDue() const {
    // These lists are gone through only at their own point, so being visited is all they wait for,
    // even within the same frame.
    if (wait.kind == Wait::Kind::FixedStep || wait.kind == Wait::Kind::EndOfFrame) return true;
    // Comes before the condition is asked, so a wait of zero seconds or an Until that already
    // holds still lasts until the next frame.
    if (Time::Frame() <= frame) return false;
    switch (wait.kind) {
    case Wait::Kind::Seconds:
        return Time::Now() + Time::Rounding >= due;
    case Wait::Kind::RealSeconds:
        return Time::RealNow() + Time::Rounding >= due;
    case Wait::Kind::Until:
        return wait.condition();
    default:
        return true;
    }
}

// A coroutine can't be destroyed while its own code runs, so in that case only the mark is set and
// Go calls End again. Otherwise the routine moves into a local first, since destroying it may run
// destructors that stop it once more.
void RoutineHandle::State::End() {
    hasEnded = true;
    if (!isRunning) const Routine gone = std::move(routine); // else it goes when it next waits
}

bool RoutineHandle::IsRunning() const {
    return m_State && !m_State->hasEnded;
}

void RoutineHandle::Stop() const {
    // The copy keeps the state alive if ending it destroys this very handle, such as one held by
    // the coroutine itself.
    if (const auto state = m_State) state->End();
}

Routine::~Routine() {
    if (m_Coroutine) m_Coroutine.destroy();
}

Routine& Routine::operator=(Routine&& other) noexcept {
    // The old coroutine passes to the other side and is destroyed with it.
    std::swap(m_Coroutine, other.m_Coroutine);
    return *this;
}

void Routine::promise_type::WaitFor(Wait wait) {
    running->frame = Time::Frame();
    // At time 10 a wait of 2.5 seconds is due at 12.5. The other kinds get a due time as well, but
    // IsDue doesn't read it.
    running->due = (wait.kind == Wait::Kind::RealSeconds ? Time::RealNow() : Time::Now()) + wait.seconds;
    running->wait = std::move(wait);
}

Routine::promise_type::Pause Routine::promise_type::await_transform(Wait wait) {
    return {*this, std::move(wait)};
}

Routine::promise_type::Pause Routine::promise_type::await_transform(RoutineHandle other) {
    // Must be read before the handle moves into the condition on the next line.
    const bool isOver = !other.IsRunning();
    return {*this, Until([other = std::move(other)] { return !other.IsRunning(); }), isOver};
}

Routine::promise_type::Pause Routine::promise_type::await_transform(std::shared_ptr<Operation> operation) {
    // A null operation counts as over from the start. The condition reads through the pointer, so
    // it must be asked only where this is false.
    const bool isOver = !operation || operation->IsDone();
    return {*this, Until([operation = std::move(operation)] { return operation->IsDone(); }), isOver};
}

Routine::promise_type::Inner Routine::promise_type::await_transform(Routine routine) {
    return {std::move(routine)};
}

// Resumes nothing itself: control returns to RunToNextWait, which finds current changed and runs
// the inner routine. Sharing the State lets waits of the inner one land where Resume looks for
// them.
void Routine::promise_type::Inner::await_suspend(std::coroutine_handle<promise_type> outer) {
    promise_type& inner = routine.m_Coroutine.promise();
    inner.outer = outer;
    inner.running = outer.promise().running;
    inner.running->current = routine.m_Coroutine;
}

void Routine::promise_type::Inner::await_resume() const {
    // Throws at the co_await of the outer routine, which may catch it; otherwise it travels
    // outwards until it is logged.
    if (routine && routine.m_Coroutine.promise().failure)
        std::rethrow_exception(routine.m_Coroutine.promise().failure);
}

RoutineRunner::RoutineRunner() = default;
RoutineRunner::~RoutineRunner() {
    StopAll();
}

RoutineRunner& RoutineRunner::Shared() {
    static auto* const runner = new RoutineRunner;
    return *runner;
}

RoutineHandle RoutineRunner::Start(Routine routine) {
    if (!routine) return {};
    // With 7 states in a full list of 7 and none ended, room is made for 15; if 5 have ended, 2
    // stay and the memory suffices. Cleaning up only when full keeps starts cheap.
    if (m_Routines.size() == m_Routines.capacity()) { // before the list grows, those that ended leave it
        std::erase_if(m_Routines, [](const auto& state) { return state->hasEnded; });
        m_Routines.reserve(2 * m_Routines.size() + 1);
    }
    const auto state = std::make_shared<RoutineHandle::State>();
    state->current = routine.m_Coroutine;
    // Set before the first resume, since the first co_await already writes its wait through this
    // pointer.
    state->current.promise().running = state.get();
    state->routine = std::move(routine);
    // Listed before it runs, so a StopAll from inside the routine reaches it.
    m_Routines.push_back(state);
    RoutineHandle::State::Go(state); // may destroy this runner
    return RoutineHandle(state);
}

void RoutineRunner::StopAll() {
    // The list is emptied first, because ending a routine runs destructors that may use this
    // runner again.
    for (const auto& state : std::exchange(m_Routines, {}))
        state->End();
}

void RoutineRunner::Resume(Wait::Kind point) {
    using State = RoutineHandle::State;
    State::List& waiting = State::Waiting(point);
    if (waiting.empty()) return;
    State::List due;          // those that wait again, or only now, have their turn next time
    static State::List spare; // so that waiting costs no memory
    due.swap(spare);
    // The waiting list gets the empty spare memory and fills up again during the loop, while this
    // round's states stay untouched in due.
    due.swap(waiting);
    for (auto& state : due) {
        // A stopped routine stays in its list until this visit drops it. The check also catches
        // one that was stopped by another earlier in this round.
        if (state->hasEnded) continue;
        bool isDue = true;
        try {
            isDue = state->IsDue();
        } catch (...) {
            LogFailure("The condition of a routine failed");
            state->End();
            continue;
        }
        if (isDue) {
            State::Go(state);
        } else {
            // Goes behind those that paused again before it, so the order is kept from round to
            // round.
            waiting.push_back(std::move(state));
        }
    }
    due.clear();
    due.swap(spare);
}

}
