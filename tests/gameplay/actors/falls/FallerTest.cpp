/*
 * Drops ragdolls into small scenes and checks that people end up lying, in one piece, on what is
 * beneath them. A test places a person, poses him by a clip and calls Fell, which starts the fall
 * and strikes one bone. The world is then advanced in steps of 0.02 seconds, for a set time or
 * until the Faller rests, and the heights of the bones are compared with the floor. Dolls holds
 * the models and clips and may serve several scenes, so it is created before them. Cases that
 * could disturb one another get a scene of their own.
 */
#include "gameplay/actors/falls/Faller.h"
#include "engine/files/Resources.h"
#include "engine/physics/Doll.h"
#include "engine/physics/ModelColliders.h"
#include "engine/physics/PhysicsFixture.h"
#include "engine/picture/things/ModelRenderer.h"

namespace {

using animation::Limb;
using enum animation::Limb;
using physics::AddColliders;
using physics::Dolls;
using physics::PhysicsScene;
using physics::Ragdoll;

/// Gives way as by a shot.
Ragdoll& Fell(Ragdoll& doll, glm::vec3 blow = glm::vec3(0), Limb hit = Spine) {
    // The fall starts before the blow, so the blow meets bones that already give way. With the
    // default blow of zero he simply collapses.
    doll.Object().Add<Faller>().Fall();
    doll.Bone(hit)->Strike(blow);
    return doll;
}

bool Rests(const Ragdoll& doll) { return doll.Object().Get<Faller>()->Rests(); }

/// One way to be hit, in the yard with its stairs, walls and roof.
struct Fall {
    const char *name, *clip;
    glm::vec3 at;
    float yaw;
    Limb hit;
    float from; ///< degrees, seen from who is hit: 0 pushes forwards, 90 to the right
    float push; ///< newton seconds
};

const Fall falls[] = {
    {"chest from behind", "waiting", {0, 0, -30}, 0, Spine, 0, 45},
    {"chest from the left", "waiting", {0, 0, -30}, 0, Spine, 90, 45},
    {"chest from the front", "waiting", {0, 0, -30}, 0, Spine, 180, 45},
    {"chest from the right", "waiting", {0, 0, -30}, 0, Spine, 270, 45},
    {"head from behind", "waiting", {0, 0, -30}, 0, Head, 0, 25},
    {"head from the left", "waiting", {0, 0, -30}, 0, Head, 90, 25},
    {"head from the front", "waiting", {0, 0, -30}, 0, Head, 180, 25},
    {"head from the right", "waiting", {0, 0, -30}, 0, Head, 270, 25},
    {"leg from behind", "waiting", {0, 0, -30}, 0, LowerLegLeft, 0, 35},
    {"leg from the front", "waiting", {0, 0, -30}, 0, UpperLegRight, 180, 35},
    {"running", "run", {0, 0, -31}, 0, Spine, 0, 25},
    {"sitting", "bench", {0, 0, -30}, 0, Head, 180, 25},
    {"down the stairs", "waiting", {0, 1.70f, -17.9f}, 0, Spine, 0, 45},
    {"down the stairs backwards", "waiting", {0, 1.70f, -17.9f}, 180, Spine, 180, 45},
    {"over the railing", "run", {0, 2.5f, -6.75f}, 0, Spine, 0, 110},
    {"against the wall", "waiting", {0, 0, 6}, 0, Spine, 0, 60},
    {"wall at the back", "waiting", {0, 0, 6.2f}, 180, Spine, 180, 45},
    {"from the roof", "waiting", {0, 5.12f, 18.0f}, 0, Spine, 0, 50},
};

struct Yard : PhysicsScene {
    explicit Yard(Dolls& all) : dolls(all) {
        MakeGround();
        models::Model yard = dolls.allModels.Get("land/yard");
        // The model is a copy, so replacing its colliders leaves the stored one alone. A single
        // collider of kind Mesh makes bodies meet the yard's own shape, gaps in the stairs
        // included.
        yard.colliders = {{models::Collider::Kind::Mesh, {}, {}, "Tag_Building"}};
        AddColliders(Make("yard", "Layer_Building"), yard, layers::Find("Layer_Building"));
    }

