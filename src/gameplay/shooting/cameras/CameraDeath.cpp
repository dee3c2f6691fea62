#include "gameplay/shooting/cameras/CameraDeath.h"

#include "core/CoroutineHelper.h"
#include "core/FightNews.h"
#include "core/TimeMgr.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS_AFTER(CameraBase, CameraDeath, offsetTrans, timeScale, frame)

void CameraDeath::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    SetShowing(false);
    SetCameraDepth(3);
    ShowOutlines();
    Listen(EngineNotifications::MissionStateChanged, &CameraDeath::MissionStateChangedCallback);
}

void CameraDeath::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (old == MissionState::Sniping && current == MissionState::DeathCam)
        ShowCamera();
}

void CameraDeath::ShowCamera() {
    if (targetTrans) {
        const glm::vec3 victim = targetTrans->place.Position();
        GetPlace().SetPosition(victim + offsetTrans);
        GetPlace().LookAt(victim);
        SetShowing(true);
        TimeMgr::SetTimeScale(timeScale);
        CoroutineHelper::StartYieldWaitFramesCallback(frame, [] { TimeMgr::SetTimeScale(1); });
    }
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::Pass);
}
