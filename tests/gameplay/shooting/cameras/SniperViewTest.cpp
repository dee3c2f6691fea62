/*
 * Checks what the sniper's view does beyond plain turning: zoom, sway, recoil, flights to a
 * target, the choice of the nearest person and the cameras that follow it. Sway and recoil both
 * need an open scope, so those tests first try them with it closed. Both also move the aim, which
 * is why sway is ended before recoil is measured.
 */
#include "core/ScopeView.h"
#include "engine/picture/Camera.h"
#include "gameplay/shooting/ShootingFixture.h"
#include "gameplay/shooting/cameras/CameraSky.h"
#include "gameplay/shooting/cameras/CameraWeapon.h"

namespace {

class SniperViewTest : public ShootingTest {};

TEST_F(SniperViewTest, ZoomsBetweenTheLimitsOfTheScope) {
    StageMission();
    EXPECT_EQ(view->FieldOfView(), 45);
    view->SetFoVWithBar(0);
    EXPECT_EQ(view->FieldOfView(), 40);
    view->SetFoVWithBar(0.5f);
    // The bar runs from 40 at 0 towards the scope's narrowest view, so 0.5 lands halfway between
    // them. The sensitivity goes from 1 to the scope's own value in the same way, and 7 is held at
    // the end of that range.
    const ScopeView full =
        ScopeView::Of(MissionCtrl::Weapon()->GetWeaponData()->weaponProperty.zoomLevels, 5);
    EXPECT_FLOAT_EQ(view->FieldOfView(), (40 + full.fieldOfView) / 2);
    view->SetMirrorSensitivity(0.5f);
    EXPECT_FLOAT_EQ(view->Sensitivity(), (1 + full.sensitivity) / 2);
    view->SetMirrorSensitivity(7);
    EXPECT_FLOAT_EQ(view->Sensitivity(), full.sensitivity);
}

TEST_F(SniperViewTest, SwaysOnlyThroughAnOpenScopeAndStopsWhileTheAimMoves) {
    StageMission();
    view->StartBreathing();
    EXPECT_FALSE(view->Breathing().IsStart());
    OpenScope();
    EXPECT_TRUE(view->Breathing().IsStart());
    input.HoldMouse(true);
    input.MoveMouse({3, 0});
    // Sway is off 0.05 s after the motion and back by 0.2 s. The pause below stops it at once,
    // without a frame in between.
    world.Run(0.05);
    EXPECT_FALSE(view->Breathing().IsStart());
    world.Run(0.15);
    EXPECT_TRUE(view->Breathing().IsStart()) << "the hand rests";
    mission->SetCurMissionState(MissionState::Paused);
    EXPECT_FALSE(view->Breathing().IsStart());
}

TEST_F(SniperViewTest, KicksOnceForAShotAndComesBack) {
    StageMission();
    view->StartRecoil();
    world.Run(0.1);
    EXPECT_EQ(view->targetAngles.x, 0) << "the scope is closed";
    OpenScope();
    view->EndBreathing();
    const float begin = view->targetAngles.x;
    view->StartRecoil();
    float highest = 0;
    for (int i = 0; i < 20; ++i) {
        world.Step(0.02);
        view->StartRecoil(); // while one runs, nothing
        // Up is negative in x, so the smallest difference is the highest kick. If the repeated
        // calls added up, it would pass the expected -0.375 by more than the tolerance.
        highest = std::min(highest, view->targetAngles.x - begin);
        if (i == 14)
            break;
    }
    EXPECT_NEAR(highest, -3 * 0.125f, 0.05f) << "a narrow view kicks less";
}

TEST_F(SniperViewTest, AFlightToATargetCallsBackOnce) {
    StageMission();
    int calls = 0;
    SceneObject& goal = world.Create("Goal");
    goal.place.SetPosition({0, 0, 40});
    view->LockTarget(goal, [&] { ++calls; });
    world.Run(0.5);
    EXPECT_EQ(calls, 0);
    // The flight is at z 20 after half a second and comes to rest near 34, about 6 short of the
    // goal, so the camera never reaches the goal itself.
    EXPECT_NEAR(view->GetPlace().Position().z, 20, 1);
    world.Run(1);
    EXPECT_EQ(calls, 1);
    EXPECT_NEAR(view->GetPlace().Position().z, 34, 1);
    view->LockTarget(goal, [&] { ++calls; });
    world.Run(0.1);
    EXPECT_EQ(calls, 2) << "it is there already";
    goal.place.SetPosition({0, 0, 400});
    view->LockTarget(goal, [&] { ++calls; });
    // The goal is gone before the flight can end, and the callback must come all the same, or its
    // caller would be stuck.
    goal.Destroy();
    world.Run(0.1);
    EXPECT_EQ(calls, 3) << "nobody waits for ever";
}

TEST_F(SniperViewTest, FindsWhoLivesNearestToTheMiddle) {
    StageMission();
    EXPECT_EQ(view->GetNearNpc(), nullptr);
    NpcController &far = MakePerson("Far", {10, 0, 50}), &near = MakePerson("Near", {1, 0, 50});
    // Twin stands exactly where Near does, and the tie goes to the one made first. Health of zero
    // takes a person out of the choice without removing them from the list.
    MakePerson("Twin", {1, 0, 50});
    EXPECT_EQ(view->GetNearNpc(), &near);
    near.curHp = 0;
    EXPECT_EQ(view->GetNearNpc()->Name(), "Twin");
    for (const auto& npc : mission->AllNpcList)
        npc->curHp = 0;
    EXPECT_EQ(view->GetNearNpc(), nullptr);
    (void)far;
}

TEST_F(SniperViewTest, SkyAndWeaponFollowInTheSameFrame) {
    StageMission();
    const picture::Camera& sky = *player->skyCamera;
    input.HoldMouse(true);
    input.MoveMouse({90, 40});
    for (int i = 0; i < 5; ++i) {
        // The field of view changes before each step, from 40 down to 36, and the comparisons are
        // exact, so a sky camera that lagged by one frame would fail here.
        view->SetFieldOfView(40 - static_cast<float>(i));
        world.Step(1.0 / 60);
        EXPECT_EQ(sky.GetPlace().Rotation(), view->GetPlace().Rotation());
        EXPECT_EQ(sky.GetPlace().Position(), view->GetPlace().Position());
        EXPECT_EQ(sky.fieldOfView, view->FieldOfView());
    }
    EXPECT_LT(sky.depth, view->GetCamera()->depth);
    EXPECT_TRUE(player->weaponCameraCtrl()->IsShowing());
    OpenScope();
    EXPECT_FALSE(player->weaponCameraCtrl()->IsShowing()) << "hidden behind the scope";
}

} // namespace
