/*
 * Shows the candy that is left beside its worth, and on btn_claim lets ItemManager make the change
 * before closing.
 */
#include "screens/economy/candy/SugarSwitchWindow.h"

#include "rules/economy/ItemManager.h"

FIELDS(SugarSwitchWindow, text_candy, text_awardnumber, btn_claim, btn_close, close)

void SugarSwitchWindow::OnAddEvent() {
    OnClick(btn_close, &SugarSwitchWindow::Close, UISound::Cancel);
    OnClick(btn_claim, [this] {
        ItemManager::Instance()->ChrisCandyChange();
        Close();
    });
}

void SugarSwitchWindow::DoShowAnimation() {
    const int candy = ItemManager::Instance()->GetItem(ItemType::Candy);
    text_candy->SetText(candy);
    // One for every five, rounded down, but at least 1: 23 candies show 4, and 3 show 1.
    text_awardnumber->SetText(std::max(candy / 5, 1));
}

void SugarSwitchWindow::Close() { HideAfter(close, &SugarSwitchWindow::DestoryCurPanel); }
