#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "engine/picture/Camera.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/agent/AgentCtrl.h"
#include "gameplay/agent/AgentPlayerCtrl.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/agent/AgentStart.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"
#include "support/GameTest.h"

namespace {

/// In a run, most fights end at once: what counts here is the way.
class RunRoadTest : public GameTest {
protected:
    explicit RunRoadTest(int framesPerSecond = 30)
        : GameTest({.save = "passed up to 1-12, perfected weapon 109, holds weapon 109",
                    .framesPerSecond = framesPerSecond}) {}

    static AgentMgr& Agent() { return *AgentMgr::Instance(); }
    static AgentPlayerCtrl& Player() { return dynamic_cast<AgentPlayerCtrl&>(*MissionCtrl::Player()); }
    static AgentCtrl& Station() { return *AgentCtrl::Instance; }
    void Begin(int region = 1) {
        AgentStart::Begin(AgentMgr::Mode::NORMAL, region);
        AwaitFight();
    }
    static bool Holds(auto& elements, const NpcController& npc) {
        return std::ranges::any_of(elements, [&](const auto& element) {
            return std::ranges::count(element.Targets, Ref<SceneObject>(&npc.Object())) > 0;
        });
    }
    /// As by bullets that hit the body.
    static void Kill(NpcController& npc) {
        for (int i = 0; npc.IsAlive() && i < 10; ++i)
            npc.OnHit(1e6f, npc.GetPlace().Position(), nullptr, 0, {}, HitPos::Body, HitType::Bullet);
    }
    static void KillEnemies() {
        for (const Ref<NpcController>& npc : std::vector(MissionCtrl::Current()->AllNpcList))
            if (npc && Holds(Station().passElements, *npc))
                Kill(*npc);
    }
    void AwaitArrival(int id) {
        Wait("station " + std::to_string(id),
             [id] { return AgentCtrl::Instance && Station().agentLevel && Station().agentLevel->id == id; });
    }
    void AwaitStation(int id) {
        AwaitArrival(id);
        AwaitFight(); // he takes the weapon that he is offered
    }
    void ShootAhead() {
        const Place& eye = Player().playerCamera->GetPlace();
        ShootAt(eye.Position() + 20.f * eye.Forward());
    }
    static void HurtPlayer(float damage) {
        Player().OnHit(damage, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc, {});
    }
};

TEST_F(RunRoadTest, ARegionLeadsThroughTwoPlaces) {
    Begin();
    HurtPlayer(30);
    const float hurt = Agent().playerCurHp;
    for (int id = 0; id < 10; ++id) {
        AwaitArrival(id);
        EXPECT_LE(Player().curHp, hurt) << "healed on the way to station " << id;
        AwaitFight();                                // with a card, which may heal him
        Agent().playerCurHp = Player().curHp = hurt; // the enemies of the way are another test's
        KillEnemies();
        if (id != 4)
            continue;
        AwaitWindow(PanelName::AgentSuccessWindow);
        EXPECT_FALSE(AgentMgr::CheckRegionPass(1));
        Tap(PanelName::AgentSuccessWindow, "btn_next", 2);
    }
    const int tokens = Count(ItemType::Token);
    Run(0.2);
    EXPECT_TRUE(AgentMgr::CheckRegionPass(1)) << "for whoever closes the game now";
    EXPECT_GE(Count(ItemType::Token), tokens + 300) << "the box, too";
    EXPECT_EQ(Agent().GetMaxUnlockRegion(), 2);
    EXPECT_GT(Agent().GetStatistics(AgentStatisticsType::Kill), 20);
    EXPECT_FALSE(Agent().AgentRewardList.empty());
}

/// Without a graphics driver, say.
class SlowRunTest : public RunRoadTest {
protected:
    SlowRunTest() : RunRoadTest(10) {}
};

TEST_F(SlowRunTest, EachPlaceLeadsFromStationToStation) {
    for (const char* place : {"Agent_01_01", "Agent_02_01", "Agent_03_01"}) {
        SCOPED_TRACE(place);
        LoadMission(place);
        AwaitFight();
        for (int id = 0; id < 5; ++id) {
            AwaitStation(id);
            Agent().playerCurHp = Player().curHp = Player().maxHp;
            KillEnemies();
        }
        Wait("the victory", [] { return Station().CurMissionState() == MissionState::Pass; });
        Run(5);
    }
}

TEST_F(RunRoadTest, ASecondCastLeavesTheWayAsItWas) {
    for (const auto& [station, next] :
         {std::pair("Agent_01_06", 2), std::pair("Agent_02_06", 1), std::pair("Agent_03_06", 3)}) {
        SCOPED_TRACE(station);
        LoadMission(station);
        AwaitFight();
        Agent().playerCurHp = Player().curHp = Player().maxHp;
        KillEnemies();
        AwaitStation(next);
    }
}

TEST_F(RunRoadTest, HeWalksOnWhateverHisWeaponIsDoing) {
    using State = WeaponController::State;
    LoadMission("Agent_01_01");
    AwaitFight();
    const auto scope = [this] {
        Wait("the scope", [this] {
            if (MissionCtrl::Weapon()->CurState() == State::Idle)
                Press("MouseRight");
            return MissionCtrl::Weapon()->CurState() == State::Open;
        });
    };
    scope();
    KillEnemies();
    AwaitStation(1);
    scope();
    ShootAhead();
    KillEnemies(); // while the bolt is worked, after which the scope comes up again
    AwaitStation(2);
    ShootAhead();
    Press("R");
    KillEnemies();
    AwaitStation(3);
}

TEST_F(RunRoadTest, TheLastEnemyFallsWhileHeLiesDead) {
    LoadMission("Agent_01_01");
    AwaitFight();
    HurtPlayer(1e6f);
    EngineNotifications::RaiseMissionPass();
    Run(1);
    EXPECT_EQ(Station().CurMissionState(), MissionState::Revive);
    Player().OnRevive();
    EXPECT_EQ(Player().curHp, Player().maxHp);
    HurtPlayer(50);
    EXPECT_EQ(Player().curHp, Player().maxHp) << "he is protected for a while";
    Wait("the victory", [] { return Station().CurMissionState() == MissionState::Pass; });
    AwaitStation(1);
}

TEST_F(RunRoadTest, TheScopeIsGoneWhenHeSeesHimselfLieThere) {
    LoadMission("Agent_01_01");
    AwaitFight();
    HurtPlayer(1e6f);
    const auto views = GetWorld().FindAll<picture::Camera>();
    const picture::Camera* last = *std::ranges::max_element(views, {}, &picture::Camera::depth);
    EXPECT_NE(last->clear, picture::Clear::Depth) << "it covers the other views, and what lies over them";
}

TEST_F(RunRoadTest, ARevivalBringsBackWhoeverWasLost) {
    LoadMission("Agent_01_03");
    AwaitFight();
    NpcController& nora = Person("Nora");
    Kill(nora);
    EXPECT_TRUE(nora.IsAlive()) << "the player's own weapons spare her";
    const auto lose = [&] { nora.OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc); };
    const auto revive = [this](const char* diamonds) {
        Give(diamonds);
        Tap(PanelName::AgentFailedWindow, "btn_rediamond");
        EXPECT_TRUE(MissionCtrl::IsSniping());
    };
    lose();
    EXPECT_EQ(Agent().GetStatistics(AgentStatisticsType::Kill), 0) << "she is no enemy";
    EXPECT_TRUE(Agent().AgentRewardList.empty()) << "and leaves nothing";
    EXPECT_EQ(std::ranges::find(WeekTaskMgr::Instance()->GetWeekTaskDatas()->weekTaskDataList,
                                TaskType::Kills, &WeekTaskData::taskType)
                  ->times,
              0)
        << "nor does she count for a task";
    HurtPlayer(1e6f); // both at once
    revive("10 diamonds");
    Run(0.5);
    EXPECT_TRUE(MissionCtrl::IsSniping()) << "paid once for both";
    lose();
    EXPECT_TRUE(nora.IsAlive()) << "she is protected as long as he is";

