#include "core/FightNews.h"
#include "core/HouseNews.h"
#include "gameplay/shooting/ShootingFixture.h"

namespace {

class MissionCtrlTest : public ShootingTest {
protected:
    MissionCtrlTest() { StageMission(); }
    NpcController& Kill(const std::string& name, HitType type, animation::Limb limb) {
        NpcController& npc = MakePerson(name, {0, 0, 60});
        NpcCollider& bone = *npc.Model()->GetBodyColliderByBone(limb);
        bone.OnHit(100000, {}, bone.CurCollider(), 1, {0, 0, 1}, bone.GetHitPos(), type);
        return npc;
    }
};

struct StateEar : Component {
    std::vector<std::pair<MissionState, MissionState>> heard;
    void OnCreated() override { EngineNotifications::MissionStateChanged.Add({this, &StateEar::Hear}); }
    void Hear(MissionState old, MissionState current) { heard.emplace_back(old, current); }
};

TEST_F(MissionCtrlTest, TellsEachNewStateOnce) {
    const StateEar& ear = world.Create("Ear").Add<StateEar>();
    mission->SetCurMissionState(MissionState::Sniping);
    mission->SetCurMissionState(MissionState::Paused);
    ASSERT_EQ(ear.heard.size(), 1u);
    EXPECT_EQ(ear.heard[0], std::pair(MissionState::Sniping, MissionState::Paused));
}

TEST_F(MissionCtrlTest, CountsHowItsTargetsDied) {
    using animation::Limb;
    struct Case {
        const char* name;
        HitType type;
        Limb limb;
        int heads, props;
    };
    for (const Case& each :
         {Case{"Passer-by", HitType::Bullet, Limb::Head, 0, 0},
          Case{"Target", HitType::Bullet, Limb::Spine, 0, 0},
          Case{"Target", HitType::Bullet, Limb::Head, 1, 0}, Case{"Target", HitType::RPG, Limb::Head, 1, 0},
          Case{"Target", HitType::Gas, Limb::Head, 1, 1}, Case{"Target", HitType::Vehicle, Limb::Spine, 1, 2},
          Case{"Target", HitType::Drop, Limb::LowerLegLeft, 1, 3}}) {
        NpcController& npc = Kill(each.name, each.type, each.limb);
        mission->RegisterBehaviorAbleDie(npc); // a second time
        EXPECT_EQ(mission->HeadKillNum, each.heads) << each.name;
        EXPECT_EQ(mission->PropKillNum, each.props) << each.name;
    }
    EXPECT_EQ(mission->DieNpcList.size(), 7u);
    mission->RemoveNpc(*mission->DieNpcList.front());
    EXPECT_EQ(mission->DieNpcList.size(), 6u);
    EXPECT_EQ(mission->AllNpcList.size(), 6u);
    EXPECT_EQ(mission->DieBehaviorAbleList.size(), 6u);
}

TEST_F(MissionCtrlTest, PanicReachesItsRadiusAndSparesItsSource) {
    std::vector<Ref<NpcController>> people;
    for (const float away : {0.f, 10.f, 10.01f}) {
        people.push_back(&MakePerson("At " + std::to_string(away), {away, 0, 0}));
        people.back()->affectedPanicLevel = PanicLevel::Level_1;
    }
    mission->CreatePanic({}, 10, PanicLevel::None);
    mission->CreatePanic({}, 0, PanicLevel::Level_3);
    EXPECT_FALSE(people[1]->EffectedPanic());
    mission->CreatePanic({}, 10, PanicLevel::Level_2, &people[0]->Object());
    EXPECT_FALSE(people[0]->EffectedPanic());
    EXPECT_TRUE(people[1]->EffectedPanic());
    EXPECT_FALSE(people[2]->EffectedPanic());
}

TEST_F(MissionCtrlTest, KnowsItsCardByKind) {
    EXPECT_EQ(mission->GetWeaponTrial(), nullptr);
    mission->CardEquiped = std::make_shared<FightAddition>(FightAddition::Type::MaxHpUp, 20);
    EXPECT_EQ(mission->GetFightAdd(FightAddition::Type::MaxHpUp)->value, 20);
    EXPECT_EQ(mission->GetFightAdd(FightAddition::Type::DamageUp), nullptr);
    EXPECT_EQ(mission->GetSettlementAdd(SettlementAddition::Type::CoinBonus), nullptr);
}

TEST_F(MissionCtrlTest, EndsWithItsWholeLevelOnTheWayToTheMenus) {
    mission->showKillCam = true; // without a template there is none
    mission->InitKillOrDeathCamera();
    EXPECT_FALSE(mission->cameraKill);
    EngineNotifications::RaiseEnterLoading(LoadType::Scene);
    EXPECT_TRUE(mission);
    EngineNotifications::RaiseEnterLoading(LoadType::Ui);
    EXPECT_FALSE(mission);
    EXPECT_FALSE(player);
    EXPECT_EQ(MissionCtrl::Current(), nullptr);
    world.Run(0.1);
}

} // namespace
