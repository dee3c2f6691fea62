/*
 * Goes through the library of weapons and the shop beside it: buying, trying for a film,
 * equipping, prices and the way back. A trial lends a weapon, which then counts as the one in hand
 * until a mission fought with it, a purchase, another choice or a restart ends it. The tests
 * follow that by InHand, by the flag isOnTrail and by WeaponTrialTimes, which starts at three. The
 * weapon that the shop puts forward is set by pushWeaponID before the window opens.
 */
#include "app/ui/payloads/Weapons.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "host/HostService.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/economy/shop/ShopManager.h"
#include "rules/progress/Campaign.h"
#include "screens/arsenal/ArsenalTest.h"
#include "screens/arsenal/library/WuqikuPanel.h"
#include "screens/frontend/guide/GuidManager.h"

namespace {

class LibraryTest : public ArsenalTest {
protected:
    static constexpr PanelName Library = PanelName::WuqikuPanel, Shop = PanelName::ArsenalPanel,
                               Briefing = PanelName::MissionBiefingPanel;
    // Places in the list, counted from 0. The tests below find 103, 102 and 110 in them, and 101
    // in the first cell.
    static constexpr const char *Whimbrel = "list_weapon[1]", *Curlew = "list_weapon[2]",
                                *Wagtail = "list_weapon[3]";

    static WuqikuPanel& Panel() { return WindowOf<WuqikuPanel>(Library); }
    // Needs the library open and a film that is watched to its end. It leaves the library open
    // with the weapon lent.
    void Try(const char* cell) {
        Tap(Library, cell);
        Tap(Library, "btn_adstrial");
        WatchFilm();
    }
};

TEST_F(LibraryTest, ANewPlayerBuysHisFirstRifleWithTheGift) {
    // Without a coin of his own, the 600 of the gift are all he has, and the purchase brings him
    // back to 0.
    Begin({.save = "passed up to 1-3, 0 coins"});
    LoadMission("Main_01_04");
    Tap(Briefing, "btn_ontrial");
    EndTip();
    TakeReward();
    EXPECT_EQ(Count(ItemType::Coin), 600);
    Wait("the hand", [] { return GuidManager::Instance()->Target() == &Child(Library, "btn_coinCost"); });
    EXPECT_FALSE(Sees(Library, "btn_upgrade"));

    Restart(); // the gift comes once, the hand again
    Show(Library);
    EXPECT_EQ(Count(ItemType::Coin), 600);
    Tap(Library, "btn_coinCost");
    EXPECT_EQ(Count(ItemType::Coin), 0);
    EXPECT_EQ(InHand(), "101");
    EXPECT_TRUE(Sees(Library, "btn_equiped") && Sees(Library, "list_weapon[0].img_unlock"));
}

TEST_F(LibraryTest, TrialsInARowEndWithTheOwnRifle) {
    LoadMission("Main_01_04");
    Tap(Briefing, "btn_ontrial");
    Try(Curlew);
    // Takes the place of the first trial before any mission was fought.
    Try(Wagtail);
    EXPECT_EQ(TextOf(Library, "btn_adstrial"), "On trial");
    Press("Escape");
    AwaitFight();
    EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->id, "110");
    EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->upgradeData->scopeLevel, 5);
    EXPECT_EQ(InHand(), "101");
    // Two films were watched, but a trial is counted by the mission fought with it: 3 - 1 = 2.
    EXPECT_EQ(GameManager::Instance()->WeaponTrialTimes.Get(), 2);
}

TEST_F(LibraryTest, ATrialIsOneArmedMissionOfAnyMode) {
    Give("passed up to 1-14");
    const auto held = [] { return MissionCtrl::Weapon()->GetWeaponData()->id; };
    const auto left = [] { return GameManager::Instance()->WeaponTrialTimes.Get(); };
    WeaponTrials::Begin("104");
    StartMission("Racing_01_01");
    EXPECT_EQ(InHand(), "104") << "nobody shoots in a race";
    // These missions hand him a weapon of their own. The trial waits through them, since he has
    // not yet shot with what was lent to him.
    for (const char* mission : {"Target_01_01", "Gamble_01_01", "Main_02_05"}) {
        StartMission(mission);
        EXPECT_NE(held(), "104") << mission;
        EXPECT_EQ(InHand(), "104") << "there he had another: " << mission;
    }
    StartMission("Main_03_04");
    EXPECT_EQ(InHand(), "104") << "there he got the same one";
    // Still three: neither the race nor the missions with a given weapon used one up. The two
    // missions below bring it to 2 and then to 1.
    int trials = 3;
    for (const char* mission : {"Pvp_01_01", "Agent_01_01"}) {
        WeaponTrials::Begin("104");
        StartMission(mission);
        EXPECT_EQ(held(), "104") << mission;
        EXPECT_EQ(InHand(), "101") << mission;
        EXPECT_EQ(left(), --trials) << mission;
        // The same mission a second time shows that the trial was good for one start and that his
        // own rifle is back.
        StartMission(mission);
        EXPECT_EQ(held(), "101") << mission;
    }
}

