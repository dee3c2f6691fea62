/*
 * Moves a pointer between an opaque group and the open scene and records which callbacks the
 * controller makes. The same drag is played in both directions, and only the one that starts on
 * the scene may be heard, even though it ends on the group.
 */
#include "gameplay/shooting/cameras/MouseTouchController.h"
#include "support/StageTest.h"

namespace {

using MouseTouchTest = StageTest;

TEST_F(MouseTouchTest, ADragBeginsOnTheSceneOnlyAndMayCrossWindows) {
    auto& button = root.Add<ui::Group>();
    button.SetSize({200, 200});
    button.SetOpaque(true);
    std::string heard;
    glm::vec2 way{0};
    float notches = 0;
    world.Create("Mouse").Add<MouseTouchController>().Init({.begin = [&] { heard += 'b'; },
                                                            .move = [&](glm::vec2 step) { way += step; },
                                                            .scale = [&](float step) { notches += step; },
                                                            .end = [&] { heard += 'e'; }});
    const glm::vec2 onButton{100, 650}, onScene{600, 300};
    for (const auto& [from, to] : {std::pair(onButton, onScene), std::pair(onScene, onButton)}) {
        input.MovePointer(from);
        // The wheel is turned at the starting point in both rounds, but only the notch over the
        // scene counts, hence the total of 1.
        input.TurnWheel(1);
        input.Press("MouseLeft");
        RunFrames();
        input.MovePointer(to);
        RunFrames();
        input.Release("MouseLeft");
        RunFrames(2);
    }
    EXPECT_EQ(heard, "be");
    // The steps add up to the plain pointer distance, -500 and 350, with no sensitivity applied.
    EXPECT_EQ(way, onButton - onScene);
    EXPECT_EQ(notches, 1);
}

} // namespace