    nora.SetInvincible(false);
    lose();
    Wait("the loss", [] { return Station().CurMissionState() == MissionState::Fail; });
    revive("20 diamonds");
    EXPECT_TRUE(nora.IsAlive());
    KillEnemies();
    AwaitStation(3);
}

TEST_F(RunRoadTest, AStationIsWonWithTheRifle) {
    LoadMission("Agent_01_01");
    AwaitFight();
    for (const Ref<NpcController>& npc : std::vector(MissionCtrl::Current()->AllNpcList))
        while (npc && npc->IsAlive() && MissionCtrl::IsSniping()) {
            Agent().playerCurHp = Player().curHp = Player().maxHp;
            Shoot(npc->Name());
        }
    AwaitStation(1);
}

TEST_F(RunRoadTest, ABulletMeetsWhatIsDrawn) {
    LoadMission("Agent_02_04");
    AwaitFight();
    const glm::vec3 eye = Player().playerCamera->GetPlace().Position();
    const NpcController &open = Person("Below the crane"), &hidden = Person("Skipper");
    EXPECT_EQ(InLine(eye, HeadOf(open)), std::vector{&open}) << "between the legs of the crane";
    EXPECT_TRUE(InLine(eye, hidden.GetPlace().Position() + glm::vec3(0, 1, 0)).empty()) << "in his boat";
}

TEST_F(RunRoadTest, APostDisarmsNobodyWhoIsSeenBesideIt) {
    LoadMission("Agent_01_05");
    AwaitFight();
    for (const Ref<NpcController>& npc : std::vector(MissionCtrl::Current()->AllNpcList))
        if (npc && npc->Name() != "On the bandstand")
            npc->Object().SetActive(false);
    Wait("his hit", [] { return Player().curShield < Player().maxShield; });
}

} // namespace
