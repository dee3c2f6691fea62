#include "screens/side/gamble/GambleQuitWindow.h"

#include "engine/files/Preferences.h"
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

/// What is granted and the end of the run last together, while its window is still open.
void GambleQuitWindow::CashOut() {
    const Preferences::OneFlush together;
    if (GambleRules().CollectRewardAndExit(false))
        GambleRules().ClearData();
    else
        UndoDecision();
}
