/*
 * Checks what a wrong machine clock costs or brings a player. For each wrong clock the same life
 * is played twice: once at the dates a right clock would have to show for the same outcome, and
 * once at the dates the machine shows. LiveOn starts things that hang on time, restarts the game
 * at four dates in turn and returns all that is owned, with waits, tasks and scores added. Any
 * difference between the two results is a fault.
 */
#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "life/Diary.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "main/given/Give.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "support/ScriptedPlayer.h"

namespace {

// NextYear is 400 days after Wednesday, to the hour, and Thursday is only five hours after
// ThatEvening.
constexpr const char *Wednesday = "2026-05-13 10:00:00", *ThatEvening = "2026-05-13 21:00:00",
                     *Thursday = "2026-05-14 02:00:00", *Friday = "2026-05-15 10:00:00",
                     *Evening = "2026-05-15 21:00:00", *NextYear = "2027-06-17 10:00:00";

using Dates = std::array<const char*, 4>; ///< at which he looks in
constexpr Dates Right{Wednesday, ThatEvening, Friday, Evening};

struct WrongClock {
    const char* name;
    Dates shown;                 ///< by the machine
    Dates meant = Right;         ///< with a right clock he has the same after these
    bool isSynchronised = false; ///< over the network, so only its time zone may change
};

// Only the first look is wrong; the other three are those of Right.
constexpr Dates Once(const char* wrong) { return {wrong, ThatEvening, Friday, Evening}; }

// Where no second list is given, the error must leave no trace. Nine hours ahead is expected to
// count as time that has really passed. After the start past midnight, the evening before counts
// as Thursday still. With a year ahead, the first start is expected to count as Wednesday, the
// second as next year, and Friday still as next year, until the last look is right again.
constexpr std::array WrongClocks{
    WrongClock{"400 days ahead", Once(NextYear)},
    WrongClock{"ten years ahead", Once("2036-05-13 10:00:00")},
    WrongClock{"nine hours ahead", Once("2026-05-13 19:00:00"), Once("2026-05-13 19:00:00")},
    WrongClock{"nine hours behind", Once("2026-05-13 01:00:00")},
    WrongClock{"at its beginning", Once("1970-01-01 00:00:00")},
    WrongClock{"past midnight, which is likely", Once(Thursday), {Thursday, Thursday, Friday, Evening}},
    WrongClock{"a year ahead for two starts",
               {NextYear, NextYear, Friday, Evening},
               {Wednesday, NextYear, NextYear, Evening}},
    WrongClock{"that is taken over the sea", Once("2026-05-13 01:00:00"), Right, true},
};

int DoneToday() {
    int done = 0;
    for (const TaskData& task : TaskMgr::Instance()->GetDailyTaskDatas()->taskDataList)
        done += task.times;
    return done;
}

/// Minutes until the rifle's part is ready.
int WaitAtGunsmith() {
    // A text that is no date counts as now and gives 0, as does a time already past. Parts of a
    // minute are dropped, so 119 seconds give 1.
    const std::string ready =
        WeaponManager::Instance()->GetWeaponData("110")->GetWaitTime(ComponentCategory::body);
    const Date now = TimeMgr::Instance()->NowTime();
    return std::max(0, static_cast<int>(ReadDate(ready).value_or(now).SecondsSince(now) / 60));
}

/// Plays a little, looks in at these dates, and answers what he has in the end.
Possessions LiveOn(const Dates& dates, bool isSynchronised, const Order& order) {
    // Both lives begin on Wednesday with the same seed, so they are equal until the first restart.
    ScriptedPlayer player({.save = "passed up to 4-15, 0 energy, 0 of Ticket, 900 diamonds, owns weapon 110",
                           .date = Wednesday,
                           .seed = order.seed,
                           .framesPerSecond = 30,
                           .isClockSynchronised = isSynchronised});
    // Points, scores and tasks start above zero, so that losing them shows in the comparison.
    PermitManager::Instance()->SetPoint(70);
    for (const PvpMode mode : {PvpMode::Solo, PvpMode::Multi})
        PvpMgr::UploadScore(120, mode, {});
    for (const TaskType type : {TaskType::Kills, TaskType::Headshots, TaskType::MainLine, TaskType::WatchAd})
        TaskMgr::Instance()->RegisterTask(type, 1);
    const WeaponManager::Weapon rifle = WeaponManager::Instance()->GetWeaponData("110");
    rifle->upgradeData->bodyLevel = ComponentData::MAX_LEVEL - 1; // the last one takes longest
    rifle->UpgradeWithCoin(ComponentCategory::body);
    player.Run(3);
    std::string done, waits;
    for (const char* date : dates) {
        player.RestartAt(date);
        player.Run(8);
        Give("0 energy, 0 of Ticket"); // he uses up what has come back
        // Noted at each look, so a difference that has evened out by the last date is still found.
        done += std::to_string(DoneToday()) + ' ';
        waits += std::to_string(WaitAtGunsmith()) + ' ';
    }
    Possessions all = OwnedNow();
    // The history goes into the key, with 1 as a mere filler, so two different histories become
    // two different entries.
    all["(done of each day's tasks: " + done + ")"] = 1;
    all["(minutes at the gunsmith's: " + waits + ")"] = 1;
    all["stars of the pass"] = PermitManager::Instance()->Save().point;
    all["score of duels"] = PvpMgr::GetScore(PvpMode::Solo);
    all["score of team matches"] = PvpMgr::GetScore(PvpMode::Multi);
    return all;
}

} // namespace

int StartWithWrongClocks(const Order& order) {
    return SideBySide(Chosen(WrongClocks, order), [&](const WrongClock& clock) {
        Diary diary(std::string("a clock ") + clock.name);
        // The right life goes first and is over before the other begins, as LiveOn hands back only
        // the possessions. It always has a synchronised clock.
        const Possessions meant = LiveOn(clock.meant, true, order),
                          now = LiveOn(clock.shown, clock.isSynchronised, order);
        if (now != meant)
            diary.Fault("it costs or brings " + Changes(meant, now));
        diary.ReadLog();
        return diary.Faults();
    });
}
