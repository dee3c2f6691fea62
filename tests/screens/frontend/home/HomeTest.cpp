/*
 * Drives the hub window by taps and keys and checks which buttons, badges, hints and offers it
 * shows and where they lead. The fixture knows two ways home: a plain one over the title, and a
 * seasoned one that first counts lessons and the offer of the day as had, so that nothing lies
 * over the button a test wants. Several tests then hide and show the hub again, because it takes
 * up changed counters and times on being shown. The managers are singletons which the tests write
 * to directly, so such a write must come before the showing that it is to influence.
 */
#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Economy.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "gameplay/missions/story/MainController.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/economy/shop/RewardManager.h"
#include "rules/economy/shop/ShopManager.h"
#include "screens/frontend/guide/GuidManager.h"
#include "screens/frontend/guide/GuidPanel.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;
constexpr PanelName Hub = PanelName::HomePanel;

class HomeTest : public GameTest {
protected:
    // Three more frames pass once the hub is there, so that a check right after the call does not
    // judge its very first frame.
    void ComeHome() {
        Tap(PanelName::StartPanel, "btn_start");
        AwaitWindow(Hub);
        RunFrames(3);
    }
    /// Has had all lessons, and the offer of the day.
    void ComeHomeSeasoned() {
        // Both halves are needed. After 1-14 ten of the twelve doors counted in
        // OneThingOpensAfterTheOther are open, and the one candy keeps its shop from staying shut.
        Give("passed up to 1-14, 1 of Candy");
        LearnAll();
        // This has to be set before the hub opens, for an offer window over it would take the taps
        // meant for the hub.
        WeaponManager::Instance()->PushWeapon = true;
        ComeHome();
    }
    // Covers the lessons around the hub, not the whole game:
    // ANewModeIsPointedAtOnceAndThePlayerMayGoElsewhere has to add three more tips for the map.
    static void LearnAll() {
        VariousTimesManager& times = *VariousTimesManager::Instance();
        for (const char* tip : {"tip002", "tip003", "tip005", "tip007"})
            times.SetGameTipTimes(tip);
        times.SetGuidShowShootRangeTime();
        times.SetGuidShowMeiriTime();
        times.SetGuidShowAgentTime();
    }
    // No restart lies between hiding and showing, so what is limited to once a run stays used up.
    // That is the difference the tests of the hand and of the offers build on.
    void ShowAgain() {
        Windows().HidePanelNew(Hub);
        Show(Hub);
    }
    // Compares addresses and asks about the upgrade button alone. A hand that points at something
    // else gives false just like no hand at all.
    static bool HandPoints() { return GuidManager::Instance()->Target() == &Child(Hub, "btn_upgrade"); }
    static std::vector<EqimentPlayerCtrl*> Figures() { return GetWorld().FindAll<EqimentPlayerCtrl>(true); }
};

TEST_F(HomeTest, TheTitleLeadsIntoTheFirstLevelsAndThenHome) {
    Give("passed up to 1-2");
    StartGame();
    EXPECT_EQ(MainController::Instance->GetMissionID(), "Main_01_03");
    // One level makes the difference: after 1-2 the game went straight into 1-3, after 1-3 the
    // title leads home.
    Begin({.save = "passed up to 1-3"});
    ComeHome();
    EXPECT_TRUE(Sees(PanelName::ZhuangtaiWindow));
    EXPECT_FALSE(Sees(PanelName::StartPanel));
    EXPECT_FALSE(Sees(Hub, "btn_sugarshop"));
    // The upgrade button opens only after 1-4, so at this stage there is nothing for the hand to
    // point at.
    EXPECT_FALSE(HandPoints());
    Tap(Hub, "btn_weapon");
    EXPECT_TRUE(Sees(PanelName::WuqikuPanel)) << "it has the first lessons";
}

