#include "data/records/PlayerRecords.h"
#include "data/records/ProgressRecords.h"
#include "data/saves/SaveManager.h"
#include "data/tables/TableFile.h"
#include "data/tables/Tables.h"
#include "data/tables/TestTables.h"
#include "engine/files/Preferences.h"

#include <benchmark/benchmark.h>
#include <numeric>
#include <zlib.h>

namespace {

/// The tables of a full campaign: 300 missions are there, texts are repeated until there are 3,000.
class Campaign {
public:
    Campaign() : packed_{{"Language", Texts()}} {
        for (const AnyTableList* table : Tables().all)
            types.push_back(&table->Type());
        for (const RowType* type : types)
            files.push_back(ReadFile(packed_.FileOf(std::string(type->table)).string()).value());
    }

    std::vector<const RowType*> types;
    std::vector<std::string> files;

private:
    static std::string Texts() {
        const std::string table = TextOf("Language");
        const std::size_t firstRow = table.find('\n') + 1;
        std::string texts = table.substr(0, firstRow);
        for (int copy = 0, rows = 0; rows < 3000; ++copy)
            for (std::size_t start = firstRow; start < table.size() && rows < 3000; ++rows) {
                const std::size_t end = table.find('\n', start) + 1;
                const std::string row = table.substr(start, end - start);
                texts += (copy ? std::to_string(copy) : "") + row;
                start = end;
            }
        return texts;
    }

    PackedTables packed_;
};

const Campaign& TheCampaign() {
    static const Campaign campaign;
    return campaign;
}

void LoadAllTables(benchmark::State& state) {
    const Campaign& campaign = TheCampaign();
    std::vector<std::unique_ptr<TableRows>> tables;
    for (auto _ : state) {
        for (std::size_t i = 0; i < campaign.types.size(); ++i)
            tables.push_back(
                std::make_unique<TableRows>(*campaign.types[i], table_file::Unpack(campaign.files[i])));
        state.PauseTiming(); // the game never frees them
        tables.clear();
        state.ResumeTiming();
    }
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

/// What cannot be saved: the budget of LoadAllTables is 1.5 times this.
void DecompressAndTouchAllTables(benchmark::State& state) {
    const Campaign& campaign = TheCampaign();
    std::string plain(16 << 20, '\0');
    for (auto _ : state)
        for (const std::string& file : campaign.files) {
            uLongf size = plain.size();
            uncompress(reinterpret_cast<Bytef*>(plain.data()), &size,
                       reinterpret_cast<const Bytef*>(file.data()), file.size());
            for (std::size_t i = 0; i < size; ++i)
                plain[i] = static_cast<char>(plain[i] ^ 1);
            benchmark::DoNotOptimize(plain.data());
        }
}
BENCHMARK(DecompressAndTouchAllTables)->Unit(benchmark::kMillisecond);

/// The progress of a player who has seen everything.
class Progress : public Referable, public ISaveAble<MissionDatas> {
public:
    Progress() {
        for (int mission = 0; mission < 350; ++mission)
            missions.lstMissionData.push_back({"Main_01_" + std::to_string(mission), true, true, true});
    }
    MissionDatas Save() const override { return missions; }
    void Load(const MissionDatas*) override {}

    MissionDatas missions;
};

/// Six tasks of a day or of a week.
template <class Record> struct Tasks : Referable, ISaveAble<Record> {
    Record Save() const override { return record; }
    void Load(const Record*) override {}

    Record record;
};

/// Saves them all in turn, `rounds` times for one measurement.
void MeasureSaves(benchmark::State& state, const std::vector<Ref<SaveOwner>>& owners, int rounds) {
    const auto folder = std::filesystem::temp_directory_path() / "still-air-bench";
    std::filesystem::create_directories(folder);
    {
        World world;
        Preferences store(folder / "preferences");
        SaveManager::Instance()->Init(owners);
        SaveManager::Instance()->Load();
        for (auto _ : state)
            for (int round = 0; round < rounds; ++round)
                for (const Ref<SaveOwner>& owner : owners)
                    SaveManager::Instance()->Save(*owner);
    }
    std::filesystem::remove_all(folder);
}

void SaveTheLargestRecord(benchmark::State& state) {
    Progress progress;
    MeasureSaves(state, {&progress}, 1);
}
BENCHMARK(SaveTheLargestRecord)->Unit(benchmark::kMicrosecond)->Iterations(5000);

/// It is reported as a head shot and as a kill, each to the day and to the week. Budget: 500 microseconds.
void SaveTheTasksOfAHeadShot(benchmark::State& state) {
    Tasks<DailyTaskDatas> day;
    Tasks<WeekTaskDatas> week;
    TaskData task;
    task.iconUrl = "ui://Common/task_10";
    task.desc = "task_day_10";
    day.record.taskDataList.assign(6, task);
    week.record.weekTaskDataList.assign(
        6, {TaskType::Kills, 12, {{40}, {90}, {160}}, task.iconUrl, task.desc, 25});
    MeasureSaves(state, {&day, &week}, 2);
}
BENCHMARK(SaveTheTasksOfAHeadShot)->Unit(benchmark::kMicrosecond)->Iterations(2000);

} // namespace