TEST_F(LibraryTest, APartThatIsReadyShowsOnItsWeapon) {
    Give("owns weapon 110");
    // Sets the date at which the scope is done to the present moment, so that nothing is left to
    // wait for.
    Weapons().GetWeaponData("110")->upgradeData->upgradeDic["scope"] = WriteDate(GetWorld().clock.date);
    Show(Library);
    EXPECT_TRUE(Sees(Library, "list_weapon[3].badge"));
    EXPECT_FALSE(Sees(Library, "list_weapon[0].badge"));
}

TEST_F(LibraryTest, ATrialEndsUncountedByARestartAPurchaseOrAnOwnWeapon) {
    Show(Library);
    Try(Curlew);
    Restart();
    EXPECT_EQ(InHand(), "101");

    Give("6000 coins");
    Weapons().pushWeaponID = "104";
    Show(Library);
    Try(Curlew);
    // Buys one weapon while another is on trial, which must end the trial.
    Tap(Library, Wagtail);
    Tap(Library, "btn_coinCost");
    EXPECT_FALSE(GameManager::Instance()->isOnTrail);

    Try(Curlew);
    Tap(Library, Whimbrel);
    Tap(Library, "btn_equip");
    StartMission("Main_01_04");
    EXPECT_EQ(InHand(), "103");
    // Three trials were begun and none was fought with, so all three are left.
    EXPECT_EQ(GameManager::Instance()->WeaponTrialTimes.Get(), 3);
}

