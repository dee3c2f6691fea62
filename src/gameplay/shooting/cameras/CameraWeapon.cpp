#include "gameplay/shooting/cameras/CameraWeapon.h"

#include "app/GameController.h"
#include "core/EngineNotifications.h"

template <class Call> void CameraWeapon::EachSubscription(Call call) {
    call(EngineNotifications::MissionStateChanged, &CameraWeapon::MissionStateChangedCallback);
    call(EngineNotifications::PvpPlayerDie, &CameraWeapon::HideWeapon);
    call(EngineNotifications::AgentPlayerDie, &CameraWeapon::HideWeapon);
    call(EngineNotifications::AgentPlayerRevive, &CameraWeapon::ShowWeapon);
    call(EngineNotifications::PlayerViewChanged, &CameraWeapon::PlayerViewChangedCallback);
}

void CameraWeapon::OnCreated() {
    CameraBase::OnCreated();
    Instance = this;
}

void CameraWeapon::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    SetShowing(GameController::Instance()->missionType == MissionType::Pvp);
    SetCameraDepth(2);
    EachSubscription([this](auto& event, auto operation) { event.Add({this, operation}); });
}

void CameraWeapon::OnDestroyed() {
    EachSubscription([this](auto& event, auto operation) { event.Remove({this, operation}); });
}

void CameraWeapon::MissionStateChangedCallback(MissionState old, MissionState current) {
    using enum MissionState;
    if (old == Briefing && current == Sniping)
        ShowWeapon();
    else if (old == Sniping && (current == DeathCam || current == KillCam))
        HideWeapon();
}

void CameraWeapon::PlayerViewChangedCallback(PlayerView view) { SetWeaponVisable(view == PlayerView::First); }
