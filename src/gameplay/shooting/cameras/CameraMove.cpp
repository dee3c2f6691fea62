/*
 * Sways the picture of the walking player. In physics steps BreathingSetting moves targetAngles,
 * and CurrentAngles eases after them onto the local rotation. Only the first-person view sways;
 * the third-person one sits at a fixed offset behind.
 */
#include "gameplay/shooting/cameras/CameraMove.h"

#include "core/FightNews.h"
#include "engine/world/World.h"

FIELDS_AFTER(CameraBase, CameraMove, xPeak, yPeak, cycle, interval, active)

namespace {
constexpr glm::vec3 OverTheShoulder{0, 0.8f, -2.8f};
}

void CameraMove::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    ResetFieldOfView();
    DrawOverOthers(1);
    Listen(EngineNotifications::PlayerViewChanged, &CameraMove::PlayerViewChangedCallback);
    InitBreathing();
}

void CameraMove::InitBreathing() { breathingSetting = BreathingSetting(xPeak, yPeak, cycle, interval); }

void CameraMove::RefreshEditor() {
    InitBreathing();
    StartBreathing();
}

void CameraMove::OnPhysicsStep() {
    if (!active || playerView != PlayerView::First || !breathingSetting.IsStart())
        return;
    breathingSetting.DoBreathing(targetAngles);
    // The share of the remaining gap closed in a step: were a step 0.02 s, it would be 0.2, and a
    // gap of 1 degree would shrink to 0.8.
    constexpr float share = Clock::PhysicsStep * 10;
    CurrentAngles += (targetAngles - CurrentAngles) * share;
    GetPlace().SetLocalAngles({CurrentAngles, 0});
}

void CameraMove::Apply(bool apply, PlayerView view) {
    SetShowing(apply);
    playerView = view;
    active = true;
    if (view == PlayerView::Third)
        GetPlace().SetLocalPosition(OverTheShoulder);
    else
        StartBreathing();
}

void CameraMove::PlayerViewChangedCallback(PlayerView view) {
    playerView = view;
    const bool isThird = view == PlayerView::Third;
    GetPlace().SetLocalPosition(isThird ? OverTheShoulder : glm::vec3(0));
    // Drops the turn that the sway left, or the view over the shoulder would stay tilted.
    GetPlace().SetLocalRotation({1, 0, 0, 0});
    if (isThird)
        EndBreathing();
    else
        StartBreathing();
}
