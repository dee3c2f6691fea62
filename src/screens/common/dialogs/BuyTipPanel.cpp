#include "screens/common/dialogs/BuyTipPanel.h"

#include "app/UpperFloors.h"
#include "app/ui/FairyUIManager.h"
#include "core/settings/VariousTimesManager.h"
#include "data/tables/ConfigManager.h"

FIELDS(BuyTipPanel, text_info, text_item, btn_no, btn_yes, show)

void BuyTipPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    show->Play();
    const std::optional<TipItem>& item = FairyUIManager::Instance()->tipItem;
    if (!item)
        return;
    btn_no->clicked.Set(item->noAction);
    btn_yes->clicked.Set(item->yesAction);
    ShowHand();
}

/// On the first purchase of parts, before any tip has told of them.
void BuyTipPanel::ShowHand() const {
    const MissionEntity* before = ConfigManager::Instance()->GetMissionEntity(1, 5);
    const VariousTimesManager& seen = *VariousTimesManager::Instance();
    if (before && UpperFloors::Get().IsMissionPassed(*before) && seen.GetGameTipTimes("tip006") == 0 &&
        seen.GetGameTipTimes("tip007") == 0)
        UpperFloors::Get().ShowGuideHand(*btn_yes);
}

void BuyTipPanel::OnLanguageChange() {
    if (const std::optional<TipItem>& item = FairyUIManager::Instance()->tipItem) {
        text_info->SetText(item->info);
        text_item->SetText(item->itemInfo);
    }
}
