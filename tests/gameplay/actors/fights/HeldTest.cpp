#include "FoesFixture.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "core/FightNews.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/fights/NpcInvincible.h"
#include "gameplay/actors/held/CarriedSound.h"
#include "gameplay/actors/minds/BossTeleport.h"

namespace {

TEST_F(FoesTest, AWeaponShowsInItsPosesAndFallsWithItsOwner) {
    Stand(R"({"name": "Ann", "position": [0, 0, 9], "components": [
        {"type": "NpcController", "npcEntityId": "301", "propId": "102", "affectedPanicLevel": "Level_1"}]})");
    NpcController& ann = Person("Ann");
    const Ref<SceneObject> rifle = ann.Model()->curPropCtrl->PropModel();
    EXPECT_TRUE(rifle->IsActive());
    ann.ChangeAnim("105");
    EXPECT_FALSE(rifle->IsActive());
    ann.ChangeAnim("118");
    ann.TryEffectedByPanic(PanicLevel::Level_3, {});
    Run(1);
    EXPECT_TRUE(rifle->IsActive());
    EXPECT_GT(rifle->place.Position().y, 1) << "the living keep a rifle";

    rifle->place.LookAt(rifle->place.Position() - glm::vec3(0.01f, 1, 0));
    Fell(ann);
    ann.ChangeAnim("502");
    Run(4);
    EXPECT_FALSE(ann.Model()->curPropCtrl);
    EXPECT_TRUE(rifle->IsActive());
    EXPECT_NEAR(rifle->place.Position().y, 0.05f, 0.2f);
    EXPECT_LT(std::abs(rifle->place.Forward().y), 0.3f) << "though its muzzle pointed down";
    EngineNotifications::RaiseClearUnloadedProp(&ann);
    EXPECT_FALSE(rifle->IsActive());
}

TEST_F(FoesTest, WhatIsDroppedLiesOrVanishes) {
    const struct {
        const char* propId;
        MissionType mode;
        double seconds;
        bool lies;
    } cases[]{{"105", MissionType::Main, 3.5, true},
              {"120", MissionType::Main, 0.1, false},
              {"105", MissionType::Tower, 2.5, true},
              {"105", MissionType::Tower, 3.5, false}};
    for (const auto& each : cases) {
        GameController::Instance()->missionType = each.mode;
        auto& npc = *Stand(R"({"name": "Bo", "components": [{"type": "NpcController", "propId": ")" +
                           std::string(each.propId) + R"("}]})")
                         .GetBelow<NpcController>();
        const Ref<NpcPropController> held = npc.Model()->curPropCtrl;
        Fell(npc);
        Run(each.seconds);
        EXPECT_EQ(bool(held), each.lies) << each.propId << " after " << each.seconds;
    }
}

TEST_F(FoesTest, AParcelTicksOnlyInTheFightAndForWhoWantsSounds) {
    const SceneObject& cast = Stand(R"({"use": "levels/ParcelFoe", "position": [0, 0, 45]})");
    const CarriedSound& ticking = *cast.GetBelow<CarriedSound>();
    const auto loudness = [&] {
        RunFrames();
        return ticking.IsPlaying() ? ticking.volume : 0;
    };
    EXPECT_FLOAT_EQ(loudness(), 0.6f);
    fight->SetCurMissionState(MissionState::Paused);
    EXPECT_EQ(loudness(), 0);
    fight->SetCurMissionState(MissionState::Sniping);
    EXPECT_GT(loudness(), 0);
    AudioManager::Instance()->SetSound(false);
    EXPECT_EQ(loudness(), 0);
}

TEST_F(FoesTest, OneBlowHurtsOnceAndNeverItsOwner) {
    Stand(
        R"({"name": "Boxer", "position": [0, 0, 9], "components": [{"type": "NpcController", "meleeAtk": 10}]},
             {"name": "Bag", "position": [0, 0, 9.8], "components": [{"type": "NpcController"}]})");
    Run(0.5);
    EXPECT_EQ(Person("Bag").curHp, 100);
    Person("Boxer").ChangeAnim("309");
    Run(1);
    EXPECT_EQ(Person("Bag").curHp, 90);
    Run(1.1);
    EXPECT_EQ(Person("Bag").curHp, 80);
    EXPECT_EQ(Person("Boxer").curHp, 100);
}

TEST_F(FoesTest, AGroupTellsOfEachSetOnce) {
    Stand(R"({"id": "a", "name": "A", "components": [{"type": "NpcController"}]},
             {"id": "b", "name": "B", "components": [{"type": "NpcController"}]},
             {"name": "Group", "components": [{"type": "NpcGroup", "groupElementList": [
                {"npcList": ["@a", "@b"]}, {"npcList": []}, {"npcList": ["@b"]}]}]})");
    Fell(Person("A"));
    Fell(Person("B"));
    Throw(Type::TargetDead, "A");
    std::erase_if(fight->heard,
                  [](const std::string& line) { return !line.starts_with("TargetDead Group"); });
    EXPECT_EQ(fight->heard, (std::vector<std::string>{"TargetDead Group 0", "TargetDead Group 2"}));
}

TEST_F(FoesTest, TheMovingBossNeverStaysWhereHeWasUntilHeFalls) {
    auto& boss = *Stand(R"({"id": "a", "name": "a", "position": [1, 0, 9]},
        {"id": "b", "name": "b", "position": [2, 0, 9]}, {"id": "c", "name": "c", "position": [3, 0, 9]},
        {"id": "start", "name": "start", "position": [9, 0, 9]},
        {"name": "Boss", "components": [{"type": "BossTeleport", "startPoint": "@start",
          "allPointList": ["@a", "@b", "@c"], "idleDuration": 0.3, "skillDuration": 0.2}]})")
                      .GetBelow<BossTeleport>();
    EXPECT_EQ(boss.GetPlace().Position().x, 9);
    EXPECT_TRUE(fight->AllNpcList.empty());
    const auto awaitPose = [&](const char* id) {
        Wait(
            id, [&] { return boss.CurAnimId() == id; }, 0.4);
    };
    for (int jump = 0; jump < 8; ++jump) {
        const glm::vec3 last = boss.GetPlace().Position();
        awaitPose("116");
        EXPECT_EQ(boss.GetPlace().Position(), last);
        awaitPose("103");
        EXPECT_NE(boss.GetPlace().Position(), last);
    }
    awaitPose("116");
    const glm::vec3 grave = boss.GetPlace().Position();
    Fell(boss);
    Run(1);
    EXPECT_EQ(boss.GetPlace().Position(), grave);
    EXPECT_EQ(boss.npcFSMMgr->CurStateID(), StateID::Die);
}

TEST_F(FoesTest, TheShellPulsesWhileItShows) {
    NpcInvincible& shell =
        *Stand(R"({"use": "people/Duellist"})").GetBelow<NpcModelController>()->invincibleCtrl;
    const auto glow = [&] { return shell.Object().Get<picture::ModelRenderer>()->Glow().a; };
    EXPECT_FALSE(shell.IsActive());
    shell.ShowInvincibleEffect();
    for (int pulse = 0; pulse < 2; ++pulse) {
        Wait(
            "its glow", [&] { return glow() > 0.9f; }, 1);
        Wait(
            "its dark", [&] { return glow() < 0.1f; }, 1);
    }
    shell.HideInvincibleEffect();
    EXPECT_FALSE(shell.IsActive());
}

} // namespace
