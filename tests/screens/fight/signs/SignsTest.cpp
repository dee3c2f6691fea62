// Banners, numbers, arrows, and bars above heads.
#include "screens/fight/FightFixture.h"

#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "screens/fight/signs/EnemyHurtItem.h"

namespace {

// Each row asks for its own banner and then for a hip shot. If the row has a banner, the hip shot
// is dropped; if it has none, the place is free and "Below the belt" appears. That is how a null
// row shows that its hit made nothing: Npc with Head must leave the hip banner standing. An empty
// string is different, a banner with an icon and no words.
TEST_F(FightTest, BannersNameTheKillAndAreNotQueued) {
    BeginFight();
    struct Case {
        HitType type;
        HitPos pos;
        const char* says; ///< null: no banner
        bool hasIcon;
    };
    for (const Case& each : {Case{HitType::Bullet, HitPos::Head, "Clean head shot", true},
                             {HitType::Bullet, HitPos::LeftLeg, "Left leg", false},
                             {HitType::Bullet, HitPos::None, "Body", false},
                             {HitType::Gas, HitPos::Head, "", true},
                             {HitType::BulletSpread, HitPos::Body, "", true},
                             {HitType::Npc, HitPos::Head, nullptr, false},
                             {HitType::Vehicle, HitPos::Body, nullptr, false}}) {
        FightSigns::showKillTip(each.type, each.pos);
        FightSigns::showKillTip(HitType::Bullet, HitPos::Hips); // dropped while the first shows
        ASSERT_EQ(Banners().Children().size(), 1u);
        auto& banner = dynamic_cast<ui::Group&>(*Banners().Children().front());
        EXPECT_EQ(banner.Get<ui::Text>("text_desc").GetText(), each.says ? each.says : "Below the belt");
        // For a null row the banner on screen belongs to the hip shot, so its icon says nothing
        // about the row and is not compared.
        EXPECT_TRUE(!each.says || banner.Get<ui::Loader>("icon").IsVisible() == each.hasIcon);
        // The banner must be gone before the next row, or that row's own hit would be the one that
        // is dropped.
        Run(1.6);
        EXPECT_TRUE(Banners().Children().empty());
    }
}

TEST_F(FightTest, DamageNumbersRiseInRunsAndMatchesOnly) {
    BeginFight();
    // Raised before the mission type is set to Pvp, the same event must show nothing, which makes
    // the type the deciding difference.
    EngineNotifications::RaiseKillItemHurtNumAction(64, true, {900, 400, 0});
    EXPECT_TRUE(Banners().Children().empty());
    GameController::Instance()->missionType = MissionType::Pvp;
    EngineNotifications::RaiseKillItemHurtNumAction(64, true, {900, 400, 0});
    EngineNotifications::RaiseKillItemHurtNumAction(12, false, {300, 400, 0});
    ASSERT_EQ(Banners().Children().size(), 2u);
    // Plain references to children of the list: they may be used while the numbers are up, but not
    // after the last Run has emptied it.
    const ui::Object &right = *Banners().Children()[0], &left = *Banners().Children()[1];
    // Both numbers land 160 nearer the middle at the same height: 900 - 160 = 740 here and 300 +
    // 160 = 460 below.
    EXPECT_EQ(right.Position(), glm::vec2(740, 400));
    EXPECT_EQ(left.Position(), glm::vec2(460, 400));
    Run(0.3);
    // Screen y grows downwards, so rising means a smaller y: from 400 to below 270 in 0.3 s.
    EXPECT_LT(right.Position().y, 270);
    Run(0.6);
    EXPECT_TRUE(Banners().Children().empty());
}

TEST_F(FightTest, ArrowsPointToTheAttacker) {
    BeginFight();
    struct Case {
        float yaw;
        glm::vec3 place;
        float turn;
    };
    SceneObject& attacker = world.Create("Attacker");
    // Turns are in degrees, 0 for up and 180 for down. The attacker's yaw counts as well as his
    // place: at {0, 20, 40} the arrow reads 0 for yaw 180, 90 for yaw 315 and 270 for yaw 45.
    for (const Case& each : {Case{180, {0, 20, 40}, 0},
                             {180, {0, -20, 40}, 180},
                             {180, {0, -1.5f, 40}, 0}, // in the crosshair
                             {90, {40, 0, 40}, 90},
                             {315, {0, 20, 40}, 90},
                             {45, {0, 20, 40}, 270}}) {
        attacker.place.SetPosition(each.place);
        attacker.place.SetLocalAngles({0, each.yaw, 0});
        Hud().CreateHurtTipItem(attacker);
        const ui::Object& arrow = *Get<ui::Group>("Com_HurtNode").Children().front();
        // The remainder folds the difference into -180 to 180, so a turn of 359 against an
        // expected 0 is off by 1 and passes the tolerance of 4.
        EXPECT_NEAR(std::remainder(arrow.Turn() - each.turn, 360.f), 0, 4) << each.yaw;
        Run(1.6);
    }
    EXPECT_TRUE(Get<ui::Group>("Com_HurtNode").Children().empty());
}

TEST_F(FightTest, BarsFollowHeadsAndBeatOnceWhenItGetsTight) {
    BeginFight();
    SceneObject& head = world.Create("Head");
    head.place.SetPosition({0, 0, 30});
    struct Case {
        float old, now;
        const char* plays;
    };
    // A drop from 70 to 10 plays "tomid" although it ends as low as the drop from 50 to 10, which
    // plays "tolow". One hit starts at most one of the two, and a fall from 100 to 80 starts
    // neither.
    for (const Case& each : {Case{100, 50, "tomid"}, {50, 10, "tolow"}, {70, 10, "tomid"}, {100, 80, ""}}) {
        EnemyHurtItem& item = Hud().AgentShowNPCHpTip(100, head);
        item.Hurt(100, each.old, each.now);
        // An empty name matches neither transition, so for that row both have to be still.
        for (const char* name : {"tomid", "tolow"})
            EXPECT_EQ(item.bar->Get<ui::Transition>(name).IsPlaying(), name == std::string_view(each.plays));
        Run(0.6);
        EXPECT_FLOAT_EQ(item.bar->Value(), each.now);
        item.bar->Free();
    }

    EnemyHurtItem& partner = Hud().AgentShowNPCHpTip(200, head);
    partner.Hurt(200, 150, 117.06f);
    // Health is rounded up: 117.06 shows as 118, where rounding to the nearest would give 117.
    EXPECT_EQ(partner.bar->Get<ui::Text>("text_number").GetText(), "118");
    partner.bar->Free();

    EnemyHurtItem& boss = Hud().AgentShowEnemyHurtItem(100, head, true);
    Run(0.04);
    // A Ref of its own is kept because the bar is freed at the end of the test; the Ref then tests
    // false, which the last check relies on.
    const Ref<ui::ProgressBar> bar = boss.bar;
    EXPECT_NEAR(bar->Position().x + bar->Size().x / 2, 640, 1);
    EXPECT_LT(bar->Position().y, 360);
    // A negative z puts the head behind the camera, where a bar must not be drawn.
    head.place.SetPosition({0, 0, -30});
    Run(0.04);
    EXPECT_EQ(bar->Alpha(), 0);
    head.place.SetPosition({0, 0, 30});
    // After 0.9 s in view the bar is still hidden, and 0.2 s later it is fully there. The wait
    // starts afresh when the head comes back.
    Run(0.9);
    EXPECT_EQ(bar->Alpha(), 0) << "he has to be found again";
    Run(0.2);
    EXPECT_EQ(bar->Alpha(), 1);
    boss.Hurt(100, 10, 0);
    // Death leaves the bar up for a while: greyed at 1.9 s after the last hit and freed by 2.1 s.
    Run(1.9);
    EXPECT_TRUE(bar->Get<ui::Object>("n2").IsGreyed());
    Run(0.2);
    EXPECT_FALSE(bar);
}

TEST_F(FightTest, BarsOfPeopleWhoStandTogetherDoNotCoverEachOther) {
    BeginFight();
    std::vector<ui::ProgressBar*> bars;
    for (const float x : {0.f, 0.6f, 1.2f}) {
        SceneObject& head = world.Create("Head");
        head.place.SetPosition({x, 0, 30});
        // The middle bar is of the NPC kind, the two around it are enemies'. Mixing them checks
        // that the kinds make room for each other too.
        bars.push_back(bars.size() == 1 ? Hud().AgentShowNPCHpTip(100, head).bar.Get()
                                        : Hud().AgentShowEnemyHurtItem(100, head, false).bar.Get());
    }
    Run(0.04);
    // The first bar lies lower on the screen, by at least the full height of the second.
    EXPECT_GE(bars[0]->Position().y - bars[1]->Position().y, bars[1]->ActualSize().y);
    // The number is measured apart from its bar, in root coordinates, because clearing the bar's
    // own box would not prove that the text is clear as well.
    const float number = bars[1]->Get<ui::Text>("text_number").InRoot().at.y;
    EXPECT_GE(number, bars[2]->InRoot().End().y) << "the number stands free, too";
}

TEST_F(FightTest, AScopeShowsOnlyTheBarsWithinItsGlass) {
    BeginFight();
    SceneObject& head = world.Create("Head");
    const Ref<ui::ProgressBar> bar = Hud().ShowEnemyHurtItem(100, head).bar;
    constexpr float depth = 30, beside = 1.4f; ///< half heights of the picture: within its edge
    // Half the height of the view at that depth. With a field of view of 60 degrees it would be 30
    // * tan(30°), about 17.3, and 1.4 times that puts the head about 24.2 to the side.
    const float halfHeight = depth * std::tan(glm::radians(player->playerCamera->fieldOfView / 2));
    for (const int isScope : {0, 1}) {
        EngineNotifications::RaiseFightingPanelState(isScope);
        for (const float aside : {0.f, beside}) {
            head.place.SetPosition({aside * halfHeight, 0, depth});
            Run(0.04);
            // Of the four combinations one hides the bar: scope up and head to the side. Without
            // the scope the same place must show it, so it is the glass that cuts it off and not
            // the edge of the picture.
            EXPECT_EQ(bar->Alpha(), isScope && aside > 0 ? 0 : 1) << isScope << " " << aside;
        }
    }
}

TEST_F(FightTest, TheNextHitMakesANewBarAfterTheWindowHasBegunAnew) {
    BeginFight();
    SceneObject& head = world.Create("Head");
    const Ref<HpBar> bar = FightSigns::showBar(FightSigns::Bar::Boss, 100, head);
    EXPECT_TRUE(bar);
    ShowHud();
    // Showing the window again frees its old bars, so a kept Ref turns empty. Whoever holds one
    // has to test it and ask for a new bar.
    EXPECT_FALSE(bar);
    const Ref<HpBar> enemy = FightSigns::showBar(FightSigns::Bar::Enemy, 100, head);
    Run(1.6);
    // The enemy's bar still exists after 1.6 s but is out of sight, so an existing Ref does not
    // mean that the player sees a bar.
    ASSERT_TRUE(enemy);
    EXPECT_FALSE(Get<ui::Group>("Com_HurtNode").Children().front()->IsVisible()) << "a common enemy's";
    Windows().HidePanelNew(PanelName::FightingPanel, {}, true);
    world.Step(0.02);
    // With the window freed there is nowhere to put a bar, and showBar returns an empty result
    // instead of failing.
    EXPECT_FALSE(FightSigns::showBar(FightSigns::Bar::Boss, 100, head));
}

} // namespace
