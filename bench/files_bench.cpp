#include "engine/files/Preferences.h"

#include <benchmark/benchmark.h>

namespace {

/// 25 save records, 120 KB together, of which a flush finds one changed.
void FlushOfOneRecord(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / "still-air-bench";
    std::filesystem::create_directories(folder);
    {
        Preferences preferences(folder / "preferences");
        const auto save = [&](int record, char letter) {
            preferences.SetText("record" + std::to_string(record), std::string(4800, letter));
        };
        for (int record = 0; record < 25; ++record)
            save(record, 'a');
        preferences.Flush();
        int shot = 0;
        for (auto _ : state) {
            state.PauseTiming();
            ++shot;
            save(shot % 25, static_cast<char>('a' + shot % 26));
            state.ResumeTiming();
            preferences.Flush();
        }
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(FlushOfOneRecord)->Unit(benchmark::kMicrosecond)->Iterations(20000);

} // namespace