TEST_F(LibraryTest, TheShopFetchesWhatLiesOnTheMapInsteadOfSellingIt) {
    Give("passed up to 2-14, 90000 coins");
    // A level of the map still gives this weapon. The coin button then hands it over for nothing,
    // which the untouched 90 000 coins prove, and the level must not give it a second time.
    Weapons().pushWeaponID = "204";
    Show(Shop);
    Tap(Shop, "btn_coinCost");
    TakeReward();
    EXPECT_TRUE(Weapons().CheckWeaponUnlock("204"));
    EXPECT_EQ(Count(ItemType::Coin), 90'000);
    EXPECT_FALSE(Campaign::LevelThatGives("204"));
}

TEST_F(LibraryTest, TheWeaponOnTrialStaysInHandWhenTheShopSellsIt) {
    // Exactly the price of the day for weapon 104, as TheWeaponOfTheDayIsSoldOnceForFourFifths
    // reads it from the shop.
    Give("38400 coins");
    Show(Shop);
    Tap(Shop, "btn_detail");
    Tap(Library, "btn_adstrial");
    WatchFilm();
    Tap(Library, "btn_return");
    Tap(Shop, "btn_coinCost");
    TakeReward();
    // A trial would end with this mission and put 101 back. As the weapon is his by now, it stays,
    // and no trial is counted.
    StartMission("Main_01_04");
    EXPECT_EQ(InHand(), "104");
    EXPECT_EQ(GameManager::Instance()->WeaponTrialTimes.Get(), 3);
}

TEST_F(LibraryTest, ALookIntoTheShopKeepsTheChosenWeaponAndTheWayBack) {
    LoadMission("Main_01_04");
    Tap(Briefing, "btn_ontrial");
    Tap(Library, Curlew);
    // Leads from the library into the shop and back. Both the chosen weapon and the briefing
    // behind the library have to outlast that detour.
    Tap(PanelName::ZhuangtaiWindow, "com_coins.btn_shop");
    Tap(PanelName::ShopPanel, "btn_return");
    EXPECT_EQ(Panel().SelectID(), "102");
    Tap(Library, "btn_return");
    AwaitWindow(Briefing);
}

TEST_F(LibraryTest, WhoHurriesBackToTheMissionFindsTheScreenBelowAsItWas) {
    Begin({.save = "passed up to 1-3, 0 coins"});
    Tap(PanelName::StartPanel, "btn_start");
    // Leaves the shop open below the mission, so that there is something to come back to.
    Tap(PanelName::ZhuangtaiWindow, "com_coins.btn_shop");
    LoadMission("Main_01_04");
    Tap(Briefing, "btn_ontrial");
    EndTip();
    TakeReward();
    Tap(Library, "btn_return"); // the hand comes when the coins have flown
    Tap(Briefing, "btn_start");
    AwaitFight();
    Run(1);
    Press("Escape");
    Tap(PanelName::PauseWindow, "btn_quit");
    // The way out goes by the map, whose back button must uncover the shop from before the
    // mission.
    Tap(PanelName::NewChoosePanel, "btn_back");
    AwaitWindow(PanelName::ShopPanel);
}

TEST_F(LibraryTest, NoTrialWithoutAFilmOrAfterTheThird) {
    // No film is to be had, so a tip takes its place and nothing is lent.
    HostService::Current()->films.outcome = desk::Films::Outcome::NotReady;
    Show(Library);
    Tap(Library, Curlew);
    Tap(Library, "btn_adstrial");
    AwaitWindow(PanelName::TipWindow);
    EXPECT_EQ(InHand(), "101");

    // With no trial left the button gives way to a timer, which starts at just under fourteen
    // hours.
    GameManager::Instance()->WeaponTrialTimes.Set(0);
    Tap(Library, Wagtail);
    EXPECT_FALSE(Sees(Library, "btn_adstrial"));
    EXPECT_TRUE(TextOf(Library, "text_timer").starts_with("13:59:")) << TextOf(Library, "text_timer");
}

TEST_F(LibraryTest, TheWeaponOfTheDayIsSoldOnceForFourFifths) {
    constexpr std::string_view MoreThanInHand = "[color=#8FE08A]+125[/color]";
    Show(Shop);
    // The old price and the one of the day: 48000 * 0.8 = 38400.
    EXPECT_EQ(TextOf(Shop, "lab_dis"), "48000");
    EXPECT_EQ(TextOf(Shop, "btn_coinCost.price"), "38400");
    Tap(Shop, "btn_detail");
    EXPECT_EQ(Panel().SelectID(), "104");
    EXPECT_TRUE(TextOf(Library, "list_atts[0].text_title").ends_with(MoreThanInHand)) << "before he pays";
    // The price is 136 diamonds. With 135 the purchase must fail; with 136 Enter must still spend
    // nothing, and only a tap on the button brings the purse to 0.
    Give("135 diamonds");
    Tap(Library, "btn_diamCost");
    Press("Return");
    EXPECT_EQ(InHand(), "101") << "one diamond is missing";
    Give("136 diamonds");
    Press("Return");
    EXPECT_EQ(InHand(), "101") << "Enter spends nothing";
    Tap(Library, "btn_diamCost");
    EXPECT_EQ(Count(ItemType::Diamond), 0);
    Run(2);
    EXPECT_TRUE(TextOf(Library, "list_atts[0].text_title").starts_with("[size=40]177[/size]"));
    // Once the rifle is in his hand there is nothing left to compare it with, so the +125 has to
    // go while the 177 stays.
    EXPECT_FALSE(TextOf(Library, "list_atts[0].text_title").ends_with(MoreThanInHand)) << "it is his";
    Press("Escape");
    EXPECT_TRUE(Sees(Shop, "btn_bouth"));
    EXPECT_FALSE(Sees(Shop, "btn_coinCost") || Sees(Shop, "btn_diamCost"));
}

TEST_F(LibraryTest, ItAsksNoMoreDiamondsThanTheShopOnThatDay) {
    Give("passed up to 10-30");
    WeaponManager::Instance()->pushWeaponID = "120";
    // The payload opens the library on 119 while 120 is the weapon put forward, so these are the
    // prices of a rifle beside the offer.
    Show(Library, WuqiKuWindowItem{WeaponType::Sniper, "119"});
    Run(1);
    EXPECT_EQ(TextOf(Library, "btn_diamCost.price"), "624");
    EXPECT_EQ(TextOf(Library, "btn_coinCost.price"), "160000");
}

// Takes each weapon deal from the shop's table, makes it the deal of the day and reads its price
// in the library and in the offer window.
TEST_F(LibraryTest, ARifleHasOnePriceOnOneDay) {
    constexpr PanelName Offer = PanelName::NewWeaponShow;
    Give("passed up to 10-30");
    const auto deals = ConfigManager::Instance()->lstShopEntity.Where(
        [](const ShopEntity& row) { return row.dayDiscountType == NameOf(DayDiscountType::Weapon); });
    // Without a row the loop would check nothing and the test would still pass.
    ASSERT_FALSE(deals.empty());
    for (const ShopEntity* deal : deals) {
        const std::string rifle = RewardList(deal->code).front().id;
        // The cast drops any fraction, as the buttons are compared with whole numbers.
        const std::string price = std::to_string(static_cast<int>(deal->price));
        Weapons().pushWeaponID = rifle;
        ShopManager::Instance()->SaveDayDisItemAndWeaponID({deal->id, ""});
        Show(Library, WuqiKuWindowItem{WeaponType::Sniper, rifle});
        EXPECT_EQ(TextOf(Library, "btn_diamCost.price"), price) << rifle;
        Show(Offer, NewWeaponShowItem{WeaponShowGunType::Daily, rifle, 0.8f});
        EXPECT_EQ(TextOf(Offer, "btn_buy.price"), price) << rifle;
        EXPECT_EQ(TextOf(Offer, "rebate.title"), "-" + deal->dayDiscountValue) << rifle;
        // Closed before the next row, so that the window opens afresh with the next rifle.
        Windows().HidePanelNew(Offer);
    }
}

TEST_F(LibraryTest, TheShopSellsWithoutEquippingAndKeepsSpecialsForLater) {
    Weapons().pushWeaponID = "113"; // has no price in coins
    Give("300 diamonds");
    Show(Shop);
    Tap(Shop, "btn_diamCost");
    TakeReward();
    // 300 - 296 = 4 diamonds. Buying here leaves 101 in his hand, unlike a purchase in the
    // library.
    EXPECT_EQ(Count(ItemType::Diamond), 4);
    EXPECT_TRUE(Weapons().CheckWeaponUnlock("113"));
    EXPECT_EQ(InHand(), "101");
    // After 1-4 the second kind of weapon is still shut, so the tap opens nothing. After 1-6 the
    // same tap leads to 204.
    Tap(Shop, "list_type[1]");
    EXPECT_FALSE(Sees(Library));

    Give("passed up to 1-6");
    Weapons().pushWeaponID = "999";
    Show(Shop);
    EXPECT_FALSE(Sees(Shop, "btn_detail"));
    Tap(Shop, "list_type[1]");
    EXPECT_EQ(Panel().SelectID(), "204");
}

TEST_F(LibraryTest, TheReasonChoosesTheFirstWeapon) {
    using enum TiaoZhuanType;
    using enum WeaponType;
    Give("passed up to 1-30, passed Main_01_04, owns weapon 106, holds weapon 110");
    Weapons().pushWeaponID = "104";
    // The save and pushWeaponID give each rule a weapon of its own to find: 110 is in hand, 106 is
    // owned, 104 is put forward. None must pick the one in hand, ArsenalToWeapon the one put
    // forward. JackpotToWeapon stands here twice because the type changes its answer from 205 to
    // 101.
    const struct {
        TiaoZhuanType reason;
        WeaponType type;
        std::string first;
    } cases[]{{None, Sniper, "110"},
              {HomeToWeapon, Special, "204"},
              {ChooseToBuyGun, Sniper, "102"},
              {ChooseToShowGun, Special, "204"},
              {ArsenalToWeapon, Sniper, "104"},
              {PVPToWeapon, Sniper, "106"},
              {JackpotToWeapon, Special, "205"},
              {JackpotToWeapon, Sniper, "101"}};
    for (const auto& [reason, type, first] : cases) {
        Open(Library, reason, WuqiKuWindowItem{type});
        EXPECT_EQ(Panel().SelectID(), first) << static_cast<int>(reason);
    }
}

TEST_F(LibraryTest, ShowsOneModelThatTheMouseTurns) {
    Show(Library);
    Tap(Library, Curlew);
    // Counts the rows in use whose id begins with 1, so the expected length follows the table when
    // rifles are added.
    const auto rifles = ConfigManager::Instance()->lstWeaponEntity.Where(
        [](const WeaponEntity& row) { return row.use && row.id.starts_with('1'); });
    EXPECT_EQ(Child<ui::List>(Library, "list_weapon").Count(), std::ssize(rifles))
        << "neither the camera nor the fair's gun";
    // Has to stop the test here, for the lines below go through this pointer.
    ASSERT_TRUE(Panel().Weapon());
    // Another weapon was chosen after the window opened, so a single child shows that the first
    // model is gone.
    EXPECT_EQ(Panel().Weapon()->Parent()->ChildCount(), 1u);
    const float before = Panel().Weapon()->place.Local().Angles().y;
    // The model turns by itself towards smaller angles. A rise of more than 3 can therefore come
    // only from the drag to the left.
    Drag(Library, "graph_screen", {-120, 0});
    EXPECT_GT(Panel().Weapon()->place.Local().Angles().y, before + 3) << "by itself it turns the other way";
    EXPECT_TRUE(TextOf(Library, "list_atts[4].text_title")
                    .starts_with("[size=24]4.6s[/size] /[color=#A4E4FD]3.3s[/color]"));
}

} // namespace
