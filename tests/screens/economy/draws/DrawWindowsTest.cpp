/*
 * Plays through the boxes, the wheels and the jackpot by tapping their windows, and compares what
 * is shown with what the managers and the purse then hold. A test sets up its state with Give,
 * Show or a record that it loads, draws by tap or by film, and dismisses the reward through
 * TakeReward. Where a certain result is needed, the weights or lists in the managers are changed
 * before the draw. Restarts and skipped hours then check that a paid draw survives, that nothing
 * is paid twice, and that a new day renews the offers.
 */
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/tables/ConfigManager.h"
#include "host/HostService.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/BoxOrder.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/economy/draws/SpinManager.h"
#include "rules/economy/shop/RewardManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/economy/wheels/NewSpinPanel.h"
#include "screens/frontend/guide/GuidManager.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;
constexpr PanelName Boxes = PanelName::CommonBoxPanel, Opening = PanelName::SupplyBoxOpenPanel,
                    Wheels = PanelName::NewSpinPanel, Jackpot = PanelName::JackPotWindow,
                    GearSpin = PanelName::SpinWindow, Question = PanelName::PvpShopBuyTipWindow,
                    Reward = PanelName::GetRewardWindow, Hub = PanelName::HomePanel,
                    Map = PanelName::NewChoosePanel;

struct DrawWindowsTest : GameTest {
    DrawWindowsTest() : GameTest({.framesPerSecond = 20}) {}

    // Waits for the reward to appear but not for it to go. Where the next step needs it gone, the
    // test adds an AwaitGone of its own.
    void TakeReward() {
        AwaitWindow(Reward);
        Tap(Reward, "btn_close");
    }
    /// The field that stands under the pointer; -1 near a border.
    static int UnderPointer(PanelName window, const std::string& wheel) {
        // The disc has 8 fields of 45 degrees, and turning it one way brings up the fields in the
        // other direction. A turn of 225 gives (360 - 225) / 45 = 3, so field 3. A turn of 0 gives
        // 8, which the remainder makes 0.
        const float fields = (360 - std::fmod(Child(window, wheel + ".disc").Turn(), 360.f)) / 45;
        // Up to 0.35 of a field from its middle counts as standing on it. A turn of 100 gives 5.78
        // and so field 6; a turn of 110 gives 5.56, which is 0.44 away from 6, and the answer is
        // -1.
        return std::abs(fields - std::round(fields)) < 0.35f ? static_cast<int>(std::round(fields)) % 8 : -1;
    }
    // Has to name the same level as ShowWheels below, because a test asks for the record of this
    // one after playing those wheels.
    static const MissionEntity& SpinLevel() { return *ConfigManager::Instance()->GetMissionEntity(1, 6); }
    void ShowWheels() { Show(Wheels, NewSpinPanelItem{1, 6}); }
    /// Above the hub, with no lesson or offer in the way.
    void OpenJackpotAfter(int draws) {
        Give("passed up to 1-13");
        TestNeed::Instance()->noGuid = WeaponManager::Instance()->PushWeapon = true;
        // A record with the wanted number of draws is loaded in place of playing them. It starts
        // today, so the draws count for the current day, and it is in force before the hub and the
        // jackpot are shown.
        LotteryDatas today;
        today.GetTimes = draws;
        today.startTime = Daily::Today();
        today.firstGet = true;
        LotteryManager::Instance()->Load(&today);
        Show(Hub);
        Tap(Hub, "extras.btn_jackpot");
        AwaitWindow(Jackpot);
    }
    void CloseFilmEarly(PanelName window, std::string_view button) {
        // The outcome belongs to the host and holds for later films too. It is therefore swapped
        // for this one alone and put back once a second has run, so that the next WatchFilm finds
        // things as before.
        auto& outcome = HostService::Current()->films.outcome;
        const auto before = std::exchange(outcome, desk::Films::Outcome::Failed);
        Tap(window, button);
        Run(1);
        outcome = before;
    }
};

