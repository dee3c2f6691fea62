/*
 * Lets dolls fall in a small scene and looks at where their joints end up. A doll is added to an
 * object, goes limp with Fall, is pushed at the spine so that it topples, and the world is then
 * stepped in pieces of 0.02 seconds. Only after that is it stiffened or let through its support.
 */
#include "engine/physics/Doll.h"
#include "engine/physics/PhysicsFixture.h"

namespace physics {

using animation::Limb;

TEST(RagdollTest, GivesWayInOnePieceAndGoesWithItsObjectOnceItIsStiff) {
    Dolls dolls;
    PhysicsScene park;
    park.MakeGround();
    SceneObject& person = park.Make("person", "Layer_Dead");
    Ragdoll& doll = dolls.Add(person, "waiting");
    const glm::vec3 stood = doll.JointOf(Limb::Head);
    doll.Fall();
    doll.Bone(Limb::Spine)->Strike({0, 0, 45});
    float stretch = 0;
    for (double seconds = 0; seconds < 2; seconds += 0.02) {
        park.world.Step(0.02);
        // The largest stretch of the whole fall counts, since joints pulled apart for a moment may
        // have closed again by the end.
        stretch = std::max(stretch, doll.Stretch());
    }
    EXPECT_LT(stretch, 0.03f);
    EXPECT_LT(doll.JointOf(Limb::Head).y, stood.y - 1);

    doll.Stiffen();
    const glm::vec3 lay = doll.JointOf(Limb::Head);
    // Once stiff, the doll follows its object: lifting the person by 3 lifts the head by exactly
    // that, and no bone has a speed left.
    person.place.Move({0, 3, 0});
    park.world.Step(0.1);
    EXPECT_LT(glm::distance(doll.JointOf(Limb::Head), lay + glm::vec3(0, 3, 0)), 1e-3f);
    EXPECT_EQ(doll.Fastest(), 0);
}

TEST(RagdollTest, FallsThroughWhatItLayOnOnceItPassesThat) {
    Dolls dolls;
    PhysicsScene stage;
    stage.MakeGround();
    auto& trapdoor = stage.Make("trapdoor", "Layer_Building", {0, 2, 0}).Add<BoxCollider>();
    trapdoor.SetSize({9, 0.2f, 9});
    Ragdoll& doll = dolls.Add(stage.Make("actor", "Layer_Dead", {0, 2.1f, 0}), "waiting");
    const auto wait = [&](double seconds) {
        for (double now = 0; now < seconds; now += 0.02)
            stage.world.Step(0.02);
    };
    doll.Fall();
    doll.Bone(Limb::Spine)->Strike({0, 0, 45});
    wait(2);
    // The trapdoor has its top at 2.1. Hips above 2 prove that it carried the doll, without which
    // the last check would mean nothing.
    ASSERT_GT(doll.JointOf(Limb::Hips).y, 2);
    doll.PassThrough(trapdoor);
    wait(1.5);
    EXPECT_LT(doll.JointOf(Limb::Head).y, 0.5f);
}

} // namespace physics
