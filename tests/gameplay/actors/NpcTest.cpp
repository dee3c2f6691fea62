/*
 * Tests how people on a stage get their bodies, move, take hits, panic and die. The fixture sets
 * up a mission in its sniping state, a ground, and a listener that writes notifications down as
 * lines of text. Tests create people under the mission's object, run a few frames so that their
 * models exist, then strike single bones or throw events and look at health, layers, mission lists
 * and the recorded lines. The pending kill show is reached through static calls and not through
 * the world, so the constructor clears it first.
 */
#include "app/GameController.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Actors.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/falls/Faller.h"
#include "gameplay/missions/MissionCtrl.h"
#include "support/StageTest.h"

namespace {

using animation::Limb;
using Type = EventsManager::EventType;

/// Whoever is called "Target" must be killed.
struct Mission : MissionCtrl {
    std::string GetMissionID() const override { return "Main_01_01"; }
    bool CheckKillTarget(const NpcController& npc) const override { return npc.Name() == "Target"; }
    bool CheckTarget(const NpcController& npc) const override { return npc.Name() == "Target"; }
};

// Keeps a notification as event name, sender's name and first parameter, if there is one:
// "Panicked Ann Level_2". The sender is dereferenced, so it must not be null.
struct Ear : Component {
    std::vector<std::string> heard;
    void OnCreated() override { EventsManager::Instance()->NotifEvent.Add({this, &Ear::Hear}); }
    void Hear(const EventsManager::Thrown& event) {
        heard.push_back(std::string(NameOf(event->eventType)) + " " + event->sender->name +
                        (event->parameters.empty() ? "" : " " + event->parameters[0]));
    }
    long Count(std::string_view line) const { return std::ranges::count(heard, line); }
};

// Takes the place of the bar on the screen and remembers the health left after the latest hit.
struct Bar : Component, HpBar {
    float now = 0;
    void Hurt(float, float, float left) override { now = left; }
};

class NpcTest : public StageTest {
protected:
    NpcTest() {
        EngineNotifications::ClearKillShow();
        mission = &world.Create("Level").Add<Mission>();
        // Hits depend on this state: in KillCam a bullet takes no health.
        mission->SetCurMissionState(MissionState::Sniping);
        SceneObject& ground = world.Create("Ground");
        ground.tag = NameOf(TagType::Tag_Ground);
        ground.SetLayer(static_cast<int>(LayerType::Layer_Ground));
        // Two high and centred at y = -1, the box has its top at 0. It reaches 100 to each side,
        // so somebody at x = 500 has nothing beneath him.
        ground.Add<physics::BoxCollider>().SetSize({200, 2, 200});
        ground.place.SetPosition({0, -1, 0});
        ear = &world.Create("Ear").Add<Ear>();
    }

    /// Joins the mission with the next frame.
    NpcController& Make(const std::string& name, glm::vec3 place = {}) {
        SceneObject& object = world.Create(name, &mission->Object());
        object.place.SetPosition(place);
        // The body is built in the first frame, so fields such as npcEntityId, npcType and maxHp
        // are set between this call and the next Run.
        return object.Add<NpcController>();
    }
    static void Hit(NpcController& npc, float damage, HitType type = HitType::Bullet,
                    Limb limb = Limb::Spine) {
        // Needs a frame to have run, because the model is dereferenced. The blow is handed
        // straight to the bone, so neither aim nor a bullet's flight plays a part.
        NpcCollider& bone = *npc.Model()->GetBodyColliderByBone(limb);
        bone.OnHit(damage, bone.GetPlace().Position(), bone.CurCollider(), 35, {0, 0, 1}, bone.GetHitPos(),
                   type);
    }
    static int LayerOf(const NpcController& npc) { return npc.Model()->bodyColliders[0]->Object().Layer(); }

