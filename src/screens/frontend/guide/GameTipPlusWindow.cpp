/*
 * Shows one tip whose button carries an action. The static call sends both along as the payload,
 * DoShowAnimation keeps them in members, Accept runs the action and hides the window, and
 * DoHideAnimation clears the members for the next tip.
 */
#include "screens/frontend/guide/GameTipPlusWindow.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"
#include "core/PanelName.h"

FIELDS(GameTipPlusWindow, card)

void GameTipPlusWindow::ShowGameTipPluseWindow(std::string_view id, PanelAction action) {
    if (const GameTipEntity* tip = FindTip(id))
        FairyUIManager::Instance()->ShowPanelNew(PanelName::GameTipPlusWindow,
                                                 GameTipWindowItem{tip, std::move(action)});
    else if (action)
        action();
}

void GameTipPlusWindow::HideGameTipPluseWindow() { HidePanel(PanelName::GameTipPlusWindow); }

void GameTipPlusWindow::OnAddEvent() { OnDecision(card.btn_ok, &GameTipPlusWindow::Accept); }

void GameTipPlusWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto item = PayloadOrDefault<GameTipWindowItem>();
    freeClipGameTipEntity = item.entity;
    freeClipAction = item.closeAction;
    if (freeClipGameTipEntity)
        card.Show(*freeClipGameTipEntity);
}

void GameTipPlusWindow::Accept() {
    // Works on a copy: the action may itself hide this window, and DoHideAnimation empties
    // freeClipAction.
    if (const PanelAction action = freeClipAction)
        GetWorld().Try(*this, action);
    HideGameTipPluseWindow();
}

void GameTipPlusWindow::DoHideAnimation() {
    FairyUIBase::DoHideAnimation();
    freeClipGameTipEntity = nullptr;
    freeClipAction = {};
}
