#include "Engine/Render/DrawList2D.h"
#include "Engine/Text/TextLayout.h"
#include <benchmark/benchmark.h>
#include <vector>

using namespace Engine;

namespace {

constexpr const char* Labels[] = {"Collect 250,000 coins", "Ваш ход, Екатерина!!", "انتظر دورك من فضلك!!",
    "東京で新しい家を買いました。よかった", "<b>Pay</b> <color=red>12,000</color> now 💰"};

/// A label gets another text with letters that were seen before: shaped, set and drawn into a list.
void BM_NewLabel(benchmark::State& state) {
    const std::string text = Labels[state.range(0)];
    TextLayout layout;
    layout.SetBox({.size = {400, 60}, .alignX = TextAlignX::Center});
    DrawList2D list;
    int turn = 0;
    for (auto _ : state) {
        list.Clear();
        layout.SetRich(++turn % 2 ? text : text + " ");
        layout.Draw(list, {100, 100});
    }
}
BENCHMARK(BM_NewLabel)->DenseRange(0, 4)->Unit(benchmark::kMicrosecond);

/// What a frame costs where nothing but the rest of the screen changed: 60 labels go into a new list.
void BM_SameLabels(benchmark::State& state) {
    std::vector<TextLayout> layouts(60);
    DrawList2D list;
    const TextStyle style{.size = 24, .outlineWidth = state.range(0) ? 0.06f : 0};
    for (auto _ : state) {
        list.Clear();
        for (TextLayout& layout : layouts) {
            layout.SetPlain("Collect 250,000 coins");
            layout.SetStyle(style);
            layout.SetBox({.size = {400, 60}});
            layout.Draw(list, {100, 100});
        }
    }
}
BENCHMARK(BM_SameLabels)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// A page of help in a box that changes its width.
void BM_WrapPage(benchmark::State& state) {
    std::string page;
    for (int i = 0; i < 20; ++i)
        page += "Spin the wheel, move your car and collect whatever the space gives you. ";
    TextLayout layout;
    layout.SetPlain(page);
    float width = 600;
    for (auto _ : state) {
        width = width < 700 ? width + 1 : 600;
        layout.SetBox({.size = {width, 2000}});
        benchmark::DoNotOptimize(layout.Size());
    }
}
BENCHMARK(BM_WrapPage)->Unit(benchmark::kMicrosecond);

/// A text that takes the largest size that fits.
void BM_FitSize(benchmark::State& state) {
    TextLayout layout;
    layout.SetPlain("A headline that has to fit into its box whatever it says");
    layout.SetStyle({.size = 90});
    float width = 600;
    for (auto _ : state) {
        width = width < 700 ? width + 1 : 600;
        layout.SetBox({.size = {width, 100}, .leastSize = 10});
        benchmark::DoNotOptimize(layout.LetterSize());
    }
}
BENCHMARK(BM_FitSize)->Unit(benchmark::kMicrosecond);

/// Letters in a size that nobody has drawn yet: the cost of the first frame of a screen.
void BM_FirstDrawing(benchmark::State& state) {
    TextLayout layout;
    DrawList2D list;
    layout.SetPlain(Labels[state.range(0)]);
    float size = 20, outline = 0.5f;
    for (auto _ : state) {
        if (++size > 60) {
            size = 20;
            outline += 0.25f;
        }
        list.Clear();
        layout.SetStyle({.size = size, .outlineWidth = outline / size});
        layout.Draw(list, {100, 100});
    }
}
BENCHMARK(BM_FirstDrawing)->Arg(0)->Arg(3)->Unit(benchmark::kMicrosecond)->Iterations(200);

}