    Ref<Mission> mission;
    Ear* ear = nullptr;
};

TEST_F(NpcTest, GetsItsBodyWithTheFirstFrame) {
    NpcController& npc = Make("Ann");
    npc.npcEntityId = "301";
    npc.keepDistance = 0.2f;
    world.Run(0.1);
    ASSERT_TRUE(npc.Model());
    EXPECT_EQ(npc.Model()->bodyColliders.size(), 11u);
    EXPECT_EQ(npc.Model()->GetModelType(), NpcModel::Woman_Normal);
    // The first frame has raised the 0.2 set above to 0.5.
    EXPECT_EQ(npc.keepDistance, 0.5f);
    EXPECT_EQ(npc.CurAnimId(), "101");
    EXPECT_EQ(mission->AllNpcList.size(), 1u);
    // A cast to a reference throws std::bad_cast if the collider is no capsule, so the shape is
    // tested along with the radius.
    const auto& arm = dynamic_cast<const physics::CapsuleCollider&>(
        *npc.Model()->GetBodyColliderByBone(Limb::UpperArmRight)->CurCollider());
    EXPECT_FLOAT_EQ(arm.Radius(), 0.051f);
    npc.npcEntityId = "none";
    // No frame has run since this one was made, so there is no body yet.
    EXPECT_FALSE(Make("Nobody").Model());
}

TEST_F(NpcTest, NoBulletPassesBetweenHipsAndBrow) {
    std::vector<NpcController*> people;
    for (const NpcEntity& row : ConfigManager::Instance()->lstNpcEntity) {
        // Neighbours stand 4 apart and the rays reach 1.5 beyond the point they aim at, so a hit
        // on the next person cannot hide a gap in this one.
        people.push_back(&Make(row.id, {4 * static_cast<float>(people.size()), 0, 0}));
        people.back()->npcEntityId = row.id;
    }
    world.Run(0.1);
    const auto isHit = [](glm::vec3 point, glm::vec3 way) {
        // The ray starts 1.5 before the point and is 3 long, which puts the point in its middle.
        // The ways have unit length (0.36 + 0.64 = 1 for the slanting one). Colliders without an
        // NpcCollider, such as the ground, do not count.
        return std::ranges::any_of(
            physics::PhysicsWorld::Current().CastRay(point - 1.5f * way, way, 3),
            [](const physics::Hit& hit) { return hit.collider->Object().Get<NpcCollider>(); });
    };
    for (const char* pose : {"101", "126", "203", "2106"}) { // stands, reads, walks, sits
        for (NpcController* npc : people)
            npc->ChangeAnim(pose);
        world.Run(1);
        for (const NpcController* npc : people) {
            // The offset is in the bone's own space, so the brow, 0.18 up from the head, follows
            // when the head tilts.
            const auto at = [&](Limb limb, float up) {
                return npc->Model()->GetBodyColliderByBone(limb)->GetPlace().World().ToWorld({0, up, 0});
            };
            const std::array line{at(Limb::Hips, 0), at(Limb::Spine, 0), at(Limb::Head, 0),
                                  at(Limb::Head, 0.18f)};
            // Three stretches, hips to spine to head to brow, are sampled at about ten points each
            // and from three sides: some 90 rays for one person in one pose.
            for (std::size_t part = 1; part < line.size(); ++part)
                for (float share = 0; share < 1; share += 0.1f)
                    for (const glm::vec3 way :
                         {glm::vec3(0, 0, -1), glm::vec3(1, 0, 0), glm::vec3(0, -0.6f, -0.8f)})
                        EXPECT_TRUE(isHit(glm::mix(line[part - 1], line[part], share), way))
                            << npc->Name() << " as " << pose << ", part " << part << " at " << share;
        }
    }
}

TEST_F(NpcTest, AnimationsChooseStateVariantAndSpeed) {
    NpcController& npc = Make("Ann");
    world.Run(0.1);
    const animation::Animator& animator = *npc.GetAnimator();
    struct Case {
        const char *id, *parameter;
        float state, variant, speed;
    };
    // An id mostly reads as state and then a two-digit variant: 2101 is state 21, variant 1. But
    // 401 has variant 2, so the variant cannot be worked out from the id.
    for (const Case& each : {Case{"2101", "IdleAction", 21, 1, 0}, Case{"202", "WalkAction", 2, 2, 1.5f},
                             Case{"803", "RunAction", 8, 3, 3}, Case{"901", "DropAction", 9, 1, 3},
                             Case{"401", "WalkAction", 4, 2, 0}, Case{"1002", "JumpAction", 10, 2, 1}}) {
        npc.ChangeAnim(each.id);
        EXPECT_EQ(animator.Get("StateID"), each.state) << each.id;
        EXPECT_EQ(animator.Get(each.parameter), each.variant) << each.id;
        EXPECT_EQ(npc.CurMoveSpeed(), each.speed) << each.id;
    }
    // With true the distance along the ground counts and height is ignored; with false the height
    // alone counts, so 10 aside and 0.4 up is reached.
    EXPECT_TRUE(npc.ReachTarget(true, {0.4f, 10, 0}));
    EXPECT_FALSE(npc.ReachTarget(false, {0, 10, 0}));
    EXPECT_TRUE(npc.ReachTarget(false, {10, 0.4f, 0}));
}

TEST_F(NpcTest, ATargetsDeathIsHeldUntilTheCameraLetsGo) {
    NpcController &target = Make("Target"), &other = Make("Passer-by", {3, 0, 0});
    world.Run(0.1);
    Hit(other, 1000, HitType::Bullet, Limb::LowerLegRight);
    EXPECT_EQ(other.CurHitPos(), HitPos::RightLeg);
    EXPECT_EQ(other.Model()->State(), RagdollState::Ragdolled) << "nobody holds a passer-by's death";
    Hit(target, 1000, HitType::Bullet, Limb::Head);
    EXPECT_FALSE(target.IsAlive());
    EXPECT_EQ(LayerOf(target), static_cast<int>(LayerType::Layer_Dead));
    EXPECT_EQ(mission->DieNpcList.size(), 2u);
    // Both dead are in the list, but the passer-by was hit in the leg and adds no head kill.
    EXPECT_EQ(mission->HeadKillNum, 1);
    // The target is already dead for health, layer and mission, while the news and the ragdoll
    // wait for RaiseKill.
    EXPECT_EQ(ear->Count("TargetDead Target"), 0);
    EXPECT_EQ(target.Model()->State(), RagdollState::Seated);
    // Hitting the dead target once more must not lead to a second report, hence the count of 1
    // below.
    Hit(target, 1000);
    EngineNotifications::RaiseKill();
    EXPECT_EQ(ear->Count("TargetDead Target"), 1);
    EXPECT_TRUE(world.RunUntil([&] { return target.Model()->Object().Get<Faller>()->Rests(); }, 8));
    const glm::vec3 head = target.Model()->GetBodyColliderByBone(Limb::Head)->GetPlace().Position();
    EXPECT_LT(head.y, 0.6);
    EXPECT_LT(glm::length(head), 4) << "a bullet throws nobody through the street";
}

TEST_F(NpcTest, ADestroyedOneLeavesNothingBehind) {
    NpcController& target = Make("Target");
    world.Run(0.1);
    Hit(target, 1000);
    EXPECT_FALSE(EngineNotifications::IsKillShowNull());
    target.Object().DestroyNow();
    EXPECT_TRUE(EngineNotifications::IsKillShowNull());
    // With the target gone nobody waits for this any more; a callback left behind would run on a
    // destroyed object here.
    EngineNotifications::RaiseKill();
}

TEST_F(NpcTest, SomeHitsDoNothing) {
    NpcController& npc = Make("Ann");
    world.Run(0.1);
    // This flag stops Bullet and RPG but lets a hit of type Npc through: 100 - 10 = 90.
    npc.invincible2Player = true;
    Hit(npc, 10);
    Hit(npc, 10, HitType::RPG);
    EXPECT_EQ(npc.curHp, 100);
    Hit(npc, 10, HitType::Npc);
    EXPECT_EQ(npc.curHp, 90);
    npc.invincible2Player = false;
    mission->SetCurMissionState(MissionState::KillCam);
    Hit(npc, 10);
    EXPECT_EQ(npc.curHp, 90);
    mission->SetCurMissionState(MissionState::Sniping);
    // The general switch also covers Gas, with the player's flag off and the mission back in
    // Sniping.
    npc.SetInvincible(true);
    Hit(npc, 10, HitType::Gas);
    EXPECT_EQ(npc.curHp, 90);
}

TEST_F(NpcTest, ABossTakesFourHitsAndHasABar) {
    // Being static, it can be used by the lambda without a capture, and it outlives the test's
    // locals just as showBar does.
    static Ref<Bar> bar;
    FightSigns::showBar = [](FightSigns::Bar kind, float, SceneObject&) {
        EXPECT_EQ(kind, FightSigns::Bar::Boss);
        bar = &World::Current().Create("Bar").Add<Bar>();
        return Ref<HpBar>(bar);
    };
    NpcController& boss = Make("Boss");
    boss.npcType = NpcType::Boss;
    boss.maxHp = 1000;
    world.Run(0.1);
    EngineNotifications::RaiseShowAction();
    ASSERT_TRUE(bar);
    Hit(boss, 600);
    // A hit of 600 takes just 300 here, so the boss goes from 1000 to 700, 400 and 100, and dies
    // at the fourth.
    EXPECT_EQ(bar->now, 700);
    bar->Object().DestroyNow();
    Hit(boss, 600);
    EXPECT_EQ(bar->now, 400) << "a bar that the screen has disposed is made anew";
    Hit(boss, 600);
    Hit(boss, 600);
    EXPECT_FALSE(boss.IsAlive());
}

TEST_F(NpcTest, ABossFallsToHisDeathAsAnybodyDoes) {
    NpcController& boss = Make("Boss");
    boss.npcType = NpcType::Boss;
    world.Run(0.1);
    ASSERT_TRUE(boss.IsAlive());
    // One blow as large as his health is enough when its type is Drop, unlike the bullets in the
    // test above.
    Hit(boss, boss.curHp, HitType::Drop);
    EXPECT_FALSE(boss.IsAlive());
}

TEST_F(NpcTest, ChoosesHowToDie) {
    DiePosture posture;
    // With neither anim nor bone applied, gas and electricity still have a fixed animation, while
    // a bullet yields an empty id.
    EXPECT_EQ(posture.GetDieAnim(HitType::Gas, true), "507");
    EXPECT_EQ(posture.GetDieAnim(HitType::Electric, false), "501");
    EXPECT_EQ(posture.GetDieAnim(HitType::Bullet, true), "");
    posture.anim.apply = true;
    EXPECT_EQ(posture.GetDieAnim(HitType::Collide, false), "506");
    EXPECT_EQ(posture.GetDieAnim(HitType::Bullet, true), "502");
    // A list with a single entry leaves no choice, so the result is certain: DieSpin360 is "504".
    posture.anim.bulletAnimList = {DieAnim::DieSpin360};
    EXPECT_EQ(posture.GetDieAnim(HitType::Bullet, false), "504");
    posture.bone.apply = true;
    EXPECT_EQ(posture.GetDieAnim(HitType::Collide, true), "505");
}

TEST_F(NpcTest, PanicsAtWhatIsStrongEnough) {
    NpcController& npc = Make("Ann");
    npc.affectedPanicLevel = PanicLevel::Level_2;
    npc.ablePanicOverride = true;
    world.Run(0.1);
    // Five calls give two lines: Level_1 is too weak, the first Level_2 works, its repetition does
    // not, Level_3 overrides it, and the last Level_2 is weaker than what already holds.
    for (const PanicLevel level : {PanicLevel::Level_1, PanicLevel::Level_2, PanicLevel::Level_2,
                                   PanicLevel::Level_3, PanicLevel::Level_2})
        mission->CreatePanic({1, 0, 0}, 5, level);
    EXPECT_EQ(ear->heard, (std::vector<std::string>{"Panicked Ann Level_2", "Panicked Ann Level_3"}));
    EXPECT_EQ(npc.curEffectPanicSource, glm::vec3(1, 0, 0));

    // Ben is made after those panics, so he is calm when the events below are thrown.
    NpcController& other = Make("Ben", {50, 0, 0});
    other.affectedPanicLevel = PanicLevel::Level_1;
    world.Run(0.1);
    EventsManager& events = *EventsManager::Instance();
    // A null second argument, an unknown level and a missing level must each leave him calm,
    // though Level_1 would be enough for him.
    events.ThrowEvent(Type::CausePanic, nullptr, &other.Object(), {"Level_3"});
    events.ThrowEvent(Type::CausePanic, &npc.Object(), &other.Object(), {"Loud"});
    events.ThrowEvent(Type::CausePanic, &npc.Object(), &other.Object());
    EXPECT_FALSE(other.EffectedPanic()) << "neither a target nor a level";
    events.ThrowEvent(Type::CausePanic, &npc.Object(), &other.Object(), {"Level_1"});
    EXPECT_TRUE(other.EffectedPanic());
}

TEST_F(NpcTest, NoticesTheDeadInItsView) {
    struct Case {
        const char* who;
        glm::vec3 corpse;
        bool notices;
    };
    // Height is ignored and sight ends at about 10: 9.9 ahead and 20 below is noticed, 10.5 is
    // not. The last corpse is 9.99 away, so it is the angle that hides it.
    for (const Case& each :
         {Case{"ahead, far below", {0, -20, 9.9f}, true}, Case{"too far", {0, 0, 10.5f}, false},
          Case{"35 degrees aside", {5.7f, 0, 8.2f}, false}}) {
        NpcController &npc = Make(each.who), &corpse = Make("Corpse", each.corpse);
        npc.affectedPanicLevel = PanicLevel::Level_3;
        world.Run(0.05);
        Hit(corpse, 1000, HitType::Gas);
        world.Run(0.3);
        EXPECT_EQ(npc.EffectedPanic(), each.notices) << each.who;
        // The world is shared by all cases, so a corpse left lying could be noticed by the next
        // one.
        npc.Object().DestroyNow();
        corpse.Object().DestroyNow();
    }
}

TEST_F(NpcTest, TheSignOfItsSightFollowsTheSlope) {
    world.Find("Ground")->place.SetAngles({-10, 0, 0});
    NpcController& npc = Make("Ann");
    npc.viewElement.show = true;
    world.Run(0.1);
    const Place& sign = npc.Object().Find("View")->place;
    // The sine of 10 degrees is 0.17. Ahead of her the ground rises; once she has turned round,
    // the same slope falls away.
    EXPECT_NEAR(sign.Forward().y, 0.17, 0.02);
    npc.GetPlace().Turn({0, 180, 0});
    world.Run(0.1);
    EXPECT_NEAR(sign.Forward().y, -0.17, 0.02);
}

TEST_F(NpcTest, FallsToItsDeath) {
    NpcController &low = Make("Low", {0, 8, 0}), &high = Make("High", {500, 0, 0});
    world.Run(0.1);
    low.OnDrop();
    high.OnDrop();
    // Eight metres take about 1.3 seconds under normal gravity, well within the limit of 3.
    EXPECT_TRUE(world.RunUntil([&] { return !low.IsAlive(); }, 3)) << "meets the ground";
    EXPECT_NEAR(low.GetPlace().Position().y, 0, 0.7);
    EXPECT_TRUE(high.IsAlive());
    // There is no ground at x = 500, so it must be the length of the fall that kills.
    world.Run(5.6);
    EXPECT_FALSE(high.IsAlive()) << "falls for ever";
    EXPECT_EQ(high.CurHitType(), HitType::Drop);
}

TEST_F(NpcTest, AWeaponAndItsPropFindEachOtherByName) {
    // No foe's weapon bears the name of one of the player's, so one borrows it.
    const ConfigManager& tables = *ConfigManager::Instance();
    std::string& name = const_cast<std::string&>(tables.GetNpcPropEntity("109")->name);
    // The tables are shared with other tests, so the old name is kept and put back. The checks in
    // between are EXPECT and not ASSERT, which would return before that happens.
    const std::string own = std::exchange(name, tables.GetWeaponEntity("102")->name);
    EXPECT_EQ(NpcController::GetPropIdByWeapon("102"), "109");
    EXPECT_EQ(NpcController::GetWeaponIdByProp("109"), "102");
    name = own;
    // The joined text is empty just when both lookups find nothing.
    EXPECT_EQ(NpcController::GetPropIdByWeapon("301") + NpcController::GetWeaponIdByProp("none"), "");
}

} // namespace
