/*
 * Tests the windows that sell or lend weapons: chapter and daily offers, the loan at a mission's
 * briefing, the window for a tried weapon, and warnings that lead to the arsenal. Tests open a
 * window with its payload, tap it, and then compare diamonds, the weapon owned in hand and the
 * weapon held in the mission. A loan or trial changes what is held and leaves what is owned alone,
 * so both are read separately. Actions passed in payloads report through the fixture's counter.
 */
#include "app/GameController.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/PanelName.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/arsenal/models/ShopItemSetting.h"
#include "rules/arsenal/models/WeaponComponetCtrl.h"
#include "rules/arsenal/models/WeaponDisplay.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/ArsenalTest.h"
#include "screens/arsenal/offers/WeaponTipPanel.h"
#include "screens/arsenal/offers/WeaponWindow.h"

namespace {

class WeaponOffersTest : public ArsenalTest {
protected:
    static constexpr PanelName Offer = PanelName::NewWeaponShow, Loan = PanelName::WeaponFreeWindow,
                               Tried = PanelName::WeaponWindow, Briefing = PanelName::MissionBiefingPanel;

    // The factor is the share still to be paid, so 0.8 is shown as -20%. The action captures the
    // fixture and adds to its counter each time the offer reports being closed.
    NewWeaponShowItem Daily(std::string weapon) {
        return {WeaponShowGunType::Daily, std::move(weapon), 0.8f, [this] { ++closed; }};
    }
    // Does more than ask: it loads the mission, waits for the briefing and presses start. The loan
    // may not show before that press, and three frames later the answer is read. The caller is
    // left either in front of the loan or on the way into the fight.
    bool IsLoanOfferedIn(std::string_view mission) {
        LoadMission(mission);
        AwaitWindow(Briefing);
        Run(0.2);
        EXPECT_FALSE(Sees(Loan)) << "the briefing is read first";
        Tap(Briefing, "btn_start");
        RunFrames(3);
        return Sees(Loan);
    }

