#pragma once

#include "app/GameController.h"
#include "app/MissionCtrlBase.h"
#include "core/CoroutineHelper.h"

/// The running mission goes over to its fight in the next frame, unless it has been left by then.
inline void FightSoon() {
    CoroutineHelper::StartYieldWaitFramesCallback(1, [mission = GameController::Instance()->missionCtrl] {
        if (mission && mission->CurMissionState() != MissionState::None)
            mission->SetCurMissionState(MissionState::Sniping);
    });
}
