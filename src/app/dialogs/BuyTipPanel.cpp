/*
 * Shows a purchase question with a yes and a no button, fed by the tip item that FairyUIManager
 * holds. The button actions are set on showing and the texts on a language change; without an item
 * only the fixed captions are written.
 */
#include "app/dialogs/BuyTipPanel.h"

#include "app/ui/FairyUIManager.h"

FIELDS(BuyTipPanel, text_title, text_info, text_item, btn_no, btn_yes, show)

void BuyTipPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    show->Play();
    const std::optional<TipItem>& item = FairyUIManager::Instance()->tipItem;
    if (!item)
        return;
    btn_no->clicked.Set(item->noAction);
    btn_yes->clicked.Set(item->yesAction);
}

void BuyTipPanel::OnLanguageChange() {
    text_title->SetText(TranslateText("popup_buy"));
    btn_no->SetText(TranslateText("popup_no"));
    btn_yes->SetText(TranslateText("popup_yes"));
    if (const std::optional<TipItem>& item = FairyUIManager::Instance()->tipItem) {
        text_info->SetText(item->info);
        text_item->SetText(item->itemInfo);
    }
}
