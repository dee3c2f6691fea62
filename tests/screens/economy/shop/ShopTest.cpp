// The shop, the refills and the offers of films, through their windows.
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Shops.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/files/Preferences.h"
#include "host/HostService.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/RewardManager.h"
#include "rules/economy/shop/ShopManager.h"
#include "rules/economy/shop/SugarShopMgr.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;
using enum PanelName;

// Starts with an empty purse and far enough on for the offers used here, so the sums below come
// from what a test gives and what the shop pays. A test states its amounts anew with Give where it
// needs them.
class ShopTest : public GameTest {
protected:
    ShopTest() : GameTest({.save = "passed up to 1-14, 0 diamonds, 0 coins"}) {}

    static int Diamonds() { return Count(ItemType::Diamond); }
    void TakeReward() {
        Tap(GetRewardWindow, "btn_close");
        AwaitGone(GetRewardWindow);
    }
    // Reads the buy button of an entry, which shows a price, the way to get it, or that it is
    // sold.
    static std::string Label(const std::string& entry) { return TextOf(ShopPanel, entry + ".btn_buy"); }
    // Keeps the order of the manager, and the tests compare the whole list, so a deal at another
    // place counts as a difference.
    static std::vector<std::string> Deals() {
        std::vector<std::string> ids;
        for (const ShopEntity* row : ShopManager::Instance()->DailyDeals())
            ids.push_back(row->id);
        return ids;
    }
    /// The next film is closed before its end.
    void BreakOffFilm(const std::function<void()>& ask) {
        // Every film takes its outcome from the host. It is changed before the request and put
        // back after a second has run, so the films that follow end as usual.
        auto& outcome = HostService::Current()->films.outcome;
        const auto usual = std::exchange(outcome, desk::Films::Outcome::Failed);
        ask();
        Run(1);
        outcome = usual;
    }
};

TEST_F(ShopTest, TheDaysWeaponIsPaidOnceAndTheNextDayHasNewDeals) {
    Give("62 diamonds");
    Show(ShopPanel);
    Tap(ShopPanel, "list_daily[3].btn_buy");
    EXPECT_EQ(Diamonds(), 62) << "one too few";
    EXPECT_FALSE(WeaponManager::Instance()->CheckWeaponUnlock("110"));

    Give("200 diamonds");
    // The number picks the tab: in these tests 1 leads to list_gift, 2 to list_diamond and 3 to
    // list_coin.
    Show(ShopPanel, ShopPanelItem{1});
    Tap(ShopPanel, "list_gift[0].btn_buy");
    EXPECT_EQ(TextOf(PvpShopBuyTipWindow, "text_item"), "Wagtail · 4000 coins");
    Tap(PvpShopBuyTipWindow, "btn_no");
    AwaitGone(PvpShopBuyTipWindow);
    Show(ShopPanel);
    Tap(ShopPanel, "list_daily[3].btn_buy", 2);
    // Tapping the deal twice opens the question and takes nothing yet. The price is due with the
    // answer, and two taps on yes take 72 once: 200 - 72 = 128.
    EXPECT_EQ(Diamonds(), 200);
    const std::string facts = TextOf(PvpShopBuyTipWindow, "text_facts");
    EXPECT_NE(facts.find("Damage 75 · Range 260ft · Zoom 2x · Rounds 5 · Reload 1.8s"), facts.npos) << facts;
    EXPECT_NE(facts.find("6000 coins"), facts.npos) << facts;
    Tap(PvpShopBuyTipWindow, "btn_yes", 2);
    EXPECT_EQ(Diamonds(), 128);
    EXPECT_TRUE(WeaponManager::Instance()->CheckWeaponUnlock("110"));
    EXPECT_EQ(Label("list_daily[3]"), "Sold");

    Give("passed up to 1-30");
    // Two hours later it is still the same day, and the deals must stay, although the save is now
    // much further on.
    Restart(2h);
    EXPECT_EQ(Deals(), (std::vector<std::string>{"2", "1", "3", "201", "101"}))
        << "a new chapter, the same day";
    Show(ShopPanel, ShopPanelItem{1});
    EXPECT_EQ(Label("list_gift[0]"), "Sold") << "the pack with that weapon";
    Give("400 diamonds");
    // The two packs cost 400 together, 160 of it for the second one. Each button is tapped twice,
    // and a double payment would fail for want of diamonds or leave the wrong sum.
    for (const std::string pack : {"list_gift[1]", "list_gift[2]"}) {
        Tap(ShopPanel, pack + ".btn_buy", 2);
        TakeReward();
    }
    EXPECT_EQ(Diamonds(), 0);

    Restart(24h);
    // The first three deals stay from day to day, while the last two, the weapon and the item,
    // move on from 201 and 101 to 202 and 102.
    EXPECT_EQ(Deals(), (std::vector<std::string>{"2", "1", "3", "202", "102"}));
    Show(ShopPanel, ShopPanelItem{1});
    EXPECT_EQ(Label("list_gift[1]"), "Sold") << "once for all";
    EXPECT_EQ(Label("list_gift[2]"), "160") << "once a day";

    // An id that is in no table falls back to the day's own deal, here 202, while the known 101 is
    // taken as saved.
    ShopManager::Instance()->SaveDayDisItemAndWeaponID({"gone", "101"});
    EXPECT_EQ(Deals(), (std::vector<std::string>{"2", "1", "3", "202", "101"}));
}

