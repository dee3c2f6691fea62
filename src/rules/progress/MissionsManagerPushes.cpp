/*
 * Opens windows with offers after a mission: candy in modes that pay it, and by chance a film
 * after a campaign mission. The film needs `pushReady` and a free try in the count of the day,
 * which is saved together with its date.
 */
#include "app/ModeRules.h"
#include "app/ui/FairyUIManager.h"
#include "core/Daily.h"
#include "core/DebugUtil.h"
#include "core/PanelName.h"
#include "host/UPlayerUtils.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/TowerDefenseMgr.h"

namespace {
constexpr std::string_view PushCountKey = "LevelEndPushCount", PushDateKey = "LevelEndPushDate";
constexpr int PushesOfADay = 7, CandyFilmsOfADay = 2;
} // namespace

int MissionsManager::LevelEndPushCount() { return UPlayerUtils::GetInt(PushCountKey); }
std::string MissionsManager::LevelEndPushDate() { return UPlayerUtils::GetString(PushDateKey); }

bool MissionsManager::CheckGuideTip() {
    const FairyUIManager& windows = *FairyUIManager::Instance();
    return windows.PanelIsShow(PanelName::GameTipWindow) || windows.PanelIsShow(PanelName::EvaluationWindow);
}

void MissionsManager::TryPushVipOrAD(MissionType type) {
    if (CheckGuideTip())
        return;
    DebugUtil::LogTrace("PushVipOrAD missionType:" + std::string(NameOf(type)));
    if (ModeRules::Of(type).paysCandy && TowerDefenseMgr::Instance()->Today().showAdsTime < CandyFilmsOfADay)
        FairyUIManager::Instance()->ShowPanelNew(PanelName::AdsSugarWindow);
    if (!ModeRules::Of(type).isCampaign)
        return;
    sugarPushReady = true;
    const std::string today = Daily::Today().Text();
    DebugUtil::LogTrace("Prev Push Date:" + LevelEndPushDate());
    DebugUtil::LogTrace("Today:" + today);
    if (today != LevelEndPushDate()) {
        UPlayerUtils::Save(PushCountKey, 0);
        DebugUtil::LogTrace("Clear PrevDate.");
    }
    // The order matters: once the seven tries are used up, `pushReady` is not touched and stays
    // for a later day. Below seven it is taken, whatever the draw says.
    if (LevelEndPushCount() >= PushesOfADay || !std::exchange(pushReady, false))
        return;
    if (GetWorld().random.Range(0, 100) < QVSDKManager::Instance()->pushOdds)
        FairyUIManager::Instance()->ShowPanelNew(PanelName::AdsWindow);
    // A draw that shows no window counts as a try too. The date is written only here, so until the
    // first try of a day each call sets the count to 0 again.
    UPlayerUtils::Save(PushCountKey, LevelEndPushCount() + 1);
    UPlayerUtils::Save(PushDateKey, today);
}
