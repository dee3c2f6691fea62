/*
 * Plays a loaded range through mouse and keys, from opening the scope to the kill camera and the
 * restart after it. Enter loads the scene and waits until sniping is possible; AimAt steers the
 * view frame by frame; Fire shoots and lets the shot play out. Play joins these into a fixed round
 * over five people and returns notes that can be compared as text. Mission, player and weapon are
 * looked up at each use, since a restart replaces them.
 */
#include "core/FightNews.h"
#include "core/settings/ConstsHelper.h"
#include "engine/picture/Camera.h"
#include "engine/picture/overlays/Scope.h"
#include "gameplay/shooting/ShootingFixture.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/range/Drum.h"
#include "gameplay/shooting/range/RangeCtrl.h"

namespace {

/// Somebody who plays with mouse and keys, and sees only what the picture shows.
class RangeTest : public ShootingTest {
protected:
    RangeTest() { Enter(); }
    void Enter() {
        const Ref<SceneLoad> load = world.scenes.Load("Range");
        // The handle may empty itself once loading is over, so an empty one counts as done.
        EXPECT_TRUE(world.RunUntil([&] { return !load || load->IsDone(); }));
        EXPECT_TRUE(world.RunUntil([] { return MissionCtrl::IsSniping(); }));
        world.Run(1.5); // the weapon comes up
    }
    // The cast to a reference throws if the current mission is of another kind, so a wrong scene
    // ends the test at once.
    static RangeCtrl& Range() { return dynamic_cast<RangeCtrl&>(*MissionCtrl::Current()); }
    static PlayerController& Player() { return *MissionCtrl::Player(); }
    static WeaponController& Weapon() { return *Player().WeaponCtrl(); }
    void OpenScope() {
        Press("MouseRight");
        ASSERT_TRUE(world.RunUntil([] { return Weapon().IsOpen(); }, 3));
    }
    /// Moves the mouse until the place is in the middle of the picture, which follows the aim a little later.
    void AimAt(const std::function<glm::vec3()>& place) {
        const picture::Camera& eye = *Player().playerCamera;
        const CameraPlayer& look = *Player().playerCameraCtrl();
        glm::vec3 last = place();
        for (int i = 0; i < 120; ++i) {
            // Leads by six frames of the place's own motion: at 0.05 a frame it aims 0.3 ahead.
            // The first round has no earlier place and so no lead.
            const glm::vec3 now = place(), ahead = now + (now - last) * 6.f;
            last = now;
            const glm::vec3 way = ahead - eye.GetPlace().Position();
            // Looking up is negative in x, hence the minus. A place 10 ahead and 10 higher wants
            // -45.
            const glm::vec2 wanted(-glm::degrees(std::atan2(way.y, std::hypot(way.x, way.z))),
                                   glm::degrees(std::atan2(way.x, way.z)));
            const glm::vec2 missing = wanted - look.targetAngles;
            // Turns degrees back into pixels: at sensitivity 1, 2 degrees take 40. Sideways motion
            // turns y, and upward motion lowers x.
            input.MoveMouse(glm::vec2(missing.y, -missing.x) * (20 / look.Sensitivity()));
            world.Step(1.0 / 60);
        }
    }
    void AimAt(const std::string& person, animation::Limb limb) {
        const Ref<SceneObject> bone = &Person(person).Model()->GetBodyColliderByBone(limb)->Object();
        // The bone's own position is not the point wanted, so the aim is raised a little, by a
        // different amount for the head.
        const glm::vec3 up = limb == animation::Limb::Head ? glm::vec3(0, 0.18f, 0) : glm::vec3(0, 0.2f, 0);
        AimAt([&] { return bone->place.Position() + up; });
    }
    void Fire() {
        Press("MouseLeft");
        world.RunUntil([] { return !Weapon().IsFire(); }, 3);
        world.Run(0.8);
    }
    bool Lives(const std::string& person) const { return Person(person).IsAlive(); }

