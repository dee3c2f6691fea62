// A new player's way through the weapon rooms, by nothing but the game's own buttons.
#include "app/loading/LoadingSceneManager.h"
#include "core/PanelName.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "screens/arsenal/ArsenalTest.h"
#include "screens/frontend/guide/GuidManager.h"

namespace {

// Each test begins anew with an earlier save than the base's, since the first rifle is not yet
// bought there.
class FirstRifleTest : public ArsenalTest {
protected:
    static constexpr PanelName Library = PanelName::WuqikuPanel, Bench = PanelName::ShengjiPanel,
                               Map = PanelName::NewChoosePanel, Bar = PanelName::ZhuangtaiWindow;

    // The bar parts its digits with spaces. Without them "12 500" becomes "12500" and can be
    // compared with std::to_string.
    static std::string CoinsInTheBar() {
        std::string shown = TextOf(Bar, "com_coins.title");
        std::erase(shown, ' ');
        return shown;
    }
    // The next window can be there while the loading screen still covers it, so both conditions
    // have to hold.
    void WinAndGoOn(PanelName next) {
        Win();
        Tap(PanelName::SuccessWindow, "btn_next");
        Wait("the menus", [next] { return Sees(next) && !LoadingSceneManager::IsLoading(); });
    }
    // Compares addresses: the hand must point at this very button, or the wait fails before
    // anything is tapped.
    void FollowHand(PanelName window, std::string_view button) {
        Wait("the hand", [&] { return GuidManager::Instance()->Target() == &Child(window, button); });
        Tap(window, button);
    }
};

TEST_F(FirstRifleTest, IsBoughtWithTheGiftImprovedAndHeldAgainAfterATrial) {
    Begin({.save = "passed up to 1-2"});
    StartGame();
    WinAndGoOn(Library);
    // Taken before the gift. The bar must then go from this sum to 600 more and, after the
    // purchase, back to it, which makes the rifle cost exactly the gift.
    const int earned = Count(ItemType::Coin);
    EndTip();
    Wait("the gift", [this] { return CanTap(PanelName::GetRewardWindow, "btn_close"); });
    // The gift is on show but not yet taken, so the bar still has the old sum.
    EXPECT_EQ(CoinsInTheBar(), std::to_string(earned));
    TakeReward();
    Run(0.5);
    EXPECT_FALSE(Sees(PanelName::GameTipWindow) || GuidManager::Instance()->Target())
        << "the coins fly in full view";
    Wait("the hand", [] { return GuidManager::Instance()->Target(); });
    Run(0.1);
    EXPECT_EQ(CoinsInTheBar(), std::to_string(earned + 600));
    FollowHand(Library, "btn_coinCost");
    Run(0.1);
    EXPECT_EQ(CoinsInTheBar(), std::to_string(earned));
    // The colour tag must not occur at all in the title of the third attribute.
    EXPECT_EQ(TextOf(Library, "list_atts[2].text_title").find("#F85555"), std::string::npos)
        << "the lesson's own purchase is shown by what it does better";
    Tap(Library, "btn_return");

    Tap(PanelName::HomePanel, "btn_campaign");
    Tap(Map, "card.btn_start");
    Wait("the briefing", [] { return Sees(PanelName::MissionBiefingPanel); });
    AwaitFight();
    WinAndGoOn(Map);
    FollowHand(Map, "card.btn_upgrade");
    EndTip();
    FollowHand(Bench, "btn_upgrade_coin");
    // The glow fades in and out, so the wait looks for any model whose glow has passed 0.3 at the
    // moment.
    Wait("the glow of the new scope", [] {
        return std::ranges::any_of(GetWorld().FindAll<picture::ModelRenderer>(),
                                   [](const auto* part) { return part->Glow().a > 0.3f; });
    });
    EXPECT_EQ(Level(ComponentCategory::scope), 1);
    EXPECT_EQ(CoinsInTheBar(), std::to_string(Count(ItemType::Coin)));
    Tap(Bench, "btn_return");

    Tap(Map, "btn_back");
    Tap(PanelName::HomePanel, "btn_weapon");
    Tap(PanelName::ArsenalPanel, "list_type[0]");
    Tap(Library, "list_weapon[2]");
    Tap(Library, "btn_adstrial");
    WatchFilm();
    // Noted instead of written out, for the cell's place in the list decides which rifle it is. A
    // rifle on trial counts as the one in hand at once.
    const std::string tried = InHand();
    EXPECT_NE(tried, "101");
    Tap(Library, "btn_return");
    Tap(PanelName::ArsenalPanel, "btn_return");
    Tap(PanelName::HomePanel, "btn_campaign");
    Tap(Map, "level4.btn_level");
    Tap(Map, "card.btn_start");
    Wait("the briefing", [] { return Sees(PanelName::MissionBiefingPanel); });
    AwaitFight();
    EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->id, tried);
    WinAndGoOn(Map);
    // One mission won ends the trial and puts his own rifle back in his hand.
    EXPECT_EQ(InHand(), "101");
}

/// Pause and back lead out of the first levels, too.
TEST_F(FirstRifleTest, WaitsForTheThirdLevelAndIsNotSoldTwice) {
    Begin({.save = "passed up to 1-1, 900 coins"});
    StartGame();
    Run(1);
    Press("Escape");
    Tap(PanelName::PauseWindow, "btn_quit");
    Wait("the map", [] { return Sees(Map) && !LoadingSceneManager::IsLoading(); });
    // This early the map offers neither the upgrade nor the choice of a weapon, and home shows no
    // way to the weapons.
    EXPECT_FALSE(Sees(Map, "card.btn_upgrade") || CanTap(Map, "card.btn_weapon"));
    Tap(Map, "btn_back");
    EXPECT_TRUE(Sees(PanelName::HomePanel, "btn_campaign"));
    EXPECT_FALSE(Sees(PanelName::HomePanel, "btn_weapon"));

    // Opened directly, as no button leads here yet.
    Show(Library);
    Run(1);
    EXPECT_FALSE(Sees(PanelName::GameTipWindow)) << "the gift comes later";
    Tap(Library, "list_weapon[0]");
    Tap(Library, "btn_coinCost");
    // He bought the rifle beforehand, so the third level leads back to the map and not into the
    // library, as it does in the test above.
    StartMission("Main_01_03");
    WinAndGoOn(Map);
    EXPECT_EQ(InHand(), "101");
}

TEST_F(FirstRifleTest, WaitsForWhoEndsTheProgramBeforeHeBuysIt) {
    Begin({.save = "passed up to 1-2"});
    StartGame();
    // Ends the program between the victory and the way to the library, so neither the gift nor the
    // purchase has happened.
    Win();
    Restart();
    EXPECT_EQ(InHand(), "103") << "the lent rifle is gone";
    Tap(PanelName::StartPanel, "btn_start");
    // After the restart the lesson begins at home instead of behind the victory, but the gift and
    // the hand still come.
    FollowHand(PanelName::HomePanel, "btn_weapon");
    EndTip();
    TakeReward();
    FollowHand(Library, "btn_coinCost");
    EXPECT_EQ(InHand(), "101");
}

} // namespace
