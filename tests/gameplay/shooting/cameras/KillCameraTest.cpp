/*
 * Checks the pictures shown after a death: the kill camera, which flies with the bullet and then
 * turns to the fallen man, and the death camera, for somebody killed by a thing. Tests of the
 * first prepare the cameras, kill somebody and only then set KillCam, because without a kill the
 * camera hands over at once. The flight lasts while IsRunning holds and the closer look while
 * IsFocusing does; outside a match the mission is in Pass as soon as the flight ends. Tests of the
 * death camera name the victim with SetTarget and set DeathCam. Two tests try Lookout, which picks
 * the place to look from, on given body points.
 */
#include "core/FightNews.h"
#include "core/HouseNews.h"
#include "core/Layers.h"
#include "engine/animation/Animator.h"
#include "engine/picture/Camera.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/picture/things/Particles.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/shooting/ShootingFixture.h"
#include "gameplay/shooting/cameras/CameraDeath.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/Lookout.h"

namespace {

class KillCameraTest : public ShootingTest {
protected:
    void StartMissionWithCameras() {
        StageMission();
        // Switches and templates have to be in place before InitKillOrDeathCamera, after which the
        // tests use cameraKill and cameraDeath.
        mission->showKillCam = mission->showDeathCam = true;
        mission->lstCamKill = {&world.templates.Get("cameras/KillChase")};
        mission->lstCamDeath = {&world.templates.Get("cameras/Death")};
        mission->InitKillOrDeathCamera();
        world.Run(0.1); // a quick hit is shown like any other
    }
    /// Somebody 40 m ahead dies by a shot of the player.
    NpcController& Kill() {
        // With his feet 1.2 m below the player's height, the level shot meets his body. One point
        // of health makes any hit deadly.
        NpcController& npc = MakePerson("Target", {0, -1.2f, 40});
        npc.maxHp = npc.curHp = 1;
        // The hit falls within this call: he is dead without a frame in between.
        player->WeaponCtrl()->DoShoot();
        EXPECT_FALSE(npc.IsAlive());
        return npc;
    }
    /// A chip, 1 m long unless it is scaled.
    SceneObject& MakeHedge(const Transform& place) {
        SceneObject& hedge = world.Create("Hedge");
        hedge.place.SetLocal(place);
        hedge.SetLayer(static_cast<int>(LayerType::Layer_Scene));
        hedge.Add<picture::ModelRenderer>().SetModel("effects/splinter", "");
        return hedge;
    }
    // Unlike Kill, this also sets KillCam, so callers must not do it again. The man is entered in
    // the vehicle's pool and hung below the boat before the shot, so that he dies as one of those
    // aboard.
    VehicleController& KillAboard() {
        SceneObject& boat = world.Create("Boat");
        auto& vehicle = boat.Add<VehicleController>();
        NpcController& npc = MakePerson("Target", {0, -1.2f, 40});
        vehicle.behaviorAblePool.emplace_back(&npc.Object());
        mission->AllVehicleList.emplace_back(&vehicle);
        npc.Object().SetParent(&boat);
        npc.maxHp = npc.curHp = 1;
        player->WeaponCtrl()->DoShoot();
        mission->SetCurMissionState(MissionState::KillCam);
        return vehicle;
    }
    // 1 means fully seen, 0 left out of the picture.
    static float AlphaOf(const SceneObject& object) {
        return object.GetBelow<picture::ModelRenderer>()->Colour().a;
    }
};

TEST_F(KillCameraTest, FliesWithTheBulletWhileTimeStands) {
    StartMissionWithCameras();
    const NpcController& npc = Kill();
    CameraKill& camera = *mission->cameraKill;
    mission->SetCurMissionState(MissionState::KillCam);
    ASSERT_TRUE(camera.IsRunning());
    EXPECT_TRUE(camera.IsShowing());
    EXPECT_FALSE(view->IsShowing());
    EXPECT_EQ(world.clock.scale, 0);
    EXPECT_EQ(npc.GetAnimator()->speed, 0);
    EXPECT_EQ(mission->KillCameraPlace(), &camera.GetPlace());
    // The clock's scale is 0 during the flight, so its time hardly advances although the camera
    // moves on.
    const double begin = world.clock.now;
    ASSERT_TRUE(world.RunUntil([&] { return camera.Progress() > 0.5f; }, 5));
    // Half of the 40 m to him is 20.
    EXPECT_NEAR(camera.GetPlace().Position().z, 20, 6);
    EXPECT_EQ(player->skyCamera->GetPlace().Position(), camera.GetPlace().Position())
        << "the sky comes along";
    ASSERT_TRUE(world.RunUntil([&] { return !camera.IsRunning(); }, 5));
    EXPECT_LT(world.clock.now - begin, 0.05) << "nobody moved meanwhile";
    EXPECT_EQ(mission->CurMissionState(), MissionState::Pass);
    EXPECT_EQ(world.clock.scale, 1);
    // His animation was held too and goes on only now, so his fall can be watched after the
    // flight.
    EXPECT_EQ(npc.GetAnimator()->speed, 1);
    ASSERT_TRUE(world.RunUntil([&] { return !camera.IsFocusing(); }, 5));
    const glm::vec3 last = camera.GetPlace().Position() - npc.GetPlace().Position();
    EXPECT_NEAR(last.y, 0.7f, 0.05f) << "the last picture is low";
    EXPECT_LT(glm::length(last), 4) << "and near";
}

TEST_F(KillCameraTest, ShowsHimWhoHadToFallAndNotWhoeverStoodBehind) {
    StartMissionWithCameras();
    // He stands 4 m behind the target in the same line, so the bullet hits him last, and yet the
    // hit on the target has to be the one reported.
    NpcController& behind = MakePerson("Behind", {0, -1.2f, 44});
    behind.maxHp = behind.curHp = 1;
    const NpcController& npc = Kill();
    EXPECT_FALSE(behind.IsAlive()) << "the bullet goes on";
    const HitInfo* shown = player->WeaponCtrl()->GetLastNpcHitInfo();
    ASSERT_TRUE(shown);
    // The cast to a reference throws if the thing hit is no NpcCollider, so a wrong kind of hit
    // fails the test as well.
    EXPECT_EQ(dynamic_cast<const NpcCollider&>(*shown->hitAble).GetNpcCtrl(), &npc);
}

/// The rifle hangs behind the parapet, over which the player looks.
TEST_F(KillCameraTest, TheBulletLeavesAlongTheLineOfSightAndTheRifleComesBack) {
    StartMissionWithCameras();
    const Place& weapon = player->WeaponCtrl()->GetPlace();
    // Half a metre below the eye: from there the bullet would start well off the line of sight.
    player->WeaponCtrl()->GetPlace().SetLocalPosition({0.3f, -0.5f, 0.6f});
    const NpcController& npc = Kill();
    mission->SetCurMissionState(MissionState::KillCam);
    const glm::vec3 eye = view->GetPlace().Position(),
                    target = npc.GetPlace().Position() + glm::vec3(0, 1.2f, 0);
    const glm::vec3 muzzle =
        player->WeaponCtrl()->animWeapon->Object().Child("Bone001/bullet")->place.Position();
    const glm::vec3 way = glm::normalize(target - eye);
    // The cross product with a unit vector is the distance from the line of sight: the rifle has
    // been raised to within 0.2 m of it.
    EXPECT_LT(glm::length(glm::cross(muzzle - eye, way)), 0.2f);
    // The dot product finds the point of the line nearest to the muzzle; the muzzle has to lie
    // above that point.
    EXPECT_GT(muzzle.y, (eye + way * glm::dot(muzzle - eye, way)).y);
    ASSERT_TRUE(world.RunUntil([&] { return !mission->cameraKill->IsRunning(); }, 5));
    // The reference follows the live weapon, which must be back where it hung, to the millimetre.
    EXPECT_LT(glm::distance(weapon.Local().position, glm::vec3(0.3f, -0.5f, 0.6f)), 1e-3f);
}

struct Surroundings {
    const char* name;
    std::vector<Transform> hedges;
    bool hasPasserBy = false;
};
// GoogleTest calls this to print a parameter; without it a failure would show the raw bytes.
void PrintTo(const Surroundings& one, std::ostream* out) { *out << one.name; }

class LastPictureTest : public KillCameraTest, public testing::WithParamInterface<Surroundings> {};

TEST_P(LastPictureTest, ShowsHimWhoeverAndWhateverIsAbout) {
    // About 2.5 m from the man, by 2.2 to the side and 1.2 nearer. The passer-by is put right
    // there, and the camera then has to end more than 2 m away from him.
    constexpr glm::vec3 firstChoice{-2.2f, -1.2f, 38.8f};
    StartMissionWithCameras();
    for (const Transform& place : GetParam().hedges)
        MakeHedge(place);
    if (GetParam().hasPasserBy)
        MakePerson("Passer-by", firstChoice);
    const NpcController& npc = Kill();
    mission->SetCurMissionState(MissionState::KillCam);
    // Two waits are needed: IsFocusing is still false during the flight, so waiting only for its
    // end would succeed at once.
    ASSERT_TRUE(world.RunUntil([&] { return mission->cameraKill->IsFocusing(); }, 5));
    ASSERT_TRUE(world.RunUntil([&] { return !mission->cameraKill->IsFocusing(); }, 5));
    const glm::vec3 eye = mission->cameraKill->GetPlace().Position();
    const glm::vec3 way = npc.GetPlace().Position() + glm::vec3(0, 0.5f, 0) - eye;
    // The ray goes to a point half a metre above his feet, with all layers in the mask, and must
    // meet nothing on the way.
    EXPECT_FALSE(picture::FirstSeen(eye, glm::normalize(way), glm::length(way), ~0u));
    EXPECT_LT(glm::length(way), 4.5f);
    if (GetParam().hasPasserBy) {
        EXPECT_GT(glm::distance(eye, firstChoice), 2);
    }
}

// One metre to each side of the man at z = 40, stretched six times along the line of fire so that
// they cover his whole length when he lies.
const Transform left{.position = {-1, 0, 40}, .scale = {2, 80, 6}},
    right{.position = {1, 0, 40}, .scale = {2, 80, 6}};
// The empty prefix keeps the test names short. The last argument names each case after its field,
// which may therefore hold only letters, digits and underscores and must differ from case to case.
INSTANTIATE_TEST_SUITE_P(, LastPictureTest,
                         testing::Values(Surroundings{"OpenGround", {}},
                                         Surroundings{"HedgeOnOneSide", {left}},
                                         Surroundings{"HedgesOnBothSides", {left, right}},
                                         Surroundings{"PasserBy", {}, true}),
                         [](const auto& one) { return one.param.name; });

// A body flat along z, 0.1 m above the ground: the crown is at 0.75 and the ankles at -0.9, so it
// is 1.65 m long.
const animation::BodyPoints lying{.hips = {0, 0.1f, 0},
                                  .spine = {0, 0.1f, 0.1f},
                                  .neck = {0, 0.1f, 0.55f},
                                  .crown = {0, 0.1f, 0.75f},
                                  .knees = {{{-0.1f, 0.1f, -0.5f}, {0.1f, 0.1f, -0.5f}}},
                                  .ankles = {{{-0.1f, 0.1f, -0.9f}, {0.1f, 0.1f, -0.9f}}},
                                  .elbows = {{{-0.3f, 0.1f, 0.2f}, {0.3f, 0.1f, 0.2f}}}};

TEST_F(KillCameraTest, SeesHisHeadPastHisShoulders) {
    const Lookout lookout({}, Subject(lying), {});
    // The first place looks up along the body from beyond his feet, so the shoulders cover the
    // head; the second looks across him and has nothing in the way.
    const glm::vec3 behindShoulder(2.2f, 0.8f, -1.9f), aside(2.9f, 0.8f, 0);
    EXPECT_FALSE(lookout.ShowsWhole(behindShoulder));
    EXPECT_TRUE(lookout.ShowsWhole(aside));
    EXPECT_GT(lookout.HiddenFrom(behindShoulder), 0.2f) << "a head is more than a foot";
}

TEST_F(KillCameraTest, NobodyWhoFellEarlierLooksLargerThanHe) {
    StartMissionWithCameras();
    NpcController& earlier = MakePerson("Earlier", {});
    // Felled by hand: without health and turned a quarter about x, which makes Lies() true below.
    earlier.curHp = 0;
    earlier.GetPlace().SetRotation(glm::angleAxis(glm::half_pi<float>(), glm::vec3(1, 0, 0)));
    for (int turn = 0; turn < 360; turn += 15) {
        const float angle = glm::radians(static_cast<float>(turn));
        // Puts him at 24 places, 15 degrees apart, on a circle of 1.4 m around the subject.
        earlier.GetPlace().SetPosition({1.4f * std::sin(angle), 0.1f, 1.4f * std::cos(angle)});
        // Made anew after each move, so that it describes him where he lies now.
        const Bystander beside(earlier);
        const auto eye = Lookout({}, Subject(lying), {beside}).Find({0, 0, 1}, {0, 1, -3});
        // Also guards the next line, which reads the place found; with no place the test stops
        // here.
        ASSERT_TRUE(eye && beside.Lies());
        EXPECT_FALSE(beside.IsNearer(*eye, Subject(lying))) << turn;
    }
}

TEST_F(KillCameraTest, GoesRoundHimToTheOtherSide) {
    StartMissionWithCameras();
    const NpcController& npc = Kill();
    mission->SetCurMissionState(MissionState::KillCam);
    const Place& spine = npc.Model()->GetBodyColliderByBone(animation::Limb::Spine)->GetPlace();
    const Place& camera = mission->cameraKill->GetPlace();
    // Progress runs on past 1, so the camera has reached him by now.
    ASSERT_TRUE(world.RunUntil([&] { return mission->cameraKill->Progress() > 1.05f; }, 5));
    ASSERT_LT(camera.Position().x, -1);
    // The camera is beyond x = -1 on this side, so the hedge now stands between it and him.
    MakeHedge(left);
    const float begin = glm::distance(camera.Position(), spine.Position());
    float nearest = begin;
    // Two seconds in small steps, keeping the smallest distance on the way: the camera has to
    // reach the other side by going round him, since a path across him would bring it nearer than
    // 0.1 m less than at the start.
    for (int i = 0; i < 100; ++i) {
        world.Step(0.02);
        nearest = std::min(nearest, glm::distance(camera.Position(), spine.Position()));
    }
    EXPECT_GT(camera.Position().x, 1);
    EXPECT_GT(nearest, begin - 0.1f);
}

TEST_F(KillCameraTest, FindsHimWhereverHeRollsAndLeavesOutWhoStandsBeforeIt) {
    StartMissionWithCameras();
    const NpcController& npc = Kill();
    mission->SetCurMissionState(MissionState::KillCam);
    const CameraKill& camera = *mission->cameraKill;
    ASSERT_TRUE(world.RunUntil([&] { return camera.IsFocusing(); }, 5));
    // Far from where he was shot, and 4.8 m lower: the camera must look for the body itself and
    // not for the place of the hit.
    npc.GetPlace().SetPosition({20, -6, 60});
    world.Run(2.5);
    const glm::vec3 eye = camera.GetPlace().Position();
    EXPECT_LT(
        glm::distance(eye, npc.Model()->GetBodyColliderByBone(animation::Limb::Spine)->GetPlace().Position()),
        4.5f);

    // One metre before the lens, and lowered by a metre so that his body and not his feet fills
    // the picture.
    NpcController& passer = MakePerson("Passer-by", eye + camera.GetPlace().Forward() - glm::vec3(0, 1, 0));
    const auto colour = [&] { return passer.Object().GetBelow<picture::ModelRenderer>()->Colour().a; };
    world.Run(0.5);
    EXPECT_EQ(colour(), 0);
    passer.GetPlace().SetPosition(eye + glm::vec3(0, 0, 9));
    world.Run(0.5);
    EXPECT_EQ(colour(), 1);
    const glm::vec3 him = npc.Model()->GetBodyColliderByBone(animation::Limb::Spine)->GetPlace().Position();
    // A tenth of the way from the fallen man to the camera, so less than half a metre from him.
    passer.GetPlace().SetPosition(glm::mix(him, eye, 0.1f) - glm::vec3(0, 0.5f, 0));
    world.Run(0.5);
    EXPECT_EQ(colour(), 0) << "stands over him";
    // A negative share goes past the man: the passer-by now stands just beyond him as the camera
    // sees it.
    passer.GetPlace().SetPosition(glm::mix(him, eye, -0.08f) - glm::vec3(0, 0.5f, 0));
    world.Run(0.5);
    EXPECT_EQ(colour(), 0) << "stands in him, on the far side";
}

TEST_F(KillCameraTest, ComesDownToWhoeverIsSeenWholeFromTooHigh) {
    constexpr float deeper = 1.5f;
    StartMissionWithCameras();
    Place& him = Kill().GetPlace();
    mission->SetCurMissionState(MissionState::KillCam);
    ASSERT_TRUE(world.RunUntil([&] { return mission->cameraKill->IsFocusing(); }, 5));
    world.Run(2.5);
    const auto above = [&] { return mission->cameraKill->GetPlace().Position().y - him.Position().y; };
    const float before = above();
    him.SetPosition(him.Position() - glm::vec3(0, deeper, 0));
    world.Run(1.5);
    // A camera that stayed at its height would now be 1.5 m further above him; it has to make up
    // more than half of that.
    EXPECT_LT(above(), before + deeper / 2);
}

TEST_F(KillCameraTest, SmokeOverHimIsSeenAndThenLeftOut) {
    StartMissionWithCameras();
    const NpcController& npc = Kill();
    mission->SetCurMissionState(MissionState::KillCam);
    ASSERT_TRUE(world.RunUntil([&] { return mission->cameraKill->IsFocusing(); }, 5));
    const SceneObject& smoke = world.Clone(world.templates.Get("particles/Scene/WreckSmoke"), nullptr,
                                           {.position = npc.GetPlace().Position()});
    const auto* cloud = smoke.GetBelow<picture::Particles>();
    // The smoke is still whole after 0.4 s and gone after 1 s, so it is not cut off the moment it
    // appears.
    world.Run(0.4);
    EXPECT_EQ(cloud->Colour().a, 1);
    world.Run(0.6);
    EXPECT_EQ(cloud->Colour().a, 0);
}

TEST_F(KillCameraTest, LeavesOutASignThatLiesOnHim) {
    StartMissionWithCameras();
    const NpcController& npc = Kill();
    mission->SetCurMissionState(MissionState::KillCam);
    ASSERT_TRUE(world.RunUntil([&] { return mission->cameraKill->IsFocusing(); }, 5));
    SceneObject& sign = MakeHedge({.scale = glm::vec3(3)});
    auto& thing = sign.Add<SceneDecoratePropController>();
    thing.model = &sign;
    // The sign is made known to the mission as a prop, with itself as the model.
    mission->AllPropList.emplace_back(&thing);
    // Lets the camera settle first, then holds the sign a fifth of the way from the middle of his
    // body towards it. The middle is taken anew on each call, since turning him moves it.
    const auto alphaBeforeHim = [&] {
        world.Run(1.5);
        const glm::vec3 him = Subject(npc.GetAnimator()->Object()).Middle();
        sign.place.SetPosition(glm::mix(him, mission->cameraKill->GetPlace().Position(), 0.2f));
        world.Run(0.3);
        return AlphaOf(sign);
    };
    EXPECT_EQ(alphaBeforeHim(), 1) << "it is seen to fall on him";
    // Only after he has been laid flat is the sign left out; at the first call he had not been
    // turned.
    npc.GetPlace().SetRotation(glm::angleAxis(glm::half_pi<float>(), glm::vec3(1, 0, 0)));
    EXPECT_EQ(alphaBeforeHim(), 0);
}

TEST_F(KillCameraTest, AClosedCarShowsItsDriverAsGlassDoes) {
    StartMissionWithCameras();
    VehicleController& car = KillAboard();
    // Put up after the shot, which therefore could not be stopped by it.
    SceneObject& cabin = MakeHedge({.position = {0, 0.6f, 40}, .scale = {22, 50, 3}});
    cabin.SetParent(&car.Object());
    NpcController& passenger = MakePerson("Passenger", {0.2f, -1.2f, 40});
    passenger.Object().SetParent(&car.Object());
    ASSERT_TRUE(world.RunUntil([&] { return mission->cameraKill->IsFocusing(); }, 5));
    // The car starts whole and becomes thin only while the camera looks; it stays faintly visible,
    // whereas the passenger goes altogether.
    EXPECT_EQ(AlphaOf(cabin), 1);
    world.Run(2.5);
    EXPECT_GT(AlphaOf(cabin), 0.1f);
    EXPECT_LT(AlphaOf(cabin), 0.5f);
    EXPECT_EQ(AlphaOf(passenger.Object()), 0);

    // Hiding the camera must give back everything it had made thin, or car and passenger would
    // stay so for whatever is shown next.
    mission->cameraKill->SetShowing(false);
    world.Run(0.1);
    EXPECT_EQ(AlphaOf(cabin), 1);
    EXPECT_EQ(AlphaOf(passenger.Object()), 1) << "he was out before the car was";
}

TEST_F(KillCameraTest, FollowsHisFallUntilHeLiesButNotForEver) {
    StartMissionWithCameras();
    const NpcController& npc = Kill();
    mission->SetCurMissionState(MissionState::KillCam);
    const CameraKill& camera = *mission->cameraKill;
    ASSERT_TRUE(world.RunUntil([&] { return camera.IsFocusing(); }, 5));
    // Each frame lowers him 0.1 m in 0.02 s, which is 5 m/s; 150 frames are three seconds of
    // falling.
    const auto fall = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            npc.GetPlace().Move({0, -0.1f, 0});
            world.Step(0.02);
        }
        return camera.FollowsFall();
    };
    EXPECT_TRUE(fall(150));
    world.Run(0.7);
    EXPECT_FALSE(camera.FollowsFall()) << "he lies";
    // A new fall is followed again after the rest, but not without limit: after one more second it
    // still is, after another three no longer.
    EXPECT_TRUE(fall(50)) << "and rolls on";
    EXPECT_FALSE(fall(150));
    npc.Object().DestroyNow(); // the next round takes him away
    // The camera has to get through these frames without the man it was looking at.
    world.Run(0.1);
}