TEST_F(DrawWindowsTest, TheGuideLeadsANewPlayerToHisFirstTwoBoxes) {
    Show(PanelName::EquipmentPanel);
    Tap(PanelName::GameTipWindow, "card.btn_ok");
    TakeReward();
    EXPECT_EQ(TextOf(PanelName::EquipmentPanel, "text_remain"), "3");
    Tap(PanelName::EquipmentPanel, "btn_supplybox");
    Run(0.5);
    // Compared by address: the guide has to point at this very button, not at one that looks like
    // it.
    EXPECT_EQ(GuidManager::Instance()->Target(), &Child(Boxes, "boxes.btn_one"));

    Tap(Boxes, "boxes.btn_one", 2);
    Press("Escape");
    // Escape must not lead out of the opening while the guide is at work; btn_quit is the way on.
    EXPECT_TRUE(Sees(Opening) && Sees(Boxes));
    Tap(Opening, "btn_quit");
    EXPECT_FALSE(GuidManager::Instance()->Target());
    // The second tap on btn_one has opened no second box.
    EXPECT_EQ(EquipmentManager::Instance()->Save().SpecialyusheCount, 1);
    // The number is searched together with the brackets around it, so that 9 is not found inside
    // 19.
    const std::string left = "]" + std::to_string(BoxManager::Instance()->DrawsUntilSure()) + "[";
    EXPECT_NE(TextOf(Boxes, "boxes.btn_desc").find(left), std::string::npos);

    Tap(Boxes, "boxes.btn_open");
    Tap(Opening, "btn_quit");
    EXPECT_TRUE(EquipmentManager::Instance()->CheckEquipmentIsUnlock("5"));
    // The two boxes of the guide are used up, and the button now names a price for the next one.
    EXPECT_TRUE(Sees(Boxes, "boxes.btn_open.price"));
}

TEST_F(DrawWindowsTest, TenBoxesOpenAtOnceAndEachFurtherOpeningIsPaidOnce) {
    Give("21 of LuxuryBox, 1500 diamonds, owns gear 407");
    // With a single piece in the list, the contents of the boxes are known beforehand: the first
    // one brings the piece, and each later one brings tokens for a piece already owned.
    BoxManager::Instance()->SpecialList.ItemList = {
        {.id = "3", .probilty = 1, .quality = EquipmentQuality::Epic}};
    Show(Boxes);
    Tap(Boxes, "boxes.btn_one", 2);
    Wait("the buttons", [&] { return CanTap(Opening, "btn_ten"); });
    // One tap on btn_one opens ten when the stock allows it, and the second tap opens nothing: 21
    // - 10 = 11.
    EXPECT_EQ(Count(ItemType::LuxuryBox), 11);
    EXPECT_FALSE(Sees(Opening, "btn_ten.price"));
    Tap(Opening, "btn_ten", 2);
    EXPECT_EQ(Count(ItemType::LuxuryBox), 1);
    Tap(Opening, "btn_ten", 2); // where the last boxes were opened for nothing
    // One box is left, which is too few for ten, so the game asks before it takes diamonds. Until
    // the answer is yes, the purse stays at 1500.
    AwaitWindow(Question);
    EXPECT_EQ(Count(ItemType::Diamond), 1500);
    Tap(Question, "btn_no");
    Tap(Opening, "btn_ten", 2);
    Tap(Question, "btn_yes");
    Tap(Opening, "btn_ten", 2); // in vain
    // Ten boxes cost 1500 - 60 = 1440 diamonds. Had the two taps before this line been accepted,
    // they would have asked for as much again.
    EXPECT_EQ(Count(ItemType::Diamond), 60);
    // Thirty boxes were opened in three rounds. One of them held the new piece, and the other 29
    // paid 2000 tokens each, 58000 in all.
    EXPECT_EQ(Count(ItemType::Token), 29 * 2000);
    // The list holds the ten rewards of the latest round and not those of the rounds before it.
    EXPECT_EQ(Child<ui::Group>(Opening, "list_reward").Children().size(), 10u);
    Press("Escape");
    // The single box left over was not used towards the paid ten.
    EXPECT_EQ(TextOf(Boxes, "boxes.btn_one.text_remain"), "1");
}

TEST_F(DrawWindowsTest, TheFreeBoxAsksForAWholeFilmAndThenWaits) {
    Show(PanelName::SupplyBoxPanel);
    CloseFilmEarly(PanelName::SupplyBoxPanel, "boxes.btn_free");
    // A film that is broken off opens no box, and the button can still be used for a second try.
    EXPECT_FALSE(Sees(Opening));
    Tap(PanelName::SupplyBoxPanel, "boxes.btn_info");
    Tap(PanelName::BoxProbabilityPanel, "btn_close");
    Tap(PanelName::SupplyBoxPanel, "boxes.btn_free");
    WatchFilm();
    Wait("the way on", [&] { return CanTap(Opening, "btn_quit"); });
    Press("Return");
    EXPECT_FALSE(Sees(Opening));
    // One film counts, the one that was watched; the one closed early has left no trace here.
    EXPECT_EQ(EquipmentManager::Instance()->Save().adstime, 1);
    EXPECT_FALSE(CanTap(PanelName::SupplyBoxPanel, "boxes.btn_free"));
    // The wait runs out while the panel stays open, so the button has to come back without the
    // panel being shown again.
    Skip(5min);
    EXPECT_TRUE(CanTap(PanelName::SupplyBoxPanel, "boxes.btn_free"));
}

