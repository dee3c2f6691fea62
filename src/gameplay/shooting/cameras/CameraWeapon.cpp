/*
 * Shows and hides the weapon by notifications: the mode rules give the first state, and after that
 * some mission changes, deaths, a revival and the change of view set it outright, so the last one
 * to arrive wins.
 */
#include "gameplay/shooting/cameras/CameraWeapon.h"

#include "app/ModeRules.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"

void CameraWeapon::OnCreated() {
    CameraBase::OnCreated();
    Instance = this;
}

void CameraWeapon::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    SetShowing(ModeRules::Current().showsWeaponAtOnce);
    SetCameraDepth(2);
    Listen(EngineNotifications::MissionStateChanged, &CameraWeapon::MissionStateChangedCallback);
    Listen(EngineNotifications::PvpPlayerDie, &CameraWeapon::HideWeapon);
    Listen(EngineNotifications::AgentPlayerDie, &CameraWeapon::HideWeapon);
    Listen(EngineNotifications::AgentPlayerRevive, &CameraWeapon::ShowWeapon);
    Listen(EngineNotifications::PlayerViewChanged, &CameraWeapon::PlayerViewChangedCallback);
}

void CameraWeapon::MissionStateChangedCallback(MissionState old, MissionState current) {
    using enum MissionState;
    // Both ends of a change count: going from Sniping to DeathCam hides the weapon, but going back
    // to Sniping does not show it again.
    if (old == Briefing && current == Sniping)
        ShowWeapon();
    else if (old == Sniping && (current == DeathCam || current == KillCam))
        HideWeapon();
}

void CameraWeapon::PlayerViewChangedCallback(PlayerView view) { SetWeaponVisable(view == PlayerView::First); }
