/*
 * Drives the plain physics interface directly, with no scene objects around it. Each test builds
 * its own Physics from the shared layer table, fills a ColliderInfo, adds it and keeps the
 * returned id. The onTouch handler has to be set before Step, since the counting happens inside
 * it. The tests then compare counts, final places or thrown errors.
 */
#include "engine/physics/Physics.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <map>

using namespace physics;

namespace {

struct Colliding : testing::Test {
    Layers layers = Layers::Read(CONTENT "/clips", "layers.txt");
};

/// A box that moves through another one and back: two entries, told to both sides, whatever the two are.
TEST_F(Colliding, ATouchIsToldOnceToBothSides) {
    struct Case {
        const char *name, *mover, *other;
        Motion motion;
        bool moverIsTrigger, otherIsTrigger;
        int touches;
        int family = 0;
    };
    const Case cases[] = {
        {"armed fist and a person's bone", "strike", "person", Motion::Moved, true, true, 2},
        {"lower leg and ground", "person", "ground", Motion::Still, true, false, 2},
        {"solid ram and a bone", "strike", "person", Motion::Moved, false, true, 2},
        {"two movers without forces", "vehicle", "vehicle", Motion::Moved, false, false, 2},
        {"the dead and the living", "dead", "person", Motion::Moved, false, true, 0},
        {"a fist and its own body", "strike", "person", Motion::Moved, true, true, 0, 7}};
    for (const Case& c : cases) {
        Physics physics(layers);
        ColliderInfo info;
        info.layer = layers[c.other];
        info.motion = c.motion;
        info.trigger = c.otherIsTrigger;
        info.family = c.family;
        const ColliderId other = physics.Add(info);
        info.layer = layers[c.mover];
        info.motion = Motion::Moved;
        info.trigger = c.moverIsTrigger;
        info.placement.position.x = -3;
        const ColliderId mover = physics.Add(info);
        // Index 1 counts the calls whose self is the mover, index 0 those of the other.
        int told[2] = {0, 0};
        physics.onTouch = [&](ColliderId self, ColliderId with) {
            EXPECT_EQ(with, self == mover ? other : mover);
            ++told[self == mover];
        };
        for (int i = 0; i < 240; ++i) {
            // The sine starts at x = -3, crosses 0 near i = 60, reaches 3 near i = 120 and crosses
            // 0 again near i = 180. The other collider is thus entered twice, once from each side.
            physics.Move(mover, {{3 * std::sin(static_cast<float>(i - 60) * 0.0262f), 0, 0}, {1, 0, 0, 0}});
            physics.Step();
        }
        EXPECT_EQ(told[0], c.touches) << c.name;
        EXPECT_EQ(told[1], c.touches) << c.name;
    }
}

/// Rolling and resting, the distance to the ground trembles around zero.
TEST_F(Colliding, WhatFallsAndRollsTouchesTheGroundOnce) {
    Physics physics(layers);
    ColliderInfo info;
    info.shape.size = {50, 1, 50};
    info.layer = layers["ground"];
    physics.Add(info);
    info.layer = layers["prop"];
    info.motion = Motion::Free;
    info.mass = 6;
    std::map<ColliderId, int> told;
    for (const Shape::Kind kind : {Shape::Kind::Sphere, Shape::Kind::Capsule, Shape::Kind::Box}) {
        info.shape = {kind, {0.4f, 0.9f, 0.4f}, {}};
        info.placement = {{static_cast<float>(kind) * 3, 2.5f, 0}, models::Turned({17, 31, 5})};
        // An entry is made before any step, so a prop that never touches is still found below,
        // with 0 instead of 1.
        told[physics.Add(info)] = 0;
    }
    physics.onTouch = [&](ColliderId self, ColliderId) { ++told[self]; };
    for (int i = 0; i < 400; ++i)
        physics.Step();
    for (const auto& [prop, times] : told) {
        // The handler counts for the ground as well, which gives it an entry of its own; its count
        // is left out here.
        if (physics.InfoOf(prop)->layer != layers["prop"])
            continue;
        EXPECT_EQ(times, 1) << static_cast<int>(physics.InfoOf(prop)->shape.kind);
        // The ground is 1 thick around the origin, so its top is at 0.5. A thing 0.4 wide lying
        // there has its middle at 0.7, and the bound leaves 0.01 for sinking in.
        EXPECT_GT(physics.PlacementOf(prop).position.y, 0.69f);
    }
}

TEST_F(Colliding, WhoIsSwitchedOffOrRemovedByAHandlerIsToldNoMore) {
    for (const bool remove : {false, true}) {
        Physics physics(layers);
        ColliderInfo info;
        info.layer = layers["vehicle"];
        info.motion = Motion::Moved;
        for (int i = 0; i < 4; ++i) // Six pairs touch at once.
            physics.Add(info);
        int told = 0;
        physics.onTouch = [&](ColliderId self, ColliderId other) {
            ++told;
            EXPECT_TRUE(physics.IsActive(self) && physics.IsActive(other));
            // The world is changed from within its own Step, while further touches of the same
            // step are still to be told.
            remove ? physics.Remove(self) : physics.SetActive(self, false);
        };
        physics.Step();
        EXPECT_EQ(told, 3); // Each call takes one away; the last one is alone.
        // A second step shows that no touch was merely put off.
        physics.Step();
        EXPECT_EQ(told, 3);
    }
}

TEST_F(Colliding, NonsenseNeverReachesTheWorld) {
    Physics physics(layers);
    const float none = std::numeric_limits<float>::quiet_NaN();
    for (const glm::vec3 size : {glm::vec3(0), glm::vec3(1, -1, 1), glm::vec3(none)}) {
        ColliderInfo info;
        info.shape.size = size;
        EXPECT_THROW(physics.Add(info), std::invalid_argument);
    }
    // The default info is accepted, so in the loop above the size alone caused the errors.
    const ColliderId box = physics.Add({});
    EXPECT_THROW(physics.Move(box, {{none, 0, 0}, {1, 0, 0, 0}}), std::invalid_argument);
    EXPECT_THROW(physics.Join({box, {}, {}, {}, {}, {}}), std::invalid_argument);
}

} // namespace
