/*
 * Checks how scene objects are told of contacts, by counting the calls their Listener components
 * get while the world steps. A contact with a trigger in it counts as a trigger, one between two
 * solid colliders as a collision. The first test runs a table of pairs along the same path; the
 * others cover falling, rolling, handlers that remove their own object, switching colliders, and
 * bodies with colliders on child objects. Objects that would disturb the next round are destroyed
 * at the end of each round.
 */
#include "engine/physics/PhysicsFixture.h"

namespace physics {

namespace {

// Never means no Body at all. ByScript is a kinematic body, Frozen one that is not kinematic but
// held by Freeze, and ByForces an ordinary one.
enum class Moved { Never, ByScript, Frozen, ByForces };

struct Side {
    const char* layer;
    Moved moved;
    bool trigger;
};

struct Case {
    const char* name;
    Side mover, other;
    int triggers, collisions; ///< told to each side when the mover passes twice
};

// Gives the object a body if it needs one, then a collider and the listener that counts. Gravity
// is off so that the path set by the test is the only motion and nobody drops out of it.
Listener& Add(SceneObject& object, const Side& side) {
    if (side.moved != Moved::Never) {
        Body& body = object.Add<Body>();
        body.SetKinematic(side.moved == Moved::ByScript);
        body.SetGravity(false);
        if (side.moved == Moved::Frozen)
            body.Freeze();
    }
    object.Add<BoxCollider>().SetTrigger(side.trigger);
    return object.Add<Listener>();
}

} // namespace

/// One passes through the other and back.
TEST_F(PhysicsTest, BothSidesAreToldOfEveryEntryOnce) {
    const Side fist{"Layer_Npc", Moved::Frozen, true}, bone{"Layer_Npc", Moved::ByScript, true},
        ram{"Layer_Vehicle", Moved::Frozen, false}, rocket{"Layer_Missile", Moved::ByScript, true},
        car{"Layer_Player", Moved::ByForces, false}, carTrigger{"Layer_Player", Moved::ByForces, true},
        jumping{"Layer_PlayerJump", Moved::ByForces, false}, fallen{"Layer_Dead", Moved::ByScript, false},
        vehicle{"Layer_Vehicle", Moved::ByScript, false}, prop{"Layer_Prop", Moved::Never, false},
        ground{"Layer_Ground", Moved::Never, false}, building{"Layer_Building", Moved::Never, false},
        springboard{"Layer_Obstacle", Moved::Never, true}, obstacle{"Layer_Obstacle", Moved::ByScript, false},
        finish{"Layer_ObstaclePass", Moved::Never, true}, zone{"Layer_Scene", Moved::ByScript, true};
    // In the rows that expect contacts, a trigger on either side makes them triggers, and two
    // solid sides make them collisions, even when neither is moved by forces. The rows with 0, 0
    // fail for two reasons: the layers ignore each other, or, as in the last row, neither side has
    // a body, so moving one of them is not noticed.
    const Case cases[] = {
        {"armed fist, bone", fist, bone, 2, 0},
        {"armed fist, vehicle", fist, vehicle, 2, 0},
        {"armed fist, prop", fist, prop, 2, 0},
        {"armed fist, player", fist, {"Default", Moved::Never, false}, 2, 0},
        {"lower leg, ground", bone, ground, 2, 0},
        {"lower leg, building", bone, building, 2, 0},
        {"ram, bone", ram, bone, 2, 0},
        {"vehicle moved by script, building", vehicle, building, 0, 2},
        {"prop still moved by script, bone", {"Layer_Prop", Moved::ByScript, false}, bone, 2, 0},
        {"rocket, bone", rocket, bone, 2, 0},
        {"rocket, rocket", rocket, rocket, 2, 0},
        {"rocket, wall", rocket, {"Layer_Collider", Moved::Never, false}, 2, 0},
        {"rocket, what stops feet alone", rocket, building, 0, 0},
        {"rocket, trigger zone", rocket, zone, 2, 0},
        {"car, zombie", carTrigger, bone, 2, 0},
        {"car, springboard", car, springboard, 2, 0},
        {"car, obstacle", car, obstacle, 0, 2},
        {"car, finish", car, finish, 2, 0},
        {"jumping car, finish", jumping, finish, 2, 0},
        {"jumping car, obstacle", jumping, obstacle, 0, 0},
        {"finish, zombie", bone, finish, 0, 0},
        {"the dead, the living", fallen, bone, 0, 0},
        {"the dead, a vehicle", fallen, vehicle, 0, 0},
        {"the dead, a trigger zone", fallen, zone, 2, 0},
        {"nobody has a body", prop, ground, 0, 0},
    };
    for (const Case& c : cases) {
        // The mover starts at x = -3, clear of the other one at the origin, so the first entry
        // belongs to the path and not to the start.
        SceneObject &mover = Make("mover", c.mover.layer, {-3, 0, 0}), &other = Make("other", c.other.layer);
        Listener &moverTold = Add(mover, c.mover), &otherTold = Add(other, c.other);
        for (int i = 0; i < 240; ++i) {
            // The path crosses the origin near i = 60 and again near i = 180, which makes the two
            // entries of the table. The place is set anew before each step, also for bodies moved
            // by forces.
            mover.place.SetPosition({3 * std::sin(static_cast<float>(i - 60) * 0.0262f), 0, 0});
            world.Step(0.02);
        }
        for (const Listener* told : {&moverTold, &otherTold}) {
            EXPECT_EQ(told->triggers, c.triggers) << c.name;
            EXPECT_EQ(told->collisions, c.collisions) << c.name;
        }
        // Both have to go before the next case, or its mover would meet them on the same path.
        mover.DestroyNow();
        other.DestroyNow();
    }
}

TEST_F(PhysicsTest, WhatFallsCollidesWithWhatStandsAndNoticesBones) {
    for (const char* layer : {"Layer_Prop", "Layer_Vehicle"}) {
        SceneObject &ground = MakeGround(), &bone = Make("bone", "Layer_Npc", {0, 3, 0});
        bone.Add<Body>().SetKinematic(true);
        bone.Add<SphereCollider>().SetTrigger(true);
        SceneObject& falling = Make("falling", layer, {0, 8, 0});
        falling.Add<BoxCollider>();
        Body& body = falling.Add<Body>();
        body.SetKinematic(true);
        Listener& told = falling.Add<Listener>();
        world.Run(0.5);
        // Kinematic for half a second, it has to stay at exactly 8; the fall begins only when that
        // is switched off.
        EXPECT_EQ(falling.place.Position().y, 8);
        body.SetKinematic(false);
        world.Run(4);
        // The list holds the names in the order of contact, so it shows that the bone was passed
        // first and that neither was told twice.
        EXPECT_EQ(told.others, (std::vector<std::string>{"bone", "ground"})) << layer;
        EXPECT_EQ(told.collisions, 1);
        // The box passed the bone unhindered, as that is a trigger, and rests on the ground with
        // its middle at half its height.
        EXPECT_NEAR(falling.place.Position().y, 0.5f, 0.02f);
        EXPECT_TRUE(body.IsAsleep());
        ground.DestroyNow();
        bone.DestroyNow();
        falling.DestroyNow();
    }
}

/// Rolling and resting, the distance to the ground trembles around zero.
TEST_F(PhysicsTest, WhatRollsTouchesTheGroundOnce) {
    MakeGround();
    SceneObject &ball = Make("ball", "Layer_Prop", {0, 2.5f, 0}),
                &log = Make("log", "Layer_Prop", {3, 2.5f, 0});
    ball.Add<SphereCollider>().SetRadius(0.2f);
    log.Add<CapsuleCollider>().SetSize(0.2f, 0.9f);
    for (SceneObject* thing : {&ball, &log}) {
        thing->place.SetAngles({17, 31, 5});
        // The push along z makes both roll after landing, when the contact is most likely to break
        // and close again.
        thing->Add<Body>().AddSpeed({0, 0, 2});
        thing->Add<Listener>();
    }
    world.Run(8);
    EXPECT_EQ(ball.Get<Listener>()->collisions, 1);
    EXPECT_EQ(log.Get<Listener>()->collisions, 1);
}

/// Four vehicles touch each other at once: six pairs.
TEST_F(PhysicsTest, WhoIsSwitchedOffOrDestroyedByAHandlerIsToldNoMore) {
    for (const int way : {0, 1, 2}) {
        // These references turn empty when their object is destroyed, so the clearing up below can
        // tell who is left.
        std::vector<Ref<SceneObject>> all;
        int told = 0;
        for (int i = 0; i < 4; ++i) {
            SceneObject& object = Make("vehicle", "Layer_Vehicle");
            object.Add<Body>().SetKinematic(true);
            Collider& collider = object.Add<BoxCollider>();
            // The handler captures told by reference, so the objects must not outlive the round;
            // they are destroyed before told goes out of scope.
            object.Add<Listener>().onContact = [&told, &object, &collider, way](const Contact& contact) {
                ++told;
                EXPECT_TRUE(contact.collider.IsActive() && collider.IsActive());
                // Way 1 destroys the object that owns the handler now running, so this has to be
                // the last thing the handler does.
                if (way == 0)
                    collider.SetEnabled(false);
                else if (way == 1)
                    object.DestroyNow();
                else
                    object.SetActive(false);
            };
            all.emplace_back(&object);
        }
        world.Run(0.1);
        EXPECT_EQ(told, 3) << way; // Each call takes one away; the last one is alone.
        for (const auto& object : all)
            if (object)
                object->DestroyNow();
    }
}

TEST_F(PhysicsTest, AColliderSwitchedOnAgainEntersAnew) {
    SceneObject &fist = Make("fist", "Layer_Npc"), &bone = Make("bone", "Layer_Npc");
    Listener& told = Add(fist, {"Layer_Npc", Moved::Frozen, true});
    Add(bone, {"Layer_Npc", Moved::ByScript, true});
    // The two overlap throughout. Staying inside adds nothing, while switching off and on adds one
    // entry, even with no step between the two calls.
    for (int blow = 1; blow < 4; ++blow) {
        world.Run(0.1);
        EXPECT_EQ(told.triggers, blow);
        fist.Get<Collider>()->SetEnabled(false);
        fist.Get<Collider>()->SetEnabled(true);
    }
}

/// The collider's own object is told, and the one of its body.
TEST_F(PhysicsTest, ABodyHearsOfTheCollidersBelowIt) {
    MakeGround();
    SceneObject& car = Make("car", "Layer_Vehicle", {0, 3, 0});
    Listener& carTold = car.Add<Listener>();
    // The car has a body but no collider of its own; what it hears comes from the wheels and the
    // sensor.
    car.Add<Body>();
    std::vector<Listener*> wheels;
    for (const float side : {-1.f, 1.f}) {
        SceneObject& wheel = Make("wheel", "Layer_Vehicle", {side, 0, 0}, &car);
        wheel.Add<SphereCollider>();
        wheels.push_back(&wheel.Add<Listener>());
    }
    SceneObject& sensor = Make("sensor", "Layer_Vehicle", {0, -1, 0}, &car);
    sensor.Add<BoxCollider>().SetTrigger(true);
    wheels.push_back(&sensor.Add<Listener>());
    world.Run(3);
    EXPECT_EQ(wheels[0]->collisions, 1);
    EXPECT_EQ(wheels[1]->collisions, 1);
    // Index 2 is the sensor, which was added to the list after the two wheels.
    EXPECT_EQ(wheels[2]->triggers, 1);
    EXPECT_EQ(carTold.collisions, 2);
    EXPECT_EQ(carTold.triggers, 1);
    // The wheels, of radius 0.5, carry the car. The sensor hangs 1 lower and ends up inside the
    // ground, since a trigger holds nothing up.
    EXPECT_NEAR(car.place.Position().y, 0.5f, 0.02f);
}

} // namespace physics