TEST_F(DrawWindowsTest, BothWheelsStopOnWhatTheyPay) {
    ShowWheels();
    // So great a weight leaves the other fields next to no chance, and the test can name field 3
    // and its 1500 coins.
    SpinManager::Instance()->normalSpinsList[3].weight = 2'000'000'000;
    Tap(Wheels, "btn_lowspin", 2);
    // Escape during the spin must not close the window: the reward still comes, and the wheel is
    // read afterwards.
    Press("Escape");
    TakeReward();
    EXPECT_EQ(UnderPointer(Wheels, "com_lownewspin"), 3);
    // Two taps were made, but the coins of one spin are there.
    EXPECT_EQ(Count(ItemType::Coin), 1500);

    // The film is closed early, so the great wheel has to be still unspent for the two taps that
    // follow.
    CloseFilmEarly(Wheels, "btn_adsspin");
    Tap(Wheels, "btn_adsspin", 2);
    WatchFilm();
    AwaitWindow(Reward);
    // This wheel is left to chance. Whatever field it stops on, that field must be the one the
    // manager has noted as won, or the picture and the payment would disagree.
    EXPECT_TRUE(SpinManager::Instance()->IsOwned(UnderPointer(Wheels, "com_adsnewspin")));
    TakeReward();
    AwaitGone(Wheels);
    EXPECT_FALSE(PlayerPrefsMgr::GetSpinIsOver(SpinLevel()));
}

TEST_F(DrawWindowsTest, AWheelOutlastsTheMenusThatAreLoadedAnewBelowIt) {
    Give("passed up to 1-9");
    ShowWheels();
    Tap(Wheels, "btn_lowspin");
    AwaitWindow(Reward);
    // The menus are replaced while the wheels and their reward stand above them. Both must still
    // take taps afterwards, which the rest of the test tries out one after the other.
    LoadingSceneManager::LoadUI(Map);
    Wait("the menus", [] { return !LoadingSceneManager::IsLoading(); });
    TakeReward();
    AwaitGone(Reward);
    Tap(Wheels, "btn_return");
    AwaitGone(Wheels);
}

TEST_F(DrawWindowsTest, TheGreatWheelShowsWhatItPaysForARifleThatOneOwns) {
    const std::string prize = "com_adsnewspin.lab_normal7.text_number";
    ShowWheels();
    EXPECT_EQ(TextOf(Wheels, prize), "Wagtail");
    // No spin is running here, so Escape does close the wheels, unlike in the test before the
    // last.
    Press("Escape");
    AwaitGone(Wheels);
    Give("owns weapon 110");
    ShowWheels();
    // For an owner of the rifle the same field shows an amount in place of the name. The wheels
    // are opened again after Give, so the text is read from a freshly filled window.
    EXPECT_EQ(TextOf(Wheels, prize), "×3600");
}

TEST_F(DrawWindowsTest, AWonLevelLeadsToTheWheelsAndTheyToTheMap) {
    // Two levels, one early and one late, go through the same steps, and each round starts from a
    // save of its own.
    for (const auto& [before, level] : {std::pair("1-4", "Main_01_05"), {"1-10", "Main_01_11"}}) {
        SCOPED_TRACE(level);
        // Begin gets a fresh set of options, so the frame rate of the fixture is named here again.
        Begin({.save = std::string("passed up to ") + before, .framesPerSecond = 20});
        TestNeed::Instance()->noGuid = true;
        StartMission(level);
        Win();
        Tap(PanelName::SuccessWindow, "btn_next");
        Tap(Wheels, "btn_lowspin");
        TakeReward();
        Tap(Wheels, "btn_adsspin");
        WatchFilm();
        TakeReward();
        AwaitGone(Wheels);
        Run(1);
        EXPECT_TRUE(Sees(Map)) << "a task of the pass waits for the next win";
    }
}

