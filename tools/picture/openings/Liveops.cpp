/*
 * Brings the season pass and the seven day gift into a chosen state. SeasonAt and GiftOfDay change
 * shared managers and return an empty payload, so their effect lasts after the call; the tasks
 * opening instead asks through its payload.
 */
#include "Opening.h"

#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "rules/liveops/gifts/SevenDayManager.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"

namespace {

/// All but the last two levels have been taken.
std::any SeasonAt(int points) {
    PermitManager& pass = *PermitManager::Instance();
    pass.SetPoint(points);
    // Rows count from zero and the last one taken is LevelOf(points) - 2: at level 5, rows 0 to 3
    // are collected on both tracks. At level 1 or below nothing is.
    for (int row = 0; row < PermitManager::LevelOf(points) - 1; ++row)
        for (const PermitType track : {PermitType::Normal, PermitType::Special})
            pass.RewardCollect(std::to_string(row), track);
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 47);
    TaskMgr::Instance()->RegisterTask(TaskType::Headshots, 5);
    return {};
}

std::any GiftOfDay(int day) {
    const SevenDayData visits{day, {}, true};
    // Load gets the address of a local, which is valid only until this function returns.
    SevenDayManager::Instance()->Load(&visits);
    SevenDayManager::Instance()->BtnClickAction();
    return {};
}

const Opening earlySeason(PanelName::GamePassPanel, "early", [] { return SeasonAt(395); });
const Opening lateSeason(PanelName::GamePassPanel, "late", [] { return SeasonAt(2950); });
const Opening tasks(PanelName::GamePassPanel, "tasks", [] { return GamePassPanelItem{.showsTasks = true}; });
const Opening thirdGift(PanelName::DaySevenPanel, "", [] { return GiftOfDay(3); });

} // namespace
