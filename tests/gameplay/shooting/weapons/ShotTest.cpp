// What a bullet meets, and who is told.
#include "gameplay/shooting/weapons/WeaponFixture.h"

#include "core/FightNews.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"

namespace {

using enum TagType;

// Things are set up in a row along the shot, and the names of those hurt are gathered in notes,
// each followed by a space, in the order of the hits.
TEST_F(WeaponTest, ABulletPassesPeopleAndGlassAndStopsAtWalls) {
    struct Met {
        TagType tag;
        const char* name = "";
    };
    struct Case {
        std::vector<Met> way;
        bool penetrates;
        const char* hurt;
    };
    // In the first case the bullet goes through a and b and ends at the building, so c is spared.
    // Without penetration glass alone uses it up. Head and body of the same person count once. A
    // drum or a tank stops even a bullet that penetrates, while the nameless body and the shell
    // are passed without a word.
    const std::vector<Case> cases{
        {{{Tag_NpcBody, "a"}, {Tag_NpcHead, "b"}, {Tag_Building}, {Tag_NpcBody, "c"}}, true, "a b "},
        {{{Tag_NpcBody, "a"}, {Tag_NpcHead, "b"}}, false, "a "},
        {{{Tag_Glass}, {Tag_NpcBody, "a"}}, true, "a "},
        {{{Tag_Glass}, {Tag_NpcBody, "a"}}, false, ""},
        {{{Tag_NpcHead, "a"}, {Tag_NpcBody, "a"}, {Tag_NpcBody, "b"}}, true, "a b "},
        {{{Tag_Prop, "drum"}, {Tag_NpcBody, "a"}}, true, "drum "},
        {{{Tag_VitalPart, "tank"}, {Tag_Vehicle, "car"}, {Tag_NpcBody, "a"}}, true, "tank "},
        {{{Tag_NpcBody}, {Tag_Npc, "shell"}, {Tag_NpcBody, "a"}, {Tag_Ground}}, true, "a "}};
    Take(117);
    for (const Case& each : cases) {
        // The number of walls so far sets the distance of the next: 20, 25, 30 and so on, in the
        // order of the case.
        std::vector<Ref<SceneObject>> walls;
        for (const Met& met : each.way)
            walls.emplace_back(&MakeWall(met.tag, 20.f + 5.f * static_cast<float>(walls.size()), met.name));
        notes.clear();
        weapon->bulletPenetrate = each.penetrates;
        weapon->DoShoot();
        EXPECT_EQ(notes, each.hurt) << "case " << &each - cases.data();
        for (const auto& wall : walls)
            wall->DestroyNow();
        // Time for the shot to end; a press that is refused would leave notes empty and look like
        // a miss.
        world.Run(2);
    }
}

/// Water stops nobody, so only the eye knows it.
TEST_F(WeaponTest, AMissLeavesTheMarkOfItsGround) {
    const std::pair<const char*, std::string_view> cases[] = {{"paint=paving", "HitThing"},
                                                              {"paint=moss", "HitEarth"},
                                                              {"paint=plank", "HitWood"},
                                                              {"paint=iron", "HitMetal"},
                                                              {"paint=sea", "HitWater"}};
    Take(117);
    for (const auto& [paint, name] : cases) {
        SceneObject& ground = world.Create("Ground");
        // The plate is 1 thick around z = 20, so its near face, where the mark belongs, is at
        // 19.5.
        ground.place.SetLocal({.position = {0, 0, 20}, .scale = {40, 60, 1}});
        ground.Add<picture::ModelRenderer>().SetModel("effects/splinter", paint);
        weapon->DoShoot();
        const SceneObject* mark = world.Find(name);
        // EXPECT doesn't end the test, so both lines ask for the mark before they use it.
        EXPECT_TRUE(mark && mark->IsActive()) << paint;
        EXPECT_TRUE(mark && std::abs(mark->place.Position().z - 19.5f) < 0.2f) << paint;
        ground.DestroyNow();
        world.Run(4);
    }
}

TEST_F(WeaponTest, OnlyWhoIsHurtBleeds) {
    struct Case {
        const char* model;
        bool isProof;
        std::string_view mark;
    };
    // The first two share a model: whoever is hurt bleeds even in plate, and the model decides the
    // mark when the shot does no harm.
    constexpr Case cases[]{{"people/plated", false, "HitPerson"},
                           {"people/plated", true, "HitMetal"},
                           {"people/scarecrow", true, "HitEarth"},
                           {"people/waiter", true, "HitThing"}};
    Take(117);
    for (const auto& [model, isProof, name] : cases) {
        NpcController& person = MakePerson("Guard", {0, -1.4f, 30});
        person.Model()->Object().Get<picture::ModelRenderer>()->SetModel(model);
        person.invincible2Player = isProof;
        world.Run(0.2);
        weapon->DoShoot();
        const SceneObject* mark = world.Find(name);
        EXPECT_TRUE(mark && mark->IsActive()) << model;
        person.Object().DestroyNow();
        world.Run(4);
    }
}

TEST_F(WeaponTest, OneShotHitsPeopleInARowAtOnce) {
    Take(117);
    // Both stand in one line, and their health is checked without a step in between, so one call
    // has to reach both.
    NpcController& near = MakePerson("Near", {0, -1.4f, 30});
    NpcController& far = MakePerson("Far", {0, -1.4f, 60});
    world.Run(0.2);
    weapon->DoShoot();
    EXPECT_LT(near.curHp, 100);
    EXPECT_LT(far.curHp, 100);
    // The hits are taken from near to far, so the last one is Far's.
    const HitInfo* last = weapon->GetLastNpcHitInfo();
    ASSERT_TRUE(last);
    EXPECT_EQ(last->hitAble->GetName(), "Far");
    EXPECT_NE(last->hitPos, HitPos::None);
    EXPECT_NEAR(last->direction.z, 1, 0.05f);
    // Exactly 0, although the people stand lower than the rifle: the direction told is level.
    EXPECT_EQ(last->direction.y, 0);
}

TEST_F(WeaponTest, AHeldDeathHoldsTheKickOfTheRifleToo) {
    Take(117);
    NpcController& target = MakePerson("Target", {0, -1.4f, 30});
    // Any hit kills him, and it is a death that holds the kick back.
    target.curHp = 1;
    world.Run(0.2);
    weapon->DoShoot();
    EXPECT_FALSE(target.IsAlive());
    // Time in which the kick would otherwise have begun; it must still be waiting for RaiseKill.
    world.Run(0.3);
    EXPECT_FALSE(weapon->IsFire());
    EngineNotifications::RaiseKill();
    EXPECT_TRUE(weapon->IsFire());

    world.Run(2);
    NpcController& other = MakePerson("Target", {0, -1.4f, 20});
    other.curHp = 1;
    world.Run(0.2);
    weapon->DoShoot();
    // Victim and weapon both go while the kick is held. The weapon must take its listener with it,
    // or the RaiseKill at the end would call an object that is gone.
    other.Object().DestroyNow();
    weapon->Object().DestroyNow();
    EXPECT_TRUE(EngineNotifications::IsKillShowNull()) << "who is gone waits for nothing";
    EngineNotifications::RaiseKill();
}

TEST_F(WeaponTest, AWeakPointIsHitOnce) {
    struct Car : Referable {
        void Hear(VitalPartCtrl*, float damage) { sum += damage; }
        float sum = 0;
    } car;
    EngineNotifications::VitalPartHited.Add({&car, &Car::Hear});
    Take(117);
    SceneObject& tank = MakeWall(Tag_Building, 20);
    auto& part = tank.Add<VitalPartCtrl>();
    // A hit on an invincible part isn't told to the listener as damage, so the sum stays 0 and the
    // part isn't used up.
    part.invincible = true;
    world.Run(0.1);
    weapon->DoShoot();
    EXPECT_EQ(car.sum, 0);
    part.invincible = false;
    world.Run(2);
    weapon->DoShoot();
    const float once = car.sum;
    EXPECT_GT(once, 0);
    // The wait matters: a shot refused because the rifle is busy would leave the sum unchanged
    // too, and the check would prove nothing.
    world.Run(2);
    weapon->DoShoot();
    EXPECT_EQ(car.sum, once);
}

} // namespace
