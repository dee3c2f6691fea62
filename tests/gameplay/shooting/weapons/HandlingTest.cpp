// How weapons feel in the hand: scope, bolt, magazine, and when the next shot may follow.
#include "gameplay/shooting/weapons/WeaponFixture.h"

#include "core/FightNews.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/shooting/cameras/FingerTouchController.h"

namespace {

using State = WeaponController::State;

// The bar has a dead zone at its lower end: 0.04 leaves the rifle idle, 0.05 lifts it.
TEST_F(WeaponTest, TheScopeFollowsTheZoomBar) {
    Take(117);
    weapon->SetCross(0.04f);
    EXPECT_EQ(weapon->CurState(), State::Idle);
    weapon->SetCross(0.05f);
    EXPECT_EQ(weapon->CurState(), State::Lift);
    world.Run(0.1);
    // Caught halfway up. After the order to close, one step of 1/240 s may move the rifle by less
    // than 0.02, so the way down has to begin here and not at the top.
    const glm::vec3 onTheWay = weapon->GetPlace().Local().position;
    weapon->SetCross(0);
    world.Step(1.0 / 240);
    EXPECT_LT(glm::distance(onTheWay, weapon->GetPlace().Local().position), 0.02f) << "without a jump";
    weapon->SetCross(0.5f);
    ASSERT_TRUE(world.RunUntil([&] { return weapon->IsOpen(); }, 1));
    EXPECT_EQ(weapon->Mode(), AimMode::Scope);
    // Half the bar gives the middle between 40 and the narrowest view; with a minFOV of 10 that
    // would be 25.
    EXPECT_FLOAT_EQ(view->FieldOfView(), (40 + view->minFOV) / 2);
    weapon->SetCross(0);
    // Mode and view change within the call, while the rifle itself is still on its way down.
    EXPECT_EQ(weapon->Mode(), AimMode::Normal);
    EXPECT_EQ(view->FieldOfView(), 45);
    // Sent by hand, as if the end of the lift were reported after the order to close. Taking it at
    // its word would open a scope that is closing.
    weapon->OnAnimEnd(static_cast<int>(State::Lift));
    EXPECT_EQ(weapon->CurState(), State::Down) << "a late report changes nothing";
}

/// When a fight begins the rifle is still on its way up.
TEST_F(WeaponTest, AScopeThatOpensAtOnceLeavesTheRifleWhereItBelongs) {
    Take(117);
    // Remembered at rest, before the rifle is moved by hand.
    const glm::vec3 place = weapon->GetPlace().Local().position;
    // Puts the rifle at the start of its way up. The scope then opens 0.1 s into that way, and the
    // rifle must still come down to its resting place, not to the point where it was interrupted.
    weapon->GetPlace().SetLocalPosition(weapon->readyTrans.pos);
    weapon->Ready2Idle();
    world.Run(0.1);
    OpenScope();
    weapon->SetCross(0);
    world.Run(1);
    EXPECT_LT(glm::distance(place, weapon->GetPlace().Local().position), 1e-3f);
}

TEST_F(WeaponTest, ABoltIsWorkedWithTheScopeDown) {
    Take(101);
    OpenScope();
    weapon->DoShoot();
    // The round is gone as soon as DoShoot returns, with no step of the world between.
    EXPECT_EQ(weapon->CurBulletNum(), weapon->CurClipSize() - 1);
    ASSERT_TRUE(world.RunUntil([&] { return weapon->CurState() == State::LS; }, 1.5));
    EXPECT_FALSE(weapon->IsOpen());
    ASSERT_TRUE(world.RunUntil([&] { return weapon->IsOpen(); }, 2)) << "and comes up again by itself";
    // A second round spent proves that the bolt is through, and not just that the scope is up.
    weapon->DoShoot();
    EXPECT_EQ(weapon->CurBulletNum(), weapon->CurClipSize() - 2);
}

TEST_F(WeaponTest, AnEmptyClipIsChangedAndTheScopeComesUpAgain) {
    Take(117);
    OpenScope();
    // One round is left, so the next shot empties the clip and nobody has to order the reload.
    weapon->SetCurBulletNum(1);
    weapon->DoShoot();
    EXPECT_EQ(weapon->CurBulletNum(), 0);
    ASSERT_TRUE(world.RunUntil([&] { return weapon->InReload() && !weapon->IsOpen(); }, 2));
    EXPECT_TRUE(weapon->IsReloading());
    ASSERT_TRUE(world.RunUntil([&] { return weapon->IsOpen(); }, 4));
    EXPECT_EQ(weapon->CurBulletNum(), weapon->CurClipSize());
}

TEST_F(WeaponTest, AShotThatEndsDuringAPauseIsCompletedAfterIt) {
    Take(117);
    weapon->DoShoot();
    mission->SetCurMissionState(MissionState::Paused);
    // The end of the shot falls into this second, while the mission is paused. If it were lost,
    // the rifle would stay busy and the DoShoot below would spend nothing.
    world.Run(1);
    mission->SetCurMissionState(MissionState::Sniping);
    world.Run(1);
    weapon->DoShoot();
    EXPECT_EQ(weapon->CurBulletNum(), weapon->CurClipSize() - 2);
}

/// Whatever the player presses while a shot is under way, the rifle fires again.
TEST_F(WeaponTest, NoOrderDuringAShotLocksTheRifle) {
    struct Picture : Referable { // of a death, which holds the kick back
        void Show() {}
    } picture;
    // Two rifles, two positions of the scope and three orders make twelve rounds.
    const std::vector<std::function<void()>> orders{[&] { weapon->DoReload(); }, [&] { weapon->SetCross(1); },
                                                    [&] { weapon->SetCross(0); }};
    for (const int id : {117, 101})
        for (const bool isOpen : {false, true})
            for (const auto& order : orders) {
                Take(id);
                if (isOpen)
                    OpenScope();
                // As long as somebody listens here the kick waits, until RaiseKill below lets it
                // go. The orders thus fall into the time when the shot is held.
                EngineNotifications::KillShow.Add({&picture, &Picture::Show});
                weapon->DoShoot();
                order();
                world.Step(1.0 / 60);
                // Given twice, once right after the shot and once a step later, since the rifle
                // may be in another state by then.
                order();
                EngineNotifications::RaiseKill();
                world.Run(0.5);
                ASSERT_TRUE(world.RunUntil([&] { return weapon->IsReady(); }, 9));
                // Read afresh, because a reload among the orders may have filled the clip; the
                // clip size less two would be wrong then.
                const int left = weapon->CurBulletNum();
                weapon->DoShoot();
                EXPECT_EQ(weapon->CurBulletNum(), left - 1) << id << isOpen << &order - orders.data();
                // Aim mode and scope must agree in the end, whichever order came last.
                EXPECT_EQ(weapon->Mode() == AimMode::Scope, weapon->IsOpen());
                world.Run(3);
                // The mission goes at the end of each round, so that the next Take doesn't start
                // with a rifle in the middle of something.
                mission->Object().DestroyNow();
            }
}

// Orders that come too early are kept, and a newer one can replace an older. With "rf" the shot
// replaces the reload, so two rounds are spent; with "fr" the reload replaces the shot, and the
// clip ends full. "rd" keeps both, since a reload and a lowered scope don't exclude each other.
TEST_F(WeaponTest, WhatItCannotObeyAtOnceItObeysAfterwardsAndTheNewestOrderCounts) {
    constexpr int withBolt = 101, without = 117;
    struct Case {
        int id;
        bool isOpen;        ///< the scope, when it fires
        double after;       ///< seconds from that shot to the orders
        const char* orders; ///< up, down, reload, fire
        bool opens;         ///< so it ends
        int spent;          ///< rounds
    };
    // Seconds after the shot: the first falls into the kick, the second into the work at the bolt.
    // The bolt rifle drops a press during the kick and keeps one at the bolt.
    constexpr double kick = 0.1, bolt = 0.8;
    for (const Case& each : {Case{withBolt, true, kick, "d", false, 1},
                             {withBolt, true, bolt, "d", false, 1},
                             {withBolt, true, bolt, "du", true, 1},
                             {withBolt, false, kick, "u", true, 1},
                             {withBolt, false, bolt, "u", true, 1},
                             {withBolt, true, kick, "r", true, 0},
                             {withBolt, true, bolt, "rd", false, 0},
                             {withBolt, true, bolt, "f", true, 2},
                             {withBolt, true, bolt, "rf", true, 2},
                             {withBolt, true, bolt, "fr", true, 0},
                             {withBolt, true, bolt, "fd", false, 1}, // he wants to look
                             {withBolt, true, kick, "f", true, 1},   // a double click
                             {without, true, kick, "d", false, 1},
                             {without, true, kick, "f", true, 2},
                             {without, true, kick, "r", true, 0}}) {
        SCOPED_TRACE(std::to_string(each.id) + " " + each.orders + " after " + std::to_string(each.after));
        Take(each.id);
        if (each.isOpen)
            OpenScope();
        weapon->DoShoot();
        world.Run(each.after);
        // All letters are obeyed without a step between them, so they meet the weapon in the same
        // state.
        for (const char order : std::string_view(each.orders))
            order == 'u'   ? weapon->SetCross(1)
            : order == 'd' ? weapon->SetCross(0)
            : order == 'r' ? weapon->DoReload()
                           : weapon->DoShoot();
        world.Run(9);
        EXPECT_EQ(weapon->IsOpen(), each.opens);
        // Counts what is missing from the clip, so a finished reload brings it back to 0.
        EXPECT_EQ(weapon->CurClipSize() - weapon->CurBulletNum(), each.spent);
        mission->Object().DestroyNow();
    }
}

TEST_F(WeaponTest, NobodyWaitsForHisShotThroughAReload) {
    constexpr int heavy = 114;
    // Returns the rounds missing after the new clip is in. The shot that emptied the old one no
    // longer counts: 0 means the press was dropped, 1 that it was kept and fired.
    const auto spentAfter = [this](double shareOfReload) {
        Take(heavy);
        OpenScope();
        weapon->SetCurBulletNum(1);
        weapon->DoShoot();
        // EXPECT and not ASSERT, as a lambda that returns a number can't be left by ASSERT.
        EXPECT_TRUE(world.RunUntil([&] { return weapon->InReload(); }, 3));
        world.Run(shareOfReload * weapon->ReloadSeconds());
        // Makes sure that the press really falls into the reload; after it, any shot would be an
        // ordinary one.
        EXPECT_TRUE(weapon->InReload());
        weapon->DoShoot();
        world.Run(9);
        const int spent = weapon->CurClipSize() - weapon->CurBulletNum();
        mission->Object().DestroyNow();
        return spent;
    };
    EXPECT_EQ(spentAfter(0.6), 0) << "a shot that late would come as a surprise";
    EXPECT_EQ(spentAfter(0.9), 1);
}

/// He presses the trigger while the hands are at work, and looks elsewhere before they are through.
TEST_F(WeaponTest, AKeptShotIsForWhatOneAimedAt) {
    constexpr int withBolt = 101, without = 117;
    constexpr double kick = 0.1, bolt = 0.8;
    struct Case {
        int id;
        double after; ///< seconds from the shot to the press
        float turn;   ///< degrees, at once
        float back;   ///< and in the next moment
        int spent;    ///< rounds
    };
    input.HoldMouse(true);
    // At 50 m, 1.5 degrees are about 1.3 m and the shot is still kept; 3 degrees are 2.6 m and it
    // is dropped. Turning back by 3 doesn't revive it.
    for (const Case& each : {Case{withBolt, bolt, 1.5f, 0, 2}, // a man who walks, 50 m away
                             Case{withBolt, bolt, 3, 0, 1}, Case{withBolt, bolt, 3, -3, 1},
                             Case{without, kick, 0, 0, 2}, Case{without, kick, 20, 0, 1}}) {
        SCOPED_TRACE(std::to_string(each.id) + " turns by " + std::to_string(each.turn));
        Take(each.id);
        OpenScope();
        weapon->DoShoot();
        world.Run(each.after);
        weapon->DoShoot();
        for (const float turn : {each.turn, each.back}) {
            // Works back from the angle to the way of the mouse, so that the turn is the same in
            // degrees whatever the sensitivity of the view.
            input.MoveMouse({turn * FingerTouchController::rate / view->Sensitivity(), 0});
            // Each turn gets its own step. Without it 3 and -3 could add up to no turn at all.
            world.Step(1.0 / 60);
        }
        world.Run(5);
        EXPECT_EQ(weapon->CurClipSize() - weapon->CurBulletNum(), each.spent);
        mission->Object().DestroyNow();
    }
}

TEST_F(WeaponTest, WhoLooksThroughTheScopeFiresNoKeptShotFromTheHip) {
    Take(101);
    OpenScope();
    weapon->DoShoot();
    world.Run(0.8);
    // The bolt is being worked and the scope is down for it, but it was to come up again. This
    // order cancels that, and the press after it would have to fire from the hip, so it is
    // dropped.
    weapon->SetCross(0);
    weapon->DoShoot();
    world.Run(5);
    EXPECT_EQ(weapon->CurBulletNum(), weapon->CurClipSize() - 1);
    weapon->DoShoot();
    world.Run(0.8);
    weapon->DoShoot();
    world.Run(5);
    // One round from the first half and two from the second. Here the shot before the kept one
    // came from the hip too, so nothing has changed for the shooter.
    EXPECT_EQ(weapon->CurBulletNum(), weapon->CurClipSize() - 3) << "who fires from the hip goes on so";
}

TEST_F(WeaponTest, AShotWhileTheRifleComesUpIsOneLikeAnyOther) {
    Take(117);
    for (int frames = 1; frames < 8; ++frames) {
        // Filled each time, so that every round can expect exactly two shots less than a full
        // clip.
        weapon->FillClip();
        weapon->Ready2Idle();
        // The press comes from 1/60 to 7/60 s after the rifle has started to come up.
        world.Run(frames / 60.0);
        weapon->DoShoot();
        world.Run(1.5);
        weapon->DoShoot();
        EXPECT_EQ(weapon->CurBulletNum(), weapon->CurClipSize() - 2) << frames;
        world.Run(1.5);
    }
}

TEST_F(WeaponTest, EveryPressTakesFromTheAmountAndTheLastOneFiresNothing) {
    Take(117);
    weapon->BulletAmount = 4;
    weapon->DoShoot();
    weapon->SetCurBulletNum(5);
    world.Step(0.01); // the gate is closed, the weapon still fires
    EXPECT_EQ(weapon->BulletAmount, 3);
    ASSERT_TRUE(world.RunUntil([&] { return weapon->CurState() == State::Idle; }, 1));
    // Two presses without a step between them still take two from the amount, 3 to 1: it counts
    // presses, not shots that leave the barrel.
    weapon->DoShoot();
    weapon->DoShoot();
    EXPECT_EQ(weapon->BulletAmount, 1);
    world.Run(1);
    weapon->DoShoot();
    EXPECT_EQ(weapon->CurBulletNum(), 5);
}

TEST_F(WeaponTest, FromTheHipTheKickLastsAsLongAsInTheScope) {
    Take(101);
    const SceneObject& body = *weapon->animWeapon->Object().Child("Bone001");
    // The kick moves this bone, so its distance from its own origin is the size of the kick.
    const auto off = [&] { return glm::length(body.place.Local().position); };
    weapon->DoShoot();
    float most = 0;
    // The condition is false each time, so the full 0.3 s pass, and it serves to look at the bone
    // along the way and keep the largest distance.
    world.RunUntil([&] { return (most = std::max(most, off())), false; }, 0.3);
    EXPECT_GT(most, 0.08f);
    EXPECT_GT(off(), 0.03f) << "it does not rest yet";
    world.Run(4);
    EXPECT_LT(off(), 0.01f);
}

/// Each weapon of the game has what its controller wants, and leaves the aim where it was.
TEST_F(WeaponTest, AllWeaponsShootReloadAndComeHomeAfterTheKick) {
    Take(117);
    for (const WeaponEntity& row : ConfigManager::Instance()->lstWeaponEntity) {
        const int id = std::stoi(row.id);
        if (row.weaponType == "Camera") // its film is all it has
            continue;
        mission->CardEquiped = std::make_shared<WeaponTrial>(id, 5);
        // The player changes weapons on this news, so the pointer has to be fetched again
        // afterwards.
        EngineNotifications::RaiseCardUsed();
        weapon = player->WeaponCtrl();
        ASSERT_EQ(weapon->Object().name, row.name + "_Game");
        EXPECT_EQ(weapon->scopePoint->ChildCount() + weapon->muzzlePoint->ChildCount(), 2u) << id;
        world.Run(0.1);
        weapon->Ready2Idle();
        world.Run(1);
        OpenScope();
        world.Run(0.1);
        // Breathing moves the aim as well; without it, what is left of a change comes from the
        // shot.
        view->EndBreathing();
        const float before = view->targetAngles.x;
        weapon->DoShoot();
        EXPECT_EQ(weapon->CurBulletNum(), weapon->CurClipSize() - 1) << id;
        // A copy is run through by hand, so the weapon's own kick isn't disturbed. The loop ends
        // when the kick does, and the aim must be back within 0.02 of where it began.
        RecoilSetting kick = weapon->recoilSetting;
        kick.StartRecoil(40);
        glm::vec2 aim(0);
        while (kick.IsStart())
            kick.DoRecoil(aim);
        EXPECT_NEAR(aim.x, 0, 0.02f) << id;
        EXPECT_NEAR(view->targetAngles.x, before, 1) << id;
        // Emptied without a shot: the weapon has to notice this by itself and reload.
        weapon->SetCurBulletNum(0);
        ASSERT_TRUE(world.RunUntil([&] { return weapon->CurBulletNum() > 0; }, 8)) << id;
    }
}

TEST(SwayTest, SwingsAroundWhereTheAimRestedAfterAMomentOfStillness) {
    const World world;
    BreathingSetting sway(1.1f, 1.1f, 2, 0.2f);
    sway.StartBreathing();
    // Both start far outside, so the first sample replaces them.
    glm::vec2 aim(10, 350), least(1e9f), most(-1e9f);
    for (int step = 0; step < 9; ++step)
        sway.DoBreathing(aim);
    EXPECT_EQ(aim, glm::vec2(10, 350));
    // Moved before the swing has begun. It then goes around 12 and not 10, from 11.89 to 12.11, so
    // the middle is taken when the stillness ends and not at StartBreathing.
    aim.x = 12;
    for (int step = 0; step < 250; ++step) {
        sway.DoBreathing(aim);
        least = glm::min(least, aim);
        most = glm::max(most, aim);
    }
    EXPECT_NEAR(most.x, 12.11f, 0.001f);
    EXPECT_NEAR(least.x, 11.89f, 0.001f);
    EXPECT_NEAR(most.y - least.y, 0.22f, 0.001f);
    // With the last two arguments 0 the aim must stay exactly where it is; a division by zero that
    // gave NaN would fail the comparison.
    BreathingSetting still(1, 1, 0, 0);
    still.StartBreathing();
    still.DoBreathing(aim = glm::vec2(1));
    EXPECT_EQ(aim, glm::vec2(1));
}

TEST(RecoilTest, KicksUpDownAndUpAndLessThroughANarrowView) {
    const auto highest = [](float fov) {
        RecoilSetting kick(3.5f, 0.1f, 4.75f, 0.15f, 1, 0.15f, 40, 30);
        kick.StartRecoil(fov);
        glm::vec2 aim(0);
        float top = 0;
        while (kick.IsStart()) {
            // If this took effect, the narrow case would reach 3.5 like the wide one, and the kick
            // would be started anew in every pass.
            kick.StartRecoil(40); // lost in the running one
            kick.DoRecoil(aim);
            // Up is negative here, hence the minimum, and the sign is turned on return.
            top = std::min(top, aim.x);
        }
        // Up 3.5, down 4.75 and up 1 leave 0.25 at a view of 40. A view of 20 counts as 30, so all
        // is scaled by 30 / 40 and 0.1875 is left.
        EXPECT_NEAR(aim.x, 0.25f * std::max(fov, 30.f) / 40, 0.01f);
        return -top;
    };
    EXPECT_NEAR(highest(40), 3.5f, 0.01f);
    EXPECT_NEAR(highest(20), 3.5f * 0.75f, 0.01f);
}

TEST(PoseTest, FindsTheTimeOfAShareAndAlwaysEnds) {
    TransInfo pose;
    pose.curve = Curve::Straight(0, 0, 1, 1);
    // This is 19/64, where halving arrives at the sixth try: 0.5, 0.25, 0.375, 0.3125, 0.28125,
    // 0.296875. Another way to search, or another tolerance, may give another number.
    EXPECT_EQ(pose.GetCurveXbyY(0.3f), 0.296875f);
    EXPECT_EQ(pose.GetCurveXbyY(std::nanf("")), 0.5f);
    // The curve never reaches 7, so the search has to give up near the end of the curve.
    EXPECT_GT(pose.GetCurveXbyY(7), 0.99f);
    pose.curve = Curve::Straight(0, 1, 1, 0);
    // On a falling curve the share 0.3 lies at 0.7, so the search must turn its direction round.
    EXPECT_NEAR(pose.GetCurveXbyY(0.3f), 0.7f, 0.011f);
    pose.curve = {};
    EXPECT_TRUE(std::isfinite(pose.GetCurveXbyY(1)));
}

} // namespace