TEST_F(ShopTest, NoWeaponIsSoldWhileEverybodyPlaysWithTheSame) {
    const auto packs = [] { return ShopManager::Tab(ShopCategory::Gift).size(); };
    Begin({.save = "passed up to 1-2"});
    // Four deals and two packs up to 1-2; from 1-3 on the deal 201 and a third pack join them. The
    // lambda counts afresh each time it is called.
    EXPECT_EQ(Deals(), (std::vector<std::string>{"2", "1", "3", "101"}));
    EXPECT_EQ(packs(), 2u);
    Give("passed up to 1-3");
    EXPECT_EQ(Deals(), (std::vector<std::string>{"2", "1", "3", "201", "101"}));
    EXPECT_EQ(packs(), 3u);
}

TEST_F(ShopTest, DiamondsAreFreeOnceADayAndThenCostAFilm) {
    Show(ShopPanel);
    Tap(ShopPanel, "list_btn[2]");
    EXPECT_EQ(Label("list_diamond[0]"), "Free today");
    Tap(ShopPanel, "list_diamond[0].btn_buy");
    TakeReward();
    EXPECT_EQ(Diamonds(), 5);
    EXPECT_EQ(Label("list_diamond[0]"), "Film");

    // Breaking the film off pays nothing, and the offer remains for another try.
    BreakOffFilm([&] { Tap(ShopPanel, "list_diamond[1].btn_buy"); });
    EXPECT_EQ(Diamonds(), 5);
    Tap(ShopPanel, "list_diamond[1].btn_buy", 2);
    WatchFilm();
    TakeReward();
    // 5 + 10: the two taps led to one film, and the offer is then used up for the day.
    EXPECT_EQ(Diamonds(), 15);
    EXPECT_FALSE(CanTap(ShopPanel, "list_diamond[1].btn_buy"));

    Tap(ShopPanel, "list_diamond[0].btn_buy");
    // The panel is taken away while the film runs. The 5 diamonds must arrive all the same, so the
    // payment may not hang on the window that asked for it.
    Windows().HidePanelNew(ShopPanel, {}, true);
    WatchFilm();
    EXPECT_EQ(Diamonds(), 20) << "the shop was gone by then";

    // A start 40 seconds before midnight. The comparison with the beginning of the text lets 39 to
    // 30 seconds pass, since a little time goes by before it is read.
    RestartAt("2026-05-14 23:59:20");
    Show(ShopPanel, ShopPanelItem{2});
    EXPECT_EQ(Label("list_diamond[0]"), "Free today");
    EXPECT_EQ(Label("list_diamond[1]"), "Film");
    EXPECT_TRUE(TextOf(ShopPanel, "text_time").starts_with("00:00:3")) << TextOf(ShopPanel, "text_time");
}

