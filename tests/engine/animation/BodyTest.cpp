/*
 * Checks the Body of a person in a world, with the real model, machine and clips. The Animator
 * poses the body, and bones asked for by name become objects that follow the pose. After LetGo it
 * goes the other way: a test moves the bone objects, and the body takes its pose from them.
 * Results are therefore read from the places of bones after the world has run or stepped.
 */
#include "engine/animation/Body.h"

#include "engine/animation/Animator.h"
#include "engine/animation/figures/BodyParts.h"
#include "engine/files/Resources.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace animation;

namespace {

struct BodyTest : testing::Test {
    Resources packed{CONTENT};
    World world;

    SceneObject& Person(glm::vec3 place = glm::vec3(0)) {
        SceneObject& person = world.Create("Person");
        person.place.SetPosition(place);
        auto& renderer = person.Add<picture::ModelRenderer>();
        renderer.SetModel("people/courier");
        person.Add<Body>();
        person.Add<Animator>().SetMachine("people");
        return person;
    }
};

TEST_F(BodyTest, FeetOfAWalkerStayWhereTheyStandAtAnySpeed) {
    for (const float speed : {0.7f, 1.5f, 3.f}) {
        SceneObject& person = Person();
        // Below 2 m/s the person walks in state 2, above it in state 8, so 3 m/s tests another
        // gait.
        person.Get<Animator>()->Set("StateID", speed < 2 ? 2 : 8);
        const SceneObject& foot = *person.Get<Body>()->Bone("footLeft");
        world.Run(1);
        float slid = 0, moved = 0;
        glm::vec3 last = foot.place.Position();
        for (int frame = 0; frame < 300; ++frame) {
            // The test moves the person itself, before the step, so that the step sees the way to
            // which the feet must keep.
            person.place.Move({0, 0, speed / 60});
            world.Step(1 / 60.);
            const glm::vec3 now = foot.place.Position();
            moved += speed / 60;
            // The foot must be low in both frames, or the moments of landing and lifting off would
            // count as sliding.
            if (std::max(now.y, last.y) < 0.092f) // flat on the ground
                slid += std::abs(now.z - last.z);
            last = now;
        }
        // Five seconds at 1.5 m/s are 7.5 m, of which the foot may slide 0.15 m.
        EXPECT_LT(slid, 0.02f * moved) << speed;
        person.Destroy();
    }
}

TEST_F(BodyTest, BonesAreChildrenThatFollowThePose) {
    SceneObject& person = Person({5, 0, 0});
    Body& body = *person.Get<Body>();
    // A bone gets its object when Bone is first called with its name; before that there is none.
    EXPECT_EQ(body.BoneObject(0), nullptr) << "nobody asked for it";
    EXPECT_EQ(body.Bone("tail"), nullptr);
    const SceneObject& hand = *body.Bone("handRight");
    const SceneObject& head = *body.Bone("head");
    person.Get<Animator>()->Set("IdleAction", 5);
    world.Run(1);
    EXPECT_LT(glm::distance(hand.place.Position(), head.place.Position()), 0.3f) << "telephoning";
    EXPECT_NEAR(head.place.Position().x, 5, 0.2f);
    ASSERT_TRUE(person.Child("weapon/Held"));
    EXPECT_TRUE(person.Child("weapon/Held")->IsActive());
    person.Get<Animator>()->Set("IdleAction", 1);
    world.Run(1);
    EXPECT_FALSE(person.Child("weapon/Held")->IsActive()) << "the phone is gone";
}

TEST_F(BodyTest, NeighboursDoNotMoveAsOne) {
    Body &one = *Person().Get<Body>(), &other = *Person({1, 0, 0}).Get<Body>();
    world.Run(2);
    const auto head = [](const Body& body) { return body.CurrentPose().turns[Index(Limb::Head)]; };
    // A dot of 0.9999 is a turn of about 1.6 degrees, so the two heads must differ by more than
    // that.
    EXPECT_LT(std::abs(glm::dot(head(one), head(other))), 0.9999f);
}

TEST_F(BodyTest, LetGoItTakesThePoseOfItsBonesAndComesBackSmoothly) {
    SceneObject& person = Person();
    Body& body = *person.Get<Body>();
    // Asks for these bones by name so that each has an object; the loop after LetGo uses
    // BoneObject without a check for null.
    for (std::size_t i = 0; i < Body::colliderCount; ++i)
        body.Bone(Body::BoneNames[i]);
    world.Run(0.5);
    const Pose standing = body.CurrentPose();
    body.LetGo();
    for (std::size_t i = 0; i < Body::colliderCount;
         ++i) { // as if it were laid on its back, one metre further on
        Place& bone = body.BoneObject(i)->place;
        const glm::quat over = Transform::FromAngles({-90, 0, 0});
        // Place and rotation are turned about the origin, where the person stands, so the body
        // keeps its shape: a point 1.7 m up ends at z = -1.7 + 1 = -0.7, 0.1 m above the ground.
        bone.SetWorld(over * bone.Position() + glm::vec3(0, 0.1f, 1), over * bone.Rotation());
    }
    world.Step(0.02);
    EXPECT_GT(body.Drift().z, 0);
    EXPECT_LT(LowestPoint(body.GetSkeleton().PlacementsOf(body.CurrentPose()), body.GetSkeleton()), 0.05f);
    // Laying the whole body down does not bend it, so the turn of the spine must be the one it had
    // while standing.
    EXPECT_NEAR(
        std::abs(glm::dot(body.CurrentPose().turns[Index(Limb::Spine)], standing.turns[Index(Limb::Spine)])),
        1, 1e-4f);
    EXPECT_EQ(body.Matrices().size(), 2 * boneCount);
}

TEST_F(BodyTest, WhatSomebodyHoldsFallsWithTheHand) {
    SceneObject& person = Person();
    Body& body = *person.Get<Body>();
    for (std::size_t i = 0; i < Body::colliderCount; ++i)
        body.Bone(Body::BoneNames[i]);
    person.Get<Animator>()->Set("IdleAction", 5);
    world.Run(1);
    const SceneObject& phone = *person.Child("weapon/Held");
    ASSERT_GT(phone.place.Position().y, 1.3f);
    body.LetGo();
    person.Get<Animator>()->SetEnabled(false);
    for (std::size_t i = 0; i < Body::colliderCount; ++i)
        body.BoneObject(i)->place.Move({0, -1.2f, 0}, Space::World);
    world.Step(0.02);
    EXPECT_LT(phone.place.Position().y, 0.6f);
}

TEST_F(BodyTest, AimingLeansTheUpperBodyAndKeepsTheFeet) {
    SceneObject& person = Person();
    Body& body = *person.Get<Body>();
    person.Get<Animator>()->Set("IdleAction", 18);
    const Place &weapon = body.Bone("weapon")->place, &foot = body.Bone("footLeft")->place;
    world.Run(1);
    const float level = weapon.Forward().y;
    const glm::vec3 stands = foot.Position();
    body.aim = 30;
    world.Run(0.1);
    // Forward has length 1, so the arcsine of its y is the angle above the horizon. The difference
    // is taken because the weapon need not be level before aiming.
    EXPECT_NEAR(glm::degrees(std::asin(weapon.Forward().y) - std::asin(level)), 30, 6);
    EXPECT_LT(glm::distance(stands, foot.Position()), 0.002f);
}

} // namespace
