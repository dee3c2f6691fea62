/*
 * Checks how a mission is won or lost, without a level or bodies. Judge hands the conditions to a
 * MissionJudgeController and takes the mission through Briefing to Sniping; Kill and Arrive then
 * report what happens, and After steps the world so that the judge can decide. The outcome is read
 * from the state of the MainController, which keeps the first one it gets. The news and the events
 * are shared by the whole program, so listeners that a test adds are removed again by that test.
 */
#include "core/FightNews.h"
#include "data/rows/Effects.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/picture/things/Particles.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/actions/attacks/Bomb.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionEffectCtrl.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "rules/progress/MissionsManager.h"
#include "support/StageTest.h"

namespace {

using enum MissionFailType;
using enum MissionPassType;
using EventType = EventsManager::EventType;

/// Ann, Ben and Cid in a mission whose fight runs. Nobody has a body: what counts is who dies of what.
class StoryTest : public StageTest {
public:
    StoryTest() {
        EngineNotifications::ClearKillShow();
        mission = &world.Create("Level").Add<MainController>();
        for (const char* name : {"Ann", "Ben", "Cid"})
            people[name] = &world.Create(name, &mission->Object()).Add<NpcController>();
        row.id = "Main_01_05";
        row.rewards = "Coin,100";
        mission->missionEntity = &row;
    }

    // The conditions are handed over, and one frame passes, before the fight starts. Whatever the
    // fight depends on, such as missionTime, has to be set before this call, because it returns
    // with the mission already in Sniping.
    void Judge(std::vector<PassElement> pass, std::vector<FailElement> fail = {}) {
        mission->passElements = std::move(pass);
        judge = &mission->Object().Add<MissionJudgeController>();
        judge->Init(mission->passElements, std::move(fail));
        world.Step(0.02);
        mission->SetCurMissionState(MissionState::Briefing);
        mission->SetCurMissionState(MissionState::Sniping);
    }
    Ref<SceneObject> Object(const char* name) { return &people[name]->Object(); }
    // Health, hit type and the mission's list of the dead are all set before the news is raised,
    // so a listener that looks at any of them finds the death complete. Nothing is decided here
    // yet: that takes a frame.
    void Kill(const char* name, HitType type = HitType::Bullet) {
        NpcController& npc = *people[name];
        npc.curHp = 0;
        npc.SetCurHitType(type);
        mission->RegisterBehaviorAbleDie(npc);
        EngineNotifications::RaiseBehaviorAbleDie(&npc, type);
    }
    /// What he carries goes off so many seconds after he has fallen.
    void KillWithBomb(const char* name, float later) {
        Bomb::BombAction& action = Object(name)->Add<Bomb>().bombActions.emplace_back();
        action.triggerEvents = {{EventType::TargetDead, {}, Object(name), {}}};
        action.originWaitTime = later;
        // Gives the new Bomb a frame to start, so that it is there when the event is thrown.
        After(1);
        Kill(name);
        // Kill raises only the news of the death. The bomb waits for this event, which has to be
        // thrown separately.
        EventsManager::Instance()->ThrowEvent(EventType::TargetDead, nullptr, Object(name).Get());
    }
    void Arrive(const char* name) {
        EventsManager::Instance()->ThrowEvent(EventType::ReachEndPoint, Object(name).Get(),
                                              Object(name).Get());
    }
    // A frame is 0.02 s, so five of them make 0.1 s. With the clock's scale at 0 the frames still
    // run, but no game time passes.
    MissionState After(int frames) {
        for (int i = 0; i < frames; ++i)
            world.Step(0.02);
        return mission->CurMissionState();
    }