// Each listed level has to add exactly one door to the level listed before it. The count starts at
// 0 after 1-3, is 1 after 1-4 and reaches all twelve after 2-2. Only the number is checked, not
// which door it was, so a new door needs a new level in the list as well.
TEST_F(HomeTest, OneThingOpensAfterTheOther) {
    Give("1 of Candy"); // without any its shop stays shut
    TestNeed::Instance()->noGuid = WeaponManager::Instance()->PushWeapon = true;
    const std::pair<PanelName, const char*> doors[]{{Hub, "btn_upgrade"},
                                                    {Hub, "btn_equip"},
                                                    {Hub, "btn_activity"},
                                                    {PanelName::NewChoosePanel, "btn_odd"},
                                                    {Hub, "btn_sugarshop"},
                                                    {Hub, "extras.btn_pass"},
                                                    {PanelName::NewChoosePanel, "btn_gamble"},
                                                    {PanelName::NewChoosePanel, "btn_extra"},
                                                    {Hub, "extras.btn_jackpot"},
                                                    {Hub, "btn_agent"},
                                                    {Hub, "btn_masks"},
                                                    {PanelName::NewChoosePanel, "btn_pvp"}};
    std::size_t open = 0;
    for (const std::string level : {"1-3", "1-4", "1-6", "1-7", "1-8", "1-9", "1-10", "1-11", "1-12", "1-13",
                                    "1-14", "2-1", "2-2"}) { // the fifth brings the wheel
        Give("passed up to " + level);
        std::size_t seen = 0;
        for (const PanelName window : {Hub, PanelName::NewChoosePanel}) {
            Show(window);
            // The window is compared first, so Child is asked only for buttons of the window that
            // is showing now.
            for (const auto& [where, button] : doors)
                seen += where == window && Child(window, button).IsVisible();
            Windows().HidePanelNew(window, {}, true);
        }
        EXPECT_EQ(seen, open++) << "after " << level;
    }
}

TEST_F(HomeTest, EachWayLeadsOutOnceAndBack) {
    ComeHomeSeasoned();
    using enum PanelName;
    const std::pair<const char*, PanelName> ways[]{
        {"btn_weapon", ArsenalPanel},          {"btn_upgrade", ShengjiPanel},
        {"btn_campaign", NewChoosePanel},      {"btn_activity", ActivityPanel},
        {"btn_sugarshop", SugarShopPanel},     {"extras.btn_pass", GamePassPanel},
        {"extras.btn_jackpot", JackPotWindow}, {"btn_sign", DaySevenPanel}};
    for (const auto& [button, window] : ways) {
        SCOPED_TRACE(button);
        Tap(Hub, button, 2);
        AwaitWindow(window);
        // How many presses a window takes differs, so keys are pressed until the hub is back.
        // Return answers tips and guides that come up on the way, Escape closes the rest. Seeing
        // the hub is not enough by itself, as a window may lie over it.
        Wait(
            "the way back",
            [&] {
                Press(Sees(GameTipWindow) || Sees(GuidPanel) ? "Return" : "Escape");
                Run(0.2);
                return Sees(Hub) && !Sees(window);
            },
            10);
    }
    // After eight trips there is still a single figure: no return may leave a second one behind.
    EXPECT_EQ(Figures().size(), 1u);
    Run(0.5);
    // Measured after half a second, when the two buttons must stand in one column again.
    EXPECT_EQ(Child(Hub, "btn_sugarshop").Position().x, Child(Hub, "btn_weapon").Position().x);
    Tap(Hub, "btn_equip");
    EXPECT_TRUE(Sees(EquipmentPanel));
    EXPECT_FALSE(Sees(Hub));
    EXPECT_EQ(Child(CommonBgPanel).Alpha(), 1) << "the terrace rests";
}

// The first tap on the agent button ends at a hand over the gear, the second one at the
// explanation and then at the run itself. The same button thus gives two different tips, depending
// on whether the gear has been pointed out.
TEST_F(HomeTest, BeforeTheFirstRunTheHandLeadsToTheGearAndThenHeHearsWhatARunIs) {
    ComeHomeSeasoned();
    Tap(Hub, "btn_agent");
    Tap(PanelName::GameTipWindow, "card.btn_ok");
    AwaitWindow(PanelName::GuidPanel);
    EXPECT_EQ(GuidManager::Instance()->Target(), &Child(Hub, "btn_equip"));
    // Takes the hand away without following it, so that the agent button can be tapped again.
    GuidManager::Instance()->HideGuidPanel_New();
    Tap(Hub, "btn_agent");
    AwaitWindow(PanelName::GameTipWindow);
    EXPECT_EQ(TextOf(PanelName::GameTipWindow, "card.box.title"), "A whole region");
    Tap(PanelName::GameTipWindow, "card.btn_ok");
    AwaitWindow(PanelName::ActivityRandomWindow);
}