TEST_F(ShopTest, WhoLacksMoneySeesItOnThePriceAndIsToldWhat) {
    struct Case {
        PanelName window;
        std::any payload;
        const char *chosen, *button, *words;
    };
    TestNeed::Instance()->noGuid = true;
    Give("holds weapon 101"); // whose parts cost coins
    // Each case names a window, what it is opened with, something to tap first if need be, the
    // element that shows the price, and the words of the tip.
    for (const auto& [window, payload, chosen, button, words] :
         {Case{ShopPanel, ShopPanelItem{3}, "", "list_coin[0].btn_buy", "Not enough diamonds"},
          Case{TicketWindow, {}, "", "lab_item.btn_buy", "Not enough diamonds"},
          Case{CommonBoxPanel, {}, "", "boxes.btn_one.price", "Not enough diamonds"},
          Case{JackPotWindow, {}, "", "btn_cost.price", "Not enough diamonds"},
          Case{ShengjiPanel, {}, "btn_scope", "btn_upgrade_coin.price", "Not enough coins"},
          Case{WuqikuPanel, {}, "list_weapon[3]", "btn_coinCost.price", "Not enough coins"},
          Case{PvpShopPanel, {}, "", "list_all[0].btn_buy", "Not enough tokens"},
          Case{SugarShopPanel, {}, "", "com_shoplist[0].btn_buy", "Not enough candy"}}) {
        SCOPED_TRACE(NameOf(window));
        // Set anew for each case, because the one before it ends with a full purse.
        Give("0 diamonds, 0 coins, 0 of Token, 0 of Candy");
        Show(window, payload);
        if (*chosen)
            Tap(window, chosen);
        // Some names lead to a price inside a button and some to the button itself. From
        // btn_cost.price the purse is btn_cost.price.purse and the tap goes to btn_cost. Without
        // .price, rfind finds nothing and the whole name is kept.
        const std::string price = button, purse = price + ".purse";
        EXPECT_TRUE(IsOnPage(window, purse, "short"));
        Tap(window, price.substr(0, price.rfind(".price")));
        ASSERT_TRUE(Sees(TipWindow));
        EXPECT_EQ(TextOf(TipWindow, "Text_Title"), words);
        // The window stays open while the money comes in, so the price has to change its look by
        // itself.
        Give("9999 diamonds, 99999 coins, 9999 of Token, 9999 of Candy");
        EXPECT_TRUE(IsOnPage(window, purse, "enough")) << "at once";
        Windows().HidePanelNew(window, {}, true);
        // Waits for the tip to go, or the next case could see this one and take it for its own.
        AwaitGone(TipWindow);
    }
}

TEST_F(ShopTest, TheStatusBarLeadsInAndEscapeBack) {
    Give("500 diamonds, 1 of Candy");
    TestNeed::Instance()->noGuid = true;
    WeaponManager::Instance()->PushWeapon = true;
    Tap(StartPanel, "btn_start");
    Run(1);
    EXPECT_EQ(Child(HomePanel, "btn_sugarshop").Position().x, Child(HomePanel, "btn_equip").Position().x)
        << "the row that moves up has kept the offset with which it slides in";
    Tap(HomePanel, "btn_sugarshop");
    // The tips are marked as told beforehand, so that none of them stands above a screen when the
    // keys are pressed.
    Preferences::Current().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 0);
    for (const char* tip : {"tip002", "tip003", "tip005", "tip007"})
        VariousTimesManager::Instance()->SetGameTipTimes(tip);
    for (const PanelName below : {SugarShopPanel, HomePanel, NewChoosePanel}) {
        SCOPED_TRACE(NameOf(below));
        Show(below);
        Run(1);
        // Noted before the shop opens: if Enter went through to the screen below, it could spend
        // energy there.
        const int energy = Count(ItemType::Power);
        Tap(ZhuangtaiWindow, "com_energy.btn_shop");
        Run(0.6);
        EXPECT_TRUE(CanTap(ShopPanel, "list_daily[0].btn_buy"));
        Press("Return");
        Run(0.3);
        EXPECT_EQ(Count(ItemType::Power), energy) << "Enter has reached the screen below";
        // Enter must not buy the deal under it either, so the diamonds stay at 500.
        EXPECT_EQ(Diamonds(), 500);
        Press("Escape");
        EXPECT_TRUE(Sees(below) && !Sees(ShopPanel));
    }
}