    /// One visit; what was hit, in a few words.
    std::string Play();
};

std::string RangeTest::Play() {
    std::ostringstream notes;
    // Seven digits let even a small shift of a hit point show up when two rounds are compared.
    notes.precision(7);
    EngineNotifications::HitTargetShowAni.Clear();
    OpenScope();
    for (const char* person :
         {"Guard at 50", "Behind glass", "In the camper", "Behind the board", "Walker at 150"}) {
        AimAt(person, animation::Limb::Spine);
        Fire();
        const HitInfo* hit = Weapon().GetLastNpcHitInfo();
        notes << person << (Lives(person) ? " lives " : " dead ");
        if (hit)
            notes << hit->point.x << ' ' << hit->point.y << ' ' << hit->point.z << '\n';
    }
    return notes.str();
}

TEST_F(RangeTest, AShotGoesThroughGlassAndPeopleButNotThroughBoards) {
    const std::string notes = Play();
    EXPECT_FALSE(Lives("Guard at 50")) << notes;
    EXPECT_FALSE(Lives("Behind glass")) << notes;
    EXPECT_FALSE(Lives("In the camper")) << notes;
    EXPECT_TRUE(Lives("Behind the board")) << notes;
    EXPECT_FALSE(Lives("Walker at 150")) << notes;
    // Four of the five fall, and the board saves one. The notes are printed with a failure to show
    // where the shots landed.
    EXPECT_EQ(Range().Kills(), 4);
}

TEST_F(RangeTest, TheSamePlayerHitsTheSameEveryTime) {
    world.random = Random(5);
    const std::string first = Play();
    // Entering again puts everyone back on their feet. The seed is set only after that, so numbers
    // drawn while loading cannot shift the second round.
    Enter();
    world.random = Random(5);
    EXPECT_EQ(Play(), first);
}

TEST_F(RangeTest, AWholeFightFromTheFirstLookToTheKillCamera) {
    EXPECT_EQ(Weapon().GetWeaponData()->id, ConstsHelper::GUIDE_WEAPONID);
    const int full = Weapon().CurClipSize();
    EXPECT_EQ(Weapon().CurBulletNum(), full);
    const picture::Camera& eye = *Player().playerCamera;

    OpenScope();
    EXPECT_TRUE(eye.Object().Get<picture::Scope>()->IsActive());
    const float wide = eye.fieldOfView;
    Press("WheelUp");
    Press("WheelUp");
    // Two notches of the wheel must narrow the view by more than 4 degrees.
    EXPECT_LT(eye.fieldOfView, wide - 4);

    AimAt([] { return glm::vec3(-40, 30, 200); }); // into the sky
    Fire();
    EXPECT_EQ(Range().Kills(), 0);
    EXPECT_EQ(Weapon().CurBulletNum(), full - 1);
    Press("R");
    EXPECT_TRUE(Weapon().IsReloading());
    // Waits for the scope too: it has to open again after reloading without another press.
    ASSERT_TRUE(world.RunUntil([] { return !Weapon().IsReloading() && Weapon().IsOpen(); }, 8));
    EXPECT_EQ(Weapon().CurBulletNum(), full);

    auto& drum = *world.FindAll<Drum>().front();
    const glm::vec3 stood = drum.GetPlace().Position();
    // Aims half a unit above the drum's position. The hit must both be counted and push it more
    // than 0.1 from where it stood.
    AimAt([&] { return drum.GetPlace().Position() + glm::vec3(0, 0.5f, 0); });
    Fire();
    EXPECT_EQ(drum.Hits(), 1);
    EXPECT_GT(glm::distance(drum.GetPlace().Position(), stood), 0.1f);

    AimAt("Target at 300", animation::Limb::Head);
    // Pressed directly, since Fire would run on for at least 0.8 s and the kill camera is to be
    // seen right after the shot.
    Press("MouseLeft");
    EXPECT_EQ(Range().CurMissionState(), MissionState::KillCam);
    EXPECT_EQ(Range().HeadKillNum, 1);
    ASSERT_TRUE(world.RunUntil([] { return Range().CurMissionState() == MissionState::Pass; }, 6));
    const Ref<MissionCtrl> won = &Range();
    // The old mission must be gone and a new one ready; after that the same person is looked up in
    // the new scene.
    ASSERT_TRUE(world.RunUntil([&] { return !won && MissionCtrl::IsSniping(); }, 10));
    EXPECT_TRUE(Lives("Target at 300")) << "everything stands up again";
}

} // namespace
