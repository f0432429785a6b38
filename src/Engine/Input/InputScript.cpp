/*
 * Turns a JSON list of timed steps into input events and hands them to Input. Play reads the
 * steps, Plan breaks each into single events in one queue sorted by due time, and a handler in the
 * frame's clock stage sends those whose time has come. Every call of Play adds to the same queue,
 * which is emptied when the frame is reset.
 */
#include "Engine/Input/InputScript.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Time.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/Frame.h"
#include <algorithm>

namespace Engine {

namespace {

struct Step {
    float at = 0;
    // A negative x marks a part that the step doesn't have; Plan looks at x alone, so 0 is still a
    // valid place.
    Vector2 tap{-1, -1};
    Vector2 move{-1, -1};
    Vector2 scroll{0, 0};
    Vector4 drag{-1, -1, -1, -1};
    float over = 0.25f; ///< how long a drag takes
    Key key = Key::None;
    std::string type;

    static void Describe(TypeBuilder<Step>& builder) {
        builder.Field("at", &Step::at)
            .Field("tap", &Step::tap)
            .Field("move", &Step::move)
            .Field("scroll", &Step::scroll);
        builder.Field("drag", &Step::drag)
            .Field("over", &Step::over)
            .Field("key", &Step::key)
            .Field("type", &Step::type);
    }
};

struct Timed {
    double at;
    InputEvent event;
};

/// In the order of their times.
std::vector<Timed>& Waiting() {
    static auto* const waiting = new std::vector<Timed>;
    return *waiting;
}

void Plan(const Step& step) {
    using Kind = InputEvent::Kind;
    const auto add = [&](float after, InputEvent event) {
        // Counted from the moment of planning, on the real clock.
        const double at = Time::RealNow() + static_cast<double>(step.at + after);
        // Equal times go behind those already waiting, which keeps a tap's move ahead of its
        // press.
        const auto later = std::upper_bound(Waiting().begin(), Waiting().end(), at,
            [](double time, const Timed& timed) { return time < timed.at; });
        Waiting().insert(later, {at, std::move(event)});
    };
    const auto at = [](Kind kind, Vector2 position) {
        return InputEvent{.kind = kind, .position = position};
    };
    if (step.move.x >= 0) add(0, at(Kind::MouseMove, step.move));
    if (step.tap.x >= 0) {
        add(0, at(Kind::MouseMove, step.tap));
        add(0, at(Kind::MouseDown, step.tap));
        add(0.08f, at(Kind::MouseUp, step.tap));
    }
    if (step.drag.x >= 0) {
        const Vector2 from(step.drag.x, step.drag.y), to(step.drag.z, step.drag.w);
        constexpr int moves = 12;
        add(0, at(Kind::MouseMove, from));
        add(0, at(Kind::MouseDown, from));
        for (int i = 1; i <= moves; ++i) {
            const float part = static_cast<float>(i) / moves;
            // Dragging x from 100 to 400 over 0.3 seconds, move 6 comes after 0.15 seconds at x =
            // 250. Move 12 reaches the end just before the button goes up.
            add(step.over * part, at(Kind::MouseMove, from + (to - from) * part));
        }
        add(step.over, at(Kind::MouseUp, to));
    }
    if (step.scroll != Vector2(0, 0)) add(0, at(Kind::Scroll, step.scroll));
    if (step.key != Key::None) {
        add(0, {.kind = Kind::KeyDown, .key = step.key});
        add(0.05f, {.kind = Kind::KeyUp, .key = step.key});
    }
    if (!step.type.empty()) add(0, {.kind = Kind::Text, .text = step.type});
}

void SendDue() {
    auto& waiting = Waiting();
    const double now = Time::RealNow();
    // Relies on the sorted queue: the first event that isn't due ends the search. The queue must
    // not change until the erase, since these iterators point into it.
    const auto later =
        std::find_if(waiting.begin(), waiting.end(), [now](const Timed& timed) { return timed.at > now; });
    for (auto timed = waiting.begin(); timed != later; ++timed)
        Input::Send(std::move(timed->event));
    waiting.erase(waiting.begin(), later);
}

}

std::vector<std::string> InputScript::Play(std::string_view text) {
    // A static initializer, so that later scripts don't register the handlers again.
    static const bool isAdded = [] {
        Frame::Add(FrameStage::Clock, "input script", [](float) { SendDue(); });
        Frame::WhenReset().Add([] { Waiting().clear(); });
        return true;
    }();
    static_cast<void>(isAdded);
    JsonReader json = JsonReader::ForContent(text);
    std::vector<Step> steps;
    ValueTypeOf<std::vector<Step>>().Read(json, &steps);
    for (const Step& step : steps)
        Plan(step);
    return json.Problems();
}

bool InputScript::IsPlaying() {
    return !Waiting().empty();
}

}