TEST_F(KillCameraTest, SailsOnWithTheBoatOnWhichHeFell) {
    StartMissionWithCameras();
    VehicleController& vehicle = KillAboard();
    SceneObject& boat = vehicle.Object();
    const CameraKill& camera = *mission->cameraKill;
    ASSERT_TRUE(world.RunUntil([&] { return camera.IsFocusing(); }, 5));
    // He hangs below the boat, so he jumps 100 m with it, and the camera has to come along.
    boat.place.SetPosition({100, 0, 0});
    ASSERT_TRUE(world.RunUntil([&] { return !camera.IsFocusing(); }, 5));
    EXPECT_NEAR(camera.GetPlace().Position().x, 100, 5);
    vehicle.category = VehicleCategory::Boat; // its row has set another one
    boat.place.SetPosition({200, 0, 0});
    // A single frame: the camera must move with the boat and not catch up slowly.
    world.Step(0.02);
    EXPECT_NEAR(camera.GetPlace().Position().x, 200, 5) << "behind the result, too";
}

TEST_F(KillCameraTest, HandsOverAtOnceWithNothingToShow) {
    StartMissionWithCameras();
    // Nobody has been shot, so the state goes through KillCam to Pass within this one call.
    mission->SetCurMissionState(MissionState::KillCam);
    EXPECT_EQ(mission->CurMissionState(), MissionState::Pass);
    EXPECT_TRUE(view->IsShowing());
    EXPECT_FALSE(mission->cameraKill->IsShowing());
}

