#include "life/Diary.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "main/given/Give.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "support/ScriptedPlayer.h"

namespace {

constexpr const char *Wednesday = "2026-05-13 10:00:00", *ThatEvening = "2026-05-13 21:00:00",
                     *Friday = "2026-05-15 10:00:00", *Evening = "2026-05-15 21:00:00";

/// That of the machine, for one start.
struct WrongClock {
    const char* name;
    const char* date;
};

constexpr std::array WrongClocks{
    WrongClock{"400 days ahead", "2027-06-17 10:00:00"},
    WrongClock{"ten years ahead", "2036-05-13 10:00:00"},
    WrongClock{"nine hours ahead", "2026-05-13 19:00:00"},
    WrongClock{"past midnight", "2026-05-14 02:00:00"},
    WrongClock{"nine hours behind", "2026-05-13 01:00:00"},
    WrongClock{"at its beginning", "1970-01-01 00:00:00"},
};

int DoneToday() {
    int done = 0;
    for (const TaskData& task : TaskMgr::Instance()->GetDailyTaskDatas()->taskDataList)
        done += task.times;
    return done;
}

/// Plays a little, looks in with a clock that is wrong or not, and answers what he has two days later.
Possessions LiveOn(const char* between, const Order& order) {
    ScriptedPlayer player({.save = "passed up to 4-15, 0 energy, 0 of Ticket, 900 diamonds",
                           .date = Wednesday,
                           .seed = order.seed,
                           .framesPerSecond = 30});
    PermitManager::Instance()->SetPoint(70);
    for (const PvpMode mode : {PvpMode::Solo, PvpMode::Multi})
        PvpMgr::UploadScore(120, mode, {});
    for (const TaskType type : {TaskType::Kills, TaskType::Headshots, TaskType::MainLine, TaskType::WatchAd})
        TaskMgr::Instance()->RegisterTask(type, 1);
    player.Run(3);
    int done = 0;
    for (const char* sameDay : {between, ThatEvening}) {
        player.RestartAt(sameDay);
        player.Run(8);
        Give("0 energy, 0 of Ticket"); // he uses up what has come back
        done = DoneToday();
    }
    for (const char* later : {Friday, Evening}) {
        player.RestartAt(later);
        player.Run(8);
    }
    Possessions all = OwnedNow();
    all["done of the day's tasks"] = done;
    all["stars of the pass"] = PermitManager::Instance()->Save().point;
    all["score of duels"] = PvpMgr::GetScore(PvpMode::Solo);
    all["score of team matches"] = PvpMgr::GetScore(PvpMode::Multi);
    return all;
}

} // namespace

int StartWithWrongClocks(const Order& order) {
    return SideBySide(Chosen(WrongClocks, order), [&](const WrongClock& clock) {
        Diary diary(std::string("a clock ") + clock.name);
        const Possessions meant = LiveOn(Wednesday, order), now = LiveOn(clock.date, order);
        if (now != meant)
            diary.Fault("one start with it costs or brings " + Changes(meant, now));
        diary.ReadLog();
        return diary.Faults();
    });
}
