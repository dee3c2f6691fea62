/*
 * Sends tracers and rockets out through the PoolManager and follows them to their end. A tracer
 * carries a callback that runs when its hit is due, while a rocket flies at a target and may be
 * ended on the way by hits, walls or the state of the fight. Each rocket case starts with full
 * health, so the loss read afterwards is that rocket's alone.
 */
#include "FoesFixture.h"

#include "core/ModeNews.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "gameplay/shooting/weapons/rockets/PoolManager.h"

namespace {

TEST_F(FoesTest, FiveRifleTracersFlyAtOnceAndAreUsedAgainWithoutTheirOldHits) {
    int hits = 0;
    const auto fire = [](std::function<void()> hit) {
        PoolManager::Instance()->CreateBullet(NpcBulletTarget::Player, NpcBulletType::Rifle, {0, 6, 90},
                                              {0, 6, 0}, std::move(hit));
    };
    // Six shots go out but only five tracers exist, so one of the callbacks is lost and five hits
    // are expected.
    for (int shot = 0; shot < 6; ++shot)
        fire([&hits] { ++hits; });
    const Place& tracer = world.FindAll<NpcBullet>().front()->GetPlace();
    for (int frame = 0; frame < 16; ++frame) {
        const float before = tracer.Position().z;
        RunFrames();
        EXPECT_NEAR(before - tracer.Position().z, 10.f / 60, 0.01f) << "it judders in frame " << frame;
    }
    EXPECT_EQ(hits, 0);
    // The hits fall due between 16 frames and 0.1 seconds later. The tracer has covered less than
    // four of its 90 metres by then, so it is time that decides and not arrival.
    Run(0.1);
    EXPECT_EQ(hits, 5);
    // The empty callback has to take the place of the old one in the tracer used again. If the old
    // one stayed, a sixth hit would be counted within the next 0.4 seconds.
    fire({});
    EXPECT_EQ(world.FindAll<NpcBullet>(true).size(), 5u);
    Run(0.4);
    EXPECT_EQ(hits, 5);
}

TEST_F(FoesTest, ARocketEndsInManyWaysAndHurtsAtMostOnce) {
    // Two equal walls stand in the same spot, so a rocket touches both at once and must still
    // burst only once.
    const auto walls = [this](const std::string& z) {
        const std::string wall =
            R"({"layer": "Layer_Collider", "position": [0, 6, )" + z +
            R"(], "components": [{"type": "BoxCollider", "size": [9, 9, 0.2]}], "name": )";
        Stand(wall + R"("a"},)" + wall + R"("b"})");
    };
    const auto hit = [](HitType type) {
        return [type](NpcMissileCtrl& rocket) { rocket.OnHit(1, {}, nullptr, 0, {}, HitPos::Body, type); };
    };
    // The player's missile gets the foe's rocket as its target. Bo stands beside the path to show
    // that the meeting of the two harms nobody.
    const auto counter = [this](NpcMissileCtrl& rocket) {
        Stand(R"({"name": "Bo", "position": [1.5, 5, 5], "components": [{"type": "NpcController"}]})");
        PoolManager::Instance()->CreateMissile(
            MissionCtrl::Weapon()->GetWeaponData(),
            {&world.templates.Get("weapons/Missile"), 1, &Player().Object(), {}}, {.maxVelocity = 15}, {},
            &rocket.Object());
    };
    // The victory comes last because nothing here sets the mission state back.
    const struct {
        const char* what;
        std::function<void(NpcMissileCtrl&)> happens;
        float lost;
    } cases[]{
        {"nothing", [](auto&) {}, 10},
        {"a bullet", hit(HitType::Bullet), 0},
        {"splinters", hit(HitType::BulletSpread), 10},
        {"a rocket of the player", counter, 0},
        {"the player's end among endless enemies", [](auto&) { EngineNotifications::RaiseAgentPlayerDie(); },
         0},
        {"two walls near the player", [&](auto&) { walls("0.6"); }, 10},
        {"walls far from him", [&](auto&) { walls("4"); }, 0},
        {"the victory", [&](auto&) { fight->SetCurMissionState(MissionState::Pass); }, 0},
    };
    SceneObject& muzzle =
        *Stand(R"({"name": "muzzle", "position": [0, 6, 12], "angles": [0, 180, 0]})").Child(0);
    for (const auto& each : cases) {
        Player().AddHpAll();
        PoolManager::Instance()->CreateMissileNpc(
            10, {&world.templates.Get("Prefabs/Bullet/NpcMissile_01"), 2.5f, &muzzle, {}},
            {.maxVelocity = 10}, Player().Object());
        each.happens(*world.FindAll<NpcMissileCtrl>().at(0));
        // At a velocity of 10 the rocket covers 15 metres in this time, enough for the 12 between
        // the muzzle and the player.
        Run(1.5);
        EXPECT_EQ(Flying<MissileCtrl>(), 0) << each.what;
        EXPECT_EQ(Lost(), each.lost) << each.what;
    }
    EXPECT_TRUE(Person("Bo").IsAlive()) << "two rockets that meet hurt nobody";
}

TEST_F(FoesTest, ARocketWhoseTargetIsGoneFliesOnUntilItsTimeIsUp) {
    const SceneObject& cast = Stand(R"({"name": "muzzle", "position": [0, 6, 12]}, {"name": "mark"})");
    PoolManager::Instance()->CreateMissileNpc(
        10, {&world.templates.Get("Prefabs/Bullet/NpcMissile_02"), 1, cast.Child("muzzle"), {}},
        {.lifeTime = 1}, *cast.Child("mark"));
    const Ref<NpcMissileCtrl> rocket = world.FindAll<NpcMissileCtrl>().at(0);
    // The target goes before the first frame of the flight, so the rocket has to manage without it
    // from the start.
    cast.Child("mark")->DestroyNow();
    Run(0.9);
    EXPECT_GT(rocket->GetPlace().Position().z, 30);
    Run(0.2);
    // The life of one second ended between 0.9 and 1.1, and the reference turns empty with the
    // destroyed rocket.
    EXPECT_FALSE(rocket);
}

} // namespace
