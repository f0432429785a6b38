/*
 * Measures drawing a landscape with a full screen of flat pictures on top, and separately the mere
 * filling of that screen's list. OpenDisplay must succeed before anything is drawn to the display.
 * FillScreen is shared by both benchmarks, so the second one shows how much of the first goes into
 * collecting rectangles.
 */
#include "Engine/Render/Display.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/RenderTexture.h"
#include "Engine/Render/WarmUp.h"
#include "Landscape.h"
#include <benchmark/benchmark.h>

using namespace Engine;

namespace {

bool OpenDisplay(benchmark::State& state) {
    if (!Display::Open({.size = {1280, 720}, .hidden = true})) {
        state.SkipWithError("There is no display, not even a hidden one");
        return false;
    }
    // Repeats until nothing is left to prepare, so that this work does not fall into measured
    // frames.
    while (WarmUpDrawing()) {
    }
    return true;
}

/// A full screen of panels, pictures and letters.
void FillScreen(DrawList2D& list, const std::vector<std::shared_ptr<Texture>>& pictures) {
    list.Clear();
    // Eight columns and five rows, ending at 1264 x 710 within 1280 x 720. Each panel has 1 + 4 +
    // 60 rectangles, 2600 in all.
    for (int panel = 0; panel < 40; ++panel) {
        const float x = static_cast<float>(panel % 8) * 158 + 8, y = static_cast<float>(panel / 8) * 142 + 8;
        list.AddRect({x, y, 150, 134}, {255, 250, 240, 200});
        for (int picture = 0; picture < 4; ++picture) {
            list.AddRect({x + 6 + static_cast<float>(picture) * 36, y + 90, 32, 32}, {},
                pictures[(panel + picture) % pictures.size()]);
        }
        for (int letter = 0; letter < 60; ++letter) {
            const float column = static_cast<float>(letter % 15), row = static_cast<float>(letter / 15);
            list.AddRect({x + 8 + column * 9, y + 10 + row * 18, 8, 14}, {60, 50, 40},
                pictures[letter % pictures.size()]);
        }
    }
}

std::vector<std::shared_ptr<Texture>> MakePictures() {
    std::vector<std::shared_ptr<Texture>> pictures;
    // The largest red is 59 * 4 = 236, which still fits a byte.
    for (int i = 0; i < 60; ++i)
        pictures.push_back(Texture::Create(Image(32, 32, {static_cast<std::uint8_t>(i * 4), 120, 200, 180})));
    return pictures;
}

/// 0: the camera moves; 1: it rests. The screen lies on top in both.
void BM_LandscapeWithScreen(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    Landscape landscape;
    View view;
    ViewSettings settings;
    settings.lens = Landscape::Overview();
    const auto pictures = MakePictures();
    DrawList2D screen;
    float time = 0;
    // One frame, used for warming up and for measuring alike. The cars move in both cases; only
    // the camera depends on the argument.
    const auto frame = [&] {
        time += 0.02f;
        landscape.MoveOn(time);
        if (state.range(0) == 0) settings.lens.position.x += 0.02f;
        view.Draw(settings, landscape.World(), *Display::Target());
        FillScreen(screen, pictures);
        screen.DrawTo(*Display::Target());
        Display::Present();
        // Ends each frame, so that outstanding drawing is not charged to the next one.
        Display::Finish();
    };
    // Five frames outside the measurement take the costs that arise only at first.
    for (int i = 0; i < 5; ++i)
        frame();
    for (auto _ : state)
        frame();
    state.counters["triangles"] = landscape.TriangleCount();
    // These counts belong to the last frame only; with a moving camera they vary.
    state.counters["in view"] = view.LastCounts().triangles;
    state.counters["calls"] = view.LastCounts().calls;
}
BENCHMARK(BM_LandscapeWithScreen)->Arg(0)->Arg(1)->UseRealTime()->Unit(benchmark::kMillisecond)->MinTime(2);

// Nothing is drawn here: the time is that of filling the list.
void BM_FillScreen(benchmark::State& state) {
    const auto pictures = MakePictures();
    DrawList2D list;
    for (auto _ : state)
        FillScreen(list, pictures);
    // FillScreen clears the list first, so this is one screen, not the sum of all iterations.
    state.counters["triangles"] = static_cast<double>(list.TriangleCount());
    state.counters["calls"] = static_cast<double>(list.CallCount());
}
BENCHMARK(BM_FillScreen)->Unit(benchmark::kMicrosecond);

}
