// Health, armour, warnings, and what enemies leave.
#include "screens/fight/FightFixture.h"

#include "app/Reward.h"
#include "app/ui/TweenAnimationManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "screens/fight/hud/StatusBars.h"

namespace {

// Each test begins a fight through the fixture, changes the player's fields or raises an engine
// notification, and then reads the HUD's widgets by name. The notifications for injuries carry no
// numbers, so the HUD has to take what it shows from the player. BeginFight has to come before a
// widget is looked up, and Run lets time pass for whatever moves or fades.
TEST_F(FightTest, BarsGrowWithWhatThePlayerCanHave) {
    TweenAnimationManager& tuning = *TweenAnimationManager::Instance();
    tuning.MinHpValue = 100, tuning.MaxHpValue = 300, tuning.MinHpSize = 200, tuning.MaxHpSize = 400;
    // Between the limits the width grows in a straight line: 200 is halfway from 100 to 300, so it
    // gives 300, halfway from 200 to 400. Values outside the limits are held at the nearest size.
    EXPECT_FLOAT_EQ(StatusBars::GetSize(50), 200);
    EXPECT_FLOAT_EQ(StatusBars::GetSize(200), 300);
    EXPECT_FLOAT_EQ(StatusBars::GetSize(900), 400);

    BeginFight(MissionType::Target);
    // 778 is above the maximum of 300 set here, so this expects the full width of 400.
    EXPECT_FLOAT_EQ(Get("bar_hp").Size().x, StatusBars::GetSize(778));
    EXPECT_FALSE(Shows("bar_hp.title") || Shows("bar_armor"));
    player->maxHp = player->curHp = 200;
    player->maxShield = player->curShield = 50;
    for (const MissionType mode : {MissionType::Main, MissionType::Agent}) {
        GameController::Instance()->missionType = mode;
        ShowHud();
        EXPECT_FLOAT_EQ(Get("bar_hp").Size().x, 300);
        EXPECT_EQ(Get("bar_hp.title").GetText(), "200/200");
    }
    EXPECT_TRUE(Shows("bar_armor") && Shows("graph_fulleffect"));
}

TEST_F(FightTest, OnlyAHitOnThePlayerFlashes) {
    BeginFight();
    player->maxShield = player->curShield = 50;
    const auto& flash = Get<ui::Transition>("trans_injured");
    EngineNotifications::RaisePlayerInjured();
    EXPECT_FALSE(flash.IsPlaying());
    // With armour left, the first notification flashed nothing. The same one must flash now that
    // the shield is at 0.
    player->curShield = 0;
    player->curHp = 20;
    EngineNotifications::RaisePlayerInjured();
    EXPECT_TRUE(flash.IsPlaying());
    Run(0.2);
    EXPECT_FLOAT_EQ(Get<ui::ProgressBar>("bar_hp").Value(), 20);
}

TEST_F(FightTest, EffectsEndInRealTimeAndTheShieldBreaksOnce) {
    BeginFight(MissionType::Agent);
    mission->SetCurMissionState(MissionState::Paused);
    // Game time stands still here, so an effect timed by the game clock would stay on the screen.
    world.clock.scale = 0;
    EngineNotifications::RaiseAddHpAction();
    EngineNotifications::RaiseAgentPlayerArmor();
    EXPECT_TRUE(Shows("graph_hpeffect_1") && Shows("graph_hpeffect_2") && Shows("graph_breakeffect"));
    Run(1.1);
    EXPECT_TRUE(Shows("graph_hpeffect_1"));
    EXPECT_FALSE(Shows("graph_breakeffect"));
    // The shield has already broken once, so a second notification must not show the effect again.
    EngineNotifications::RaiseAgentPlayerArmor();
    EXPECT_FALSE(Shows("graph_breakeffect"));
    Run(1);
    EXPECT_FALSE(Shows("graph_hpeffect_1") || Shows("graph_hpeffect_2"));
}

TEST_F(FightTest, AWarningIsNotInterrupted) {
    BeginFight();
    const auto& text = Get<ui::Text>("text_warning.text_warning");
    EngineNotifications::RaiseBehaviorAblePanic();
    EngineNotifications::RaiseBehaviorAbleNotKill();
    EXPECT_EQ(text.GetText(), "Your target is frightened");
    // The first warning has to run out, so that what follows depends on the mode alone.
    Run(3);
    GameController::Instance()->missionType = MissionType::Agent;
    EngineNotifications::RaiseBehaviorAbleNotKill();
    EXPECT_FALSE(Get<ui::Transition>("trans_warning").IsPlaying());
    GameController::Instance()->missionType = MissionType::Main;
    EngineNotifications::RaiseBehaviorAbleNotKill();
    EXPECT_EQ(text.GetText(), "Hit, but still standing");
}

TEST_F(FightTest, ADropIsGrantedFirstAndFlownAfterwards) {
    BeginFight(MissionType::Agent);
    const ItemManager& purse = *ItemManager::Instance();
    const int coins = purse.GetItem(ItemType::Coin);
    const std::size_t children = Hud().mainUI->Children().size();
    EngineNotifications::RaiseEnemyDropAction(GetRewardItem::Of(ItemType::Coin, 50), {640, 200, 0});
    EngineNotifications::RaiseEnemyDropAction(GetRewardItem::Of(ItemType::Coin, 5), {640, 200, 0});
    // Both drops, 50 and 5, are in the purse before either has landed. Each adds one child to the
    // main window for its flight.
    EXPECT_EQ(purse.GetItem(ItemType::Coin), coins + 55);
    EXPECT_EQ(Hud().mainUI->Children().size(), children + 2);
    Run(1.2);
    EXPECT_GT(Hud().btn_bag->Scale().x, 1);
    Run(1.2);
    EXPECT_EQ(Hud().mainUI->Children().size(), children);
    EXPECT_EQ(Hud().btn_bag->Scale(), glm::vec2(1));
}

} // namespace
