// A new player's first hour: from the title to 1-12, with whatever comes by itself.
#include "core/PanelName.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/progress/MissionsManager.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;

// One window and the button that gets the player past it. With isUnasked set, the window counts
// among those that came by themselves.
struct Answer {
    PanelName window;
    const char* button;
    bool isUnasked = false;
};
/// To what lies on top first.
constexpr Answer Answers[]{{GetRewardWindow, "btn_close"},
                           {PartAdsWindow, "btn_close"},
                           {GameTipWindow, "card.btn_ok", true},
                           {NewSpinPanel, "btn_return", true},
                           {NewWeaponShow, "btn_close", true},
                           {WeaponFreeWindow, "btn_quit", true},
                           {PartUpWindow, "btn_quit", true},
                           {EvaluationWindow, "btn_no", true},
                           {GamePassPanel, "btn_return", true},
                           {LevelTipPanel, "btn_start"},
                           {SuccessWindow, "btn_next"},
                           {MissionBiefingPanel, "btn_start"},
                           {WuqikuPanel, "btn_return"},
                           {ShengjiPanel, "btn_return"},
                           {NewChoosePanel, "card.btn_start"},
                           {HomePanel, "btn_campaign"},
                           {StartPanel, "btn_start"}};

class FirstHourTest : public GameTest {
protected:
    /// Presses the next thing that can be pressed.
    void GoOn() {
        // Half a second passes before each press, which gives windows time to open or close.
        Run(0.5);
        // The guide is answered with a key, unless a tip or a reward is seen with it; those are
        // left to the table below.
        if (Sees(GuidPanel) && !Sees(GameTipWindow) && !Sees(GetRewardWindow))
            return Press("Return");
        // The first entry whose button can be tapped wins, and one call presses one thing.
        // HomePanel therefore gets its turn only when no window listed before it can be answered.
        for (const auto& [window, button, isUnasked] : Answers)
            if (CanTap(window, button)) {
                // Names are joined with a comma: one window gives "NewSpinPanel" without any, a
                // second one adds ", " and its name. The test looks for just that comma.
                if (isUnasked)
                    came += std::string(came.empty() ? "" : ", ") + std::string(NameOf(window));
                return Tap(window, button);
            }
    }
    std::string came; ///< since the last fight
};

TEST_F(FirstHourTest, BringsAtMostOneWindowThatNobodyAskedForBetweenTwoLevels) {
    while (!MissionsManager::Instance()->CheckMissionPass(1, 12)) {
        // The comma expression presses something and then answers false, so each check that finds
        // no fight goes one step on. During a fight GoOn is not called.
        Wait(
            "the next fight", [this] { return MissionCtrl::IsSniping() || (GoOn(), false); }, 120);
        EXPECT_EQ(came.find(','), came.npos)
            << "before " << MissionCtrl::Current()->GetMissionID() << ": " << came;
        // Cleared before the victory, so whatever opens after it is counted for the way to the
        // next fight.
        came.clear();
        Win();
        AwaitWindow(SuccessWindow);
    }
}

} // namespace
