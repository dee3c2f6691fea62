// The first three levels, won and lost by a scripted player, each round in a new game with a new save.
//     levels_bench [rounds]
#include "engine/base/Log.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/economy/ItemManager.h"
#include "support/ScriptedPlayer.h"

#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <set>

namespace {

using enum PanelName;

constexpr double Frame = 1.0 / 60;
constexpr int WatchedFrames = 300;

struct Level {
    std::string id;
    const char* bystander;
    std::vector<const char*> targets; ///< in the order that wins
    std::vector<double> frames{};     ///< milliseconds of their logic
};

struct Report {
    std::set<int> rewards;           ///< coins after all three
    std::vector<std::size_t> memory; ///< bytes in use after each round
    std::vector<std::string> errors;
    double longestSwitch = 0; ///< milliseconds, see `GoOn`
    std::vector<Level> levels{{"Main_01_01", "Photographer", {"Milo Brass"}},
                              {"Main_01_02", "Net mender", {"Pim Sorrel"}},
                              {"Main_01_03", "On the telephone", {"Lasko the Elder", "Lasko the Younger"}}};
};

double Step(World& world) {
    const auto begin = std::chrono::steady_clock::now();
    world.Step(Frame);
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

/// The same in processor time, in which other programs do not count.
double StepWork(World& world) {
    const std::clock_t begin = std::clock();
    world.Step(Frame);
    return static_cast<double>(std::clock() - begin) * 1000 / CLOCKS_PER_SEC;
}

/// Into the next level. Answers by how much the switch lasts longer than its fixed waits: what its frames
/// take too long, until the level shows.
double GoOn(ScriptedPlayer& player, const std::string& next) {
    player.Tap(SuccessWindow, "btn_next");
    double late = 0;
    for (const MissionCtrl* mission = nullptr; !mission || mission->GetMissionID() != next;
         mission = MissionCtrl::Current())
        late += std::max(0.0, Step(player.GetWorld()) - Frame * 1000);
    return late;
}

void Play(ScriptedPlayer& player, Level& level) {
    player.Shoot(level.bystander);
    player.Tap(FailedWindow, "btn_restart");
    player.AwaitFight();
    for (int i = 0; i < WatchedFrames; ++i)
        level.frames.push_back(StepWork(player.GetWorld()));
    for (const char* target : level.targets)
        player.Shoot(target);
    player.AwaitWindow(SuccessWindow);
}

void PlayRound(Report& report, std::uint64_t seed) {
    const LogWatch log;
    ScriptedPlayer player({.seed = seed});
    player.StartGame();
    for (std::size_t i = 0; i < report.levels.size(); ++i) {
        Play(player, report.levels[i]);
        if (i + 1 == report.levels.size())
            break;
        report.longestSwitch = std::max(report.longestSwitch, GoOn(player, report.levels[i + 1].id));
        player.AwaitFight();
    }
    report.rewards.insert(ItemManager::Instance()->GetItem(ItemType::Coin));
    std::ranges::copy(log.Errors(), std::back_inserter(report.errors));
}

void Print(Report& report) {
    for (Level& level : report.levels) {
        std::ranges::sort(level.frames);
        const auto at = [&](double share) {
            return level.frames[static_cast<std::size_t>(share * static_cast<double>(level.frames.size()))];
        };
        std::printf("%s: a frame's logic %.2f ms, 99 of 100 below %.2f ms\n", level.id.c_str(), at(0.5),
                    at(0.99));
    }
    std::printf("from \"next\" to the next level, on top of the waits: at most %.0f ms\n",
                report.longestSwitch);
    std::printf("memory after the second round %.1f MB, after the last %.1f MB\n",
                static_cast<double>(report.memory[std::min<std::size_t>(1, report.memory.size() - 1)]) / 1e6,
                static_cast<double>(report.memory.back()) / 1e6);
    std::printf("coins:");
    for (const int coins : report.rewards)
        std::printf(" %d", coins);
    std::printf("\n%zu errors in the log\n", report.errors.size());
}

} // namespace

/// Budget: 2 ms a frame, 99 of 100 below 4 ms; 500 ms for a switch; one sum of coins; no errors; memory as it
/// was.
int main(int count, char** words) try {
    const int rounds = count > 1 ? std::max(1, std::atoi(words[1])) : 50;
    Report report;
    for (Level& level : report.levels)
        level.frames.reserve(static_cast<std::size_t>(rounds * WatchedFrames));
    for (int i = 0; i < rounds; ++i) {
        PlayRound(report, static_cast<std::uint64_t>(i) + 1);
        report.memory.push_back(mallinfo2().uordblks);
    }
    Print(report);
    return !report.errors.empty();
} catch (const std::exception& problem) {
    return std::fprintf(stderr, "%s\n", problem.what()), 1;
}