    MissionEntity row;
    Ref<MainController> mission;
    Ref<MissionJudgeController> judge;
    std::map<std::string, Ref<NpcController>> people;
};

TEST_F(StoryTest, IsWonWithTheLastTarget) {
    Judge({{KillTargets, {Object("Ann"), Object("Ben")}}});
    mission->showKillCam = mission->showDeathCam = true; // and there is none
    Kill("Ann");
    EXPECT_EQ(After(3), MissionState::Sniping);
    Kill("Ben");
    EXPECT_EQ(mission->CurMissionState(), MissionState::Sniping) << "decided one frame later";
    EXPECT_EQ(After(1), MissionState::Pass);
}

TEST_F(StoryTest, IsLostInAllWays) {
    struct Case {
        MissionFailType expected;
        std::vector<const char*> listed; ///< among the condition's targets
        std::function<void(StoryTest&)> what;
    };
    const auto kill = [](const char* name, HitType type) {
        return [name, type](StoryTest& test) { test.Kill(name, type); };
    };
    // The hit types are chosen to tell similar conditions apart. Gas is an accident, so it fits
    // TargetDied but would not count for TargetKilledNotByAccident, which gets a rocket instead.
    // Cid is never among the targets to kill, which is why his death breaks NonTargetDied with an
    // empty list.
    const Case lost[] = {
        {NonTargetDied, {}, kill("Cid", HitType::Bullet)},
        {TargetDied, {"Cid"}, kill("Cid", HitType::Gas)},
        {TargetKilledNotByAccident, {"Cid"}, kill("Cid", HitType::RPG)},
        {PlayerKilledTarget, {"Cid"}, kill("Cid", HitType::Bullet)},
        {TargetArrived, {"Cid"}, [](StoryTest& test) { test.Arrive("Cid"); }},
        {MissionTimeout, {}, [](StoryTest&) { EngineNotifications::RaiseMissionOverTime(); }},
        {BulletsExhausted, {}, [](StoryTest&) { EngineNotifications::RaisePlayerBulletExhaust(); }},
    };
    for (const Case& each : lost) {
        // All cases share one world, so Cid is brought back to life and the lists of the dead and
        // the arrived are emptied. Otherwise the next judge would start with the deeds of the last
        // case.
        people["Cid"]->curHp = 100;
        mission->DieBehaviorAbleList.clear();
        mission->ArrivedBehaviorAbleList.clear();
        FailElement element{each.expected, {}};
        for (const char* name : each.listed)
            element.Targets.push_back(Object(name));
        if (judge)
            judge->Destroy();
        // Lets the old judge go before the new one is added, so that only one of them answers.
        After(1);
        // The controller keeps to its first outcome, so the judge is heard directly.
        MissionFailType heard{};
        struct Ear : Component {
            MissionFailType* heard = nullptr;
            void Fail(MissionFailType type) { *heard = type; }
        };
        auto& ear = world.Create("Ear").Add<Ear>();
        ear.heard = &heard;
        EngineNotifications::MissionFail.Add({&ear, &Ear::Fail});
        Judge({{KillTargets, {Object("Ann")}}}, {element});
        each.what(*this);
        After(3);
        EXPECT_EQ(heard, each.expected);
        // The ear points to a local variable of this round, so it must be taken off the list
        // before the round ends. Remove needs the same pair of component and method that Add was
        // given.
        EngineNotifications::MissionFail.Remove({&ear, &Ear::Fail});
    }
}

TEST_F(StoryTest, WhereSomeMayFallTheOthersAreNamed) {
    // A list in NonTargetDied names those who have to live, and everybody else may fall. With an
    // empty list, as in other tests, it protects all who are no targets.
    Judge({{KillTargets, {Object("Ann")}}}, {{NonTargetDied, {Object("Cid")}}});
    EXPECT_TRUE(judge->HasToLive(*people["Cid"]));
    EXPECT_FALSE(judge->HasToLive(*people["Ben"]));
    Kill("Ben");
    EXPECT_EQ(After(3), MissionState::Sniping);
    Kill("Cid", HitType::Gas);
    EXPECT_EQ(After(3), MissionState::Fail);
}

TEST_F(StoryTest, ABlastThatReachesSomebodyBesideTheTargetIsTheReason) {
    Judge({{KillTargets, {Object("Ann"), Object("Cid")}}}, {{NonTargetDied, {}}});
    Kill("Ann", HitType::RPG);
    EXPECT_EQ(After(3), MissionState::Sniping);
    Kill("Ben", HitType::Bomb);
    // Ann fell to a rocket and Ben to a bomb, so no target has yet died of what killed Ben. Once
    // Cid, a target, dies of a bomb as well, the blast has hit both a target and a bystander.
    EXPECT_FALSE(judge->HasBlastGoneFurther()) << "that was another blast";
    Kill("Cid", HitType::Bomb);
    EXPECT_TRUE(judge->HasBlastGoneFurther());
    EXPECT_EQ(After(3), MissionState::Fail);
}

TEST_F(StoryTest, VictoryWaitsForWhatAFallHasLit) {
    Judge({{KillTargets, {Object("Ann")}}}, {{NonTargetDied, {}}, {MissionTimeout, {}}});
    // 0.2 s are ten frames. The checks come after 4, 8 and 16 frames: twice before the bomb goes
    // off and once after it.
    KillWithBomb("Ann", 0.2f);
    EXPECT_EQ(After(4), MissionState::Sniping) << "it ticks";
    // The last target is already dead, so running out of time during the wait no longer loses the
    // mission.
    EngineNotifications::RaiseMissionOverTime();
    EXPECT_EQ(After(4), MissionState::Sniping) << "he was in time";
    EXPECT_EQ(After(8), MissionState::Pass);
}

TEST_F(StoryTest, WhatTheLastTargetCarriedCanReachSomebodyElse) {
    Judge({{KillTargets, {Object("Ann")}}}, {{NonTargetDied, {}}});
    KillWithBomb("Ann", 0.5f);
    EXPECT_EQ(After(3), MissionState::Sniping) << "it ticks";
    EXPECT_FALSE(judge->HasBlastGoneFurther());
    // Ann herself died of a bullet, yet a death of type Npc after hers counts as the reach of what
    // she carried.
    Kill("Ben", HitType::Npc);
    EXPECT_TRUE(judge->HasBlastGoneFurther());
}

TEST_F(StoryTest, AccidentsAndTheLastBulletAreForgiven) {
    Judge({{KillTargets, {Object("Ann")}}},
          {{TargetKilledNotByAccident, {Object("Ben")}}, {BulletsExhausted, {}}});
    Kill("Ben", HitType::Gas);
    EXPECT_EQ(After(3), MissionState::Sniping);
    // No frame passes between the last bullet and the death, so the judge finds both at once and
    // the win has to go first.
    EngineNotifications::RaisePlayerBulletExhaust();
    Kill("Ann");
    EXPECT_EQ(After(3), MissionState::Pass) << "the last bullet has hit the last target";
}

TEST_F(StoryTest, WarnsOfFrightenedTargetsWhoLive) {
    struct Ear : Component {
        int warnings = 0;
        void Warn() { ++warnings; }
    };
    auto& ear = world.Create("Ear").Add<Ear>();
    EngineNotifications::BehaviorAblePanic.Add({&ear, &Ear::Warn});
    Judge({{KillTargets, {Object("Ann"), Object("Ben")}}});
    for (const char* name : {"Ann", "Ben", "Cid"})
        EventsManager::Instance()->ThrowEvent(EventType::Panicked, nullptr, Object(name).Get());
    Kill("Ann"); // by the shot that frightened her
    After(3);
    // Three people panic, but Ann is dead by the time the judge looks and Cid is no target. That
    // leaves one warning, for Ben.
    EXPECT_EQ(ear.warnings, 1);
    EngineNotifications::BehaviorAblePanic.Remove({&ear, &Ear::Warn});
}

TEST_F(StoryTest, KnowsTargetsThatAreAddedLater) {
    Judge({{KillTargets, {Object("Ann")}}});
    EventsManager::Instance()->ThrowEvent(EventType::AddKillTarget, Object("Ben").Get(), Object("Ben").Get());
    After(2);
    EXPECT_TRUE(mission->CheckKillTarget(*people["Ben"]));
    Kill("Ann");
    // With Ben added the list holds two targets, so Ann's death alone no longer wins.
    EXPECT_EQ(After(3), MissionState::Sniping);
    Kill("Ben");
    EXPECT_EQ(After(3), MissionState::Pass);
}

TEST_F(StoryTest, KeepsAnOutcomeThatComesWhileItIsPaused) {
    Judge({{KillTargets, {Object("Ann")}}});
    mission->SetCurMissionState(MissionState::Paused);
    EXPECT_EQ(world.clock.scale, 0);
    Kill("Ann");
    EXPECT_EQ(After(3), MissionState::Paused);
    mission->SetCurMissionState(MissionState::Sniping);
    // No frame has passed since the return to Sniping: the stored outcome is applied within
    // SetCurMissionState itself.
    EXPECT_EQ(mission->CurMissionState(), MissionState::Pass);
    EXPECT_EQ(world.clock.scale, 1);
}

TEST_F(StoryTest, KeepsAnOutcomeThatComesBeforeTheFight) {
    Judge({{KillTargets, {Object("Ann")}}}, {{TargetArrived, {Object("Ann")}}});
    // Judge returns in Sniping, so the mission is put back to Briefing before Ann arrives.
    mission->SetCurMissionState(MissionState::Briefing);
    Arrive("Ann");
    world.Run(0.1);
    EXPECT_EQ(mission->CurMissionState(), MissionState::Briefing);
    mission->SetCurMissionState(MissionState::Sniping);
    world.Run(0.1);
    EXPECT_EQ(mission->CurMissionState(), MissionState::Fail);
}

TEST_F(StoryTest, ForgetsThatOutcomeWhenTheFightIsLeft) {
    Judge({{KillTargets, {Object("Ann")}}});
    mission->SetCurMissionState(MissionState::Paused);
    Kill("Ann");
    After(3);
    // Leaving for None drops the stored win and also sets the clock going again, which the pause
    // had stopped.
    mission->SetCurMissionState(MissionState::None);
    EXPECT_EQ(After(3), MissionState::None);
    EXPECT_EQ(world.clock.scale, 1);
}

TEST_F(StoryTest, TimeRunsOutOnceAndOnlyWhileTheFightRuns) {
    mission->missionTime = 0.1f;
    Judge({{KillTargets, {Object("Ann")}}}, {{MissionTimeout, {}}});
    mission->SetCurMissionState(MissionState::Paused);
    // The limit of 0.1 s is five frames. These twenty are paused and do not count; the next three
    // use 0.06 s, and five more go past the limit.
    After(20);
    mission->SetCurMissionState(MissionState::Sniping);
    EXPECT_EQ(After(3), MissionState::Sniping);
    EXPECT_EQ(After(5), MissionState::Fail);
}

TEST_F(StoryTest, ThingsAmongTheTargetsDoNotCount) {
    // The parasol has no NpcController and cannot die. If it counted as a target, the mission
    // could not be won.
    Judge({{KillTargets, {&world.Create("Parasol"), Object("Ann")}}});
    Kill("Ann");
    EXPECT_EQ(After(3), MissionState::Pass);
}

TEST_F(StoryTest, TheFirstOutcomeStands) {
    Judge({{KillTargets, {Object("Ann")}}}, {{NonTargetDied, {}}});
    Kill("Ann");
    EXPECT_EQ(After(2), MissionState::Pass);
    Kill("Cid");
    EXPECT_EQ(After(3), MissionState::Pass);
}

TEST_F(StoryTest, ARowWithoutAnAmountPaysNothing) {
    EXPECT_EQ(MissionsManager::Instance()->GetMissionReward(row), 100);
    // Without a comma and a number there is no amount to read, and the answer is 0 rather than an
    // error.
    row.rewards = "Coin";
    EXPECT_EQ(MissionsManager::Instance()->GetMissionReward(row), 0);
}

TEST_F(StoryTest, AnEffectOfTheLevelNeverEnds) {
    const EffectEntity& effect = *ConfigManager::Instance()->GetEffectEntity("101");
    // The template must have the path that the controller builds from the table row. It does not
    // play by itself, so a start time of 0 or more proves that the controller has started it.
    world.templates.Load("particles/Scene/" + effect.prefab, R"({"name": "Smoke", "components": [
        {"type": "Particles", "effect": "smoke", "playsAtOnce": false}]})");
    SceneObject &chimney = world.Create("Chimney"), &house = world.Create("House");
    const Ref<SceneObject> preview = &world.Create("Preview", &chimney);
    auto& smoke = chimney.Add<MissionEffectCtrl>();
    smoke.effectModel = preview;
    smoke.parentContainer = &house;
    After(2);
    EXPECT_FALSE(preview) << "only authors see it";
    // effectModel first pointed to the preview and now points to the clone that has replaced it.
    const auto& particles = *smoke.effectModel->Get<picture::Particles>();
    EXPECT_TRUE(particles.isEndless && particles.Began() >= 0);
    EXPECT_EQ(smoke.effectModel->Layer(), effect.layer);
    EXPECT_EQ(chimney.Parent(), &house);
}

} // namespace
