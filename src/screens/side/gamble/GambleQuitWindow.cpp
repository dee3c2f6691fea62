#include "screens/side/gamble/GambleQuitWindow.h"

#include "gameplay/missions/MissionCtrl.h"
#include "screens/side/gamble/GambleScene.h"

FIELDS(GambleQuitWindow, btn_continue, btn_quit, close)

void GambleQuitWindow::OnAddEvent() {
    OnClick(btn_continue, &GambleQuitWindow::GoOn);
    OnDecision(btn_quit, &GambleQuitWindow::CashOut);
}

void GambleQuitWindow::GoOn() {
    HideAfter(close);
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::Sniping);
}

void GambleQuitWindow::CashOut() {
    if (!GambleRules().CollectRewardAndExit(false))
        UndoDecision();
}