    // Runs on through a whole test and is not reset between windows, so the expected values add
    // up.
    int closed = 0;
};

TEST_F(WeaponOffersTest, AChaptersOfferRoundsToEvenAsksTwiceAndEndsATrial) {
    const NewWeaponShowItem offer{.WeaponId = "110", .offered = 0.5f};
    // A quarter of 130 is 32.5. Rounding half to even gives 32, where rounding half up would give
    // 33.
    Show(Offer, NewWeaponShowItem{.WeaponId = "102", .offered = 0.25f});
    EXPECT_EQ(TextOf(Offer, "btn_buy.price"), "32") << "of 130";
    Show(Offer, offer);
    // No diamonds have been given yet, so the press buys nothing and the offer stays. Closing it
    // then asks once more, and btn_no lets it go.
    Tap(Offer, "btn_buy");
    Tap(Offer, "btn_close");
    Tap(PanelName::MissOutWindow, "btn_no");
    AwaitGone(Offer);

    WeaponTrials::Begin("104");
    Give("100 diamonds");
    Show(Offer, offer);
    // Half of 90 is 45, and two presses take it once. Buying also puts the weapon into his hand
    // and ends the trial of 104 that was running.
    Tap(Offer, "btn_buy", 2);
    EXPECT_EQ(Count(ItemType::Diamond), 100 - 45) << "of 90";
    EXPECT_EQ(InHand(), "110");
    EXPECT_FALSE(GameManager::Instance()->isOnTrail || Sees(Offer));
}

TEST_F(WeaponOffersTest, APriceThatComesUnderAHandThatPressesOnAsksFirst) {
    constexpr PanelName question = PanelName::PvpShopBuyTipWindow;
    Give("1000 diamonds");
    Show(Offer, NewWeaponShowItem{.WeaponId = "110", .offered = 0.5f});
    // The place of the button is remembered from a first showing. The window is then hidden and
    // the same spot pressed, so the offer below opens under a hand that is already tapping.
    const glm::vec2 buy = Child(Offer, "btn_buy").InRoot().Middle();
    FairyUIManager::Instance()->HidePanelNew(Offer, {}, true);
    Run(1);
    TapAt(buy);
    Show(Offer, NewWeaponShowItem{.WeaponId = "110", .offered = 0.5f});
    // The presses are 1.1 seconds apart and go on for over five seconds. None of them may pay:
    // they lead to a question, and its own button has to be pressed before the 45 diamonds go.
    for (int i = 0; i < 5; ++i) {
        Run(1.1);
        TapAt(buy);
    }
    EXPECT_EQ(Count(ItemType::Diamond), 1000);
    Tap(question, "btn_yes");
    Run(1);
    EXPECT_EQ(Count(ItemType::Diamond), 1000 - 45);
}

TEST_F(WeaponOffersTest, TheDaysOfferAlwaysRunsItsCloseAction) {
    Show(Offer, Daily("102"));
    EXPECT_EQ(TextOf(Offer, "rebate.title"), "-20%");
    Tap(Offer, "btn_close");
    AwaitGone(Offer);
    // Neither weapon opens a window, yet the action has to run for both, since whoever waits for
    // it would otherwise wait for ever. With the one closed by hand that makes three.
    for (const char* weapon : {"103", "999"}) { // owned, unknown
        Show(Offer, Daily(weapon));
        EXPECT_FALSE(Sees(Offer));
    }
    EXPECT_EQ(closed, 3);

    Weapons().pushWeaponID = "102";
    Show(Offer, Daily("102"));
    // Leaving for the arsenal is not a close, so the counter stays at 3.
    Tap(Offer, "btn_showweapon");
    AwaitWindow(PanelName::ArsenalPanel);
    EXPECT_EQ(closed, 3);
}

TEST_F(WeaponOffersTest, TheBriefingLendsARifleForOneMission) {
    Give("passed up to 1-8");
    VariousTimesManager::Instance()->SetGameTipTimes("tip009");
    EXPECT_FALSE(IsLoanOfferedIn("Main_01_08"));
    // The rest of the test works on the loan window, so it stops here if there is none.
    ASSERT_TRUE(IsLoanOfferedIn("Main_01_09"));
    EXPECT_EQ(Child<ui::List>(Loan, "list_gun").Count(), 5);
    Tap(Loan, "list_gun[2]");
    const std::string name = TextOf(Loan, "list_gun[2]");
    Tap(Loan, "btn_ads");
    WatchFilm();
    AwaitFight();
    // Reads the weapon in the mission, which differs from InHand while a loan runs: the fight has
    // the lent rifle, the save still has 101.
    const auto held = [] { return MissionCtrl::Weapon()->GetWeaponData()->weaponProperty.name; };
    EXPECT_EQ(held(), name);
    EXPECT_TRUE(MissionCtrl::Weapon()->GetWeaponData()->upgradeData->HasMuffler());
    EXPECT_EQ(InHand(), "101");
    EXPECT_EQ(GameManager::Instance()->WeaponTrialTimes.Get(), 3);

    Lose(MissionFailType::TargetArrived);
    Tap(PanelName::FailedWindow, "btn_restart");
    AwaitWindow(Briefing);
    // After a loss the loan goes on, so the new briefing does not offer a trial a second time.
    EXPECT_FALSE(Sees(Briefing, "btn_ontrial"));
    AwaitFight();
    EXPECT_EQ(held(), name) << "until the mission is won or left";
    Run(1);
    Press("Escape");
    // Leaving the mission ends the loan, and the next start is made with his own 101 again.
    Tap(PanelName::PauseWindow, "btn_quit");
    AwaitWindow(PanelName::NewChoosePanel);
    StartMission("Main_01_09");
    EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->id, "101");

    // Three more starts of the mission that had no loan at the top of this test are enough to
    // bring one.
    for (int start = 0; start < 3; ++start)
        MissionsManager::SetLevelPlayCountByStartMission("Main_01_08");
    EXPECT_TRUE(IsLoanOfferedIn("Main_01_08"));
    EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->upgradeData->scopeLevel, 0);
    // The flag has to be cleared even when the window is taken away from outside without an
    // answer.
    Windows().HideAllGameIn();
    EXPECT_FALSE(GameManager::Instance()->weaponTrailWindowShow) << "the window went with its scene";
}

TEST_F(WeaponOffersTest, WhoDeclinesTheLoanIsInTheFight) {
    EXPECT_TRUE(IsLoanOfferedIn("Main_01_30"));
    Tap(Loan, "btn_quit");
    AwaitGone(Briefing);

    // With each weapon unlocked there is nothing to lend. Start must then lead straight into the
    // fight without waiting for an answer.
    for (const WeaponManager::Weapon& weapon : Weapons().All())
        weapon->Unlock();
    EXPECT_FALSE(IsLoanOfferedIn("Main_01_30")) << "none is left to lend";
    AwaitGone(Briefing);
}

