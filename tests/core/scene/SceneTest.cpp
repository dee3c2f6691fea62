/*
 * Checks the scene helpers on a small world: cloning and parenting, layers and visibility,
 * distances, window positions and rotation. The fixture's parent is moved, turned and scaled, so a
 * mix-up of local and world places shows in the numbers. The authored guard is a template with an
 * inactive child, from which tests make their own copies.
 */
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "core/scene/PositionMgr.h"
#include "core/scene/Register.h"
#include "core/scene/RotationController.h"
#include "engine/picture/Camera.h"
#include "engine/picture/things/Drawable.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

namespace {

// A bare drawable whose only use here is being switched on and off.
class Paint : public picture::Drawable {};

class SceneTest : public testing::Test {
protected:
    // Registers the core types once, before any object of the suite is built.
    static void SetUpTestSuite() { RegisterCore(); }

    SceneTest() {
        parent.place.SetLocal({{10, 0, 0}, Transform::FromAngles({0, 90, 0}), glm::vec3(2)});
        parent.SetLayer(static_cast<int>(LayerType::Layer_Npc));
    }

    // Must stay above parent and authored, which are made from it in the order of declaration.
    World world;
    SceneObject& parent = world.Create("Parent");
    const SceneObject& authored = world.templates.Load("guard", R"({"name": "Guard", "position": [1, 2, 3],
        "layer": "Layer_Prop", "children": [{"name": "Hat", "active": false, "layer": "Layer_Sky"}]})");
};

TEST_F(SceneTest, ClonesStandWhereTheyAreTold) {
    // Without a position the clone stands at its parent's origin, not at the authored 1, 2, 3.
    const Transform& zero = GameObjectUtil::Clone(authored, &parent).place.Local();
    EXPECT_EQ(zero.position, glm::vec3(0));
    EXPECT_EQ(zero.scale, glm::vec3(1));
    // With no parent the given position and angles are world values.
    SceneObject& free = GameObjectUtil::Clone(authored, nullptr, {4, 5, 6}, glm::vec3(3), {0, 45, 0});
    EXPECT_EQ(free.place.Position(), glm::vec3(4, 5, 6));
    EXPECT_NEAR(free.place.Angles().y, 45, 1e-3);

    SceneObject& child = GameObjectUtil::AddChild(&parent, authored);
    EXPECT_EQ(child.place.Local().position, glm::vec3(1, 2, 3)) << "as authored";
    // The added object takes its parent's layer, but its Hat keeps the authored one.
    EXPECT_EQ(child.Layer(), static_cast<int>(LayerType::Layer_Npc));
    EXPECT_EQ(child.Child("Hat")->Layer(), static_cast<int>(LayerType::Layer_Sky));

    // Giving a new parent also resets the local place, so the object jumps to the parent's origin.
    GameObjectUtil::SetParent(free, &parent);
    EXPECT_EQ(free.place.Local().position, glm::vec3(0));
    EXPECT_EQ(free.place.Local().scale, glm::vec3(1));

    // Children leave at the next step, not at once: the two clones and the added child are still
    // counted until then.
    GameObjectUtil::ClearChilds(parent);
    EXPECT_EQ(parent.ChildCount(), 3u);
    world.Step(0.02);
    EXPECT_EQ(parent.ChildCount(), 0u);
}

TEST_F(SceneTest, LayersReachInactiveOnesAndHidingDoesNot) {
    SceneObject& guard = GameObjectUtil::Clone(authored, nullptr);
    SceneObject& hat = *guard.Child("Hat");
    const Paint& onGuard = guard.Add<Paint>();
    const Paint& onHat = hat.Add<Paint>();
    // The Hat is inactive and still gets the new layer, while hiding the meshes passes its
    // drawable over.
    GameObjectUtil::SetLayer(guard, "Layer_Dead");
    EXPECT_EQ(hat.Layer(), static_cast<int>(LayerType::Layer_Dead));
    GameObjectUtil::SetMeshsVisable(guard, false);
    EXPECT_FALSE(onGuard.IsEnabled());
    EXPECT_TRUE(onHat.IsEnabled());
    GameObjectUtil::SetMeshsVisable(guard, true);
    EXPECT_TRUE(onGuard.IsEnabled());
}

TEST_F(SceneTest, DistancesCanIgnoreAxes) {
    // Without Y the gap is exactly 1, and a gap equal to the range counts as reached.
    EXPECT_TRUE(GameObjectUtil::ReachTargetIgnoreY({0, 0, 0}, {1, 100, 0}, 1));
    EXPECT_FALSE(GameObjectUtil::ReachTarget({0, 0, 0}, {1, 100, 0}, 1));
    EXPECT_TRUE(GameObjectUtil::ReachTargetIgnoreXZ({0, 5, 0}, {100, 5, 9}, 0));
}

TEST_F(SceneTest, PlacesOnTheWindowLayerCountFromTheTop) {
    const PositionMgr& positions = *PositionMgr::Instance();
    EXPECT_EQ(positions.GetLocalPosHited({0, 0, 10}), glm::vec3(0)) << "there is no player";
    const auto& camera = world.Create("Camera").Add<picture::Camera>();
    const float height = static_cast<float>(camera.PixelSize().y);
    const auto at = [&](glm::vec2 share) {
        return positions.GetLocalPosHited(camera, camera.ToWorld(camera.ShareToScreen(share, 10)));
    };
    // Share 1 is the top edge, which maps to 0, and share 0 the bottom, which maps to the full
    // pixel height. Depth passes through as z.
    EXPECT_NEAR(at({0.5f, 1}).y, 0, 0.1);
    EXPECT_NEAR(at({0.5f, 0}).y, height, 0.1);
    EXPECT_NEAR(at({0.5f, 0.5f}).z, 10, 0.01);
}

TEST_F(SceneTest, RotatorsTurnWithGameTime) {
    SceneObject& thing = world.Create("Thing");
    auto& rotation = thing.Add<RotationController>();
    // Leaves only the default Y speed, 30 degrees a second by the check below.
    rotation.speedX = rotation.speedZ = 0;
    world.Run(1, 0.05);
    EXPECT_NEAR(thing.place.Angles().y, 30, 0.01);
    // With game time stopped the angle must hold.
    world.clock.scale = 0;
    world.Run(1, 0.05);
    EXPECT_NEAR(thing.place.Angles().y, 30, 0.01);
}

} // namespace
