/*
 * Checks that rays and sphere queries see the scene as it is at the moment of the call, mostly
 * without a world step between a change and the query. Tests build objects through the fixture,
 * change their place, layer, size or state, and compare the names of the hits. Bad values take two
 * ways: those set on objects and colliders are collected in problems, while those given to a Body
 * or to the gravity throw. One test reads layer rules from text and compares the exact error
 * messages.
 */
#include "engine/models/ModelLibrary.h"
#include "engine/physics/ModelColliders.h"
#include "engine/physics/PhysicsFixture.h"

namespace physics {

namespace {

// Keeps the order of the hits, so comparing names also checks the sorting by distance.
std::vector<std::string> NamesOf(const std::vector<Hit>& hits) {
    std::vector<std::string> names;
    for (const Hit& hit : hits)
        names.push_back(hit.collider->Object().name);
    return names;
}

using Names = std::vector<std::string>;

} // namespace

TEST_F(PhysicsTest, ARayFindsEverythingAsItIsNowNearestFirst) {
    PhysicsWorld& physics = PhysicsWorld::Current();
    const auto shoot = [&](std::uint32_t mask = layers::All) {
        return NamesOf(physics.CastRay({0, 0, -10}, {0, 0, 1}, 500, mask));
    };
    SceneObject &wall = Make("wall", "Layer_Building", {0, 0, 400}), &person = Make("person", "Layer_Npc"),
                &bone = Make("bone", "Layer_Npc", {0, 0, 4}, &person),
                &glass = Make("glass", "Layer_Vehicle");
    wall.Add<BoxCollider>().SetSize({9, 9, 1});
    bone.Add<SphereCollider>().SetTrigger(true);
    bone.Add<Body>().SetKinematic(true);
    // The ray crosses both triangles, at z = 0 and at z = 1, yet glass is expected once: a
    // collider gives one hit, not one for each face.
    glass.Add<MeshCollider>().SetTriangles(std::make_shared<const std::vector<glm::vec3>>(
        std::vector<glm::vec3>{{-1, -1, 0}, {1, -1, 0}, {0, 2, 0}, {-1, -1, 1}, {0, 2, 1}, {1, -1, 1}}));
    EXPECT_EQ(shoot(), (Names{"glass", "bone", "wall"}));
    EXPECT_EQ(shoot(layers::Mask({"Layer_Npc"})), Names{"bone"});

    // The direction has length 3 on purpose. The distance stays in world units: from z = -10 to
    // the front of the sphere at 4 - 0.5 = 3.5 makes 13.5, not a third of it.
    const Hit hit = physics.CastRay({0, 0, -10}, {0, 0, 3}, 500, layers::Mask({"Layer_Npc"})).front();
    EXPECT_NEAR(hit.distance, 13.5f, 1e-3f);
    EXPECT_NEAR(hit.point.z, 3.5f, 1e-3f);
    EXPECT_NEAR(hit.normal.z, -1, 1e-3f);

    person.place.SetPosition({0, 0, -6}); // and the bone with it
    EXPECT_EQ(shoot(), (Names{"bone", "glass", "wall"}));
    // The bone is now at x = 5 in the world, beside the ray.
    bone.place.SetLocalPosition({5, 0, 0});
    EXPECT_EQ(shoot(), (Names{"glass", "wall"}));
    // The scale of the parent reaches both the offset and the radius of the bone: its middle goes
    // to x = 60 and its radius becomes 6. The point asked for is 6.5 from the middle, so 0.5 is
    // missing; 0.6 bridges that and 0.4 does not.
    person.place.SetLocalScale(glm::vec3(12));
    EXPECT_TRUE(physics.TouchesSphere({60, 6.5f, -6}, 0.6f));
    EXPECT_FALSE(physics.TouchesSphere({60, 6.5f, -6}, 0.4f));
    glass.Get<MeshCollider>()->SetEnabled(false);
    EXPECT_EQ(shoot(), Names{"wall"});
    // The wall begins at z = 399.5, beyond the end of this stretch.
    EXPECT_EQ(NamesOf(physics.Between({0, 0, 0}, {0, 0, 300})), Names{});
    wall.SetLayer(layers::Find("Layer_Dead"));
    EXPECT_EQ(shoot(layers::Mask({"Layer_Building"})), Names{});
    wall.DestroyNow();
    EXPECT_EQ(shoot(), Names{});
    EXPECT_EQ(problems, Names{});
}

TEST_F(PhysicsTest, ABulletCutsTheCordBetweenTwoLamps) {
    models::ModelLibrary models{CONTENT "/models"};
    AddDrawn(Make("garland", "Layer_Building"), models.Get("street/garland"), "",
             layers::Find("Layer_Building"));
    // Sends about 400 parallel rays, 0.005 apart in height, through the garland at one x. A single
    // hit is enough for true, so false means that the whole column is open.
    const auto stopsSome = [](float x) {
        for (float y = -1.5f; y < 0.5f; y += 0.005f)
            if (!PhysicsWorld::Current().CastRay({x, y, -5}, {0, 0, 1}, 10).empty())
                return true;
        return false;
    };
    EXPECT_TRUE(stopsSome(0)) << "a lamp hangs in the middle";
    EXPECT_FALSE(stopsSome(0.667f));
}

/// Short ways are not told to the search tree at once.
TEST_F(PhysicsTest, WhatCreepsIsHitAtItsFrontAlsoAfterAChangeOfLayer) {
    SceneObject& snail = Make("snail", "Layer_Npc");
    snail.Add<Body>().SetKinematic(true);
    snail.Add<BoxCollider>().SetSize(glm::vec3(0.2f));
    for (int i = 0; i < 60; ++i) {
        // Multiples of 7 are odd and even in turn, so the layer really changes each time: Dead at
        // 0, Npc at 7, Dead at 14.
        if (i % 7 == 0)
            snail.SetLayer(layers::Find(i % 2 ? "Layer_Npc" : "Layer_Dead"));
        snail.place.Move({0.05f, 0, 0});
        // The box reaches 0.1 ahead of its middle and the ray comes down at 0.08. A search tree
        // lagging by a single move of 0.05 would end at 0.05 and miss it.
        const glm::vec3 front = snail.place.Position() + glm::vec3(0.08f, 5, 0);
        ASSERT_EQ(NamesOf(PhysicsWorld::Current().CastRay(front, {0, -1, 0}, 9)), Names{"snail"}) << i;
    }
}

TEST_F(PhysicsTest, WhatFliesIsHitAtItsFront) {
    SceneObject& stone = Make("stone", "Layer_Prop");
    stone.Add<BoxCollider>().SetSize(glm::vec3(0.2f));
    // At 37 per second a step of 0.02 carries the stone 0.74, more than three times its own width,
    // so a place one step old cannot be hit.
    stone.Add<Body>().AddSpeed({37, 0, 0});
    for (int i = 0; i < 20; ++i) {
        world.Step(0.02);
        const glm::vec3 front = stone.place.Position() + glm::vec3(0.08f, 5, 0);
        ASSERT_EQ(NamesOf(PhysicsWorld::Current().CastRay(front, {0, -1, 0}, 9)), Names{"stone"}) << i;
    }
}

TEST_F(PhysicsTest, NonsenseNeverReachesTheWorld) {
    const float none = std::numeric_limits<float>::quiet_NaN();
    SceneObject& object = Make("object", "Layer_Prop");
    auto& box = object.Add<BoxCollider>();
    for (const glm::vec3 size : {glm::vec3(0), glm::vec3(1, -1, 1), glm::vec3(none), glm::vec3(1e9f)}) {
        problems.clear();
        box.SetSize(size);
        EXPECT_FALSE(PhysicsWorld::Current().TouchesSphere(glm::vec3(0), 1));
        // An unusable size is reported once and leaves the object without a shape to touch;
        // SetSize itself does not throw.
        EXPECT_EQ(problems.size(), 1u);
    }
    problems.clear();
    box.SetSize(glm::vec3(1));
    object.place.SetLocalScale(glm::vec3(0)); // what shrinks to nothing and grows again is no fault
    EXPECT_FALSE(PhysicsWorld::Current().TouchesSphere(glm::vec3(0), 1));
    object.place.SetLocalScale(glm::vec3(1));
    EXPECT_TRUE(PhysicsWorld::Current().TouchesSphere(glm::vec3(0), 1));
    EXPECT_EQ(problems, Names{});

    object.place.SetPosition({none, 0, 0});
    // The collider stays at its last good place, the origin, and the bad position is reported
    // once.
    EXPECT_TRUE(PhysicsWorld::Current().TouchesSphere(glm::vec3(0), 1));
    EXPECT_EQ(problems.size(), 1u);
    Body& body = object.Add<Body>();
    EXPECT_THROW(body.SetMass(0), std::invalid_argument);
    EXPECT_THROW(body.AddSpeed({0, none, 0}), std::invalid_argument);
    // A ray without a direction or with a broken start finds nothing and does not throw.
    EXPECT_EQ(NamesOf(PhysicsWorld::Current().CastRay({0, 0, -5}, glm::vec3(0), 9)), Names{});
    EXPECT_EQ(NamesOf(PhysicsWorld::Current().CastRay({0, 0, none}, {0, 0, 1}, 9)), Names{});
}

TEST_F(PhysicsTest, WhatIsNowhereLeavesTheOthersAlone) {
    const float none = std::numeric_limits<float>::quiet_NaN();
    MakeGround();
    // One lost object has no body and the other has one, since both kinds have to be kept from
    // disturbing the crate.
    for (const bool falls : {false, true}) {
        SceneObject& lost = Make("lost", "Layer_Prop", {0, none, 0});
        lost.Add<BoxCollider>();
        if (falls)
            lost.Add<Body>();
    }
    SceneObject& crate = Make("crate", "Layer_Prop", {0, 2, 0});
    crate.Add<BoxCollider>();
    Body& body = crate.Add<Body>();
    EXPECT_THROW(body.PushTurn({none, 0, 0}), std::invalid_argument);
    EXPECT_THROW(body.SetDrag(none, 0), std::invalid_argument);
    EXPECT_THROW(PhysicsWorld::Current().SetGravity({0, none, 0}), std::invalid_argument);
    world.Run(2);
    // The refused calls above changed nothing: the crate still falls from 2 and rests with its
    // middle half its height above the ground.
    EXPECT_NEAR(crate.place.Position().y, 0.5f, 0.05f);
    EXPECT_EQ(NamesOf(PhysicsWorld::Current().CastRay({0, 5, 0}, {0, -1, 0}, 9)), (Names{"crate", "ground"}));
    // One report for each lost object, although the world ran for two seconds.
    EXPECT_EQ(problems.size(), 2u);
}

TEST_F(PhysicsTest, FaultsInLayerRulesNameFileAndLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"8 Layer_Npc Layer_Moon", "rules: line 1: Layer_Moon: there is no such layer above this line"},
        {"\n32 Layer_Npc", "rules: line 2: expected the number of a layer, 0 to 31, and its name"},
        {"9 Layer_Npc", "rules: line 1: Layer_Npc: is layer 8 already"}};
    for (const auto& [text, problem] : cases) {
        try {
            ReadLayerRules(text, "rules");
            ADD_FAILURE() << text;
        } catch (const std::exception& error) {
            EXPECT_STREQ(error.what(), problem);
        }
    }
}

} // namespace physics
