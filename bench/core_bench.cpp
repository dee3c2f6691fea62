#include "core/EventsManager.h"
#include "core/HouseNews.h"

#include <benchmark/benchmark.h>

namespace {

class Listener : public Referable {
public:
    virtual void Hear(ItemType, int amount) { sum += amount; }
    int sum = 0;
};

class Manager : public TSingleton<Manager> {};

std::array<Listener, 10>& Listeners() {
    static std::array<Listener, 10> listeners;
    return listeners;
}

void BareCalls(benchmark::State& state) {
    for (auto _ : state)
        for (Listener& each : Listeners()) {
            Listener* listener = &each;
            benchmark::DoNotOptimize(listener);
            listener->Hear(ItemType::Coin, 1);
        }
}
BENCHMARK(BareCalls);

/// Budget: 200 ns more than the bare calls.
void RaiseToTenHandlers(benchmark::State& state) {
    for (Listener& each : Listeners())
        EngineNotifications::ItemChanged.Add({&each, &Listener::Hear});
    for (auto _ : state)
        EngineNotifications::RaiseItemyChanged(ItemType::Coin, 1);
    for (Listener& each : Listeners())
        EngineNotifications::ItemChanged.Remove({&each, &Listener::Hear});
}
BENCHMARK(RaiseToTenHandlers);

void GetManager(benchmark::State& state) {
    World world;
    for (auto _ : state)
        benchmark::DoNotOptimize(Manager::Instance());
}
BENCHMARK(GetManager);

} // namespace
