/*
 * Tests the equipment screen with its list of pieces, the window that wears and upgrades a piece,
 * the preview of suits not owned, and the guide. Most tests start with OpenWithoutGuide so that
 * tips do not get in the way, while the guide's own test uses Reopen and EndTip. Taps change what
 * EquipmentManager holds, and the checks compare its worn list and levels with the numbers and
 * figures on screen. The worn pieces are read as one string of ids joined by asterisks.
 */
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "screens/frontend/guide/GuidManager.h"
#include "support/GameTest.h"

namespace {

constexpr PanelName Screen = PanelName::EquipmentPanel, Piece = PanelName::EquipmentUpgradeWinow,
                    Preview = PanelName::EquipmentWindow;

class GearScreensTest : public GameTest {
protected:
    static EquipmentManager& Gear() { return *EquipmentManager::Instance(); }
    // Fetches the figure anew at each call, so a check after a change of clothes sees the one now
    // standing there. The holder must hold a figure.
    static EqimentPlayerCtrl& FigureIn(PanelName window, const char* holder) {
        return *Child<ui::Holder>(window, holder).Held()->Get<EqimentPlayerCtrl>();
    }

    void OpenWithoutGuide(std::string_view save) {
        Give(save);
        // Set before the screen opens, because opening is the moment at which the guide would
        // begin.
        TestNeed::Instance()->noGuid = true;
        Show(Screen);
    }
    // The guide is considered when the screen opens, so it has to be hidden and shown again after
    // a change. The second gives it time to begin.
    void Reopen() {
        Windows().HidePanelNew(Screen);
        Show(Screen);
        Run(1);
    }
    void EndTip() {
        AwaitWindow(PanelName::GameTipWindow);
        // Each poll presses Return and then looks again, since a single press need not end the
        // tip. The comma keeps the second value as the answer.
        Wait("the end of the tip", [this] { return Press("Return"), !Sees(PanelName::GameTipWindow); });
    }
};

TEST_F(GearScreensTest, AFoundCoatIsPutOnRaisedAndKept) {
    OpenWithoutGuide("passed up to 1-14, owns gear 104, owns gear 204, 300 of Token, 0 diamonds");
    const int power = Gear().GetAllFightPower();
    EXPECT_TRUE(Sees(Screen, "list_btn[1].lab_tip"));
    Tap(Screen, "list_btn[1]");
    EXPECT_TRUE(Sees(Screen, "list_item[0].lab_tip") && Sees(Screen, "list_item[1].lock"));
    EXPECT_FALSE(CanTap(Screen, "list_item[7]"));
    Drag(Screen, "Ggraph_mode", {40, 0});
    Run(1);
    // The angle after the drag is kept, to prove below that putting on the coat does not turn the
    // figure back.
    const float yaw = FigureIn(Screen, "Ggraph_mode").GetPlace().Angles().y;
    EXPECT_LT(yaw, 150);

    Tap(Screen, "list_item[0]");
    Tap(Piece, "btn_equip");
    Run(0.2);
    // After 0.2 seconds the number is still on its way up, so it has to lie above the old power
    // and below the end. The coat adds 28, which the check a second later confirms.
    const int counting = std::stoi(TextOf(Screen, "com_ce.text_ce"));
    EXPECT_TRUE(counting > power && counting < power + 30) << counting;
    Run(1);
    EXPECT_EQ(TextOf(Screen, "com_ce.text_ce"), std::to_string(power + 28));
    EXPECT_NEAR(FigureIn(Screen, "Ggraph_mode").GetPlace().Angles().y, yaw, 0.1);

    EXPECT_TRUE(Sees(Screen, "btn_body.lab_up"));
    Tap(Screen, "btn_body");
    Run(0.6);
    Press("Return");
    // Return, pressed soon after the window opened, must not pay for an upgrade.
    EXPECT_EQ(Count(ItemType::Token), 300);
    // The first two presses spend 260 of the 300 tokens. The third finds 40 where 190 are asked,
    // so the level stays at 2 and the cost turns red.
    for (int press = 0; press < 3; ++press)
        Tap(Piece, "btn_upgrade");
    EXPECT_EQ(TextOf(Piece, "text_lv_num"), "2/12");
    EXPECT_EQ(TextOf(Piece, "list_cost[0].title"), "[color=#f54616]40/190[/color]");
    Run(1.1);
    EXPECT_EQ(TextOf(Piece, "text_ce_num"), "90");
    // Escape closes one window at a time, first the piece and then the screen.
    Press("Escape");
    EXPECT_FALSE(Sees(Piece) || Sees(Screen, "btn_body.lab_up"));
    Press("Escape");
    AwaitGone(Screen);
    EXPECT_TRUE(GetWorld().FindAll<EqimentPlayerCtrl>().empty() || Sees(PanelName::HomePanel));

    Restart();
    // The coat stands second in the string. It and its level have to come from the save, and 204
    // still counts as new after the restart.
    EXPECT_EQ(Gear().GetCurEquipments(), "1*104*201*301");
    EXPECT_EQ(Gear().GetDataLevel("104"), 2);
    EXPECT_TRUE(Gear().TheEquipmentISNew("204")) << "its tab was never opened";
}

TEST_F(GearScreensTest, NeitherPriceIsPaidWithoutTheOtherNorBeforeTheFirstWin) {
    OpenWithoutGuide("5000 of Token, 0 diamonds");
    // The tokens would suffice, but before the first mission is won the press does nothing.
    Tap(Screen, "btn_head");
    Tap(Piece, "btn_upgrade");
    EXPECT_EQ(Gear().GetDataLevel("1"), 0);
    Give("passed up to 1-1");
    for (int press = 0; press < 7; ++press)
        Tap(Piece, "btn_upgrade");
    // Seven presses give five levels for 580 tokens. With 4420 left it is the missing diamonds
    // that stop the sixth, and no tokens may be taken for it.
    EXPECT_EQ(std::pair(Gear().GetDataLevel("1"), Count(ItemType::Token)), std::pair(5, 5000 - 580));
    // At the highest level the button is dead and the list of costs is gone.
    Gear().MaxEqument();
    EXPECT_FALSE(CanTap(Piece, "btn_upgrade") || Sees(Piece, "list_cost"));
}

TEST_F(GearScreensTest, AThirdModifierHasToReplaceOne) {
    OpenWithoutGuide("wears 401, owns gear 402, owns gear 407");
    Tap(Screen, "btn_rune_2");
    // The first modifier finds a free place beside 401. The second finds none and has to wait
    // until the player names the one to replace.
    for (int modifier = 0; modifier < 2; ++modifier) {
        Tap(Screen, "list_item[0]");
        Tap(Piece, "btn_equip");
    }
    Press("Escape");
    EXPECT_TRUE(Sees(Screen, "btn_rune_1.img_effect"));
    // While that choice is open, other buttons are locked, so the screen cannot be left with a
    // modifier in between.
    EXPECT_FALSE(CanTap(Screen, "btn_head") || CanTap(Screen, "btn_return"));
    // The tapped place gives up 401 and the string ends in 402 and 407. With the choice made, the
    // same button opens the piece again.
    Tap(Screen, "btn_rune_1");
    EXPECT_EQ(Gear().GetCurEquipments(), "1*101*201*301*402*407");
    Tap(Screen, "btn_rune_1");
    AwaitWindow(Piece);
}

TEST_F(GearScreensTest, ASuitThatIsNotOwnedDancesExceptForTheCostumePack) {
    OpenWithoutGuide(""); // the hats stand as 6, 13, 3, 12
    // By the order given above this is hat 3, which opens no preview. Items 1 and 3 are hats 13
    // and 12, and both do.
    Tap(Screen, "list_item[2]");
    EXPECT_FALSE(Sees(Preview));
    Tap(Screen, "list_item[1]");
    EXPECT_EQ(TextOf(Preview, "text_desc"), "The Winter Post suit");
    EXPECT_TRUE(Sees(Preview, "suitbuff") && Sees(Preview, "text_limitdesc") && !Sees(Preview, "btn_get"));
    EXPECT_EQ(TextOf(Preview, "text_limitdesc"), "Only to be had in the candy shop.");
    EXPECT_EQ(FigureIn(Preview, "Ggraph_Mode").CurState(), EqimentPlayerCtrl::State::SPECAIL);
    Tap(Preview, "btn_close");
    AwaitGone(Preview);
    Tap(Screen, "list_item[3]");
    EXPECT_EQ(TextOf(Preview, "text_limitdesc"), "Only to be had in the candy shop.");
    Tap(Preview, "btn_close");
    AwaitGone(Preview);

    Tap(Screen, "list_btn[4]");
    Tap(Screen, "list_item[0]");
    EXPECT_TRUE(Sees(Preview, "Gloader_icon") && !Sees(Preview, "Ggraph_Mode"));
    // A piece with just an icon must not leave a second figure behind in the world. The one
    // counted is that of the screen below.
    EXPECT_EQ(GetWorld().FindAll<EqimentPlayerCtrl>().size(), 1u);
    Tap(Preview, "btn_get");
    AwaitWindow(PanelName::CommonBoxPanel);
    EXPECT_FALSE(Sees(Preview) || Sees(Screen));
}

TEST_F(GearScreensTest, TheGuideGivesItsBoxesOnceAndWaitsForSpareTrousers) {
    Show(Screen);
    Reopen();
    EndTip();
    // The hand must not point at anything while the rewards still cover the screen. It comes after
    // they are closed.
    EXPECT_TRUE(Sees(PanelName::GetRewardWindow) && !GuidManager::Instance()->Target());
    Tap(PanelName::GetRewardWindow, "btn_close");
    Wait("the hand", [] { return GuidManager::Instance()->Target() == &Child(Screen, "btn_supplybox"); });
    Restart();
    // The saved state is changed and loaded back to stand for a player who has opened a box. The
    // tip must not return, and one box of each kind shows that the gift was not repeated.
    EquipMentDatas afterABox = Gear().Save();
    afterABox.SpecialyusheCount = 1;
    Gear().Load(&afterABox);
    Reopen();
    EXPECT_FALSE(Sees(PanelName::GameTipWindow));
    EXPECT_EQ(std::pair(Count(ItemType::AirdropBox), Count(ItemType::LuxuryBox)), std::pair(1, 1));

    // A second pair of trousers is what the next step of the guide waits for. The hand then leads
    // from the list to the equip button.
    Give("owns gear 302");
    Reopen();
    EndTip();
    Wait("the hand", [] { return GuidManager::Instance()->Target() == &Child(Screen, "list_item[0]"); });
    Tap(Screen, "list_item[0]");
    EXPECT_EQ(GuidManager::Instance()->Target(), &Child(Piece, "btn_equip"));
    Tap(Piece, "btn_equip");
    EXPECT_EQ(Gear().WornIn(BeWearingType::Pants), "302");
    // Once the trousers are worn the step is done, and opening the screen again brings neither tip
    // nor hand.
    Reopen();
    EXPECT_FALSE(Sees(PanelName::GameTipWindow) || GuidManager::Instance()->Target());
}

} // namespace