TEST_F(HomeTest, ARunThatCostsAFilmSaysSo) {
    AgentMgr& agent = *AgentMgr::Instance();
    ComeHomeSeasoned();
    // Only the middle pair asks for a film: 2 and 0 do not yet, 3 and 1 do, 3 and 2 do no longer.
    // The first entry spells out the tuple, since bare braces give the list no type to deduce.
    for (const auto& [free, films, look] :
         {std::tuple{2, 0, "secondary"}, {3, 1, "ad"}, {3, 2, "secondary"}}) {
        agent.agentFreeCount = free;
        agent.agentADCount = films;
        ShowAgain();
        EXPECT_TRUE(IsOnPage(Hub, "btn_agent.look", look)) << free << " and " << films;
    }
}

TEST_F(HomeTest, TheHandLeadsToEachLessonOnceARun) {
    Give("passed up to 1-4");
    ComeHome();
    EXPECT_TRUE(HandPoints());
    GuidManager::Instance()->HideGuidPanel_New();
    ShowAgain();
    EXPECT_FALSE(HandPoints());
    Restart();
    ComeHome();
    // An assertion, because the tap below would open the window even without a hand, and the rest
    // would then prove nothing about the lesson.
    ASSERT_TRUE(HandPoints());
    Tap(Hub, "btn_upgrade");
    EXPECT_TRUE(Sees(PanelName::ShengjiPanel));
    EXPECT_EQ(Windows().CurTiaoZhuanType(), TiaoZhuanType::None);

    Restart();
    ComeHome();
    EXPECT_FALSE(HandPoints()) << "the scope was taught";
    // No restart is needed here: nothing has been pointed at since the last one, so this run still
    // has its hand to give.
    Give("passed up to 1-5");
    ShowAgain();
    EXPECT_TRUE(HandPoints());
}

TEST_F(HomeTest, ANewModeIsPointedAtOnceAndThePlayerMayGoElsewhere) {
    constexpr PanelName map = PanelName::NewChoosePanel;
    const auto pointsAt = [this](PanelName window, const char* button) {
        // Stands for a fight that begins. Hints and offers come one to a fight, so without this
        // the second mode would not get its turn.
        EngineNotifications::RaiseMissionStateChanged(MissionState::Briefing, MissionState::Sniping);
        Windows().HidePanelNew(window);
        Show(window);
        Run(0.6);
        return Sees(PanelName::GuidPanel) &&
               WindowOf<GuidPanel>(PanelName::GuidPanel).Target() == &Child(window, button);
    };
    Give("passed up to 1-13");
    LearnAll();
    // Counted as had, so that the wheel of the gamble button is next in line.
    for (const char* tip : {"tip008", "tip039", "tip041"})
        VariousTimesManager::Instance()->SetGameTipTimes(tip);
    ComeHome();
    ASSERT_TRUE(pointsAt(map, "btn_gamble"));
    Press("Up");
    EXPECT_TRUE(CanTap(map, "card.btn_start")) << "he may go elsewhere";
    // The gamble hint was never followed, yet it does not return: having been shown is enough to
    // use it up.
    ASSERT_TRUE(pointsAt(map, "btn_extra")) << "the next fight, the next mode";
    Tap(map, "btn_extra");
    EXPECT_FALSE(Sees(PanelName::GuidPanel));
    EXPECT_TRUE(IsOnPage(map, "tab", "extra"));
    Tap(map, "btn_back");
    Give("passed up to 2-2");
    // After 2-2 the button is open, so only this mark can keep the hand away.
    VariousTimesManager::Instance()->SetPvpTime();
    EXPECT_FALSE(pointsAt(map, "btn_pvp")) << "he has been there";
}