TEST_F(ShopTest, ADoubleClickBuysOnceWhatHasNoLimit) {
    Give("100 diamonds");
    Show(ShopPanel, ShopPanelItem{3});
    Run(0.6);
    // Both clicks come straight after each other, with no run between them. No daily limit would
    // stop the second purchase here, so the shop itself has to.
    for (int click = 0; click < 2; ++click)
        TapAt(Child<ui::Button>(ShopPanel, "list_coin[0].btn_buy"));
    // One purchase costs 20 and brings 1600 coins. Two would have left 60 diamonds and 3200 coins.
    EXPECT_EQ(Diamonds(), 80);
    EXPECT_EQ(Count(ItemType::Coin), 1600);
}

TEST_F(ShopTest, EnergyAndTicketsAreSoldOnlyWhenAllOfThemFit) {
    // Looks for an entry whose reward begins with energy instead of relying on its id; the test
    // stops if there is none.
    const SugarShopEntity* candyEnergy = nullptr;
    for (const SugarShopEntity& row : ConfigManager::Instance()->lstSugarShopEntity)
        if (row.rewardCode.starts_with("Item_Power"))
            candyEnergy = &row;
    ASSERT_TRUE(candyEnergy);
    // The pack adds 30 energy and 10 tickets, and each may reach 50. From 21 energy it would be
    // 51, from 41 tickets 51 as well, and either is enough to refuse the whole pack. With 20 and
    // 40 both fit exactly.
    for (const auto& [purse, isSold] : {std::pair("21 energy, 40 of Ticket", false),
                                        {"20 energy, 41 of Ticket", false},
                                        {"20 energy, 40 of Ticket", true}}) {
        SCOPED_TRACE(purse);
        Give(std::string(purse) + ", 160 diamonds");
        Show(ShopPanel, ShopPanelItem{1});
        Run(4);
        Tap(ShopPanel, "list_gift[2].btn_buy"); // 30 energy and 10 tickets
        EXPECT_EQ(Diamonds(), isSold ? 0 : 160);
        Windows().HidePanelNew(GetRewardWindow);
    }
    // The highest energy at which the entry still fits: the limit less what it brings.
    const int most = ItemManager::MostPower - RewardList(candyEnergy->rewardCode)[0].getCount;
    // The refused case comes first, because the window that opens in the other one would still be
    // on the screen.
    for (const int energy : {most + 1, most}) {
        Give(std::to_string(energy) + " energy");
        SugarShopMgr::CheckRewardTurn(*candyEnergy);
        EXPECT_EQ(Sees(SugarShopBuyTipWindow), energy == most);
    }
}

TEST_F(ShopTest, TheOpenShopHasNewDealsFromMidnightOn) {
    Show(ShopPanel, ShopPanelItem{2});
    Tap(ShopPanel, "list_diamond[0].btn_buy");
    TakeReward();
    EXPECT_EQ(Label("list_diamond[0]"), "Film");
    // Far enough to pass midnight while the shop is open. It is not shown again, so the label has
    // to change by itself.
    Skip(14h);
    Run(1);
    EXPECT_EQ(Label("list_diamond[0]"), "Free today");
}

