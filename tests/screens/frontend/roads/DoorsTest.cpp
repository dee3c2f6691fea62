// Through all doors between the screens, three deep, and back.
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "engine/files/Preferences.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "screens/arsenal/library/WuqikuPanel.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;

// Walks from screen to screen depth first, and checks after each return that the player stands
// just where he stood before. ExitsOf names a screen's way back and its doors; Walk taps them,
// calls itself on the screen it reaches and comes back through Leave. Here puts the player's place
// into one string, which is compared before and after each door. The fixture brings the game to
// the home screen, so each test starts there.
struct Exits {
    const char* back;
    std::vector<std::string> doors;
};
// HomePanel has an empty way back, since the walk begins there and Leave follows only after a door
// has led elsewhere. Doors listed here must be used at least once in the first test.
const std::map<PanelName, Exits> ExitsOf{
    {HomePanel,
     {"",
      {"btn_campaign", "btn_weapon", "btn_upgrade", "btn_equip", "btn_activity", "btn_sugarshop",
       "extras.btn_pass"}}},
    {NewChoosePanel,
     {"btn_back", {"card.btn_weapon", "card.btn_upgrade", "btn_activity", "btn_pvp", "extras.btn_pass"}}},
    {ArsenalPanel, {"btn_return", {"btn_detail", "list_type[0]", "list_type[1]"}}},
    {PanelName::WuqikuPanel, {"btn_return", {"btn_upgrade", "btn_sugarshop"}}},
    {ActivityPanel, {"btn_return", {"btn_pvpshop", "btn_rank", "btn_equipment"}}},
    {PVPPanel, {"btn_return", {"btn_wuqiku", "btn_pvpshop", "btn_paiming"}}},
    {EquipmentPanel, {"btn_return", {"btn_supplybox", "btn_upgrade", "btn_weapon"}}},
    {CommonBoxPanel, {"btn_return", {"boxes.btn_info", "boxes.btn_info_airdorp"}}},
    {PvpShopPanel, {"btn_close", {}}},
    {BoxProbabilityPanel, {"btn_close", {}}}};

class DoorsTest : public GameTest {
protected:
    // The switches are set before the tap on StartPanel, so they already hold when the home screen
    // opens.
    DoorsTest()
        : GameTest({.save = "passed up to 2-5, owns weapon 101, holds weapon 103, 9 energy, 1 of Candy",
                    .framesPerSecond = 20}) {
        TestNeed::Instance()->noGuid = TestNeed::Instance()->checkLevel = true;
        WeaponManager::Instance()->PushWeapon = true;
        Preferences::Current().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 0);
        Tap(StartPanel, "btn_start");
        AwaitWindow(HomePanel);
    }

    std::set<std::pair<PanelName, std::string>> walked;

    static PanelName Screen() {
        // The order of PanelTable::Screens() decides if more than one is visible; with none
        // visible the answer is StartPanel.
        const auto shown =
            std::ranges::find_if(PanelTable::Screens(), [](PanelName each) { return Sees(each); });
        return shown == PanelTable::Screens().end() ? StartPanel : *shown;
    }
    /// Where the player stands, why, and what he has chosen there.
    static std::string Here() {
        std::string place(NameOf(Screen()));
        // The selected weapon is part of the place, so a return to the right screen with another
        // weapon selected still fails.
        if (Screen() == PanelName::WuqikuPanel)
            place += " at " + WindowOf<::WuqikuPanel>(PanelName::WuqikuPanel).SelectID();
        if (Screen() == NewChoosePanel)
            place += " at " + Windows().curmissionEntity->id;
        return place + " for reason " + std::to_string(static_cast<int>(Windows().CurTiaoZhuanType()));
    }
    void Leave() {
        // A screen without an entry is left by btn_return.
        const auto exits = ExitsOf.find(Screen());
        Tap(Screen(), exits == ExitsOf.end() ? "btn_return" : exits->second.back);
    }
    void Walk(int depth) {
        // The tap comes before Here is read, so the noted place already holds this weapon and the
        // way back must restore it.
        if (Screen() == PanelName::WuqikuPanel)
            Tap(PanelName::WuqikuPanel, "list_weapon[0]");
        const PanelName screen = Screen();
        const std::string here = Here();
        const auto visit = [&](PanelName window, const std::string& door) {
            // The traces of nested visits add up, so a failure prints the whole chain of doors
            // that led to it.
            SCOPED_TRACE(here + ", " + door);
            // A door that is hidden now is skipped without failure; the first test finds those
            // that were never walked.
            if (!Sees(window, door))
                return;
            walked.insert({window, door});
            Tap(window, door);
            // A failed ASSERT ends only this visit; Walk then goes on with the next door.
            ASSERT_NE(Screen(), screen);
            if (depth > 1)
                Walk(depth - 1);
            Leave();
            ASSERT_EQ(Here(), here);
        };
        if (const auto exits = ExitsOf.find(screen); exits != ExitsOf.end())
            for (const std::string& door : exits->second.doors)
                visit(screen, door);
        // From ShopPanel this button would lead to no other screen, and the check in visit would
        // fail.
        if (screen != ShopPanel)
            visit(ZhuangtaiWindow, "com_coins.btn_shop");
    }
};

} // namespace

TEST_F(DoorsTest, EachLeadsBackToWhereThePlayerWas) {
    Walk(3);
    for (const auto& [screen, exits] : ExitsOf)
        for (const std::string& door : exits.doors)
            EXPECT_TRUE(walked.contains({screen, door})) << NameOf(screen) << "." << door;
}

TEST_F(DoorsTest, AMissionWaitsForWhoLooksAtWeapons) {
    Tap(HomePanel, "btn_campaign");
    Tap(NewChoosePanel, "level4.btn_level");
    Tap(NewChoosePanel, "card.btn_start");
    AwaitWindow(MissionBiefingPanel);
    // Noted before the detour to the weapons, which must neither start the mission nor charge for
    // it.
    const int energy = Count(ItemType::Power);
    Tap(MissionBiefingPanel, "btn_ontrial");
    AwaitWindow(PanelName::WuqikuPanel);
    Walk(3);
    Leave();
    AwaitWindow(MissionBiefingPanel);
    EXPECT_EQ(MissionCtrl::Current()->GetMissionID(), "Main_02_04");
    EXPECT_EQ(Count(ItemType::Power), energy);

    Tap(MissionBiefingPanel, "btn_start");
    AwaitFight();
    Lose(MissionFailType::MissionTimeout);
    Tap(FailedWindow, "btn_shengji");
    AwaitWindow(PanelName::WuqikuPanel);
    // The fixture holds weapon 103, so 101 shows that the window made its own choice after the
    // defeat.
    EXPECT_EQ(WindowOf<::WuqikuPanel>(PanelName::WuqikuPanel).SelectID(), "101") << "it will do there";
    Leave();
    // After a lost fight the way back ends at the map, not at the briefing as it did above.
    EXPECT_EQ(Screen(), NewChoosePanel);
}
