/*
 * Works through a queue of tips, of which the front one shows. Showing the panel queues its
 * payload and draws the front; hiding it drops the front, runs its action and shows the panel
 * again for the next.
 */
#include "screens/frontend/guide/GameTipWindow.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"

FIELDS(GameTipWindow, sheet, card)

GameTipWindow* GameTipWindow::Instance() {
    const FairyUIManager* windows = FairyUIManager::Instance();
    return windows && windows->PanelIsShow(PanelName::GameTipWindow)
               ? windows->GetPanel<GameTipWindow>(PanelName::GameTipWindow)
               : nullptr;
}

void GameTipWindow::OnAddEvent() {
    OnClick(sheet, &GameTipWindow::HideCurPanel);
    OnClick(card.btn_ok, &GameTipWindow::HideCurPanel);
}

void GameTipWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    if (const auto* item = Payload<GameTipWindowItem>())
        Queue(*item);
    if (tips_.empty() || !tips_.front().entity)
        return HideCurPanel();
    card.Show(*tips_.front().entity);
}

void GameTipWindow::Queue(const GameTipWindowItem& item) {
    const auto same = std::ranges::find(tips_, item.entity, &GameTipWindowItem::entity);
    // Items without an entity are not taken for the same tip.
    if (same == tips_.end() || !item.entity)
        tips_.push_back(item);
    else if (item.closeAction)
        same->closeAction = item.closeAction;
}

void GameTipWindow::DoHideAnimation() {
    FairyUIBase::DoHideAnimation();
    if (tips_.empty())
        return;
    // Taken out before it runs, so an action that asks for this same tip queues it anew.
    const PanelAction close = std::move(tips_.front().closeAction);
    tips_.pop_front();
    if (close)
        GetWorld().Try(*this, close);
    // The action may have ended the window or shown it already.
    if (!HasEnded() && !tips_.empty() && !mainUI->IsVisible())
        ShowPanel(OwnName());
}
