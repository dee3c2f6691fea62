/*
 * Checks how bodies answer to pushes, gravity, parents and contact. A table of single actions
 * compares speed and spin with worked numbers and then lets the world run to see the body really
 * travel that way. The other tests watch motion over time: under a moving parent, on thin floor,
 * and after a support is gone. MakeBody switches off gravity and drag, so whatever moves a body is
 * what the test itself did.
 */
#include "engine/physics/PhysicsFixture.h"

namespace physics {

namespace {

struct BodyTest : PhysicsTest {
    Body& MakeBody(glm::vec3 position = glm::vec3(0), SceneObject* parent = nullptr) {
        SceneObject& object = Make("thing", "Layer_Prop", position, parent);
        object.Add<BoxCollider>();
        Body& body = object.Add<Body>();
        body.SetGravity(false);
        body.SetDrag(0, 0);
        return body;
    }
    void ExpectNear(glm::vec3 value, glm::vec3 expected, float slack = 1e-3f) {
        for (int i = 0; i < 3; ++i)
            EXPECT_NEAR(value[i], expected[i], slack) << "axis " << i;
    }
};

} // namespace

TEST_F(BodyTest, ForcesChangeTheSpeed) {
    struct Case {
        const char* name;
        void (*act)(Body&);
        glm::vec3 speed, spin;
    };
    const Case cases[] = {
        {"whatever its mass",
         [](Body& body) {
             // Adds to the speed directly, so the mass of 4 plays no part.
             body.AddSpeed({0, 0, 3});
         },
         {0, 0, 3},
         {}},
        {"a push for one step",
         [](Body& body) {
             // A force acts for one step of 0.02: 100 / 4 * 0.02 = 0.5.
             body.Push({100, 0, 0});
         },
         {0.5f, 0, 0},
         {}},
        {"a blow",
         [](Body& body) {
             // A blow is divided by the mass but not multiplied by the step: 8 / 4 = 2.
             body.Strike({0, 8, 0});
         },
         {0, 2, 0},
         {}},
        {"a blow that was frozen out",
         [](Body& body) {
             // Free along x and z only, and without any turning. Of the blow 4 / 4 = 1 is left
             // along x; its upward part and the spin from striking off the middle are lost.
             body.SetFreedom({1, 0, 1}, glm::vec3(0));
             body.Strike({4, 8, 0}, {0, 0, 1});
         },
         {1, 0, 0},
         {}},
        {"about its own axis",
         [](Body& body) {
             body.GetPlace().SetAngles({0, 0, 90}); // its x axis looks up now
             // Turns about the body's own x axis, so the spin appears about the world's y. A unit
             // cube of mass 4 has the inertia 4 * 2 / 12 = 2/3, and 100 / (2/3) * 0.02 = 3 radians
             // per second.
             body.PushTurn({100, 0, 0});
         },
         {},
         {0, glm::degrees(3.f), 0}},
        {"a burst at half its radius",
         [](Body& body) {
             // At distance 2 of 4 half the force is left: 200 / 4 * 0.02 = 1, away from the burst.
             body.Burst(400, {-2, 0, 0}, 4);
         },
         {1, 0, 0},
         {}},
        {"a burst too far away",
         [](Body& body) {
             // The distance counts to the middle of the body, 2 here, although the near side of
             // the box is only 1.5 away.
             body.Burst(400, {-2, 0, 0}, 1.9f);
         },
         {},
         {}},
        {"asleep",
         [](Body& body) {
             body.AddSpeed({1, 1, 1});
             body.Sleep();
         },
         {},
         {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Body& body = MakeBody();
        body.SetMass(4);
        c.act(body);
        ExpectNear(body.Speed(), c.speed);
        // Spin is in degrees per second, hence the wider slack.
        ExpectNear(body.Spin(), c.spin, 1);
        // Taken after the action and before the run, so that only the travel at the resulting
        // speed is measured.
        const glm::vec3 before = body.GetPlace().Position();
        world.Run(0.5, 0.02);
        ExpectNear(body.GetPlace().Position() - before, c.speed * 0.5f);
        body.Object().DestroyNow();
    }
}

TEST_F(BodyTest, TheGravityOfTheWorldCanBeChanged) {
    Body& body = MakeBody({0, 100, 0});
    body.SetGravity(true);
    world.Run(1, 0.02);
    EXPECT_NEAR(body.Speed().y, -10, 0.01f);
    PhysicsWorld::Current().SetGravity({0, -30, 0});
    world.Run(1, 0.02);
    // The second second adds 30 to the 10 already reached; changing gravity must keep the speed.
    EXPECT_NEAR(body.Speed().y, -40, 0.01f);
}

TEST_F(BodyTest, ABodyUnderAMovingParentKeepsItsOwnMotionAndTakesTheParentsToo) {
    SceneObject& train = Make("train", "Layer_Vehicle");
    train.place.SetAngles({0, 90, 0});
    Body& body = MakeBody({0, 1, 0}, &train);
    body.AddSpeed({0, 2, 0});
    for (int i = 0; i < 50; ++i) {
        // The train is turned by 90 degrees, so its own z is the world's x: 50 steps of 0.1 make
        // 5. The body rises 2 on its own in the same second, and its Speed leaves the train's
        // motion out.
        train.place.Move({0, 0, 0.1f}); // along the x axis of the world
        world.Step(0.02);
    }
    ExpectNear(body.GetPlace().Position(), {5, 3, 0});
    ExpectNear(body.GetPlace().Local().position, {0, 3, 0});
    ExpectNear(body.Speed(), {0, 2, 0});
}

/// Parent and child both move by forces; neither drags the other along twice.
TEST_F(BodyTest, NestedBodiesMoveOnTheirOwn) {
    Body &outer = MakeBody(), &inner = MakeBody({0, 5, 0}, &outer.Object());
    outer.AddSpeed({1, 0, 0});
    inner.AddSpeed({0, 0, 1});
    world.Run(1, 0.02);
    ExpectNear(outer.GetPlace().Position(), {1, 0, 0});
    // Still 0 along x, though its parent has moved by 1.
    ExpectNear(inner.GetPlace().Position(), {0, 5, 1});
}

TEST_F(BodyTest, WhatSankIntoASheetOfFloorComesToLieOnIt) { // as limbs do that hit the ground fast
    constexpr float sheet = 0.02f, radius = 0.06f;
    MakeGround();
    // Two triangles form a square without thickness, just above the ground, whose top is at 0.
    Make("paving", "Layer_Building", {0, sheet, 0})
        .Add<MeshCollider>()
        .SetTriangles(std::make_shared<const std::vector<glm::vec3>>(
            std::vector<glm::vec3>{{-9, 0, -9}, {9, 0, 9}, {-9, 0, 9}, {9, 0, 9}, {-9, 0, -9}, {9, 0, -9}}));
    for (const float depth : {0.01f, 0.03f, 0.05f}) {
        // The middle of the limb starts below the sheet, and for the two greater depths below the
        // ground too. It must still be pushed up, to 0.02 + 0.06. The depth also sets z, which
        // keeps the limbs apart.
        SceneObject& limb = Make("limb", "Layer_Dead", {0.3f, sheet - depth, 10 * depth});
        limb.Add<CapsuleCollider>().SetSize(radius, 0.45f, Axis::X);
        limb.Add<Body>();
        world.Run(1);
        EXPECT_NEAR(limb.place.Position().y, sheet + radius, 0.02f) << depth;
        EXPECT_NEAR(limb.place.Position().x, 0.3f, 0.02f) << depth << ": it crept";
    }
}

TEST_F(BodyTest, WhatLiesOnSomethingFallsWhenItGoes) {
    SceneObject& board = Make("board", "Layer_Scene");
    board.Add<BoxCollider>().SetSize({4, 0.1f, 4});
    Body& body = MakeBody({0, 0.6f, 0});
    body.SetGravity(true);
    // The body must be asleep first, as the test is about waking it when its support goes.
    ASSERT_TRUE(world.RunUntil([&] { return body.IsAsleep(); }));
    board.Get<BoxCollider>()->SetEnabled(false);
    world.Run(1);
    EXPECT_LT(body.GetPlace().Position().y, -3);
}

} // namespace physics
