/*
 * Checks the two windows that lie over a cutscene: the mask with its bars, caption and skip
 * button, and the black screen with its optional text. ShowMask and ShowBlack open them with a
 * payload, and the tests then let time run and look at what is visible. The black screen reports
 * back through four callbacks that write into one shared string, so a single comparison checks
 * which steps came, in what order and how often. Several tests show a window again while the show
 * before is still running or leaving, because timers of the old show must not touch the new one.
 */
#include "screens/fight/briefing/CGMaskPanel.h"
#include "screens/fight/briefing/CGPanel.h"

#include "app/ui/payloads/Films.h"
#include "core/FightNews.h"
#include "core/PanelName.h"
#include "gameplay/missions/cutscenes/CGCtrl.h"
#include "support/StageTest.h"

namespace {

// The number is the end of the preference key: the fixture stores CG_SKIP7, and nothing here
// stores one for 8.
constexpr int Seen = 7, New = 8;

/// Whoever plays a cutscene.
class Skipped : public Component {
public:
    void Count() { ++times; }
    int times = 0;
};

class CutsceneWindowsTest : public StageTest {
protected:
    // Stored in the constructor, so it is there before a test shows its first mask.
    CutsceneWindowsTest() { preferences.SetText("CG_SKIP7", "TRUE"); }
    CGMaskPanel& ShowMask(int cutscene, CGPanelType type = CGPanelType::Com_Mask2) {
        Windows().ShowPanelNew(PanelName::CGMaskPanel, CGMaskPanelItem{type, cutscene});
        return WindowOf<CGMaskPanel>(PanelName::CGMaskPanel);
    }
    // The callbacks hold this, so they write into the fixture that showed the window. Each word
    // ends in a space, and the expected texts do too.
    void ShowBlack(bool autoClose, const std::string& descId = "") {
        CGPanelItem item;
        item.descId = descId;
        item.autoClose = autoClose;
        item.showStart = [this] { told += "start "; };
        item.showComplete = [this] { told += "black "; };
        item.hideStart = [this] { told += "hide "; };
        item.hideComplete = [this] { told += "gone "; };
        Windows().ShowPanelNew(PanelName::CGPanel, std::move(item));
    }

    std::string told;
};

} // namespace

TEST_F(CutsceneWindowsTest, OffersToSkipWhatWasSeenBeforeAfterASecond) {
    auto& mask = ShowMask(Seen);
    Run(0.9);
    EXPECT_FALSE(mask.btn_skip->IsVisible());
    Run(0.2);
    EXPECT_TRUE(mask.btn_skip->IsVisible());

    auto& skipped = world.Create("Cutscene").Add<Skipped>();
    EngineNotifications::PassCGAction.Add({&skipped, &Skipped::Count});
    TapAt(*mask.btn_skip);
    EXPECT_EQ(skipped.times, 1);

    // The same window is shown again without being hidden. Three seconds are well past the one
    // after which the button came for a known cutscene.
    ShowMask(New);
    Run(3);
    EXPECT_FALSE(mask.btn_skip->IsVisible());
    TapAt(*mask.mainUI);
    Run(0.1);
    EXPECT_TRUE(mask.btn_skip->IsVisible()) << "who clicks wants to go on";
}

TEST_F(CutsceneWindowsTest, TheOfferOfOneShowIsNoneInTheNext) {
    auto& mask = ShowMask(Seen);
    // Counted from the first show 1.4 seconds pass, from the second only 0.7. A timer left over
    // from the first would bring the button too early.
    Run(0.7);
    ShowMask(Seen);
    Run(0.7);
    EXPECT_FALSE(mask.btn_skip->IsVisible());
    Windows().HidePanelNew(PanelName::CGMaskPanel);
    ShowMask(New);
    Run(1);
    EXPECT_TRUE(Sees(PanelName::CGMaskPanel)) << "shown again while its bars were leaving";
}

TEST_F(CutsceneWindowsTest, ShowsTheBarsThatTheCutsceneWants) {
    for (const auto& [type, first, second] : {std::tuple{CGPanelType::Com_Mask1, true, false},
                                              {CGPanelType::Com_Mask2, false, true},
                                              {CGPanelType::None, false, false}}) {
        const auto& mask = ShowMask(New, type);
        EXPECT_EQ(mask.Com_Mask1->IsVisible(), first) << NameOf(type);
        EXPECT_EQ(mask.Com_Mask2->IsVisible(), second) << NameOf(type);
        Windows().HidePanelNew(PanelName::CGMaskPanel);
        Run(1);
        EXPECT_FALSE(Sees(PanelName::CGMaskPanel)) << NameOf(type);
    }
}

TEST_F(CutsceneWindowsTest, WritesTheCaptionOfTheMoment) {
    const auto& mask = ShowMask(New);
    auto& caption = world.Create("Shot").Add<CGCaption>();
    caption.text = "cg_skip";
    // The caption holds a text key, and the window writes what that key stands for in the player's
    // language.
    Run(0.1);
    EXPECT_EQ(mask.text_caption->GetText(), "Skip");
    caption.Object().SetActive(false);
    Run(0.1);
    EXPECT_EQ(mask.text_caption->GetText(), "");
}

TEST_F(CutsceneWindowsTest, BlackLeavesByItself) {
    ShowBlack(true, "cg_skip");
    EXPECT_EQ(told, "start ");
    EXPECT_EQ(WindowOf<CGPanel>(PanelName::CGPanel).text_desc->GetText(), "Skip");
    Run(1);
    EXPECT_EQ(told, "start black ");
    // With the clock at 0 the three seconds must not count towards closing, though they would be
    // enough if it ran.
    world.clock.scale = 0;
    Run(3);
    EXPECT_EQ(told, "start black ") << "it waits in game time";
    world.clock.scale = 1;
    Run(2);
    EXPECT_EQ(told, "start black hide gone ");
    EXPECT_FALSE(Sees(PanelName::CGPanel));
}

TEST_F(CutsceneWindowsTest, BlackThatLeavesDoesNotStayOverAPause) {
    ShowBlack(false);
    Run(1);
    EngineNotifications::RaiseBlackScreenEnd();
    Run(0.2);
    // The leaving has begun when game time stops, and must still come to its end. Only the waiting
    // before it depends on the game clock.
    world.clock.scale = 0;
    Run(1);
    EXPECT_FALSE(Sees(PanelName::CGPanel));
}

TEST_F(CutsceneWindowsTest, BlackStaysUntilItsOwnerHasDone) {
    ShowBlack(false);
    Run(5);
    EXPECT_EQ(told, "start black ");
    EngineNotifications::RaiseBlackScreenEnd();
    // The second call meets a window that is already leaving, and must not add another "hide
    // gone".
    EngineNotifications::RaiseBlackScreenEnd();
    Run(1);
    EXPECT_EQ(told, "start black hide gone ");
}

TEST_F(CutsceneWindowsTest, TheEndOfOneBlackIsNotThatOfTheNext) {
    ShowBlack(true);
    // The first black is shown but still waiting to close. If its wait lived on, the five seconds
    // below would run it out and close the second, which has no autoClose.
    Run(1.1);
    ShowBlack(false);
    Run(5);
    EXPECT_EQ(told, "start black start black ");
    EXPECT_TRUE(Sees(PanelName::CGPanel));
}