TEST_F(KillCameraTest, TimeGoesOnWhateverEndsTheFlight) {
    StartMissionWithCameras();
    Kill();
    mission->SetCurMissionState(MissionState::KillCam);
    ASSERT_EQ(world.clock.scale, 0);
    // Leaving in mid-flight destroys the mission, so the flight never reaches its end; the clock
    // has to be set going all the same, or whatever comes next would stand still.
    EngineNotifications::RaiseEnterLoading(LoadType::Ui); // the player leaves
    EXPECT_EQ(world.clock.scale, 1);
    EXPECT_FALSE(mission);
}

TEST_F(KillCameraTest, InAMatchItReleasesWhatWasHeldBack) {
    StartMissionWithCameras();
    Kill();
    GameController::Instance()->missionType = MissionType::Pvp;
    // The kill above has left its news waiting, without which the last check would prove nothing.
    ASSERT_FALSE(EngineNotifications::IsKillShowNull());
    mission->SetCurMissionState(MissionState::KillCam);
    ASSERT_TRUE(world.RunUntil([&] { return !mission->cameraKill->IsRunning(); }, 5));
    // In a match the end of the flight does not lead to Pass; the state stays as it was.
    EXPECT_EQ(mission->CurMissionState(), MissionState::KillCam);
    EXPECT_TRUE(EngineNotifications::IsKillShowNull());
}