TEST_F(WeaponOffersTest, TheTriedWeaponStandsOnTheStageAndIsPaidOnce) {
    StartMission("Main_01_04");
    const WeaponDisplay& stage = *WeaponDisplay::Instance();
    EXPECT_FALSE(stage.mCamera->IsEnabled());
    Show(Tried, WeaponWindowItem{"110"});
    Tap(Tried, "btn_buy");
    // A second payload replaces the first. One child on the stage means that the model of 110 was
    // removed and not merely covered. It is an ASSERT because the next lines take that child.
    Show(Tried, WeaponWindowItem{"102"});
    ASSERT_EQ(stage.container->ChildCount(), 1u);
    EXPECT_TRUE(stage.mCamera->IsEnabled());

    const auto& rig = *stage.container->Child(0)->Get<ShopItemSetting>();
    const SceneObject& scope = rig.GetWeaponComponent(ComponentCategory::scope)->Object();
    EXPECT_EQ(scope.name, "scope_0") << "it is sold with plain parts";
    // The scope starts away from its mount and reaches local zero within the second that follows.
    // A zero at the start would mean that nothing moved.
    EXPECT_NE(scope.place.Local().position, glm::vec3(0)) << "it slides into its place";
    Run(1);
    EXPECT_EQ(scope.place.Local().position, glm::vec3(0));

    Run(4);
    Give("200 diamonds");
    Tap(Tried, "btn_buy");
    // 91 is seven tenths of the 130 that the first test names as the price of this weapon.
    EXPECT_EQ(Count(ItemType::Diamond), 200 - 91);
    EXPECT_TRUE(Weapons().CheckWeaponUnlock("102"));
    EXPECT_FALSE(Sees(Tried) || stage.mCamera->IsEnabled());
    Show(Tried, WeaponWindowItem{"999"});
    EXPECT_FALSE(Sees(Tried));
}

TEST_F(WeaponOffersTest, OnlyRiflesThatServeBetterAreLent) {
    const auto lentIn = [this](const char* mission) {
        LoadMission(mission);
        return WeaponTrials::GetTrailWeaponList();
    };
    // A lent weapon is judged at its highest level, whatever level the player's own copy may have.
    const auto damageOf = [](const WeaponManager::Weapon& weapon) {
        return WeaponManager::InitWeaponData(weapon->id, WeaponManager::MAX_LEVEL)->weaponProperty.damage;
    };
    Give("passed up to 9-20");
    std::vector<WeaponManager::Weapon> lent = lentIn("Main_09_21");
    // An empty list would let the loop below pass without checking anything.
    EXPECT_FALSE(lent.empty());
    for (const WeaponManager::Weapon& weapon : lent)
        EXPECT_GE(damageOf(weapon), GameController::Instance()->CurMissionEntity()->damage)
            << weapon->weaponEntity->name;
    EXPECT_TRUE(lentIn("Main_09_07").empty()) << "it was made for another";

    Give("holds weapon 112, perfected weapon 112");
    lent = lentIn("Main_01_12");
    EXPECT_FALSE(lent.empty());
    // Strictly greater here: against a perfected 112, a rifle that merely equals it is not worth
    // lending.
    for (const WeaponManager::Weapon& weapon : lent)
        EXPECT_GT(damageOf(weapon), Weapons().GetCurDamage()) << weapon->weaponEntity->name;
}

TEST_F(WeaponOffersTest, WarningsLeadOnOrToTheRightClass) {
    constexpr PanelName Warning = PanelName::WeaponTipPanel;
    Show(Warning, WeaponTipWindowItem{[this] { ++closed; }, WeaponClassify::Sling});
    // Two presses must run the passed action once, or the step it leads to would be taken twice.
    Tap(Warning, "btn_strat", 2);
    EXPECT_EQ(closed, 1);
    // This payload has no action, just a class, and the title in the library shows whether that
    // class was opened.
    Show(Warning, WeaponTipWindowItem{.classify = WeaponClassify::Halloween});
    Tap(Warning, "btn_arsenal");
    EXPECT_EQ(TextOf(PanelName::WuqikuPanel, "btn_return"), "Specials");
    Show(PanelName::WeapontypeWindow);
    Tap(PanelName::WeapontypeWindow, "btn_shenji");
    EXPECT_EQ(TextOf(PanelName::WuqikuPanel, "btn_return"), "Rifles");
    EXPECT_EQ(Windows().CurTiaoZhuanType(), TiaoZhuanType::PVPToWeapon);
}

} // namespace
