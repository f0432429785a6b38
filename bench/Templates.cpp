/*
 * Times two ways of building the same tree: copying a Template that was parsed once from JSON, and
 * plain allocation of Plain nodes that hold the same component classes. Both loops pause the timer
 * before they destroy what they built, so only the building counts. The component classes describe
 * their fields under names, which the JSON text uses to fill them.
 */
#include "Engine/Assets/Template.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Frame.h"
#include <benchmark/benchmark.h>

// Copying a template of 100 objects with 150 components, beside plain `new` of the same classes with the same
// values.

using namespace Engine;

namespace {

class TextLine : public Component {
public:
    static void Describe(TypeBuilder<TextLine>& type) {
        type.Base<Component>()
            .Field("Text", &TextLine::text)
            .Field("Size", &TextLine::size)
            .Field("Target", &TextLine::target);
    }
    std::string text;
    float size = 12;
    Ref<Component> target;
    Vector4 padding{0, 0, 0, 0};
};

class Frame9 : public Component {
public:
    static void Describe(TypeBuilder<Frame9>& type) {
        type.Base<Component>().Field("Width", &Frame9::width).Field("Color", &Frame9::color);
    }
    int width = 3;
    Color color;
};

void CopyTemplate(benchmark::State& state) {
    // The text below names these classes, so they are registered before it is read.
    Types::Register<TextLine, Frame9>();
    std::string text = R"({"children": [)";
    for (int i = 0; i < 99; ++i) {
        // This piece leaves the row's brace open and the next statement closes it, for odd i with
        // a Frame9 before the brace. Of i = 0 to 98, 49 are odd, which makes 99 + 49 = 148
        // components.
        text += (i ? "," : "") +
            std::string(
                R"({"name": "Row", "TextLine": {"Text": "A line of text", "Size": 14, "Target": "."})");
        text += i % 2 ? R"(, "Frame9": {"Width": 4}})" : "}";
    }
    const auto rows = Template::Read("Rows", text + "]}");
    if (!rows->Problems().empty()) state.SkipWithError(rows->Problems()[0].c_str());
    for (auto _ : state) {
        Object* copy = rows->Copy();
        state.PauseTiming();
        copy->Destroy();
        Frame::Run();
        state.ResumeTiming();
    }
}

/// What any program would have to make: an object's memory with its name and lists, and its components.
struct Plain {
    std::string name;
    std::vector<Plain*> children;
    std::vector<std::unique_ptr<Component>> components;
    // Pads Plain to about the size of Object. Object has to be larger than the three members above
    // together, or the unsigned subtraction would wrap.
    char placement[sizeof(Object) - sizeof(std::string) - 2 * sizeof(std::vector<void*>)];
};

void PlainNew(benchmark::State& state) {
    for (auto _ : state) {
        auto* root = new Plain{"Rows(Clone)", {}, {}, {}};
        for (int i = 0; i < 99; ++i) {
            auto* row = new Plain{"Row", {}, {}, {}};
            auto label = std::make_unique<TextLine>();
            label->text = "A line of text";
            label->size = 14;
            // The address stays right after the move below, which hands over only the ownership.
            label->target = label.get();
            row->components.push_back(std::move(label));
            if (i % 2) {
                row->components.push_back(std::make_unique<Frame9>());
                static_cast<Frame9&>(*row->components.back()).width = 4;
            }
            root->children.push_back(row);
        }
        benchmark::DoNotOptimize(root);
        state.PauseTiming();
        // children holds plain pointers, so the rows are deleted by hand, before the root that
        // lists them.
        for (Plain* row : root->children)
            delete row;
        delete root;
        state.ResumeTiming();
    }
}

}

BENCHMARK(CopyTemplate)->Unit(benchmark::kMicrosecond);
BENCHMARK(PlainNew)->Unit(benchmark::kMicrosecond);
