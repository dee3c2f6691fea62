/*
 * Lets the player resume a paused run or leave it with its prizes; the texts depend on whether
 * anything was won and on what the next join costs.
 */
#include "screens/side/gamble/GambleQuitWindow.h"

#include "app/ui/Texts.h"
#include "gameplay/missions/MissionCtrl.h"
#include "screens/side/gamble/GambleScene.h"

FIELDS(GambleQuitWindow, btn_continue, btn_quit, text_desc_1, close)

void GambleQuitWindow::OnAddEvent() {
    OnClick(btn_continue, &GambleQuitWindow::GoOn);
    OnDecision(btn_quit, &GambleQuitWindow::CashOut);
}

void GambleQuitWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const bool hasPrizes = !GambleRules().Run().rewardCodeList.empty();
    const int price = GambleRules().NextJoinPrice();
    // With prizes and a price of 20 the text names 20; with prizes alone it is gamble_quitdesc_1,
    // and without prizes gamble_quitdesc_0 at any price.
    if (hasPrizes && price > 0)
        text_desc_1->SetText(Texts::Say("gamble_quitdesc_paid", {std::to_string(price)}));
    else
        text_desc_1->SetTextId(hasPrizes ? "gamble_quitdesc_1" : "gamble_quitdesc_0");
    btn_quit->SetTextId(hasPrizes ? "gamble_quitbtn_desc" : "failure_back");
}

void GambleQuitWindow::GoOn() {
    HideAfter(close);
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::Sniping);
}

void GambleQuitWindow::CashOut() {
    // After a false answer the player is still here, so btn_quit is freed for another press.
    if (!GambleRules().CollectRewardAndExit(false))
        UndoDecision();
}
