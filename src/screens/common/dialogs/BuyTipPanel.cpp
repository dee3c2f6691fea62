/*
 * Fills the purchase question from the tipItem held by FairyUIManager: the answers when shown, the
 * words on a language change. Without a tipItem neither does anything.
 */
#include "screens/common/dialogs/BuyTipPanel.h"

#include "app/ui/FairyUIManager.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/progress/MissionsManager.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(BuyTipPanel, text_info, text_item, btn_no, btn_yes)

void BuyTipPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const std::optional<TipItem>& item = FairyUIManager::Instance()->tipItem;
    if (!item)
        return;
    btn_no->clicked.Set(item->noAction);
    btn_yes->clicked.Set(item->yesAction);
    if (IsFirstPurchase())
        GuidManager::Instance()->ShowGuidPanel_New(btn_yes);
}

// Needs mission 5 of chapter 1 passed and both tips uncounted. The free muffler in ShengjiPanel
// counts both, after which the hand no longer points at the yes button.
bool BuyTipPanel::IsFirstPurchase() {
    const MissionEntity* before = ConfigManager::Instance()->GetMissionEntity(1, 5);
    const VariousTimesManager& seen = *VariousTimesManager::Instance();
    return before && MissionsManager::Instance()->CheckMissionPass(before->id) &&
           seen.GetGameTipTimes("tip006") == 0 && seen.GetGameTipTimes("tip007") == 0;
}

void BuyTipPanel::OnLanguageChange() {
    if (const std::optional<TipItem>& item = FairyUIManager::Instance()->tipItem) {
        text_info->SetText(item->info);
        text_item->SetText(item->itemInfo);
    }
}
