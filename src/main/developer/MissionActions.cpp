#include "core/EngineNotifications.h"
#include "gameplay/missions/story/MainController.h"
#include "main/developer/DeveloperAction.h"

DeveloperActions MissionActions() {
    return {
        {"PassCG", "skips the cutscene", [] { EngineNotifications::RaisePassCGAction(); }},
        {"PassMainLevel", "wins the story mission whose fight runs",
         [] {
             if (MainController::Instance &&
                 MainController::Instance->CurMissionState() == MissionState::Sniping)
                 MainController::Instance->SetCurMissionState(MissionState::Pass);
         }},
    };
}
