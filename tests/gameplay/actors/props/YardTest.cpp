// The yard, played with the mouse.
#include "support/GameTest.h"

#include "app/GameManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePerformanceController.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "gameplay/shooting/weapons/WeaponController.h"

namespace {

class YardTest : public GameTest {
protected:
    void Enter(const std::string& save = "passed up to 1-3") {
        Give(save);
        StartMission("Special_00_17");
    }
    static ScenePropController& Thing(std::string_view name) {
        return *MissionCtrl::Current()->Object().Child("Things")->Child(name)->Get<ScenePropController>();
    }
    void ShootThing(std::string_view name) {
        const physics::Collider& collider = *Thing(name).propCollider->CurCollider();
        ShootAt(collider.GetPlace().World().ToWorld(collider.Centre()));
    }
    void StartAgain() {
        Press("Escape");
        Tap(PanelName::PauseWindow, "btn_restart");
        AwaitGone(PanelName::PauseWindow);
        AwaitFight();
    }
};

TEST_F(YardTest, EverythingDoesWhatItsLookPromises) {
    struct Case {
        std::string thing, state{}, victim{};
        HitType death = HitType::None;
    };
    using enum HitType;
    const std::vector<Case> cases{{"Flowers", "spent"},
                                  {"Billboard", "spent", "Tourist", Collide},
                                  {"Cooler", "spent"},
                                  {"Drum", "", "Lookout", Bomb},
                                  {"Electric box", "spent", "Mechanic", Electric},
                                  {"Gas barrel", "spent", "Caller", Gas},
                                  {"Ladder", "", "Climber", Drop},
                                  {"Manhole", "spent", "Sweeper", Drop},
                                  {"Railing", "", "Leaner", Drop},
                                  {"Board", "", "Crosser", Drop},
                                  {"Bottle", "spent"},
                                  {"Bin", "spent", "Photographer", Drop},
                                  {"Roadblock", "spent"},
                                  {"Hydrant", "spent"},
                                  {"Lamp", "spent"},
                                  {"Net", "spent"},
                                  {"Radio", "on"},
                                  {"Pot", "spent", "Soren", Collide}};
    Enter();
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        npc->invincible2Player = true; // some stand in the line
    for (const Case& each : cases) {
        SCOPED_TRACE(each.thing);
        EXPECT_TRUE(each.victim.empty() || Person(each.victim).IsAlive());
        ShootThing(each.thing);
        Run(1.5);
        EXPECT_TRUE(Thing(each.thing).isActive);
        EXPECT_TRUE(MissionCtrl::Weapon()->GetLastPropHitInfo());
        const auto* animator = Thing(each.thing).model->Get<animation::Animator>();
        EXPECT_EQ(animator ? animator->StateName() : "", each.state);
        EXPECT_EQ(each.victim.empty() ? None : Person(each.victim).CurHitType(), each.death);
    }
    EXPECT_NEAR(Person("Vaulter").GetPlace().Position().z, 27.8, 0.01);
    for (const char* name : {"Ladder", "Board"})
        for (const physics::Body* piece : Thing(name).model->GetAll<physics::Body>())
            EXPECT_LT(piece->GetPlace().Position().y, 1.6f) << name;
}

TEST_F(YardTest, APotWinsThroughAPauseAndAfterAChainThatWasCutShort) {
    Enter();
    ShootThing("Drum");
    Wait("the second drum", [] { return Thing("Lying drum").isActive; });
    StartAgain();
    Run(1);
    EXPECT_FALSE(Thing("Last drum").isActive);
    EXPECT_TRUE(MissionCtrl::Current()->DieNpcList.empty());

    const int without = Settlement::Of(*MissionCtrl::Current()).Total();
    ShootThing("Pot");
    Wait("half of the fall", [] { return Thing("Pot").GetPlace().Position().y < 3.8f; });
    Press("Escape");
    const glm::vec3 hanging = Thing("Pot").model->place.Position();
    Run(2);
    EXPECT_EQ(Thing("Pot").model->place.Position(), hanging);
    EXPECT_TRUE(Person("Soren").IsAlive());

    struct Banners : Referable {
        int count = 0;
        void Show(const KillTipElement&) { ++count; }
    } banners;
    EngineNotifications::KillitemAction.Add({&banners, &Banners::Show});
    Press("Escape");
    Wait(
        "the victory", [] { return MissionCtrl::Current()->CurMissionState() == MissionState::Pass; }, 3);
    EXPECT_TRUE(MissionCtrl::Current()->showDeathCam);
    RunFrames();
    EXPECT_LT(GetWorld().clock.delta, 0.01f) << "the death camera slows the time";
    EXPECT_EQ(banners.count, 1);
    EXPECT_EQ(Settlement::Of(*MissionCtrl::Current()).Total(), without + 10);
    AwaitWindow(PanelName::SuccessWindow);
}

TEST_F(YardTest, RocketsAndSplashesBreakTheThingsAround) {
    for (const std::string weapon : {"201", "208"}) {
        Begin({});
        Enter("passed up to 1-3, holds weapon " + weapon);
        Thing("Flowers").curHp = Thing("Pot").curHp = 1e6f;
        ShootThing("Flowers");
        Run(2);
        EXPECT_TRUE(Thing("Flowers").isActive && Thing("Pot").isActive) << weapon;
        EXPECT_FALSE(Thing("Hydrant").isActive) << weapon;
    }
}

TEST_F(YardTest, OnlyTheHighestPictureQualityKeepsThePigeons) {
    for (const PictureQualityType quality : {PictureQualityType::Mid, PictureQualityType::High}) {
        GameManager::Instance()->SetPictureQuality(quality);
        Enter();
        EXPECT_EQ(static_cast<bool>(ScenePerformanceController::Instance->extralObjs),
                  quality == PictureQualityType::High);
    }
}

} // namespace
