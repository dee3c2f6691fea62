/*
 * Feeds mouse and finger input to the staged world and checks which way the view points
 * afterwards. A drag becomes a change of the target angles, and the current angles catch up with
 * it over the following frames, so the tests run the world before they read the result. Two tests
 * watch the controller alone through Drags, which records the callbacks it gets. One twentieth of
 * a degree for each pixel at sensitivity 1 runs through all the numbers.
 */
#include "engine/picture/Camera.h"
#include "engine/ui/Root.h"
#include "engine/ui/files/Kit.h"
#include "gameplay/shooting/ShootingFixture.h"
#include "gameplay/shooting/cameras/FingerTouchController.h"

namespace {

class LookTest : public ShootingTest {
protected:
    /// Where the picture ends up after the aim has come to rest.
    glm::vec2 Rest() {
        world.Run(1.5);
        return view->CurrentAngles;
    }
};

TEST_F(LookTest, KeepsThePoseOfItsRigAndTurnsWithinLimitsAroundIt) {
    // 350 and -10 are the same direction. The place reports angles from 0 to 360, while the target
    // angles are kept signed, so that the limits around the rig can be compared without a jump at
    // zero.
    StageMission({-10, 350});
    EXPECT_NEAR(view->GetPlace().Angles().x, 350, 0.01);
    EXPECT_NEAR(view->GetPlace().Angles().y, 350, 0.01);
    EXPECT_NEAR(view->targetAngles.x, -10, 0.01);
    EXPECT_NEAR(view->targetAngles.y, -10, 0.01);
    struct Case {
        glm::vec2 drag, end;
    };
    // The limits lie 20 degrees up and down and 45 to each side of the rig's -10, -10. The cases
    // build on each other: the third ends at x 10 only because the second left it there.
    for (const Case& each : {Case{{0, 9000}, {-30, -10}}, Case{{0, -9000}, {10, -10}},
                             Case{{9000, 0}, {10, 35}}, Case{{-9000, 0}, {10, -55}}}) {
        input.HoldMouse(true);
        input.MoveMouse(each.drag);
        const glm::vec2 rest = Rest();
        EXPECT_NEAR(rest.x, each.end.x, 0.01);
        EXPECT_NEAR(rest.y, each.end.y, 0.01);
    }
    EXPECT_NEAR(view->GetPlace().Angles().y, 305, 0.01) << "the picture follows";
}

TEST_F(LookTest, AFingerAndTheHeldMouseTurnAlike) {
    StageMission();
    view->SetSensitivity(1);
    input.PutFinger(1, {600, 300});
    world.Step(0.02);
    input.MoveFinger(1, {640, 320});
    world.Step(0.02);
    input.LiftFinger(1);
    // 40 pixels across give 2 degrees of y and 20 pixels give -1 of x. The mouse then goes the
    // same way back and must end at zero.
    EXPECT_NEAR(glm::distance(Rest(), {-1, 2}), 0, 0.01);
    input.HoldMouse(true);
    input.MoveMouse({-40, -20});
    EXPECT_NEAR(glm::distance(Rest(), {0, 0}), 0, 0.01);
    mission->SetCurMissionState(MissionState::Paused);
    input.MoveMouse({400, 0});
    EXPECT_NEAR(glm::distance(Rest(), {0, 0}), 0, 0.01) << "only in a fight";
}

/// Tells what it hears: b, m for any moves in a row, e.
struct Drags {
    explicit Drags(World& world) {
        world.Create("Look").Add<FingerTouchController>().Init({[this] { heard += 'b'; },
                                                                [this](glm::vec2 way) {
                                                                    // Moves in a row leave a single m, so the text does
                                                                    // not depend on the number of frames, while the sum
                                                                    // still takes in each step.
                                                                    if (!heard.ends_with('m'))
                                                                        heard += 'm';
                                                                    all += way;
                                                                },
                                                                {},
                                                                [this] { heard += 'e'; }});
    }
    std::string heard;
    glm::vec2 all{0};
};

TEST_F(LookTest, TheMouseBeginsADragWithItsMotionAndEndsItWithARest) {
    const Drags drags(world);
    input.HoldMouse(true);
    // A pause of 0.08 s does not end the drag, and the further 0.1 s after the loop does. The 30
    // pixels come out as 1.5.
    for (int i = 0; i < 3; ++i) {
        input.MoveMouse({10, 0});
        world.Run(0.08, 0.02);
    }
    EXPECT_EQ(drags.heard, "bm");
    world.Run(0.1, 0.02);
    EXPECT_EQ(drags.heard, "bme");
    EXPECT_NEAR(drags.all.x, 1.5f, 1e-5);
    input.Press("MouseLeft");
    world.Run(0.1);
    EXPECT_EQ(drags.heard, "bme") << "a shot is no drag";
}

TEST_F(LookTest, OnlyWhatBeginsOnTheSceneIsADrag) {
    auto& button = root.Add<ui::Group>();
    button.SetSize({200, 200});
    button.SetOpaque(true);
    const Drags drags(world);
    const auto drag = [&](int finger, glm::vec2 from) {
        input.PutFinger(finger, from);
        world.Step(0.02);
        input.MoveFinger(finger, {900, 300});
        world.Step(0.02);
    };
    // Finger 1 stays down and moves onto the scene, yet where it began decides, so it is still no
    // drag.
    drag(1, {100, 650});
    EXPECT_EQ(drags.heard, "") << "began on the window";
    drag(2, {600, 300});
    drag(3, {700, 300});
    EXPECT_EQ(drags.heard, "bm");
    input.LiftFinger(2);
    world.Run(0.1);
    EXPECT_EQ(drags.heard, "bme") << "a finger that rests is not taken over";
    // Finger 1 has to be lifted and put down again on the scene to count. Finger 3 is still
    // resting and does not stop it from beginning a new drag.
    input.LiftFinger(1);
    world.Step(0.02);
    drag(1, {600, 300});
    input.SetFocus(false);
    world.Run(0.1);
    EXPECT_EQ(drags.heard, "bmebme") << "a cancelled finger has ended";
}

/// One pixel of the mouse at the narrowest view, at any frame rate: never a jump, and always the same end.
TEST_F(LookTest, ASlowMouseMovesTheAimByLessThanAHead) {
    StageMission();
    OpenScope(1);
    EXPECT_FLOAT_EQ(view->FieldOfView(), view->minFOV);
    constexpr float head = 0.28f, away = 300;
    for (const int rate : {30, 60, 144, 240}) {
        // Sway would move the aim as well, so it is ended right before the starting angle is read.
        world.Run(0.5);
        view->EndBreathing();
        world.Run(2);
        view->EndBreathing();
        const float begin = view->targetAngles.y;
        input.HoldMouse(true);
        input.MoveMouse({1, 0});
        float last = view->CurrentAngles.y, widest = 0;
        // Whole division gives 2 steps at 30 frames a second and 20 at 240, so no rate runs longer
        // than a twelfth of a second.
        for (int i = 0; i < rate / 12; ++i) { // until just before the sway comes back
            world.Step(1.0 / rate);
            widest = std::max(widest, std::abs(view->CurrentAngles.y - last));
            last = view->CurrentAngles.y;
        }
        // The widest turn within one frame, as an offset at 300 units, must stay below 0.14.
        EXPECT_LT(away * std::tan(glm::radians(widest)), head / 2) << rate;
        EXPECT_NEAR(view->targetAngles.y - begin, view->Sensitivity() / 20, 1e-4) << rate;
    }
}

} // namespace
