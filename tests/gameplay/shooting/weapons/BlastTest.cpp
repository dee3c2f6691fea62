// What hurts many at once.
#include "gameplay/shooting/weapons/WeaponFixture.h"

#include "app/effects/EffectController.h"
#include "gameplay/shooting/weapons/rockets/MissileCtrl.h"
#include "gameplay/shooting/weapons/rockets/PoolManager.h"
#include "gameplay/shooting/weapons/rockets/RPGCtrl.h"

namespace {

// The fixture lets a test count blasts rather than health: Tough people keep the kind of each hit,
// and Rocket() tells whether a missile is in the air.
class BlastTest : public WeaponTest {
protected:
    /// Somebody who counts hits and never dies of them.
    struct Tough : NpcController {
        std::vector<HitType> hits;
        void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force,
                   glm::vec3 direction, HitPos pos, HitType type) override {
            // Noted before the base class acts, so a hit counts here whatever NpcController then
            // makes of it.
            hits.push_back(type);
            NpcController::OnHit(damage, point, collider, force, direction, pos, type);
        }
    };
    // The reference is good until the object is destroyed; the lock test below destroys one and
    // must not touch it again.
    Tough& MakeTough(const std::string& name, glm::vec3 place) {
        SceneObject& object = world.Create(name, &mission->Object());
        object.place.SetPosition(place);
        auto& npc = object.Add<Tough>();
        npc.maxHp = 1e6f;
        world.Run(0.1);
        return npc;
    }
    MissileCtrl* Rocket() const {
        const auto all = world.FindAll<MissileCtrl>();
        return all.empty() ? nullptr : all.front();
    }
};

TEST_F(BlastTest, ASplashSparesWhomTheBulletHit) {
    Take(208);
    Tough& first = MakeTough("First", {0, -1.4f, 30});
    Tough& beside = MakeTough("Beside", {1.2f, -0.3f, 30});
    Tough& farther = MakeTough("Farther", {5, -1.4f, 30});
    weapon->DoShoot();
    // The splash may not come within DoShoot itself, but must be there 0.1 s later.
    EXPECT_TRUE(beside.hits.empty());
    world.Run(0.1);
    // Whole lists are compared, so a splash on top of the bullet would make two entries and fail.
    EXPECT_EQ(first.hits, std::vector{HitType::Bullet});
    EXPECT_EQ(beside.hits, std::vector{HitType::BulletSpread});
    EXPECT_TRUE(farther.hits.empty());
}

TEST_F(BlastTest, ARocketHurtsEverybodyAroundOnceAtAnyFrameRate) {
    Take(201);
    Tough& hit = MakeTough("Hit", {0, -1.1f, 60});
    Tough& near = MakeTough("Near", {4, -1.1f, 62});
    Tough& far = MakeTough("Far", {0, -1.1f, 90});
    // A rocket that burst here would end 59 short of Hit, and the counts would fall behind the
    // shots.
    MakeWall(TagType::Tag_Building, 1)
        .place.SetPosition({0, -2.3f, 1}); // the parapet, just below the launcher
    int shots = 0;
    // The counts add up over the rounds: after the third, Hit and Near must hold exactly 3. A
    // blast that is missed or doubled at one frame length shows in that round.
    for (const double frame : {1 / 240., 1 / 60., 1 / 20., 1 / 10.}) {
        weapon->DoShoot();
        ++shots;
        // Its appearance has to be awaited first, or the wait for its end would be over before it
        // had started.
        ASSERT_TRUE(world.RunUntil([&] { return Rocket() != nullptr; }, 1, frame));
        ASSERT_TRUE(world.RunUntil([&] { return !Rocket(); }, 5, frame));
        EXPECT_EQ(hit.hits.size(), shots) << frame;
        EXPECT_EQ(near.hits.size(), shots) << frame;
        EXPECT_TRUE(far.hits.empty());
        world.Run(5);
    }
}

TEST_F(BlastTest, ARocketFliesAlongTheShotHoweverTheLauncherKicks) {
    Take(201);
    OpenScope();
    world.Run(1);
    weapon->DoShoot();
    ASSERT_TRUE(world.RunUntil([&] { return Rocket() && Rocket()->GetPlace().Position().z > 60; }, 5));
    // No step has passed since the wait ended, so the rocket it found is still there to be asked.
    const glm::vec3 aside = Rocket()->GetPlace().Position() - view->GetPlace().Position();
    EXPECT_NEAR(aside.x, 0, 0.2f);
    EXPECT_LT(aside.y, 0);
    EXPECT_GT(aside.y, -0.3f) << "as low as the muzzle is";
}

TEST_F(BlastTest, BarnOwlThrowsAPumpkin) {
    Take(206);
    weapon->DoShoot();
    ASSERT_TRUE(world.RunUntil([&] { return Rocket() != nullptr; }, 1));
    EXPECT_EQ(Rocket()->type, RPGMissileType::Halloween);
}

TEST_F(BlastTest, ARocketFindsWhomItLockedOntoAndEndsByItself) {
    const LogWatch log;
    WeaponManager::Instance()->applyRPGLock = true;
    Take(201);
    Tough& aside = MakeTough("Aside", {12, -1.1f, 60});
    // With the next line this puts the lock between 1.9 and 2.2 s after OpenScope returns: no
    // target at the first check, Aside at the second.
    OpenScope(0.1f);
    world.Run(1.9);
    // A cast to a reference throws if the weapon is of another class, so no null launcher gets
    // into the checks.
    auto& launcher = dynamic_cast<RPGCtrl&>(*weapon);
    const auto isMarked = [&] {
        return std::ranges::any_of(world.FindAll<EffectController>(), [](const EffectController* effect) {
            return effect->Object().name.starts_with("LockMark");
        });
    };
    EXPECT_FALSE(launcher.Target() || isMarked());
    world.Run(0.3);
    EXPECT_EQ(launcher.Target(), &aside.Object());
    EXPECT_TRUE(isMarked());
    weapon->DoShoot();
    // Aside stands 12 to the side at 60 ahead, about 11 degrees off the line of the shot.
    ASSERT_TRUE(world.RunUntil([&] { return !aside.hits.empty(); }, 6));
    weapon->SetCross(0);
    EXPECT_FALSE(launcher.Target() || isMarked());

    world.Run(6);
    // With nobody left to find, the second rocket has to end by its own time, which is 10 s.
    aside.Object().DestroyNow();
    weapon->DoShoot();
    ASSERT_TRUE(world.RunUntil([&] { return Rocket() != nullptr; }, 1));
    const double begin = world.clock.now;
    ASSERT_TRUE(world.RunUntil([&] { return !Rocket(); }, 15));
    EXPECT_NEAR(world.clock.now - begin, 10, 0.1);
    PoolManager::Instance()->CreateMissile(weapon->GetWeaponData(), {}, {}, {}, nullptr);
    EXPECT_FALSE(Rocket()) << "there is none without a template";
    EXPECT_TRUE(log.Has("Missile prefab null!"));
}

} // namespace
