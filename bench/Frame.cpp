#include "Engine/Scene/Frame.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/Object.h"
#include <benchmark/benchmark.h>
#include <vector>

// A frame of 10,000 objects with one update hook each, beside a plain loop of virtual calls over the same
// components: the frame may take at most 1.5 times as long.

using namespace Engine;

namespace {

class Mover final : public Component {
public:
    void Update(float dt) override { m_Way += m_Speed * dt; }

private:
    float m_Way = 0;
    float m_Speed = 1;
};

struct Movers {
    Movers() {
        Time::SetFixedFrameTime(0.01f);
        Object* root = Object::Create("root");
        for (int i = 0; i < 10'000; ++i)
            components.push_back(Object::Create("mover", root)->Add<Mover>());
        Frame::Run(); // their start hooks
    }
    ~Movers() {
        Frame::Reset();
        Time::SetFixedFrameTime(0);
    }

    std::vector<Component*> components;
};

void FramePlainLoop(benchmark::State& state) {
    const Movers movers;
    for (auto _ : state) {
        for (Component* component : movers.components)
            component->Update(0.01f);
    }
}

void FrameOfObjects(benchmark::State& state) {
    const Movers movers;
    for (auto _ : state)
        Frame::Run();
}

}

BENCHMARK(FramePlainLoop)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameOfObjects)->Unit(benchmark::kMicrosecond);
