/*
 * Times what a menu costs under different kinds of change. Menu builds a canvas with rows and
 * settles it once; RunMenu then repeats the path of a frame, which is the change, FitScreen,
 * RebuildDirty and Fill, with the change passed in as a function. The benchmarks for the pointer
 * and for opening a menu use the same Menu but time calls of their own. The scene is global state,
 * so Menu resets it before building and again when it goes.
 */
#include "Engine/Assets/Template.h"
#include "Engine/Render/Display.h"
#include "Engine/Scene/Frame.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Label.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/LayoutGroups.h"
#include "Engine/UI/Picture.h"
#include <benchmark/benchmark.h>

using namespace Engine;

namespace {

/// A typical menu: 20 rows of 10 elements, 3 of them texts, that stand in groups of their own.
class Menu {
public:
    Menu() {
        Frame::Reset();
        // A fixed size keeps the layout, and so the results, independent of the machine's screen.
        Display::SetSize({1920, 1080});
        Object* root = Object::Create("Menu");
        canvas = root->Add<Canvas>();
        root->Add<ScreenScaler>();
        root->Add<UIRaycaster>();
        auto* column = root->Add<ColumnLayout>();
        column->SetExpands(true, true);
        for (int i = 0; i < 20; ++i)
            AddRow(*root);
        column->SetSpacing(10);
        // The first full layout and the first list are made here, so that they don't fall into the
        // timed loop.
        Layout::RebuildDirty();
        canvas->Fill();
    }
    ~Menu() { Frame::Reset(); }

    Canvas* canvas;
    std::vector<Label*> labels;
    std::vector<Picture*> pictures;

private:
    // i % 3 is 0 at 0, 3 and 6, so a row adds 3 labels and 6 pictures; its own background is not
    // in the list. Twenty rows make 60 labels and 120 pictures, the bounds for the indices used
    // below.
    void AddRow(Object& root) {
        Object* row = Object::Create("Row", &root);
        row->Add<Picture>()->SetColor({0.9f, 0.9f, 0.9f, 1});
        row->Add<RowLayout>()->SetExpands(true, true);
        for (int i = 0; i < 9; ++i) {
            Object* element = Object::Create("Element", row);
            if (i % 3 == 0) {
                labels.push_back(element->Add<Label>());
                labels.back()->SetText("Collect 250,000");
            } else {
                pictures.push_back(element->Add<Picture>());
            }
        }
    }
};

/// The frame's layout and the list for drawing, with whatever happens in it.
void RunMenu(benchmark::State& state, void (*happen)(Menu&, int turn)) {
    Menu menu;
    int turn = 0;
    for (auto _ : state) {
        // The change comes first, so that the same round pays for the layout and drawing it
        // causes.
        happen(menu, ++turn);
        menu.canvas->FitScreen();
        Layout::RebuildDirty();
        benchmark::DoNotOptimize(menu.canvas->Fill().TriangleCount());
    }
    state.counters["calls"] = static_cast<double>(menu.canvas->Fill().CallCount());
    state.counters["triangles"] = static_cast<double>(menu.canvas->Fill().TriangleCount());
}

void BM_MenuAtRest(benchmark::State& state) {
    RunMenu(state, [](Menu&, int) {});
}
BENCHMARK(BM_MenuAtRest)->Unit(benchmark::kMicrosecond);

void BM_MenuWithAMovingElement(benchmark::State& state) {
    RunMenu(state, [](Menu& menu, int turn) {
        menu.pictures[5]->GetObject().SetLocalEuler({0, 0, static_cast<float>(turn)});
    });
}
BENCHMARK(BM_MenuWithAMovingElement)->Unit(benchmark::kMicrosecond);

/// All of it slides, as menus do when they come in.
void BM_MenuThatSlides(benchmark::State& state) {
    RunMenu(state, [](Menu& menu, int turn) {
        for (std::size_t i = 0; i < menu.canvas->GetObject().ChildCount(); ++i) {
            Object& row = *menu.canvas->GetObject().Child(i);
            // Only x changes, from 0 to 499 and round again; y stays where the column put the row.
            row.SetLocalPosition({static_cast<float>(turn % 500), row.LocalPosition().y, 0});
        }
    });
}
BENCHMARK(BM_MenuThatSlides)->Unit(benchmark::kMicrosecond);

/// A text changes, and with it what the groups around it ask for.
void BM_MenuWithANewText(benchmark::State& state) {
    RunMenu(state, [](Menu& menu, int turn) { menu.labels[7]->SetText("Collect " + std::to_string(turn)); });
}
BENCHMARK(BM_MenuWithANewText)->Unit(benchmark::kMicrosecond);

/// Things come and go elsewhere: each canvas has to look whether that concerns it.
void BM_MenuWhileTheWorldChanges(benchmark::State& state) {
    // Destroyed in the same round, so the scene doesn't grow with the number of iterations.
    RunMenu(state, [](Menu&, int) { Object::Create("Thing")->DestroyImmediately(); });
}
BENCHMARK(BM_MenuWhileTheWorldChanges)->Unit(benchmark::kMicrosecond);

void BM_PointerOverAMenu(benchmark::State& state) {
    const Menu menu;
    float x = 0;
    for (auto _ : state) {
        // Steps of 7 reach 1897, then 1904, and start again at 0, so the pointer stays inside the
        // width of 1920.
        x = x < 1900 ? x + 7 : 0;
        benchmark::DoNotOptimize(EventSystem::Raycast({x, 500}).size());
    }
}
BENCHMARK(BM_PointerOverAMenu)->Unit(benchmark::kMicrosecond);

void BM_OpenAMenu(benchmark::State& state) {
    const Menu menu;
    // Made once outside the loop: the rounds time the copy, its layout, its first list and its
    // removal, but not this preparation.
    const Copier copier(menu.canvas->GetObject());
    for (auto _ : state) {
        Object* copy = copier.Copy();
        Layout::RebuildDirty();
        benchmark::DoNotOptimize(copy->Get<Canvas>()->Fill().TriangleCount());
        copy->DestroyImmediately();
    }
}
BENCHMARK(BM_OpenAMenu)->Unit(benchmark::kMicrosecond);

}
