#include "engine/world/World.h"

#include <benchmark/benchmark.h>

namespace {

class Idle : public Component {
public:
    void OnFrame() override { benchmark::DoNotOptimize(this); }

    Routine Wait() {
        for (;;)
            co_await Seconds(1e9);
    }
    Routine Tick() {
        for (;;)
            co_await NextFrame();
    }
    void Hear(int) { benchmark::DoNotOptimize(this); }
};

class Part : public Component {
public:
    int health = 0;
    float speed = 0;
    std::string title;
    std::vector<int> prices;
    Ref<SceneObject> next;
    const FieldList& Fields() const override;
};
FIELDS(Part, health, speed, title, prices, next)

/// The yardstick: what the processor needs for the bare virtual calls.
void BareVirtualCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<Component>> all(static_cast<std::size_t>(state.range()));
    for (auto& each : all)
        each = componentType<Idle>.create();
    for (auto _ : state)
        for (const auto& each : all)
            each->OnFrame();
}
BENCHMARK(BareVirtualCalls)->Arg(10'000)->Arg(10)->Unit(benchmark::kMicrosecond);

void FrameOfIdleComponents(benchmark::State& state) {
    World world;
    for (int i = 0; i < state.range(); ++i)
        world.Create("Idle").Add<Idle>();
    world.Step(0.001);
    for (auto _ : state)
        world.Step(0.001);
}
BENCHMARK(FrameOfIdleComponents)->Arg(10'000)->Unit(benchmark::kMicrosecond);

void CloneAndFreeObjects(benchmark::State& state) {
    World world;
    RegisterComponent<Part>("Part");
    const std::string part = R"("components": [{"type": "Part", "health": 7, "title": "A part of the whole",
                                                "prices": [1, 2, 3], "next": "@root"}])";
    std::string text = R"({"name": "Root", "id": "root", "children": [)";
    for (int i = 1; i < state.range(); ++i)
        text += (i > 1 ? "," : "") + (R"({"name": "Child", )" + part) + "}";
    const SceneObject& original = world.templates.Load("whole", text + "]}");
    for (auto _ : state) {
        world.Clone(original).DestroyNow();
        world.Step(0);
    }
    const SceneObject& clone = world.Clone(original);
    if (clone.Children().back()->Get<Part>()->next.Get() != &clone)
        state.SkipWithError("the clone is not whole");
}
BENCHMARK(CloneAndFreeObjects)->Arg(50)->Unit(benchmark::kMicrosecond);

void RaiseToHandlers(benchmark::State& state) {
    std::vector<std::unique_ptr<Idle>> receivers(static_cast<std::size_t>(state.range()));
    Event<int> event;
    for (auto& each : receivers) {
        each = std::make_unique<Idle>();
        event.Add({each.get(), &Idle::Hear});
    }
    for (auto _ : state)
        event.Raise(1);
}
BENCHMARK(RaiseToHandlers)->Arg(10)->Unit(benchmark::kMicrosecond);

template <Routine (Idle::*routine)()> void FrameOfRoutines(benchmark::State& state) {
    World world;
    auto& idle = world.Create("Idle").Add<Idle>();
    for (int i = 0; i < state.range(); ++i)
        idle.Start((idle.*routine)());
    for (auto _ : state)
        world.Step(0.001);
}
BENCHMARK(FrameOfRoutines<&Idle::Wait>)->Arg(1'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameOfRoutines<&Idle::Tick>)->Arg(1'000)->Unit(benchmark::kMicrosecond);

void FindComponent(benchmark::State& state) {
    World world;
    SceneObject& object = world.Create("Object");
    for (int i = 0; i < 4; ++i)
        object.Add<Idle>();
    object.Add<Part>();
    for (auto _ : state)
        benchmark::DoNotOptimize(object.Get<Part>());
}
BENCHMARK(FindComponent)->Unit(benchmark::kMicrosecond);

} // namespace