    Ragdoll& Begin(const Fall& fall) {
        SceneObject& person = Make("person", "Layer_Dead", fall.at);
        person.place.SetAngles({0, fall.yaw, 0});
        // Called without a blow, because the bones first have to get the speed of the clip.
        Ragdoll& doll = Fell(dolls.Add(person, fall.clip));
        // All bones move on in the direction he faces, so a runner falls with his momentum and no
        // joint is torn at the start.
        for (std::size_t i = 0; i < animation::limbCount; ++i)
            doll.Bone(static_cast<Limb>(i))
                ->SetSpeed(person.place.Forward() * dolls.clips.Find(fall.clip)->speed);
        // The direction is relative to the person, so his yaw is added: with yaw 0 and from 90 the
        // push points to +x. With yaw 180 and from 180 the sum is a full turn and the push points
        // to +z, which is backwards for someone who faces -z.
        const glm::vec3 way =
            Transform::FromAngles({0, fall.yaw + fall.from, 0}) * glm::vec3(0, 0, fall.push);
        // Comes after SetSpeed, which would otherwise replace the speed that the blow gives.
        doll.Bone(fall.hit)->Strike(way);
        return doll;
    }
    // Gathers the world placements of all limbs and asks for the figure's lowest point. On ground
    // at height 0 a negative result tells how deep he has sunk in.
    float Lowest(const Ragdoll& doll) const {
        animation::BonePlacements bones;
        for (std::size_t i = 0; i < animation::limbCount; ++i) {
            const Transform& place = doll.Bone(static_cast<Limb>(i))->GetPlace().World();
            bones[i] = {place.position, place.rotation};
        }
        return animation::LowestPoint(bones, dolls.figure.skeleton);
    }

    /// Over what it lies on.
    static float HeightOf(const physics::Body& bone) {
        // One bit for each layer that can carry him; his own bones are in Layer_Dead, so the ray
        // does not stop at them.
        const std::uint32_t solid = 1u << layers::Find("Layer_Ground") | 1u << layers::Find("Layer_Building");
        // Both the length of the first ray and the answer when nothing is below. The second ray is
        // no longer than the distance found by the first, since a farther hit could not change the
        // result.
        float least = 9;
        for (const float aside : {0.f, 0.06f}) // the stairs have gaps
            for (const physics::Hit& hit : physics::PhysicsWorld::Current().CastRay(
                     bone.GetPlace().Position() + glm::vec3(0, 0, aside), {0, -1, 0}, least, solid))
                least = std::min(least, hit.distance);
        return least;
    }

