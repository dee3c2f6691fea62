#include "gameplay/shooting/cameras/CameraDeath.h"

#include "core/CoroutineHelper.h"
#include "core/FightNews.h"
#include "core/TimeMgr.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/Lookout.h"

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

glm::vec3 CameraDeath::EyeFor(glm::vec3 victim) const {
    std::vector<glm::vec3> points;
    for (const float height : {0.3f, 0.9f, 1.6f})
        points.push_back(victim + glm::vec3(0, height, 0));
    const Lookout lookout(
        {.fieldOfView = FieldOfView(), .away = glm::length(offsetTrans), .height = offsetTrans.y},
        std::move(points), {});
    const glm::vec3 eye = victim + offsetTrans;
    return lookout.ShowsWhole(eye)
               ? eye
               : lookout.Find(-Normal({offsetTrans.x, 0, offsetTrans.z}), eye).value_or(eye);
}

void CameraDeath::ShowCamera() {
    if (targetTrans) {
        const glm::vec3 victim = targetTrans->place.Position();
        GetPlace().SetPosition(EyeFor(victim));
        GetPlace().LookAt(victim);
        SetShowing(true);
        TimeMgr::SetTimeScale(timeScale);
        CoroutineHelper::StartYieldWaitFramesCallback(frame, [] { TimeMgr::SetTimeScale(1); });
    }
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::Pass);
}