TEST_F(KillCameraTest, ADeathByAThingIsShownSlowly) {
    StartMissionWithCameras();
    NpcController& npc = MakePerson("Victim", {5, 0, 30});
    const NpcController& passer = MakePerson("Passer-by", {7, 0, 27});
    mission->cameraDeath->SetTarget(&npc.Object());
    // The mission moves on to Pass at once, while the camera keeps showing and time runs at a
    // fifth of its speed.
    mission->SetCurMissionState(MissionState::DeathCam);
    EXPECT_EQ(passer.Object().GetBelow<picture::ModelRenderer>()->Colour().a, 0) << "stands before it";
    EXPECT_EQ(mission->CurMissionState(), MissionState::Pass);
    EXPECT_TRUE(mission->cameraDeath->IsShowing());
    EXPECT_NEAR(world.clock.scale, 0.2, 1e-6);
    world.Run(1);
    EXPECT_EQ(world.clock.scale, 1);
}

TEST_F(KillCameraTest, StandsStillUntilAThingThrowsHimOutOfThePicture) {
    StartMissionWithCameras();
    NpcController& npc = MakePerson("Victim", {5, 0, 30});
    mission->cameraDeath->SetTarget(&npc.Object());
    mission->SetCurMissionState(MissionState::DeathCam);
    const Place& camera = mission->cameraDeath->GetPlace();
    const glm::quat begin = camera.Rotation();
    world.Run(2);
    // Compared exactly: the camera may not even drift while he stays in the picture.
    EXPECT_EQ(camera.Rotation(), begin);
    npc.GetPlace().SetPosition({11, 0, 30});
    world.Run(2);
    // For unit vectors the dot product is the cosine of the angle between them: above 0.95 means
    // he is within about 18 degrees of the middle.
    EXPECT_GT(glm::dot(camera.Forward(), glm::normalize(npc.GetPlace().Position() - camera.Position())),
              0.95f);
}

