/*
 * Plays the weapon upgrade bench as a player would and checks part levels, money and the page the
 * bench shows. A test sets the save with Give, opens the bench with Show or Open, and then taps
 * its buttons. Buying a level may start a wait that is recorded per weapon and part. Once the time
 * is over the level lies ready, and btn_equip collects it. BeginWait brings several tests to that
 * point, and Skip or Restart moves the time on. Other tests ask PartPlan, PartStep, UpgradeOffers
 * and PartOffers directly which part is chosen, offered or priced, and how.
 */
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/dealing/PartPlan.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/arsenal/models/ShopItemSetting.h"
#include "rules/progress/offers/UpgradeOffers.h"
#include "screens/arsenal/ArsenalTest.h"
#include "screens/arsenal/upgrade/PartOffers.h"
#include "screens/arsenal/upgrade/PartUpWindow.h"
#include "screens/arsenal/upgrade/ShengjiPanel.h"
#include "screens/frontend/guide/GuidManager.h"

namespace {

using namespace std::chrono_literals;

// The helpers look the window up again at each call and keep no pointer to it, so they can be used
// before and after a Show or a Restart.
class UpgradeTest : public ArsenalTest {
protected:
    using enum ComponentCategory;
    static constexpr PanelName Bench = PanelName::ShengjiPanel;

