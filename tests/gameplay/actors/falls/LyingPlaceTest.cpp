#include "gameplay/actors/falls/LyingPlace.h"

#include "engine/physics/PhysicsFixture.h"

namespace {

using physics::PhysicsScene;
using physics::PhysicsWorld;

struct Box {
    glm::vec3 at, size;
    float lean = 0; ///< degrees, down towards +z
};

/// What stands about somebody whose hips are there, with his head towards +z.
struct Room {
    const char* name;
    glm::vec3 hips;
    std::vector<Box> boxes;
    std::optional<float> floor; ///< on which he comes to lie; empty: nowhere
    bool isThrough = false;
};

const std::vector<Box> shaft{{{0.5f, 1, 0}, {0.2f, 2, 1}},
                             {{-0.5f, 1, 0}, {0.2f, 2, 1}},
                             {{0, 1, 0.5f}, {1, 2, 0.2f}},
                             {{0, 1, -0.5f}, {1, 2, 0.2f}}};

const Room rooms[] = {
    {"free ground", {0, 0.9f, 0}, {}, 0},
    {"a wall before his head", {0, 0.9f, 0}, {{{0, 1, 0.6f}, {9, 2, 0.2f}}}, 0},
    {"on a stage, half over its edge", {0, 0.8f, -0.3f}, {{{0, 0.25f, -5}, {20, 0.5f, 10}}}, 0.5f},
    {"across a kerb", {0, 0.9f, 0}, {{{0, 0.15f, 5.15f}, {20, 0.3f, 10}}}, 0},
    {"on a plank too narrow for his arms", {0, 0.6f, 0}, {{{0, 0.225f, 0}, {0.25f, 0.45f, 4}}}, 0},
    {"on a small table", {0, 0.9f, 0}, {{{0, 0.72f, 0}, {0.7f, 0.06f, 0.7f}}}, 0},
    {"on a hillside", {0, 1, 0}, {{{0, 0, 0}, {20, 1, 20}, 20}}, 0.53f},
    {"on a steep roof", {0, 2, 0}, {{{0, 0, 0}, {20, 1, 20}, 55}}, {}},
    {"in a shaft", {0, 0.9f, 0}, shaft, {}},
    {"in a shaft, and let through its walls", {0, 0.9f, 0}, shaft, 0, true},
};

TEST(LyingPlaceTest, HeLiesOnOneFloorAndInNothing) {
    for (const Room& room : rooms) {
        SCOPED_TRACE(room.name);
        PhysicsScene scene;
        scene.MakeGround();
        for (const Box& box : room.boxes) {
            SceneObject& object = scene.Make("box", "Layer_Building", box.at);
            object.place.SetAngles({box.lean, 0, 0});
            object.Add<physics::BoxCollider>().SetSize(box.size);
        }
        const auto place = FindLyingPlace({room.hips, {0, 0, 1}}, {layers::All, 1, room.isThrough});
        ASSERT_EQ(place.has_value(), room.floor.has_value());
        if (!place)
            continue;
        EXPECT_NEAR(place->hips.y, *room.floor + 0.12f, 0.05f);
        for (const float along : {-0.9f, -0.45f, 0.f, 0.4f, 0.85f}) {
            const glm::vec3 middle = place->At(along);
            EXPECT_FALSE(PhysicsWorld::Current().CastRay(middle, {0, -1, 0}, 0.25f).empty()) << along;
            EXPECT_TRUE(PhysicsWorld::Current()
                            .CastRay(middle, {0, 1, 0}, std::max(0.f, room.hips.y - middle.y))
                            .empty())
                << along << ": he would have to get below it";
        }
    }
}

} // namespace