    Dolls& dolls;
};

TEST(FallerTest, PeopleFallInOnePieceAndComeToRest) {
    Dolls dolls;
    for (const Fall& fall : falls) {
        std::vector<Transform> ends[2];
        // Each fall is run twice in a new yard, and the two sets of final placements are compared
        // below.
        for (std::vector<Transform>& end : ends) {
            Yard yard(dolls);
            Ragdoll& doll = yard.Begin(fall);
            float seconds = 0, stretch = 0, lowest = 0;
            // The 8 seconds only keep a fall that never ends from hanging the test; the limit that
            // counts is the 3 seconds checked below.
            for (; seconds < 8 && !Rests(doll); seconds += 0.02f) {
                yard.world.Step(0.02);
                stretch = std::max(stretch, doll.Stretch());
                // Starts at 0, so it records sinking alone: an airborne figure leaves it
                // unchanged. Up to 5 cm are allowed.
                lowest = std::min(lowest, yard.Lowest(doll));
            }
            // Setting SHOW in the environment prints the measurements of each run, which helps
            // when the limits or the Faller are being tuned.
            if (getenv("SHOW"))
                printf("%-28s rest %.2f stretch %.3f lowest %.3f end %.3f\n", fall.name, seconds, stretch,
                       lowest, yard.Lowest(doll));
            EXPECT_GT(seconds, 0.5f) << fall.name;
            EXPECT_LT(seconds, 3.0f) << fall.name;
            EXPECT_LT(stretch, 0.03f) << fall.name;
            EXPECT_GT(lowest, -0.05f) << fall.name;
            // Measured from the bone down to whatever carries it, so the same limit of 0.32 serves
            // for ground, stairs and roof.
            for (const Limb bone : {Hips, Head})
                EXPECT_LT(yard.HeightOf(*doll.Bone(bone)), 0.32f)
                    << fall.name << ": sits, kneels, leans or stands on his head";
            EXPECT_EQ(yard.problems, std::vector<std::string>{});
            // The yard and its doll are destroyed at the end of this round, so the placements are
            // copied out.
            for (std::size_t i = 0; i < animation::limbCount; ++i)
                end.push_back(doll.Bone(static_cast<Limb>(i))->GetPlace().World());
        }
        for (std::size_t i = 0; i < animation::limbCount; ++i) {
            // Exact comparison of floats: anything that differs between the runs, such as an order
            // of processing or state left in the shared Dolls, shows up here.
            EXPECT_EQ(ends[0][i].position, ends[1][i].position) << fall.name << ": not the same to the bit";
            EXPECT_EQ(ends[0][i].rotation, ends[1][i].rotation) << fall.name;
        }
    }
}

TEST(FallerTest, WhoSitOnBenchesEndOnTheFloor) { // all at once, as in an explosion
    Dolls dolls;
    PhysicsScene park;
    park.MakeGround();
    models::Model bench = dolls.allModels.Get("street/bench");
    bench.colliders = {{models::Collider::Kind::Mesh, {}, {}, "Tag_Building"}};
    std::vector<Ragdoll*> guests;
    // Four directions, each twice, make eight guests, who sit 5 apart along z in one scene.
    for (const float from : {0.f, 90.f, 180.f, 270.f, 0.f, 90.f, 180.f, 270.f}) {
        const glm::vec3 at(0, 0, 5 * static_cast<float>(guests.size()));
        AddColliders(park.Make("bench", "Layer_Building", at), bench, layers::Find("Layer_Building"));
        SceneObject& guest = park.Make("guest", "Layer_Dead", at + glm::vec3(0.48f, 0, 0));
        guests.push_back(
            &Fell(dolls.Add(guest, "bench"), Transform::FromAngles({0, from, 0}) * glm::vec3(0, 0, 87)));
    }
    // The time is part of the demand: all eight must be down after 2.2 seconds.
    for (double seconds = 0; seconds < 2.2; seconds += 0.02)
        park.world.Step(0.02);
    // The lower legs are checked too, so that nobody passes with his legs still up on the seat.
    for (std::size_t i = 0; i < guests.size(); ++i)
        for (const Limb bone : {Hips, LowerLegLeft, LowerLegRight, Head})
            EXPECT_LT(guests[i]->Bone(bone)->GetPlace().Position().y, 0.45f) << i << " " << Index(bone);
}

TEST(FallerTest, WhoRidesInCoalLiesOnIt) {
    Dolls dolls;
    PhysicsScene yard;
    // One flat square, 18 by 18 at height 0, made of two triangles whose normals point up. It has
    // no thickness, so a body that is partly below it gets no help from a solid inside.
    const std::vector<glm::vec3> top{{-9, 0, -9}, {-9, 0, 9}, {9, 0, 9}, {9, 0, 9}, {9, 0, -9}, {-9, 0, -9}};
    yard.Make("coal", "Layer_Scene")
        .Add<physics::MeshCollider>()
        .SetTriangles(std::make_shared<const std::vector<glm::vec3>>(top));
    SceneObject& wagon = yard.Make("wagon", "Layer_Vehicle");
    wagon.Add<physics::Body>().SetKinematic(true);
    // He is a child of the wagon with his feet 0.28 below the surface, so his legs start out
    // through the coal.
    const Ragdoll& doll =
        Fell(dolls.Add(yard.Make("thief", "Layer_Dead", {0, -0.28f, 0}, &wagon), "waiting"), {0, 0, 45});
    // Checked before any step has run: Fall itself, and not the simulation, has to bring his knees
    // clear of the surface.
    EXPECT_GT(doll.JointOf(LowerLegLeft).y, 0.4f) << "stands in the coal up to his knees";
    for (double seconds = 0; seconds < 3; seconds += 0.02)
        yard.world.Step(0.02);
    // Allows heights from -0.05 to 0.35, so neither sinking through nor sitting up passes.
    for (const Limb bone : {Hips, LowerLegLeft, LowerLegRight, Head})
        EXPECT_NEAR(doll.Bone(bone)->GetPlace().Position().y, 0.15f, 0.2f) << Index(bone);
}

TEST(FallerTest, WhoIsHeldInHisSeatSinksForwards) {
    Dolls dolls;
    PhysicsScene road;
    SceneObject& driver = road.Make("driver", "Layer_Dead");
    Ragdoll& doll = dolls.Add(driver, "bench");
    // Noted before the fall, as the reference for how far head and hips have moved at the end.
    const glm::vec3 head = doll.Bone(Head)->GetPlace().Position(),
                    hips = doll.Bone(Hips)->GetPlace().Position();
    Fell(doll, {45, 0, 0});
    for (double seconds = 0; seconds < 0.15; seconds += 0.02)
        road.world.Step(0.02);
    // Comes when he has already been sinking for eight steps, so it must take hold of a fall under
    // way and not just of a fresh one.
    doll.Object().Get<Faller>()->StaySeated();
    // The car moves 5 in a single jump and he has to go along, which is why 5 is taken off the
    // head's way and added to the hips' place below.
    driver.place.SetPosition({0, 0, 5}); // his car rolls on
    for (double seconds = 0; seconds < 1; seconds += 0.02)
        road.world.Step(0.02);
    const glm::vec3 way = doll.Bone(Head)->GetPlace().Position() - head - glm::vec3(0, 0, 5);
    EXPECT_GT(way.z, 0.2f);
    EXPECT_LT(way.y, -0.05f);
    EXPECT_LT(glm::distance(doll.Bone(Hips)->GetPlace().Position(), hips + glm::vec3(0, 0, 5)), 0.05f);
    // An arm bone's own -y runs towards the hand. A world y below -0.9 means that the arm hangs
    // within about 26 degrees of straight down.
    for (const Limb arm : {UpperArmLeft, UpperArmRight, LowerArmLeft, LowerArmRight})
        EXPECT_LT((doll.Bone(arm)->GetPlace().Rotation() * glm::vec3(0, -1, 0)).y, -0.9f) << Index(arm);
}

TEST(FallerTest, WhoFallsAboardStaysWhereHeFell) {
    constexpr float speed = 11, step = 0.02f; // metres a second
    Dolls dolls;
    for (const float high : {0.29f, 1.2f}) { // a sledge, and a carriage
        PhysicsScene line;
        // One high and centred half a metre deeper than -high, the ground has its top 0.29 or 1.2
        // below the deck, whose own top is at 0.
        line.Make("ground", "Layer_Ground", {0, -high - 0.5f, 0})
            .Add<physics::BoxCollider>()
            .SetSize({20, 1, 99});
        SceneObject& train = line.Make("train", "Layer_Vehicle");
        train.Add<physics::Body>().SetKinematic(true);
        SceneObject& floor = line.Make("floor", "Layer_Scene", {0, -0.5f, 0}, &train);
        floor.Add<physics::BoxCollider>().SetSize({3, 1, 30});
        auto& deck = floor.Add<physics::Body>();
        deck.SetKinematic(true);
        deck.Freeze();
        // The box fills z from 15.2 to 16.8 and reaches down to y = -1, across the space above the
        // deck. At 11 metres a second the rider gets there after about 1.4 seconds and must not be
        // swept off.
        line.Make("mouth of a tunnel", "Layer_Building", {0, 2, 16})
            .Add<physics::BoxCollider>()
            .SetSize({6, 6, 1.6f});
        SceneObject& rider = line.Make("rider", "Layer_Dead", {}, &train);
        Ragdoll& doll = dolls.Add(rider, "waiting");
        // Moves the train 0.22 before each step and returns the hips relative to it, so a rider
        // who is carried along properly gives a constant result.
        const auto ride = [&](float seconds) {
            for (float now = 0; now < seconds; now += step) {
                train.place.SetPosition(train.place.Position() + glm::vec3(0, 0, speed * step));
                line.world.Step(step);
            }
            return doll.Bone(Hips)->GetPlace().Position() - train.place.Position();
        };
        // The train is already under way when he is hit, so the fall starts from a ride and not
        // from a standstill.
        ride(0.2f);
        Fell(doll, {45, 0, 0});
        const glm::vec3 fell = ride(2);
        EXPECT_LT(std::abs(fell.z), 0.5f) << high;
        EXPECT_NEAR(fell.y, 0.15f, 0.15f) << high;
        // One more second of riding may shift him by less than 5 cm against the train; slipping on
        // the deck would show here.
        EXPECT_LT(glm::distance(ride(1), fell), 0.05f) << high;
    }
}

TEST(FallerTest, PeopleFloatInWaterAndDoNotLieOnIt) {
    Dolls dolls;
    const std::vector<glm::vec3> face{{-9, 0, -9}, {-9, 0, 9}, {9, 0, 9}, {9, 0, 9}, {9, 0, -9}, {-9, 0, -9}};
    for (const float feet : {-1.4f, -0.95f, -5.f, 2.f, 9.f}) { // he breathes, stands, dives, and falls in
        PhysicsScene sea;
        // The square is the same as the coal's in the test above; it is the name of the object
        // that makes it water, on which nobody may lie as on a floor.
        sea.Make(std::string(physics::ModelColliders::Water), "Layer_Scene")
            .Add<physics::MeshCollider>()
            .SetTriangles(std::make_shared<const std::vector<glm::vec3>>(face));
        SceneObject& swimmer = sea.Make("swimmer", "Layer_Dead", {0, feet, 0});
        const Ragdoll& doll = Fell(dolls.Add(swimmer, "waiting"), {0, 0, 25});
        // Taken after Fell, so a shift made by Fall itself is not counted as a leap.
        const float head = doll.MiddleOf(Head).y;
        float highest = -9;
        for (double seconds = 0; seconds < 5; seconds += 0.02) {
            sea.world.Step(0.02);
            highest = std::max(highest, doll.MiddleOf(Head).y);
        }
        // He may rise 0.35 above the surface, or above where his head was if that is higher. With
        // feet at -5 the surface counts, at 9 the starting height.
        EXPECT_LT(highest, std::max(head, 0.f) + 0.35f) << feet << ": leaps out of the water";
        for (const Limb bone : {Hips, LowerLegLeft, LowerLegRight, Spine, Head})
            EXPECT_NEAR(doll.MiddleOf(bone).y, 0.1f, 0.1f) << feet << " " << Index(bone);
        // Even after five seconds some bone must still move, so a floater may not be frozen like
        // somebody at rest on land.
        EXPECT_GT(doll.Fastest(), 0) << feet << ": lies on it like a board";
    }
}

TEST(FallerTest, WhoIsHitInAClosedDoorFallsBeforeIt) {
    Dolls dolls;
    PhysicsScene house;
    house.MakeGround();
    // Two parallel faces 0.12 apart, without edges or anything solid between them. He starts in
    // the middle, where one face would push him forwards and the other back.
    std::vector<glm::vec3> door;
    for (const float z : {-0.06f, 0.06f})
        for (const glm::vec2 corner : {glm::vec2(-2, 0), {-2, 2.5f}, {2, 2.5f}, {2, 2.5f}, {2, 0}, {-2, 0}})
            door.emplace_back(corner, z);
    house.Make("door", "Layer_Collider")
        .Add<physics::MeshCollider>()
        .SetTriangles(std::make_shared<const std::vector<glm::vec3>>(door));
    SceneObject& guest = house.Make("guest", "Layer_Dead");
    const Ragdoll& doll = Fell(dolls.Add(guest, "waiting"), {0, 0, 45});
    // No step has run yet, so Fall itself must have moved him at least 0.2 out of the door's
    // plane.
    EXPECT_GT(std::abs(doll.JointOf(Spine).z), 0.2f) << "stands in the door";
    for (double seconds = 0; seconds < 3; seconds += 0.02)
        house.world.Step(0.02);
    EXPECT_LT(doll.Bone(Head)->GetPlace().Position().y, 0.5f);
}

TEST(FallerTest, WhoFallsOverAnEdgeLiesOnOneFloor) {
    constexpr float high = 0.5f;
    Dolls dolls;
    // The stage ends at z = 0 and the push goes towards +z, so these starts are from 1.2 down to
    // 0.3 before the edge.
    for (const float at : {-1.2f, -0.9f, -0.6f, -0.3f}) {
        PhysicsScene stage;
        stage.MakeGround();
        stage.Make("stage", "Layer_Building", {0, high / 2, -5})
            .Add<physics::BoxCollider>()
            .SetSize({20, high, 10});
        const Ragdoll& doll =
            Fell(dolls.Add(stage.Make("actor", "Layer_Dead", {0, high, at}), "waiting"), {0, 0, 45});
        for (double seconds = 0; seconds < 3; seconds += 0.02)
            stage.world.Step(0.02);
        // The hips decide which floor counts: above 0.5 it is the stage, otherwise the ground. The
        // other bones must then fit the same floor, so hanging over the edge fails.
        const float floor = doll.Bone(Hips)->GetPlace().Position().y > high ? high : 0;
        for (const Limb bone : {Hips, LowerLegLeft, LowerLegRight, Spine, Head})
            EXPECT_NEAR(doll.Bone(bone)->GetPlace().Position().y, floor + 0.15f, 0.2f)
                << at << " " << Index(bone);
    }
}

TEST(FallerTest, WhoFallsInACrateLiesInIt) {
    // The space inside: 0.8 wide, 0.7 high and 1.2 long. That is too short for lying stretched
    // out, so the legs are not checked.
    constexpr glm::vec3 room(0.8f, 0.7f, 1.2f);
    Dolls dolls;
    PhysicsScene hold;
    hold.MakeGround();
    // Each round builds one long and one short wall. The long one is centred at 0.8 / 2 + 0.1 =
    // 0.5, which puts its inner face at 0.4; the short one is 0.4 wider than the room, so that the
    // corners are closed.
    for (const float side : {-1.f, 1.f}) {
        hold.Make("long side", "Layer_Building", {side * (room.x / 2 + 0.1f), room.y / 2, 0})
            .Add<physics::BoxCollider>()
            .SetSize({0.2f, room.y, room.z});
        hold.Make("short side", "Layer_Building", {0, room.y / 2, side * (room.z / 2 + 0.1f)})
            .Add<physics::BoxCollider>()
            .SetSize({room.x + 0.4f, room.y, 0.2f});
    }
    const Ragdoll& doll = Fell(dolls.Add(hold.Make("stowaway", "Layer_Dead"), "waiting"));
    for (double seconds = 0; seconds < 3; seconds += 0.02)
        hold.world.Step(0.02);
    for (const Limb bone : {Hips, Spine, Head})
        EXPECT_LT(doll.Bone(bone)->GetPlace().Position().y, 0.4f) << Index(bone);
}

TEST(FallerTest, ArmsSlideOffTheChest) {
    Dolls dolls;
    for (const char* name : {"chest from the front", "sitting"}) {
        Yard yard(dolls);
        // The names must match rows of the table to the letter, because the result of the search
        // is dereferenced.
        const Ragdoll& doll = yard.Begin(*std::ranges::find(falls, std::string_view(name), &Fall::name));
        for (double seconds = 0; seconds < 3; seconds += 0.02)
            yard.world.Step(0.02);
        for (const Limb bone : {LowerArmLeft, LowerArmRight}) {
            // The lower arm's bone sits at the elbow end, so the hand is looked for 0.3 along its
            // own -y.
            const glm::vec3 hand = doll.Bone(bone)->GetPlace().World().ToWorld({0, -0.3f, 0});
            EXPECT_LT(hand.y, 0.15f) << name << " " << Index(bone);
        }
    }
}

TEST(FallerTest, WhatSomebodyHeldLiesOnTheGround) {
    Resources packed(CONTENT);
    Dolls dolls;
    PhysicsScene park;
    park.MakeGround();
    for (const std::string clip : {"reading", "phoning", "trayLeft"}) {
        SceneObject& person = park.Make("person", "Layer_Dead");
        person.Add<picture::ModelRenderer>().SetModel("people/courier");
        Ragdoll& doll = dolls.Add(person, clip);
        person.Add<animation::Body>().Strike("people/" + clip);
        // Taken while he still holds it, so that the same thing can be followed after he lets go.
        // The clip must put something into his hand, as the result is dereferenced.
        const SceneObject& thing = *person.Get<animation::Body>()->Held();
        // Makes sure that it starts up in his hand; otherwise finding it on the ground would prove
        // nothing.
        EXPECT_GT(thing.place.Position().y, 0.8f) << clip;
        Fell(doll);
        for (double seconds = 0; seconds < 3; seconds += 0.02)
            park.world.Step(0.02);
        float lowest = 9;
        // Goes through all points of the shown model, because which of them touches the ground
        // depends on how the thing has come to lie. Both floating and sinking by more than 1.5 cm
        // fail.
        for (const models::Point& point : thing.Get<picture::ModelRenderer>()->Shown()->points)
            lowest = std::min(lowest, thing.place.World().ToWorld(point.place).y);
        EXPECT_NEAR(lowest, 0, 0.015f) << clip;
        // The park is shared by the clips and the next person stands on the same spot, so this one
        // has to go first.
        person.DestroyNow();
    }
}

/// One thing that keeps him from lying flat at once, and what he goes through.
struct Way {
    const char *name, *clip;
    glm::vec3 size, at;                ///< of a box about him
    std::vector<Faller::Phase> phases; ///< each once
};

TEST(FallerTest, EachPhaseEndsAndTheLastOneIsRest) {
    using enum Faller::Phase;
    // The first box lies a metre down, where it hinders nobody. The second reaches up to about
    // 0.45 under the sitting figure, and there the fall begins with Tumbles, without Topples.
    const Way ways[]{
        {"free", "waiting", {1, 0.1f, 1}, {0, -1, 0}, {Topples, Tumbles, IsDrawn, Rests}},
        {"on a seat", "bench", {0.5f, 0.45f, 0.5f}, {0, 0.22f, -0.1f}, {Tumbles, IsDrawn, Rests}},
    };
    Dolls dolls;
    for (const Way& way : ways) {
        PhysicsScene yard;
        yard.MakeGround();
        yard.Make("box", "Layer_Building", way.at).Add<physics::BoxCollider>().SetSize(way.size);
        // The zone encloses him completely. Being a trigger it must not count as something that
        // holds him, or the phases would differ.
        auto& zone = yard.Make("zone of a car", "Layer_Scene").Add<physics::BoxCollider>(); // stops nobody
        zone.SetSize({4, 1.4f, 12});
        zone.SetTrigger(true);
        const Ragdoll& doll = Fell(dolls.Add(yard.Make("somebody", "Layer_Dead"), way.clip), {0, 0, 45});
        const Faller& faller = *doll.Object().Get<Faller>();
        // The phase right after Fall is noted before the first step, which might already end it.
        std::vector<Faller::Phase> phases{faller.Now()};
        for (double seconds = 0; seconds < 8 && !faller.Rests(); seconds += 0.02) {
            yard.world.Step(0.02);
            // Lists phases by first appearance; going back to an earlier one adds nothing.
            if (std::ranges::count(phases, faller.Now()) == 0)
                phases.push_back(faller.Now());
        }
        EXPECT_EQ(phases, way.phases) << way.name;
    }
}

TEST(FallerTest, WhoIsHeldUprightLiesInTheEnd) {
    Dolls dolls;
    PhysicsScene shaft;
    shaft.MakeGround();
    // Four posts, 1.5 high, with their inner faces 0.35 - 0.15 = 0.2 from his middle, so he can
    // topple to no side.
    for (const glm::vec3 way : {glm::vec3(1, 0, 0), {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}})
        shaft.Make("post", "Layer_Building", way * 0.35f + glm::vec3(0, 0.75f, 0))
            .Add<physics::BoxCollider>()
            .SetSize({0.3f, 1.5f, 0.3f});
    const Ragdoll& doll = Fell(dolls.Add(shaft.Make("somebody", "Layer_Dead"), "waiting"));
    for (double seconds = 0; seconds < 6; seconds += 0.02)
        shaft.world.Step(0.02);
    // The posts are higher than this, so a man who still stands between them fails, while the
    // exact place where he ends is left open.
    EXPECT_LT(doll.MiddleOf(Head).y, 0.8f);
    EXPECT_TRUE(Rests(doll));
}

TEST(FallerTest, WhoFallsFromACliffOntoABenchLiesInTheEnd) { // he has not fallen too long to be drawn off it
    Dolls dolls;
    // The bench is 0.4 deep, so with these offsets he comes down over its middle or right over one
    // of its edges.
    for (const float at : {-0.2f, 0.f, 0.2f}) {
        PhysicsScene shore;
        shore.MakeGround();
        shore.Make("bench", "Layer_Building", {0, 0.25f, at})
            .Add<physics::BoxCollider>()
            .SetSize({1.6f, 0.5f, 0.4f});
        // Thirty metres take about 2.5 seconds under normal gravity, which leaves more than four
        // of the seven for landing and being drawn flat.
        const Ragdoll& doll = Fell(dolls.Add(shore.Make("somebody", "Layer_Dead", {0, 30, 0}), "waiting"));
        for (double seconds = 0; seconds < 7; seconds += 0.02)
            shore.world.Step(0.02);
        // As with the stage, the hips choose between the bench's top and the ground, and the head
        // and lower legs must lie at that same height.
        const float floor = doll.MiddleOf(Hips).y > 0.5f ? 0.5f : 0;
        for (const Limb bone : {Hips, Head, LowerLegLeft, LowerLegRight})
            EXPECT_NEAR(doll.MiddleOf(bone).y, floor + 0.12f, 0.2f) << at << " " << Index(bone);
    }
}

TEST(FallerTest, WhoStandsInAHoleLiesOnItsEdge) { // in the ice, or on his way up through a hatch
    Dolls dolls;
    for (const float deep : {0.8f, 1.2f, 1.5f, 1.7f}) { // at last only his hair shows
        PhysicsScene lake;
        lake.MakeGround();
        // His feet start below the surface by the given depth, so the ground cuts through him. He
        // has to end on top of it: a bone below -0.05 fails.
        const Ragdoll& doll =
            Fell(dolls.Add(lake.Make("diver", "Layer_Dead", {0, -deep, 0}), "waiting"), {0, 0, 45});
        for (double seconds = 0; seconds < 4; seconds += 0.02)
            lake.world.Step(0.02);
        for (const Limb bone : {Hips, LowerLegLeft, LowerLegRight, Spine, Head})
            EXPECT_NEAR(doll.Bone(bone)->GetPlace().Position().y, 0.15f, 0.2f) << deep << " " << Index(bone);
        EXPECT_TRUE(Rests(doll)) << deep;
    }
}

/// He does not fall through it, though its steps go through his legs, nor creep down.
TEST(FallerTest, WhoLiesOnAStairStaysThere) {
    constexpr float high = 3, rise = 0.2f, deep = 0.3f, thick = 0.1f;
    constexpr int steps = 12; // up, and as many down
    std::vector<glm::vec3> stair;
    // Builds an upright or level rectangle from two opposite corners: a and b lie at x = -1, and d
    // and c are their counterparts at x = 1. The six points are its two triangles.
    const auto add = [&](glm::vec3 a, glm::vec3 b) {
        const glm::vec3 c(1, b.y, b.z), d(1, a.y, a.z);
        stair.insert(stair.end(), {a, b, c, c, d, a});
    };
    // Step 0 starts at z = 0 with its top at 3. The lowest one, -12, has its top at 3 - 2.4 = 0.6
    // and the highest, 11, at 5.2.
    for (int step = -steps; step < steps; ++step) {
        const float top = high + rise * static_cast<float>(step), front = deep * static_cast<float>(step);
        // Top and underside lie 0.1 apart while the steps rise by 0.2, so an open gap of 0.1
        // remains between one step and the next.
        for (const float y : {top, top - thick})
            add({-1, y, front}, {-1, y, front + deep});
        for (const float z : {front, front + deep})
            add({-1, top - thick, z}, {-1, top, z});
    }
    Dolls dolls;
    // He starts at the height of step 0, which covers z from 0 to 0.3, in its middle, farther
    // back, and at the front of the step above. The push goes down the stair or up it.
    for (const float at : {0.15f, 0.2f, 0.3f})
        for (const float push : {-45.f, 45.f}) {
            PhysicsScene tower;
            tower.MakeGround();
            tower.Make("stair", "Layer_Building")
                .Add<physics::MeshCollider>()
                .SetTriangles(std::make_shared<const std::vector<glm::vec3>>(stair));
            const Ragdoll& doll =
                Fell(dolls.Add(tower.Make("carrier", "Layer_Dead", {0, high, at}), "waiting"), {0, 0, push});
            float crept = 0;
            for (double seconds = 0; seconds < 5; seconds += 0.02) {
                const glm::vec3 was = doll.MiddleOf(Hips);
                tower.world.Step(0.02);
                // Counting starts after 2 seconds, when the fall itself should be over. Adding up
                // the way of every step also catches trembling to and fro, which a comparison of
                // start and end would miss.
                crept += seconds > 2 ? glm::distance(was, doll.MiddleOf(Hips)) : 0;
            }
            EXPECT_LT(crept, 0.5f) << at << " " << push;
            for (const Limb bone : {Hips, Spine, Head}) {
                const glm::vec3 place = doll.Bone(bone)->GetPlace().Position();
                // The bone's z tells which step is under it: 0.7 / 0.3 rounds down to 2, whose top
                // is at 3.4. Half a rise is allowed below that, so the bone must be above 3.3.
                EXPECT_GT(place.y, high + rise * (std::floor(place.z / deep) - 0.5f))
                    << at << " " << push << " " << Index(bone);
            }
        }
}

TEST(FallerTest, WhoIsShotWhileHeVaultsAWallLiesBesideIt) {
    constexpr glm::vec3 size(8, 2.1f, 0.5f);
    // The same two planes as the sides of the box below, at z = -0.25 and 0.25. The wall is thus
    // both a solid and a pair of thin faces, which may push a body in different directions.
    std::vector<glm::vec3> faces;
    for (const float z : {-size.z / 2, size.z / 2})
        for (const glm::vec2 corner :
             {glm::vec2(-4, 0), {-4, size.y}, {4, size.y}, {4, size.y}, {4, 0}, {-4, 0}})
            faces.emplace_back(corner, z);
    Dolls dolls;
    // From one side of the wall to the other; 0.3 is just 5 cm outside a face.
    for (const float at : {-0.3f, -0.15f, 0.f, 0.15f, 0.3f}) {
        PhysicsScene yard;
        yard.MakeGround();
        yard.Make("wall", "Layer_Building", {0, size.y / 2, 0}).Add<physics::BoxCollider>().SetSize(size);
        yard.Make("its faces", "Layer_Building")
            .Add<physics::MeshCollider>()
            .SetTriangles(std::make_shared<const std::vector<glm::vec3>>(faces));
        // His feet are 1.2 up, below the wall's top of 2.1, so for most of these places he begins
        // inside the wall.
        const Ragdoll& doll =
            Fell(dolls.Add(yard.Make("thief", "Layer_Dead", {0, 1.2f, at}), "run"), {0, 0, 45});
        for (double seconds = 0; seconds < 4; seconds += 0.02)
            yard.world.Step(0.02);
        // The limit of 0.4 rules out both lying on top and being stuck halfway down.
        for (const Limb bone : {Hips, Spine, Head})
            EXPECT_LT(doll.Bone(bone)->GetPlace().Position().y, 0.4f) << at << " " << Index(bone);
        EXPECT_TRUE(Rests(doll)) << at;
    }
}

} // namespace