    static ShengjiPanel& Panel() { return WindowOf<ShengjiPanel>(Bench); }
    static bool IsOn(std::string_view page) { return IsOnPage(Bench, "control_state", page); }
    // Takes a pointer to member so that the caller picks the mounting point. The name of the first
    // child there tells which model is mounted, such as "scope_1" after the first scope level. The
    // point must have a child.
    static std::string PartOn(const Ref<SceneObject> ShopItemSetting::*point) {
        return (Panel().Weapon()->Get<ShopItemSetting>()->*point)->Child(0)->name;
    }
    // Joins the names of the parts whose button shows its upTip, without a separator. Comparing
    // with "scope" therefore proves that scope is marked and nothing else is, and "" means no mark
    // at all.
    static std::string Marked() {
        std::string parts;
        for (const ComponentCategory part : AllParts)
            if (const std::string name(NameOf(part)); Sees(Bench, "btn_" + name + ".upTip"))
                parts += name;
        return parts;
    }
    /// The second level of the Wagtail's scope takes three minutes.
    void BeginWait() {
        // The first press buys level 1, which comes at once. The second pays for level 2, which
        // has to be waited for, so the level still reads 1 while the page is "waiting". The coins
        // are plentiful so that money is never what stops a step.
        Give("holds weapon 110, 99999 coins");
        Show(Bench);
        Tap(Bench, "btn_scope");
        Tap(Bench, "btn_upgrade_coin");
        EXPECT_TRUE(TextOf(Bench, "text_time").find("With coins it takes ") != std::string::npos)
            << "told before he pays";
        Tap(Bench, "btn_upgrade_coin");
        // A failed ASSERT leaves just this helper, and the calling test goes on. It also needs a
        // function that returns void.
        ASSERT_EQ(Level(scope), 1);
        ASSERT_TRUE(IsOn("waiting"));
    }
};

TEST_F(UpgradeTest, TheGuideLeadsToABetterScopeAndBackToTheLibrary) {
    Begin({.save = "passed up to 1-4, holds weapon 101, 200 coins"});
    Show(PanelName::WuqikuPanel);
    Tap(PanelName::WuqikuPanel, "btn_upgrade");
    EndTip();
    Tap(Bench, "btn_upgrade_coin");
    EXPECT_EQ(Level(scope), 1);
    EXPECT_EQ(PartOn(&ShopItemSetting::scopePoint), "scope_1");
    // The whole markup is compared, so a change of size or colour in this row fails here as well
    // as a change of the two values.
    EXPECT_EQ(TextOf(Bench, "list_atts[2].bar_att.text_title"),
              "[size=26]2.5x[/size] /[color=#D1F2FF]10x[/color]");
    // The coins are used up by the end, and neither of these presses may take the count below
    // zero.
    Tap(Bench, "btn_upgrade_coin");
    Tap(Bench, "btn_upgrade_diam");
    EXPECT_EQ(Count(ItemType::Coin), 0);
    // The bench was entered from the library, so going back has to show the library again and take
    // the bench away.
    Tap(Bench, "btn_return");
    EXPECT_TRUE(Sees(PanelName::WuqikuPanel) && !Sees(Bench));
}

TEST_F(UpgradeTest, AWaitOutlastsTheProgramAndIsCollected) {
    BeginWait();
    // The prefix accepts 00:03:00 to 00:03:09, which leaves room for the frames that pass while
    // the bench is worked.
    EXPECT_TRUE(TextOf(Bench, "com_timer.text_timer").starts_with("00:03:0"));
    // Four minutes outlast the wait of three, so the level must be ready when the bench is next
    // opened. The end of the wait has to come from the save, as nothing else survives the restart.
    Restart(4min);
    Show(Bench);
    EXPECT_TRUE(Sees(Bench, "btn_scope.img_sign"));
    // Waits belong to a weapon. With another rifle in hand the same scope button must not carry
    // the sign.
    Give("holds weapon 101");
    Show(Bench);
    EXPECT_FALSE(Sees(Bench, "btn_scope.img_sign")) << "that was the other weapon's";

    Give("holds weapon 110");
    Show(Bench);
    Tap(Bench, "btn_scope");
    // A level that is paid for and lies ready must be collected first, so no film is offered for
    // the same part.
    EXPECT_FALSE(Sees(Bench, "bnt_adslevel"));
    // Collecting is what raises the level from 1 to 2. The end of the wait alone does not.
    Tap(Bench, "btn_equip");
    EXPECT_EQ(Level(scope), 2);
    EXPECT_FALSE(Sees(Bench, "btn_scope.img_sign"));
}

TEST_F(UpgradeTest, AWaitEndsBeforeHisEyesOrForDiamonds) {
    BeginWait();
    // Two seconds more than the three minutes. The bench stays open here, so it has to notice the
    // end by itself within the next frames.
    Skip(182s);
    RunFrames(3);
    EXPECT_TRUE(IsOn("ready") && Sees(Bench, "btn_scope.img_sign"));
    Tap(Bench, "btn_equip");
    // Level 2 has just been collected, and this starts the wait for level 3 that the diamonds then
    // cut short.
    Tap(Bench, "btn_upgrade_coin");
    Give("10 diamonds");
    // Read from the button, since the price falls with the time that is left. The press below must
    // take exactly the sum shown, and the level comes without a separate collecting step.
    const int price = std::stoi(TextOf(Bench, "btn_quickUpgrade.price"));
    Tap(Bench, "btn_quickUpgrade");
    EXPECT_EQ(Level(scope), 3);
    EXPECT_EQ(Count(ItemType::Diamond), 10 - price);
}

TEST_F(UpgradeTest, NobodyOffersALevelThatIsPaidFor) {
    BeginWait();
    Give("passed up to 1-7");
    GameManager::Instance()->IsFreeUpgraded.Set(1);
    // Raised directly, without cost or wait. With so few parts left to offer, the last check can
    // count on scope being drawn once it is free again.
    for (const ComponentCategory part : {ammo, body, muzzle}) // two are left for the offers after a win
        for (int level = 0; level < WeaponManager::MAX_LEVEL; ++level)
            Weapons().GetCurWeaponData()->Upgrade(part);
    const auto offers = [](const UpgradeOffers::Parts& parts) {
        return std::ranges::count(parts, scope) > 0;
    };
    // A mission that asks for a zoom of 9 gives the list after a loss a reason to name scope.
    // Without that need its absence would prove nothing.
    MissionEntity far;
    far.maxZoom = 9;
    // The first pass sees the wait running, and the skip at its end makes the level ready for the
    // second pass. The skip after the second pass has no further effect on the checks.
    for (const char* page : {"waiting", "ready"}) {
        SCOPED_TRACE(page);
        EXPECT_TRUE(IsOn(page));
        EXPECT_FALSE(Sees(Bench, "bnt_adslevel"));
        EXPECT_FALSE(offers(UpgradeOffers::Draw())) << "after a win";
        EXPECT_FALSE(offers(UpgradeOffers::GetUpPartList(far))) << "after a loss";
        Skip(4min);
        RunFrames(3);
    }
    // The counterpart to the loop: once the level is collected, the film and both lists bring
    // scope back, so it was the paid level that kept them silent.
    Tap(Bench, "btn_equip");
    EXPECT_EQ(Level(scope), 2);
    EXPECT_TRUE(Sees(Bench, "bnt_adslevel"));
    EXPECT_TRUE(offers(UpgradeOffers::Draw()) && offers(UpgradeOffers::GetUpPartList(far)));
}

TEST_F(UpgradeTest, AClipIsNeverPaidForAndOfferedOnlyWhereALevelToComeHoldsMore) {
    // Each row gives a weapon, the clip levels it already has, and whether a further clip is
    // expected to be offered. Weapon 110 is helped at level 0 and no longer at level 4, while 102
    // and 114 are not helped even from level 0.
    for (const auto& [weapon, levels, helps] :
         {std::tuple("110", 0, true), {"110", 4, false}, {"102", 0, false}, {"114", 0, false}}) {
        Give(std::string("holds weapon ") + weapon);
        const WeaponManager::Weapon& rifle = Weapons().GetCurWeaponData();
        for (int level = 0; level < levels; ++level)
            rifle->Upgrade(clip);
        // Everything else in the mission keeps its default, so the clip is the one need that can
        // call for a part.
        MissionEntity mission;
        // Measured after the upgrades above, so the mission asks for one round more than the rifle
        // now holds: a clip of 5 would face a mission of 6.
        mission.clipSize = rifle->weaponProperty.clipSize + 1;
        // The plan names parts to be paid for and must stay empty in each row. The offer list
        // below may name the clip, but just where it helps.
        EXPECT_EQ(PartPlan::For(*rifle, mission)->parts, UpgradeOffers::Parts()) << weapon << ' ' << levels;
        EXPECT_EQ(UpgradeOffers::GetUpPartList(mission),
                  helps ? UpgradeOffers::Parts{clip} : UpgradeOffers::Parts())
            << weapon << ' ' << levels;
    }
}

TEST_F(UpgradeTest, ATrialLeavesTheUpgradesToTheOwnRifle) {
    Give("holds weapon 110");
    // Weapon 120 is now on trial while 110 remains the player's own. The bench must work on the
    // owned one, or upgrades would go into a rifle that is handed back.
    WeaponTrials::Begin("120");
    Show(Bench);
    EXPECT_EQ(TextOf(Bench, "text_name"), WeaponManager::GetWeaponName("110"));
    // Even a payload that names the borrowed weapon outright must not bring it onto the bench.
    Open(Bench, TiaoZhuanType::WeaponToUpgrade, ShengjiPanelItem{.weaponID = "120"});
    EXPECT_EQ(TextOf(Bench, "text_name"), WeaponManager::GetWeaponName("110")) << "the other is not his";
}

TEST_F(UpgradeTest, APartThatLiesReadyComesBeforeOneThatCosts) {
    Give("holds weapon 110");
    const MissionEntity& mission = *ConfigManager::Instance()->GetMissionEntity(2, 20);
    // The plan runs from the cheapest part to the dearest, so the last entry is the one the bench
    // would choose last on price alone. The plan must not be empty for this mission.
    const ComponentCategory dearest = PartPlan::For(*Weapons().GetCurWeaponData(), mission)->parts.back();
    // An end date of this very moment means that the wait is over and the part can be collected.
    Weapons().GetCurWeaponData()->upgradeData->upgradeDic[std::string(NameOf(dearest))] =
        WriteDate(GetWorld().clock.date);
    Open(Bench, TiaoZhuanType::ChooseToUpgradeGun, ShengjiPanelItem{.entity = &mission});
    EXPECT_EQ(Panel().SelectCom(), dearest);
    EXPECT_TRUE(IsOn("ready"));
}

TEST_F(UpgradeTest, APartInWorkCountsAsDoneWhenTheNextIsChosen) {
    Give("holds weapon 110");
    const WeaponData& rifle = *Weapons().GetCurWeaponData();
    MissionEntity mission;
    // Asks for a fresh plan at each call, because both the mission and the parts in work change
    // between the checks.
    const auto needed = [&] { return PartPlan::For(rifle, mission)->parts; };
    // An end date of tomorrow keeps the part in work for the whole test. It writes just the date,
    // so the rifle's present damage does not change.
    const auto putToWork = [&](ComponentCategory part) {
        rifle.upgradeData->upgradeDic[std::string(NameOf(part))] =
            WriteDate(GetWorld().clock.date.AddDays(1));
    };
    // A gap of 100 is more than the cheapest part closes alone, so with that part in work the plan
    // has to move on to another.
    mission.damage = rifle.weaponProperty.damage + 100;
    const ComponentCategory cheapest = needed().front();
    putToWork(cheapest);
    EXPECT_NE(needed().front(), cheapest) << "it will not reach";
    // A gap of 1 is covered by the level in work. The plan then names that part alone and asks for
    // no second purchase.
    mission.damage = rifle.weaponProperty.damage + 1;
    EXPECT_EQ(needed(), std::vector{cheapest}) << "it will: nothing else is wanted";
}

TEST_F(UpgradeTest, ADoubleClickPaysOnce) {
    // Enough of both currencies that a second payment would go through. A shortage would otherwise
    // hide a press that counts twice.
    Give("holds weapon 110, 99999 coins, 100 diamonds");
    Show(Bench);
    Tap(Bench, "btn_scope");
    Tap(Bench, "btn_upgrade_coin", 2); // the next level costs coins, too
    EXPECT_EQ(Level(scope), 1);
    Tap(Bench, "btn_upgrade_coin", 2); // its wait could be ended for diamonds
    EXPECT_EQ(Level(scope), 1);
    EXPECT_TRUE(IsOn("waiting"));
    // The diamonds are untouched, so the second press did not land on the button that ends the
    // wait.
    EXPECT_EQ(Count(ItemType::Diamond), 100);

    Skip(4min);
    // Taken after the wait was paid for, so a difference at the end could come just from the
    // second press on btn_equip.
    const int coins = Count(ItemType::Coin);
    Tap(Bench, "btn_equip", 2); // and then the next one could be bought
    EXPECT_EQ(Level(scope), 2);
    EXPECT_EQ(Count(ItemType::Coin), coins);
}

TEST_F(UpgradeTest, TheLastMinutesCostLessAndAnUnreadableWaitIsOver) {
    const Date now = GetWorld().clock.date;
    // The price is the share of the wait that is left, rounded up and capped at the full 20. Of 60
    // minutes, 2701 seconds leave 2701 / 3600 * 20 = 15.006, which makes 16. One second still
    // costs 1, and 90000 seconds would give 500 but stay at 20.
    for (const auto& [seconds, price] : {std::pair(2701, 16), {1, 1}, {90000, 20}})
        EXPECT_EQ((PartStep{.gain = {}, .waitTime = 60, .accCost = 20, .nextTime = now.AddSeconds(seconds)}
                       .FinishPrice(now)),
                  price);
    // 10450 seconds are 2 h 54 min 10 s. The prefix below takes readings from 02:54:00 to
    // 02:54:09, so the timer has to have run on a little while the bench opened.
    Weapons().GetCurWeaponData()->upgradeData->upgradeDic["scope"] = WriteDate(now.AddSeconds(10'450));
    Show(Bench);
    Tap(Bench, "btn_scope");
    EXPECT_TRUE(TextOf(Bench, "com_timer.text_timer").starts_with("02:54:0"));
    // A text that is no date counts as a wait that has ended. The part stays collectable and
    // cannot be stuck for good.
    Weapons().GetCurWeaponData()->upgradeData->upgradeDic["clip"] = "soon";
    EXPECT_EQ(PartStep::Of(*Weapons().GetCurWeaponData(), clip).StateAt(now), PartStep::State::Ready);
}

TEST_F(UpgradeTest, PagesOfferOnlyWhatHasAPrice) {
    Give("holds weapon 103, 60 of Token");
    Show(Bench);
    EXPECT_TRUE(IsOn("none"));
    // Choosing the muffler too early leaves the page on "none" and explains in text_choose when it
    // comes.
    Tap(Bench, "btn_muffler");
    EXPECT_TRUE(IsOn("none")) << "before 1-5";
    EXPECT_EQ(TextOf(Bench, "text_choose"), "Mufflers come after mission 1-5.");
    Tap(Bench, "btn_clip");
    EXPECT_FALSE(Sees(Bench, "btn_upgrade_diam"));
    // The button is named for coins but takes this weapon's own currency: the 60 tokens go and the
    // clip rises by one. There is no diamond button beside it, as this part has no such price.
    Tap(Bench, "btn_upgrade_coin");
    EXPECT_EQ(Level(clip), 1);
    EXPECT_EQ(Count(ItemType::Token), 0);

    // With nothing left to buy, the page turns to "best" and the film is not offered either.
    Give("perfected weapon 103");
    Tap(Bench, "btn_body");
    EXPECT_TRUE(IsOn("best"));
    EXPECT_FALSE(Sees(Bench, "bnt_adslevel"));
}

TEST_F(UpgradeTest, APartThatAWeaponNeverHasTakesNoPlace) {
    // The point halfway between the ammo and muzzle buttons stands for the middle of the row that
    // is shown.
    const auto middle = [] {
        return (Child(Bench, "btn_ammo").InRoot().Middle().x +
                Child(Bench, "btn_muzzle").InRoot().Middle().x) /
               2;
    };
    // The list is measured first with a weapon that has the full row. The one second lets the
    // layout settle, here and again after the change of weapon.
    Show(Bench);
    Run(1);
    const float ofAll = Child(Bench, "list_com").InRoot().Middle().x;
    Give("holds weapon 205");
    Show(Bench);
    Run(1);
    // Weapon 205 hides exactly muffler and scope. The remaining buttons must close up, or the
    // middle compared below would be off centre.
    for (const ComponentCategory part : AllParts)
        EXPECT_EQ(Sees(Bench, "btn_" + std::string(NameOf(part))), part != muffler && part != scope);
    EXPECT_FLOAT_EQ(middle(), ofAll);
}

TEST_F(UpgradeTest, FilmsRaiseEachPartOnceAndThreeADay) {
    // Entries have the form "|weapon_part". The scope of 101 has had its film today, while the
    // clip entry belongs to 205 and must not bar the clip of 101.
    GameManager::Instance()->TodayUpgradedRecordByVideo.Set("|101_scope|205_clip");
    // One of the three films of the day is used. Scope is refused without using another, clip
    // makes two, body makes three, and ammo is refused because the day's number is reached.
    GameManager::Instance()->TodayUpgradedTimeByVideo.Set(1);
    Show(Bench);
    for (const auto& [part, isAllowed] :
         {std::pair(scope, false), {clip, true}, {body, true}, {ammo, false}}) {
        Tap(Bench, "btn_" + std::string(NameOf(part)));
        Tap(Bench, "bnt_adslevel");
        // The two refusals have their own texts: one for a part already raised by a film, one for
        // a day that has no films left.
        if (isAllowed)
            WatchFilm();
        else
            EXPECT_EQ(TextOf(PanelName::TipWindow, "Text_Title"),
                      Texts::Say(part == scope ? "upgrade_onefilm" : "event_noround"));
        EXPECT_EQ(Level(part), isAllowed ? 1 : 0) << NameOf(part);
    }
    // Just the two films that were watched add an entry. The refused presses leave no trace in the
    // record.
    EXPECT_EQ(GameManager::Instance()->TodayUpgradedRecordByVideo.Get(),
              "|101_scope|205_clip|101_clip|101_body");
}

// Weapon 201 has no muffler button, so the gift must be kept back and not lost on it.
TEST_F(UpgradeTest, TheFreeMufflerWaitsForARifle) {
    Give("passed up to 1-5, holds weapon 201, 9 diamonds");
    Show(Bench);
    EXPECT_FALSE(Sees(PanelName::GameTipWindow) || Sees(Bench, "btn_muffler"));
    Tap(Bench, "btn_ammo");
    // This spends the 9 diamonds to the last, so the muffler gained further down cannot have been
    // paid for.
    Tap(Bench, "btn_upgrade_diam");
    EXPECT_EQ(Count(ItemType::Diamond), 0);

    Give("holds weapon 101, 320 coins");
    Show(Bench);
    EndTip();
    Tap(Bench, "btn_upgrade_diam");
    EXPECT_TRUE(Weapons().GetCurUpgradeData().HasMuffler());
    // Muffler and muzzle share one mounting point. After the better muzzle is bought, the model
    // there must still be the muffler.
    Tap(Bench, "btn_muzzle");
    Tap(Bench, "btn_upgrade_coin");
    EXPECT_TRUE(PartOn(&ShopItemSetting::muzzlePoint).starts_with("muffler"))
        << "a better muzzle leaves it on";

    // With no diamonds left, the same press on another rifle gives nothing, which shows that the
    // gift comes once and not once for each weapon.
    Give("holds weapon 110");
    Show(Bench);
    Tap(Bench, "btn_muffler");
    Tap(Bench, "btn_upgrade_diam");
    EXPECT_FALSE(Weapons().GetCurUpgradeData().HasMuffler());
}

TEST_F(UpgradeTest, AWarningChoosesTheCheapestPartThatHelps) {
    const MissionEntity* hard = ConfigManager::Instance()->GetMissionEntity(2, 20);
    Give("320 coins");
    Open(Bench, TiaoZhuanType::ChooseToUpgradeGun, ShengjiPanelItem{.entity = hard});
    EXPECT_EQ(Panel().SelectCom(), scope);
    EXPECT_EQ(Marked(), "scope");
    EXPECT_TRUE(Sees(Bench, "list_atts[0].lable_att"));
    EXPECT_TRUE(TextOf(Bench, "list_atts[0].lable_att").starts_with("[size=30][color=#FF0000]"));
    // Kept to compare addresses at the end: going through the shop and opening the bench anew must
    // leave the same model standing.
    const SceneObject* model = Panel().Weapon();
    // The purchase moves the mark to the next useful part but leaves the selection where the
    // player put it.
    Tap(Bench, "btn_upgrade_coin");
    EXPECT_EQ(Panel().SelectCom(), scope);
    EXPECT_EQ(Marked(), "muzzle") << "the body costs the same, and comes later";
    Windows().ShowShopPanelByIndex(0);
    Tap(PanelName::ShopPanel, "btn_return");
    EXPECT_EQ(Panel().SelectCom(), scope);
    EXPECT_EQ(Marked(), "muzzle") << "a look into the shop changes nothing";

    // Opened for another reason, the bench has to drop the marks and the red hints that belonged
    // to the warning.
    Open(Bench, TiaoZhuanType::JackpotToWeapon);
    EXPECT_EQ(Marked(), "");
    EXPECT_FALSE(Sees(Bench, "list_atts[0].lable_att"));
    EXPECT_EQ(Panel().Weapon(), model);
}

TEST_F(UpgradeTest, ALossBringsOneFreeClip) {
    PartOffers::ShowFreeUpClipTip();
    EXPECT_FALSE(Sees(PanelName::GameTipPlusWindow)) << "before 1-7";
    Give("passed up to 1-7");
    StartMission("Main_01_08");
    PartOffers::ShowFreeUpClipTip();
    // Showing the tip does not use up the gift. It is spent when the button is pressed.
    EXPECT_TRUE(VariousTimesManager::Instance()->IsFreeUpClipLeft("Main_01_08")) << "until it is taken";
    // Two presses on the button must still give a single clip, as the level and both counters
    // below show.
    Tap(PanelName::GameTipPlusWindow, "card.btn_ok", 2);
    Tap(PanelName::PartAdsWindow, "btn_close");
    EXPECT_EQ(Level(clip), 1);
    // The gift is counted twice over, once under a key that ends with the mission and once under
    // the bare key.
    EXPECT_EQ(Preferences::Current().GetInt("FREE_FREEUPCLIP_KEYMain_01_08"), 1);
    EXPECT_EQ(Preferences::Current().GetInt("FREE_FREEUPCLIP_KEY"), 1);
}

TEST_F(UpgradeTest, AFilmsLevelIsThereWhenItsSheetTellsOfIt) {
    constexpr PanelName Parts = PanelName::PartUpWindow, Sheet = PanelName::PartAdsWindow;
    // Clip starts at level 1, so the film below has to bring it to 2, and the numbers on the sheet
    // are those of level 2.
    Weapons().GetCurWeaponData()->Upgrade(clip);
    Show(Parts, PartUpWindowBase{"101", {scope, clip}});
    Tap(Parts, "list_partup[1]");
    WatchFilm();
    // Unlike the record of the day's films, this one joins weapon and part without an underscore.
    EXPECT_EQ(GameManager::Instance()->UpgradedPartsName.Get(), "|101clip");
    EXPECT_EQ(TextOf(Sheet, "list_shuxing[0].text_newnum"), "4");
    EXPECT_EQ(TextOf(Sheet, "list_shuxing[1].text_newnum"), "3.05");
    // Checked while the sheet is still open. The level must not depend on the sheet being closed,
    // and closing it with two presses must not add another.
    EXPECT_EQ(Level(clip), 2) << "or the end of the program would lose it";
    Tap(Sheet, "btn_close", 2);
    EXPECT_EQ(Level(clip), 2);
}

TEST_F(UpgradeTest, APartOnOfferCostsFourFifthsOfItsDiamonds) {
    constexpr PanelName Offer = PanelName::UpDiscountWindow;
    Give("4 diamonds");
    PartOffers::ShowUpDiscountWindow(body);
    EXPECT_EQ(TextOf(Offer, "text_bench"), "At the bench: 320 coins, and no wait.");
    // Four diamonds are too few: nothing is raised and the window stays, so the same button can be
    // pressed again below. The second attempt uses up what he has and closes the offer.
    Tap(Offer, "btn_buy");
    EXPECT_EQ(Level(body), 0);
    Give("5 diamonds");
    Tap(Offer, "btn_buy");
    EXPECT_EQ(Level(body), 1);
    EXPECT_EQ(Count(ItemType::Diamond), 0);
    EXPECT_FALSE(Sees(Offer));

    for (const char* other : {"perfected weapon 101", "holds weapon 109"}) { // whose parts cost tokens
        Give(other);
        EXPECT_FALSE(PartOffers::ShowUpDiscountWindow(body)) << other;
    }
}

} // namespace