TEST_F(ShopTest, TicketsThatCannotBePaidStayOnOffer) {
    // One less than the 50 that lab_ticket costs. The failed purchase must leave the window
    // usable, and the single ticket is then bought for 10: 49 - 10 = 39.
    Give("49 diamonds");
    const int tickets = Count(ItemType::Ticket);
    Show(TicketWindow);
    Tap(TicketWindow, "lab_ticket.btn_buy");
    Run(0.6);
    Tap(TicketWindow, "lab_item.btn_buy");
    EXPECT_EQ(Diamonds(), 39);
    EXPECT_EQ(Count(ItemType::Ticket), tickets + 1);
}

TEST_F(ShopTest, TheFirstGiftOfADayPaysDouble) {
    // Takes either gift as a pointer to a method, asks for it without a callback and watches the
    // film to its end.
    const auto watch = [&](void (RewardManager::*gift)(std::function<void()>)) {
        (RewardManager::Instance()->*gift)({});
        WatchFilm();
    };
    // Comes first on purpose: a film that is broken off must not use up the double payment of the
    // day.
    BreakOffFilm([] { RewardManager::Instance()->CoinRewardByVideo(); });
    watch(&RewardManager::DiamondRewardByVideo);
    watch(&RewardManager::CoinRewardByVideo);
    watch(&RewardManager::CoinRewardByVideo);
    // The diamond gift is 4, doubled to 8. The coins come from a doubled and a plain gift, 600 +
    // 300, so watching for diamonds did not use up the doubling for coins.
    EXPECT_EQ(Diamonds(), 8);
    EXPECT_EQ(Count(ItemType::Coin), 900);

    Restart(24h);
    VariousTimesManager::Instance()->SetGameTipTimes("tip005"); // the lessons of the upgrade screen
    VariousTimesManager::Instance()->SetGameTipTimes("tip007");
    Show(ShengjiPanel);
    EXPECT_EQ(TextOf(ShengjiPanel, "btn_adsdia"), "8");
    Tap(ShengjiPanel, "btn_adsdia");
    WatchFilm();
    EXPECT_EQ(Diamonds(), 16);
    // After the first gift the label falls back from 8 to 4, while the coins, not yet asked for
    // today, keep their mark.
    EXPECT_EQ(TextOf(ShengjiPanel, "btn_adsdia"), "4");
    EXPECT_TRUE(Sees(ShengjiPanel, "btn_adscoin.first") && !Sees(ShengjiPanel, "btn_adsdia.first"));
}

TEST_F(ShopTest, EverySmallOfferIsDeclinedByEscapeAndPaysOnce) {
    using enum ItemType;
    // Read once before the loop; two rows of the table build their expected coins on it.
    const int coins = 2 * MissionsManager::Instance()->GetDynamicReward();
    const QVSDKManager& host = *QVSDKManager::Instance();
    int hints = 0;
    const auto askForHint = [&] {
        // The window does not close by itself on yes here: the action counts the hint and hides
        // the window.
        Windows().ShowUseGpsWindow({.yesAction = [&] { ++hints, Windows().HideUseGpsWindow(); }});
    };
    // One row for each offer: what is tapped, whether a film follows and how the purse changes,
    // with costs as negative numbers. A row has a function of its own where the window needs a
    // payload or a special call; otherwise Show is enough.
    const struct {
        PanelName window;
        const char* button;
        bool isFilm;
        std::map<ItemType, int> gains;
        std::function<void()> open = {};
    } offers[]{
        {DiamondWindow,
         "lab_ads.btn_buy",
         true,
         {{Diamond, host.videoDiamond}},
         [] { Windows().ShowBuyDiamondWindow({}); }},
        {MoneyWindow,
         "lab_ads.btn_buy",
         true,
         {{Coin, host.videoCoin}},
         [] { Windows().ShowBuyCoinWindow({}); }},
        {PowerAddWindow, "btn_ok", false, {{Diamond, -30}, {Power, 10}}},
        {TicketWindow, "lab_item.btn_buy", false, {{Diamond, -10}, {Ticket, 1}}},
        {TicketWindow, "lab_ticket.btn_buy", false, {{Diamond, -50}, {Ticket, 6}}},
        {AdsWindow, "btn_ads", true, {{Diamond, 10}, {Coin, std::max(coins, 1500)}}},
        {AdsSugarWindow, "btn_ads", true, {{Candy, 80}, {Coin, coins}}},
        {FreeDiamondWindow, "btn_ads", true, {{Diamond, 5}}},
        {GPSWindow, "btn_ok", true, {}, askForHint},
    };
    for (const auto& offer : offers) {
        SCOPED_TRACE(NameOf(offer.window));
        Give("500 diamonds");
        std::map<ItemType, int> expected = offer.gains;
        // Adds what is there now to the expected change. Items the row does not name start from 0
        // in the map, so they are checked as well and have to stay as they are.
        for (const ItemType item : {Diamond, Coin, Power, Ticket, Candy})
            expected[item] += Count(item);
        const auto open = [&] { offer.open ? offer.open() : Show(offer.window); };
        open();
        Run(0.6);
        // Enter first, to show that it accepts nothing, then Escape to decline. The expected sums
        // were set before this, so a payment here would show at the end of the round.
        Press("Return");
        Press("Escape");
        AwaitGone(offer.window);

        open();
        Tap(offer.window, offer.button, 2);
        if (offer.isFilm)
            WatchFilm();
        AwaitGone(offer.window);
        // The hint changes nothing in the purse and brings no reward window to dismiss.
        if (!offer.gains.empty())
            TakeReward();
        for (const auto& [item, count] : expected)
            EXPECT_EQ(Count(item), count) << NameOf(item);
    }
    // One for the accepted offer: neither declining nor the second tap has called the action.
    EXPECT_EQ(hints, 1);
}