// The rifle goes before the candy, and one offer uses up the turn until a fight begins. An offer
// that cannot be taken does not use it up: the candy then comes at the first showing.
TEST_F(HomeTest, OneOfferComesBetweenTwoFightsAndNoneThatCannotBePaid) {
    constexpr PanelName Rifle = PanelName::NewWeaponShow, Candy = PanelName::SugarSwitchWindow;
    Give("passed up to 1-8, 5 of Candy, 136 diamonds"); // the candy shop is still shut
    LearnAll();
    WeaponManager::Instance()->pushWeaponID = "104";
    ComeHome();
    Tap(Rifle, "btn_showweapon");
    AwaitWindow(PanelName::ArsenalPanel);
    Run(0.6);
    Press("Escape");
    AwaitWindow(Hub);
    Run(1);
    EXPECT_FALSE(Sees(Rifle) || Sees(Candy));
    EngineNotifications::RaiseMissionStateChanged(MissionState::Briefing, MissionState::Sniping);
    ShowAgain();
    EXPECT_TRUE(Sees(Candy));

    // 136 diamonds were enough for weapon 104, 135 are one too few. With 999 money is no
    // hindrance, but 101 is already his. The restart gives the offers a fresh turn.
    for (const auto& [diamonds, weapon] : {std::pair("135", "104"), {"999", "101"}}) { // he owns the last
        Restart();
        Give(std::string(diamonds) + " diamonds");
        WeaponManager::Instance()->pushWeaponID = weapon;
        ComeHome();
        EXPECT_FALSE(Sees(Rifle));
        EXPECT_TRUE(Sees(Candy));
    }
}

TEST_F(HomeTest, AFilmPaysWhatItsTileSaysAndTheFirstDouble) {
    ComeHomeSeasoned();
    const int base = RewardManager::Instance()->coinRewardNum;
    // The order matters, as only the first film pays double: with a base of 500 the tile would say
    // 1000 and then 500. The mark on the tile has to go along with the doubled sum.
    for (const int due : {2 * base, base}) {
        const int before = Count(ItemType::Coin);
        EXPECT_EQ(TextOf(Hub, "extras.btn_coins.title"), std::to_string(due));
        EXPECT_EQ(Sees(Hub, "extras.btn_coins.first"), due > base);
        Tap(Hub, "extras.btn_coins");
        WatchFilm();
        EXPECT_EQ(Count(ItemType::Coin), before + due);
    }
    // Watching for coins leaves the first double of the diamonds untouched.
    EXPECT_TRUE(Sees(Hub, "extras.btn_diamonds.first"));
}

TEST_F(HomeTest, TheBalloonComesNowAndThenUntilItIsPressed) {
    ComeHomeSeasoned();
    EXPECT_TRUE(Sees(Hub, "balloon"));
    ShowAgain();
    EXPECT_FALSE(Sees(Hub, "balloon"));
    // A text that is no time must leave the balloon due instead of keeping it away for good.
    GameManager::Instance()->LastShowBallonTime.Set("once");
    ShowAgain();
    EXPECT_TRUE(Sees(Hub, "balloon"));
    // One second more than the interval, so that the check does not sit on its edge.
    Skip(std::chrono::seconds(RewardManager::Instance()->ballonGiftIntervalTime + 1));
    ShowAgain();
    Tap(Hub, "balloon", 2);
    WatchFilm();
    AwaitWindow(PanelName::GetRewardWindow);
    // Once pressed, the balloon stays away longer than the usual interval: two hours are not
    // enough, a day is.
    for (const auto away : {2h, 24h}) {
        Restart(away);
        ComeHome();
        EXPECT_EQ(Sees(Hub, "balloon"), away == 24h);
    }
}

