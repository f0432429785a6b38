#include "Varnley2/Sampler/Sampler.h"
#include "Engine/Core/Time.h"
#include "Engine/Preview.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Start.h"
#include "Varnley2/App/Program.h"
#include <benchmark/benchmark.h>

using namespace Engine;

/// Whole frames of the scene with every control at 1280 x 720; the processor time is the program's own share.
/// On the first page nothing moves, on the third one everything does, and the fourth one is full of
/// particles.
static void Sampler(benchmark::State& state, bool draws) {
    VRN2::RegisterTypes();
    Start({.size = {1280, 720}, .hidden = true});
    if (!draws) Frame::Remove("Drawing");
    Time::SetFixedFrameTime(1 / 60.0f);
    Preview("Sampler");
    Frame::Run();
    FindFirst<VRN2::Sampler>()->ShowPage(static_cast<int>(state.range(0)) - 1);
    for (int i = 0; i < 120; ++i)
        Frame::Run();
    for (auto _ : state) {
        Frame::Run();
        if (draws) Display::Finish();
    }

    // The other measurements know nothing of all this.
    Frame::Reset();
    Time::SetFixedFrameTime(0);
    for (const char* part : {"Drawing", "UI", "input", "window events"})
        Frame::Remove(part);
    Drawing::Remove("UI");
}
BENCHMARK_CAPTURE(Sampler, NotDrawn, false)->Arg(1)->Arg(3)->Arg(4)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Sampler, Drawn, true)->Arg(1)->Arg(3)->Arg(4)->Unit(benchmark::kMillisecond);
