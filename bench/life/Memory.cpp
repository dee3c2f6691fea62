/*
 * Does ordinary things in the game over and over, and finds fault when the memory in use grows.
 * Follow repeats one habit with a single player, so each round begins in whatever state the last
 * one left, and it measures the heap after every round. The least of an early stretch is then
 * compared with the least of the last one. RepeatForLong gives each habit a process of its own, so
 * that none is measured with the leftovers of another.
 */
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "life/Diary.h"
#include "life/Runs.h"
#include "support/Fights.h"
#include "support/ScriptedPlayer.h"

#include <malloc.h>

namespace {

using enum PanelName;

/// Of the memory after the first tenth. What was met later stays in memory, too: texts in their letters, and
/// the changes of the save until there are many.
constexpr double Growth = 1.1;

/// Something that is done again and again, and leaves nothing behind.
struct Habit {
    const char* name;
    int times;
    void (*once)(ScriptedPlayer& player);
};

void Match(ScriptedPlayer& player, const char* arena) {
    player.LoadMission(arena);
    player.Wait("the match", [] { return MissionCtrl::IsSniping(); });
    player.Wait(
        "its end", [&] { return player.Sees(PvpAccomplishWindow); }, 600);
}

// Only the first round starts the race; later ones drive on in it. The van is repaired every
// second so that it lasts.
void Race(ScriptedPlayer& player) {
    if (!RacingCtrl::Instance)
        player.StartMission("Racing_01_03");
    for (int second = 0; second < 60; ++second) {
        RacingCarCtrl& van = *RacingCtrl::Instance->carCtrl;
        van.curHp = van.maxHp;
        player.Run(1);
    }
}

// Wins one fight of a run and then has up to 60 * 0.5 = 30 seconds to reach the next. If that ends
// at the ActivityPanel instead, the next round starts a new run.
void Turn(ScriptedPlayer& player) {
    if (!MissionCtrl::IsSniping())
        player.StartMission("Agent_01_01");
    player.Run(2);
    player.Win();
    player.Run(4);
    for (int tries = 0; tries < 60 && !MissionCtrl::IsSniping() && !player.Sees(ActivityPanel); ++tries) {
        GoOn(player);
        player.Run(0.5);
    }
}

void SeeMenus(ScriptedPlayer& player) {
    for (const PanelName menu :
         {HomePanel, NewChoosePanel, ShopPanel, ArsenalPanel, WuqikuPanel, ShengjiPanel, EquipmentPanel,
          GamePassPanel, SugarShopPanel, NewrankPanel, PVPPanel, ActivityPanel, CommonBoxPanel, JackPotWindow,
          MailWindows, SetWindow, RacingGaragePanel}) {
        player.Show(menu);
        player.Run(0.3);
        player.Windows().HidePanelNew(menu);
        player.RunFrames(2);
    }
}

constexpr std::array Habits{
    Habit{"duels", 100, [](ScriptedPlayer& player) { Match(player, "Pvp_01_01"); }},
    Habit{"team matches", 30, [](ScriptedPlayer& player) { Match(player, "Pvp_01_04"); }},
    Habit{"turns of agents", 100, &Turn},
    Habit{"minutes of a race", 30, &Race},
    Habit{"rounds through the menus", 200, &SeeMenus},
};

int Follow(const Habit& habit, const Order& order) {
    Diary diary(habit.name);
    ScriptedPlayer player(
        {.save = "passed up to 3-1, 5000 coins, 900 diamonds", .seed = order.seed, .framesPerSecond = 30});
    TestNeed::Instance()->noGuid = true;
    for (const char* tip : {"tip024", "tip027", "tip037", "tip038"})
        VariousTimesManager::Instance()->SetGameTipTimes(tip);
    // In short, 200 rounds become 6, and 30 become 3 instead of 1, since the comparison below
    // needs at least two.
    const int times = order.isShort ? std::max(3, habit.times / 30) : habit.times;
    std::vector<double> megabytes;
    try {
        while (std::ssize(megabytes) < times) {
            habit.once(player);
            diary.ReadLog();
            const auto memory = mallinfo2();
            // Large blocks are mapped by malloc outside its heap and are missing from uordblks, so
            // hblkhd is added.
            megabytes.push_back(static_cast<double>(memory.uordblks + memory.hblkhd) / 1e6);
        }
    } catch (const std::exception& fault) {
        diary.Fault(fault.what());
        return diary.Faults();
    }
    // Of 100 rounds, the least of rounds 11 to 20 is held against the least of 91 to 100; of 3
    // rounds, the second against the third. The first tenth is left out, as caches still fill
    // then.
    const int tenth = std::max(1, times / 10); // a full road or a crowd comes and goes: the least counts
    const double before = *std::min_element(megabytes.begin() + tenth, megabytes.begin() + 2 * tenth),
                 after = *std::min_element(megabytes.end() - tenth, megabytes.end());
    std::printf("%d %s: %.1f MB, and %.1f MB at the end\n", times, habit.name, before, after);
    if (after > before * Growth)
        diary.Fault("its memory grows");
    return diary.Faults();
}

} // namespace

int RepeatForLong(const Order& order) {
    return SideBySide(Chosen(Habits, order), [&](const Habit& habit) { return Follow(habit, order); });
}
