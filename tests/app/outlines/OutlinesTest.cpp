/*
 * Checks the coloured outlines around objects, from the camera that draws them to the single line.
 * HighlightingMgr decides by mission type and its own switch whether a camera gets an OutlineView,
 * and mission states turn that view off. Each object has a HighlightingCtrl that steers its
 * Outline. The tests set the mission type, raise events or press keys, and then read the view or
 * the line directly.
 */
#include "app/GameController.h"
#include "app/outlines/HighlightingController.h"
#include "app/outlines/HighlightingMgr.h"
#include "core/FightNews.h"
#include "engine/input/Input.h"

#include <gtest/gtest.h>

using picture::Outline;
using picture::OutlineView;

namespace {

struct OutlinesTest : testing::Test {
    World world;
    HighlightingMgr& outlines = *HighlightingMgr::Instance();
    SceneObject& camera = world.Create("Camera");

    // Null until a camera has been prepared in a mode that draws outlines.
    OutlineView* View() { return camera.Get<OutlineView>(); }
    void Prepare() { outlines.InitHighlightingEffect(camera, 0, 1, 1, 0.5f, 0.5f); }
    static void Play(MissionType mode) { GameController::Instance()->missionType = mode; }
    static void Enter(MissionState state) {
        EngineNotifications::RaiseMissionStateChanged(MissionState::Sniping, state);
    }
};

} // namespace

TEST_F(OutlinesTest, OnlyCamerasOfTheStoryDrawThem) {
    // The refused modes come first because all steps share one camera, and a view once added would
    // spoil the later checks for null.
    for (const MissionType mode : {MissionType::Special, MissionType::Photo, MissionType::Agent}) {
        Play(mode);
        Prepare();
        EXPECT_FALSE(View());
    }
    Play(MissionType::Main);
    outlines.apply = false;
    Prepare();
    EXPECT_FALSE(View());
    // The manager is reached through Instance and not owned by the fixture, so the switch is
    // turned on again.
    outlines.apply = true;
    Prepare();
    ASSERT_TRUE(View());
    EXPECT_EQ(View()->spread, 0.5f);
}

TEST_F(OutlinesTest, TheyEndWithAMissionOfTheStory) {
    struct Case {
        MissionType mode;
        MissionState state;
        bool stays;
    };
    for (const auto& [mode, state, stays] :
         std::vector<Case>{{MissionType::Main, MissionState::Pass, false},
                           {MissionType::Special, MissionState::Fail, false},
                           {MissionType::Photo, MissionState::Pass, false},
                           {MissionType::Main, MissionState::KillCam, true},
                           {MissionType::Pvp, MissionState::Fail, true},
                           {MissionType::Racing, MissionState::Pass, true}}) {
        // Prepared as a main mission, since the other modes would be refused, and only then
        // changed to the mode of the case. Passing or failing ends the outlines in Main, Special
        // and Photo; KillCam does not, nor does the end of a Pvp or Racing mission.
        Play(MissionType::Main);
        Prepare(); // also brings them back
        Play(mode);
        Enter(state);
        EXPECT_EQ(View()->IsEnabled(), stays) << static_cast<int>(mode) << ' ' << static_cast<int>(state);
    }
}

TEST_F(OutlinesTest, AnObjectKeepsItsLineUntilItIsHidden) {
    SceneObject& object = world.Create("Guard");
    HighlightingCtrl& ctrl = HighlightingMgr::InitHighlightingCtrl(object, outlines.enemyColor);
    // A second call finds the controller that is there, and without a colour it leaves the first
    // colour alone.
    EXPECT_EQ(&HighlightingMgr::InitHighlightingCtrl(object), &ctrl);
    const Outline& line = *object.Get<Outline>();
    EXPECT_EQ(line.colour, outlines.enemyColor);

    ctrl.Show(true);
    EXPECT_LT(line.Strength(), 1) << "it fades in";
    // A colour is taken only by a hidden line. After Hide the same call works, and at full
    // strength at once, while Show(true) fades in.
    ctrl.Show(outlines.alliedColor);
    EXPECT_EQ(line.colour, outlines.enemyColor) << "it shows already";
    ctrl.Hide();
    EXPECT_EQ(line.Strength(), 0);
    ctrl.Show(outlines.alliedColor);
    EXPECT_EQ(line.Strength(), 1);
    EXPECT_EQ(line.colour, outlines.alliedColor);
    // Toggles: the first call hides the line, the second shows it in the colour for props.
    ctrl.SwitchEditor();
    EXPECT_FALSE(line.IsShown());
    ctrl.SwitchEditor();
    EXPECT_EQ(line.colour, outlines.scenePropColor);
}

TEST_F(OutlinesTest, DevelopersTryThemWithKeys) {
    input::Input input{world, input::Actions(CONTENT "/input.txt")};
    const Outline& line = *HighlightingController::Instance()->Object().Get<Outline>();
    // Press and release get a frame each, so that the next press counts as a new one.
    const auto press = [&](const char* key) {
        input.Press(key);
        world.Step(0.02);
        input.Release(key);
        world.Step(0.02);
    };
    // Tab fades the line in, Z hides it and Q shows it at full strength without a fade.
    press("Tab");
    EXPECT_TRUE(line.IsShown() && line.Strength() < 1);
    press("Z");
    EXPECT_FALSE(line.IsShown());
    press("Q");
    EXPECT_EQ(line.Strength(), 1);
}
