/*
 * Gives the terminal its orders for the side modes, nearly all of them for the gamble. Those on
 * stored progress go to GambleManager, while the one that wins goes to the controller of the
 * current run.
 */
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "gameplay/side/gamble/GambleCtrl.h"
#include "main/developer/DeveloperAction.h"
#include "rules/side/GambleManager.h"
#include "screens/side/gamble/GambleScene.h"

DeveloperActions SideActions() {
    return {
        {"OpenChoosePanel", "opens the choice that has the photo jobs and the candy yard",
         [] { FairyUIManager::Instance()->ShowPanelNew(PanelName::ChoosePanel); }},
        {"Test", "enters the gamble as for a film",
         [] {
             // The way of joining is saved before the entry, so that it is already in place when
             // the gamble starts.
             GambleManager::Instance()->SaveJoinType(GambleType::ADS);
             EnterGamble();
         }},
        {"Testwin", "completes the run of the gamble",
         [] {
             // Without a current run Instance is null and nothing happens.
             if (GambleCtrl::Instance)
                 GambleCtrl::Instance->SetCurMissionState(MissionState::Pass);
         }},
        {"TestJoinOver", "uses up the free run of the gamble",
         [] { GambleManager::Instance()->SaveFirstTest(); }},
        {"TestEnd", "brings the run of the gamble to round 98", [] { GambleManager::Instance()->SetTest(); }},
    };
}