TEST_F(DrawWindowsTest, AGameThatEndsAtTheWheelsLosesNothingAndPaysNothingTwice) {
    ShowWheels();
    Tap(Wheels, "btn_lowspin");
    AwaitWindow(Reward);
    // The game ends while the first reward is still on the screen. Afterwards the small wheel must
    // be gone from the window, because its spin has been used.
    Restart();
    // The purse is set after the restart, so that whatever the first spin paid does not mix with
    // the sums checked at the end.
    Give("100 diamonds, 0 coins");
    // The great wheel now costs diamonds instead of a film, 100 - 80 = 20 of them, and the raised
    // weight steers it to the field worth 6000 coins.
    QVSDKManager::Instance()->spinCostAd = false;
    SpinManager::Instance()->SpeciaSpinList[0].list[5].weight = 100'000'000;
    ShowWheels();
    EXPECT_FALSE(Sees(Wheels, "btn_lowspin"));
    Run(0.5);
    Press("Return");
    // Enter on the open window must not start the spin that costs diamonds.
    EXPECT_EQ(Count(ItemType::Diamond), 100);
    Tap(Wheels, "btn_adsspin", 2);
    Run(2);
    Restart();
    // The first restart may still hand over what the broken-off spin owed; the second would show
    // it if that were handed over again.
    Restart();
    EXPECT_EQ(Count(ItemType::Diamond), 80);
    EXPECT_EQ(Count(ItemType::Coin), 6000);
}

TEST_F(DrawWindowsTest, NineDrawsBringThreeGiftsAndTheNextDayAFreeDraw) {
    Give("500 diamonds");
    Show(Jackpot);
    Tap(Jackpot, "gloader_touch");
    Tap(PanelName::DescWindow, "btn_close");
    // No gift is due before the third draw, so this tap has to pass without effect.
    Tap(Jackpot, "btn_3");
    // The first draw of the day needs no film, and the second tap must not start another.
    Tap(Jackpot, "btn_ads", 2);
    TakeReward();
    CloseFilmEarly(Jackpot, "btn_ads");
    Tap(Jackpot, "btn_ads");
    WatchFilm();
    TakeReward();
    // One free draw and one watched film make 2; the film closed early is not counted.
    EXPECT_EQ(LotteryManager::Instance()->GetTimes(), 2);

    for (int draw = 3; draw <= 9; ++draw) {
        const int diamonds = Count(ItemType::Diamond);
        Tap(Jackpot, "btn_cost", 2);
        // Paid when the draw starts, 25 diamonds once, although the button was tapped twice.
        EXPECT_EQ(Count(ItemType::Diamond), diamonds - 25);
        Press("Escape");
        // Gives the running light time to come to rest, since the field is looked up by its effect
        // right after.
        Run(5.1);
        const auto& prizes = LotteryManager::Instance()->HorseLempList;
        std::size_t lit = 0;
        // Finds the field that is lit. Its number is also its place in the manager's list, so the
        // reward can be compared with the field the player sees. The loop relies on one being lit.
        while (!Sees(Jackpot, "lab" + std::to_string(lit) + ".effect"))
            ++lit;
        // Read before the reward is dismissed, because the prize is in the purse only after
        // TakeReward.
        const int before = Count(prizes[lit].item);
        TakeReward();
        EXPECT_EQ(Count(prizes[lit].item), before + prizes[lit].count);
        // Gifts are due after draws 3, 6 and 9, under buttons that bear these numbers. The second
        // tap must not fetch a gift twice.
        if (draw % 3 == 0) {
            Tap(Jackpot, "btn_" + std::to_string(draw), 2);
            TakeReward();
        }
    }
    // The third gift is a weapon, and taking it leads on to the weapons.
    AwaitWindow(PanelName::WuqikuPanel);
    EXPECT_TRUE(WeaponManager::Instance()->CheckWeaponUnlock("205"));

    Restart();
    Show(Jackpot);
    const int diamonds = Count(ItemType::Diamond);
    Tap(Jackpot, "btn_cost");
    // Nine draws are the most for one day, also after a restart: the tap neither draws nor costs
    // anything.
    EXPECT_EQ(Count(ItemType::Diamond), diamonds);
    Restart(24h);
    Show(Jackpot);
    EXPECT_EQ(TextOf(Jackpot, "btn_ads"), "Free");
}

TEST_F(DrawWindowsTest, TheGrandWeaponLeadsFromTheHubIntoTheLibraryAndBack) {
    OpenJackpotAfter(9);
    Tap(Jackpot, "btn_9");
    TakeReward();
    AwaitWindow(PanelName::WuqikuPanel);
    Run(1);
    // The library has taken the place of the hub, so the way back must bring the hub up again by
    // itself.
    EXPECT_FALSE(Sees(Hub));
    Tap(PanelName::WuqikuPanel, "btn_return");
    AwaitWindow(Hub);
}

