// Pause, restart and leave, pressed at any moment and faster than anybody should.
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/EngineNotifications.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/ui/Ui.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "main/ScriptedPlayer.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"

#include <gtest/gtest.h>

namespace {

using enum PanelName;

class WaysOutTest : public testing::Test {
protected:
    WaysOutTest() {
        player.AwaitWindow(StartPanel);
        MissionsManager::Instance()->RegisterMainPass("Main_01_01");
        player.StartGame();
        Run(1);
    }

    static int Energy() { return ItemManager::Instance()->GetItem(ItemType::Power); }
    void Press(const std::string& key) {
        player.game.input.Press(key);
        Run(1);
        player.game.input.Release(key);
    }
    void Run(int frames) {
        for (int i = 0; i < frames; ++i)
            player.game.world.Step(1.0 / 60);
    }
    /// All at once, as if nothing stood above them.
    void Click(PanelName window, std::initializer_list<const char*> buttons) {
        for (const char* button : buttons)
            FairyUIManager::Instance()->GetPanelObj(window)->Get<ui::Button>(button).Click();
    }
    void ExpectAFreshFight(const std::string& after) {
        player.AwaitFight();
        Run(1); // the press that began it is none of the fight
        EXPECT_EQ(player.game.world.clock.scale, 1) << after;
        EXPECT_FALSE(player.Sees(PauseWindow) || player.Sees(FailedWindow) || player.Sees(SuccessWindow))
            << after;
        EXPECT_TRUE(player.Person("Pim Sorrel").IsAlive()) << after;
        EXPECT_EQ(MissionCtrl::Weapon()->CurBulletNum, MissionCtrl::Weapon()->CurClipSize()) << after;
    }

    Preferences preferences;
    ScriptedPlayer player;
};

TEST_F(WaysOutTest, TheFirstButtonOfAPauseDecidesAtEveryMomentOfAFight) {
    const std::pair<const char*, std::function<void()>> moments[]{
        {"as it begins", [] {}},
        {"while the scope opens", [&] { Press("MouseRight"); }},
        {"with the shot", [&] { Press("MouseLeft"); }},
        {"while reloading", [&] { Press("MouseLeft"), Run(90), Press("R"); }},
        {"when the target has just died",
         [&] {
             MissionCtrl::Current()->RegisterBehaviorAbleDie(player.Person("Pim Sorrel"));
             EngineNotifications::RaiseBehaviorAbleDie(&player.Person("Pim Sorrel"), HitType::Bullet);
         }},
    };
    for (const auto& [moment, happens] : moments) {
        happens();
        Press("Escape");
        ASSERT_EQ(MissionCtrl::Current()->CurMissionState(), MissionState::Paused) << moment;
        const int energy = Energy();
        Click(PauseWindow, {"btn_restart", "btn_restart", "btn_continue", "btn_quit"});
        Run(1);
        Click(PauseWindow, {"btn_restart", "btn_quit", "btn_continue"});
        EXPECT_EQ(Energy(), energy - 1) << moment;
        ExpectAFreshFight(moment);
    }
}

TEST_F(WaysOutTest, EscapeStopsAndContinuesAsFastAsItIsPressed) {
    for (int i = 0; i < 40; ++i) {
        Press("Escape");
        Run(i % 7);
    }
    if (MissionCtrl::Current()->CurMissionState() == MissionState::Paused) {
        EXPECT_EQ(player.game.world.clock.scale, 0);
        player.Tap(PauseWindow, "btn_continue");
    }
    Run(30);
    EXPECT_TRUE(MissionCtrl::IsSniping());
    EXPECT_EQ(player.game.world.clock.scale, 1);
    EXPECT_FALSE(player.Sees(PauseWindow));
    Press("Escape");
    Click(PauseWindow, {"btn_quit", "btn_restart"});
    player.AwaitWindow(StartPanel);
    EXPECT_EQ(player.game.world.clock.scale, 1);
}

TEST_F(WaysOutTest, WithoutEnergyTheTitleComesBack) {
    for (const PanelName window : {PauseWindow, FailedWindow}) {
        ItemManager::Instance()->AddItem(ItemType::Power, -Energy());
        if (window == PauseWindow)
            Press("Escape");
        else
            EngineNotifications::RaiseMissionFail(MissionFailType::TargetArrived);
        player.AwaitWindow(window);
        Click(window, {"btn_restart", "btn_restart"});
        ItemManager::Instance()->AddItem(ItemType::Power, 5); // comes a moment too late
        Click(window, {"btn_restart"});
        EXPECT_EQ(Energy(), 5);
        player.AwaitWindow(StartPanel);
        player.StartGame();
        ExpectAFreshFight(std::string(NameOf(window)));
    }
}

TEST_F(WaysOutTest, NextIsPressedOnceForEachVictory) {
    EngineNotifications::RaiseMissionPass();
    player.AwaitWindow(SuccessWindow);
    LogWatch log;
    Click(SuccessWindow, {"btn_next", "btn_next"});
    Run(1);
    Click(SuccessWindow, {"btn_next"});
    player.AwaitFight();
    EXPECT_EQ(MainController::Instance->GetMissionID(), "Main_01_03");
    EXPECT_FALSE(log.Has("a scene is being loaded already"));
}

TEST_F(WaysOutTest, AMissionWithoutALevelLeadsBackToTheTitle) {
    const LogWatch log;
    GameController::Instance()->SetCurMissionEntity(
        ConfigManager::Instance()->GetMissionEntity("Main_01_04"));
    MissionCtrl::Current()->SetCurMissionState(MissionState::None);
    LoadingSceneManager::LoadScene();
    player.AwaitWindow(StartPanel);
    EXPECT_TRUE(log.Has("MissionPrefab null!"));
}

} // namespace