TEST_F(ShopTest, TheEnergyWindowStaysWhileTheRetryStillFails) {
    Give("0 energy");
    int tries = 0;
    // The action hands itself on, which is why it has a name and a std::function type. It refers
    // to tries and to itself, and both live until the test ends.
    std::function<void()> start = [&] {
        if (++tries < 3)
            Windows().ShowPowerWindow({.yesAction = start});
    };
    start();
    // The first try comes from the call above and opens the window. The first film leads to try 2,
    // which fails and asks again; the second leads to try 3, which does not, and the window goes.
    for (int film = 0; film < 2; ++film) {
        Run(0.6);
        Tap(PowerWindow, "lab_ads.btn_buy");
        WatchFilm();
    }
    AwaitGone(PowerWindow);
    EXPECT_EQ(tries, 3);
}

TEST_F(ShopTest, AWindowWithoutItsPayloadSaysSoAndCloses) {
    const LogWatch log;
    for (const PanelName window : {PowerWindow, GPSWindow, SugarShopBuyTipWindow, EquipChooseWindow}) {
        Windows().ShowPanelNew(window);
        // A few frames are enough for the window to notice that it has nothing to work with, to
        // log it and to be gone.
        RunFrames();
        EXPECT_FALSE(Sees(window));
        EXPECT_TRUE(log.Has(std::string(NameOf(window)) + " was shown without its payload"));
    }
}

TEST_F(ShopTest, AFilmIsOfferedAfterSevenMissionsOfADayAtMost) {
    const auto offersAfter = [](int missions) {
        // Set to 100 so that chance does not decide whether an offer comes; what is left to stop
        // it is the limit for the day.
        QVSDKManager::Instance()->pushOdds = 100;
        int offers = 0;
        while (missions-- > 0) {
            // Made ready before each mission, so that the count is not cut short by an earlier
            // offer.
            MissionsManager::Instance()->pushReady = true;
            MissionsManager::Instance()->TryPushVipOrAD(MissionType::Main);
            offers += Sees(AdsWindow);
            // Hidden at once, so that the next round counts a new offer and not the one still
            // standing.
            Windows().HidePanelNew(AdsWindow, {}, true);
        }
        return offers;
    };
    EXPECT_EQ(offersAfter(9), 7);
    // The limit was reached on the day before, so a single offer now shows that the count has
    // begun again.
    Restart(24h);
    EXPECT_EQ(offersAfter(1), 1);
}

} // namespace
