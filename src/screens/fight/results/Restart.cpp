#include "screens/fight/results/Restart.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/settings/VariousTimesManager.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/economy/ItemManager.h"

using enum PanelName;

namespace {

void EndMission() {
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::None);
}

void Begin() {
    FairyUIManager& windows = *FairyUIManager::Instance();
    for (const PanelName panel : {FailedWindow, PauseWindow, FightingPanel, KillNodePanel})
        if (windows.PanelIsShow(panel))
            windows.HidePanelNew(panel);
    EndMission();
    VariousTimesManager::Instance()->canUseFreeGPS = true;
    LoadingSceneManager::LoadScene();
}

void AskForEnergy() {
    if (WindowClasses().contains(PowerWindow))
        FairyUIManager::Instance()->ShowPowerWindow({.yesAction = [] { RestartMission(); }});
    else
        LeaveMission(StartPanel);
}

} // namespace

bool RestartMission() {
    return !LoadingSceneManager::IsLoading() &&
           ItemManager::Instance()->Cost(ItemType::Power, RestartCosts, Begin, AskForEnergy,
                                         CostType::MainLine);
}

void LeaveMission(PanelName panel) {
    if (LoadingSceneManager::IsLoading())
        return;
    EndMission();
    LoadingSceneManager::LoadUI(panel);
}