TEST_F(KillCameraTest, GoesUpToWhomAThingHasFelled) {
    StartMissionWithCameras();
    NpcController& npc = MakePerson("Victim", {5, 0, 30});
    mission->cameraDeath->SetTarget(&npc.Object());
    mission->SetCurMissionState(MissionState::DeathCam);
    const auto distance = [&] {
        return glm::distance(mission->cameraDeath->GetPlace().Position(), npc.GetPlace().Position());
    };
    world.Run(1);
    // It keeps its distance as long as he is upright, and comes nearer only when he lies.
    EXPECT_GT(distance(), 5);
    npc.GetPlace().SetRotation(glm::angleAxis(glm::half_pi<float>(), glm::vec3(1, 0, 0)));
    world.Run(2);
    EXPECT_LT(distance(), 4);
}

TEST_F(KillCameraTest, LooksBehindTheWallWhereAThingHasKilled) {
    constexpr float wall = 28; // metres ahead
    StartMissionWithCameras();
    // The quarter turn about y lays the tenfold length across the view, 2 m before the victim as
    // the player sees him. Only a camera beyond the wall can show him.
    MakeHedge({{5, 1.5f, wall}, glm::angleAxis(glm::half_pi<float>(), glm::vec3(0, 1, 0)), {3, 50, 10}});
    mission->cameraDeath->SetTarget(&MakePerson("Victim", {5, 0, 30}).Object());
    mission->SetCurMissionState(MissionState::DeathCam);
    EXPECT_GT(mission->cameraDeath->GetPlace().Position().z, wall);
}

} // namespace
