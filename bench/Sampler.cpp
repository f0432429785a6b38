#include "Engine/Core/Time.h"
#include "Engine/Preview.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Start.h"
#include "Varnley2/App/Program.h"
#include <benchmark/benchmark.h>

using namespace Engine;

/// Whole frames of the scene with every control at 1280 x 720: the program's own share, and with drawing.
static void Sampler(benchmark::State& state, bool draws) {
    VRN2::RegisterTypes();
    Start({.size = {1280, 720}, .hidden = true});
    if (!draws) Frame::Remove("Drawing");
    Time::SetFixedFrameTime(1 / 60.0f);
    Preview("Sampler");
    for (int i = 0; i < 30; ++i)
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
    Display::Close();
}
BENCHMARK_CAPTURE(Sampler, OwnShare, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Sampler, Drawn, true)->Unit(benchmark::kMillisecond);