TEST_F(HomeTest, WhoLacksEnergyIsSentToTheBalloonOnlyWhenItIsThere) {
    ComeHomeSeasoned();
    ShopManager& shop = *ShopManager::Instance();
    for (const ShopEntity* deal : shop.DailyDeals())
        shop.SaveDayBuyShopId(deal->id); // the shop would come first
    // Opens the energy window, reads its note and waits until it is gone, so that the next call
    // starts from the bare hub.
    const auto isNamed = [&] {
        Windows().ShowPowerWindow({});
        RunFrames(3);
        const bool isNamed = TextOf(PanelName::PowerWindow, "text_note").find("balloon") != std::string::npos;
        Tap(PanelName::PowerWindow, "btn_quit");
        AwaitGone(PanelName::PowerWindow);
        return isNamed;
    };
    EXPECT_TRUE(isNamed()) << "it drifts over the hub";
    ShowAgain();
    EXPECT_FALSE(isNamed()) << "the next one takes half an hour";
    // The hub is not shown again after this, so the note has to go by the time that has passed and
    // not only by a balloon already in sight.
    Skip(std::chrono::seconds(RewardManager::Instance()->ballonGiftIntervalTime + 1));
    EXPECT_TRUE(isNamed()) << "it comes with the next window";
}

TEST_F(HomeTest, BadgesFollowWhatWaits) {
    ComeHomeSeasoned();
    // std::stoi throws on a text without a number, so a hidden badge is taken as 0. Two boxes are
    // then added to whatever was there: from 0 the badge must come to 2.
    const int boxes = Sees(Hub, "btn_equip.badge") ? std::stoi(TextOf(Hub, "btn_equip.badge.title")) : 0;
    Give("got Item_AirdropBox_2");
    // The hub has not been shown again: this badge follows the goods by itself.
    EXPECT_TRUE(Sees(Hub, "btn_equip.badge"));
    EXPECT_EQ(TextOf(Hub, "btn_equip.badge.title"), std::to_string(boxes + 2));
    EXPECT_TRUE(Child(Hub, "extras.btn_pass.badge").IsVisible());
    EXPECT_TRUE(Child(Hub, "btn_sign.badge").IsVisible());
    EXPECT_FALSE(Child(Hub, "extras.btn_jackpot.badge").IsVisible());

    Give("holds weapon 110");
    WeaponData& rifle = *WeaponManager::Instance()->GetCurWeaponData();
    // Buys until a part has to be waited for, since early ones may be fitted at once. Weapon 110
    // must have such a step, or the loop would not end.
    while (rifle.GetWaitTime(ComponentCategory::body).empty())
        rifle.UpgradeWithCoin(ComponentCategory::body);
    // The same part is looked at twice, first while it is being made and then a day later, when it
    // lies ready.
    for (const bool isReady : {false, true}) {
        ShowAgain();
        EXPECT_EQ(Child(Hub, "btn_upgrade.badge").IsVisible(), isReady);
        Skip(24h);
    }
    WeaponTrials::Begin("120");
    ShowAgain();
    EXPECT_TRUE(Child(Hub, "btn_upgrade.badge").IsVisible()) << "the button leads to the own rifle";
    EXPECT_FALSE(Child(Hub, "btn_weapon.badge").IsVisible());
    // The ready part belongs to 110. With 101 in his hands the upgrade button no longer leads to
    // it, so the badge moves over to the arsenal.
    Give("holds weapon 101");
    ShowAgain();
    EXPECT_FALSE(Child(Hub, "btn_upgrade.badge").IsVisible());
    EXPECT_TRUE(Child(Hub, "btn_weapon.badge").IsVisible()) << "it is another one's part";
}

TEST_F(HomeTest, RobinDancesTurnsAndStaysAtHome) {
    ComeHomeSeasoned();
    ASSERT_EQ(Figures().size(), 1u);
    const EqimentPlayerCtrl& robin = *Figures()[0];
    const float yaw = robin.GetPlace().Local().Angles().y;
    Run(0.6);
    // A drag to the right has to lower the yaw, by more than 10 for these 30 units. The tap
    // further down, on the same area, must start the dance instead.
    Drag(Hub, "figure", {30, 0});
    Run(0.3);
    EXPECT_LT(robin.GetPlace().Local().Angles().y, yaw - 10);
    Tap(Hub, "figure");
    EXPECT_EQ(robin.CurState(), EqimentPlayerCtrl::State::SPECAIL);
    // The mission does away with the figure, so robin must not be used from here on.
    LoadMission("Main_01_02");
    EXPECT_TRUE(Figures().empty());
}

} // namespace