TEST_F(DrawWindowsTest, GiftsThatNobodyCollectedAreToldOnTheTerrace) {
    OpenJackpotAfter(3);
    Restart(24h);
    // Counted after the restart: the uncollected gift is already in the purse by then, and the
    // window merely tells of it.
    const int coins = Count(ItemType::Coin);
    Show(Hub);
    AwaitWindow(Reward);
    EXPECT_EQ(TextOf(Reward, "Text_desc"), "Won earlier, and never collected.");
    EXPECT_GE(Child<ui::List>(Reward, "btn_close.List_GetAll").Count(), 1);
    TakeReward();
    EXPECT_EQ(Count(ItemType::Coin), coins) << "they were paid before";
    Show(Hub);
    Run(1);
    // Told once: showing the hub a second time must not bring the message back.
    EXPECT_FALSE(Sees(Reward));
}

TEST_F(DrawWindowsTest, MidnightShowsInTheOpenJackpotAndOnItsTile) {
    OpenJackpotAfter(9);
    // Nine draws with their gifts uncollected put a badge on the tile; a day later it has to be
    // gone, although neither window was opened again.
    EXPECT_TRUE(Sees(Hub, "extras.btn_jackpot.badge"));
    Skip(24h);
    Run(1);
    EXPECT_EQ(TextOf(Jackpot, "btn_ads"), "Free");
    EXPECT_FALSE(Sees(Hub, "extras.btn_jackpot.badge"));
}

TEST_F(DrawWindowsTest, AFilmOverMidnightCountsForItsOwnDay) {
    // Starts the game ten seconds before midnight and then runs 25 seconds, so whatever is asked
    // for begins on one day and ends on the next. The day is kept inside the lambda and goes up
    // with each call, so the clock moves forward from one case to the next.
    auto watch = [this, day = 13](const std::function<void()>& ask) mutable {
        RestartAt("2026-05-" + std::to_string(day++) + " 23:59:50");
        Run(0.5);
        ask();
        Run(25);
    };
    watch([] { RewardManager::Instance()->CoinRewardByVideo(); });
    EXPECT_GT(Count(ItemType::Coin), 0);
    // The first gift of a day pays double. The new day still has that gift, so the film was
    // counted for the day on which it began.
    EXPECT_TRUE(RewardManager::PaysDouble(ItemType::Coin));
    watch([] { QVSDKManager::Instance()->ShowAdAndVideo(-16, [] { BoxOrder::OpenFree(); }); });
    EXPECT_EQ(EquipmentManager::Instance()->Save().WatchAdTime, 0);
    watch([this] {
        // Uses up the free draw of the old day, so that btn_ads has to go through a film.
        LotteryManager::Instance()->SetEverDayFirstWatch();
        Show(Jackpot);
        Tap(Jackpot, "btn_ads");
    });
    AwaitWindow(Reward);
    // The draw belongs to the old day: the new one has no draw yet and still offers its free one.
    EXPECT_EQ(LotteryManager::Instance()->GetTimes(), 0);
    EXPECT_TRUE(LotteryManager::Instance()->HasFreeDraw());
}

TEST_F(DrawWindowsTest, TheFestivalBoxesLeadToTheCandyShopAndBack) {
    Give("passed up to 1-9");
    Show(PanelName::SupplyBoxPanel);
    EXPECT_FALSE(Sees(PanelName::SupplyBoxPanel, "btn_sugarshop")) << "nobody has candy, and no fair is on";
    Give("1 of Candy");
    // The panel is shown again after the candy is given; a single one is enough for the button.
    Show(PanelName::SupplyBoxPanel);
    Tap(PanelName::SupplyBoxPanel, "btn_sugarshop");
    Tap(PanelName::SugarShopPanel, "btn_return");
    AwaitWindow(PanelName::SupplyBoxPanel);
}

TEST_F(DrawWindowsTest, TheGearSpinShowsANewPieceAndThenCloses) {
    Show(GearSpin);
    Tap(PanelName::GameTipWindow, "card.btn_ok");
    Tap(GearSpin, "btn_start");
    TakeReward();
    // This wheel has had its spin, and no reward is awaited from the tap; the next one comes from
    // the film.
    Tap(GearSpin, "btn_start");
    Tap(GearSpin, "btn_ads");
    WatchFilm();
    AwaitWindow(Reward);
    // The field under the pointer and the piece that is unlocked have to belong together, here
    // field 2 and piece 204.
    EXPECT_EQ(UnderPointer(GearSpin, "com_spine_ads"), 2);
    EXPECT_TRUE(EquipmentManager::Instance()->CheckEquipmentIsUnlock("204"));
    TakeReward();
    AwaitGone(GearSpin);
}

} // namespace
