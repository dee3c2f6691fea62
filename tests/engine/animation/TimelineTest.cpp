/*
 * Plays a small cutscene in a simulated world and compares places, angles, field of view and
 * activity with values worked out by hand. The fixture registers the two component types before it
 * loads the template, then clones it into a live scene. Both tests move time with World::Run and
 * read the result from the children that the keys name by id.
 */
#include "engine/animation/Timeline.h"

#include "engine/picture/Camera.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace animation;

namespace {

struct TimelineTest : testing::Test {
    World world;

    TimelineTest() {
        RegisterComponent<Timeline>("Timeline");
        RegisterComponent<picture::Camera>("Camera");
    }
    // The settings are pasted into the Timeline's JSON right after its last list, so they must be
    // empty or begin with a comma.
    SceneObject& Scene(const std::string& settings) {
        world.templates.Load("cutscene", R"({"name": "Cutscene", "components": [{"type": "Timeline",
            "places": [{"object": "@camera", "keys": [{"time": 1, "to": [0, 2, 0]}, {"time": 3, "to": [0, 2, 8], "ease": "Linear"}]}],
            "angles": [{"object": "@camera", "keys": [{"time": 0, "to": [0, 350, 0]}, {"time": 2, "to": [0, 370, 0], "ease": "Linear"}]}],
            "views": [{"camera": "@camera", "keys": [{"time": 0, "to": 60}, {"time": 2, "to": 20, "ease": "Linear"}]}],
            "active": [{"object": "@car", "from": 1, "to": 2}])" +
                                             settings + R"(}],
            "children": [{"name": "Camera", "id": "camera", "position": [9, 9, 9], "components": [{"type": "Camera"}]},
                         {"name": "Car", "id": "car"}]})");
        return world.Clone(world.templates.Get("cutscene"));
    }
};

TEST_F(TimelineTest, LeadsObjectsAlongGameTimeAndLeavesThemThere) {
    SceneObject& scene = Scene("");
    const SceneObject &camera = *scene.Child("Camera"), &car = *scene.Child("Car");
    EXPECT_EQ(camera.place.Local().position, glm::vec3(9)) << "its first key comes later";
    EXPECT_FALSE(car.IsActive());
    // From here 0.75 seconds are 1.5 of game time: a quarter of the way from second 1 to 3 gives z
    // = 2, and three quarters of 350 to 370 give 365, which reads as 5.
    world.clock.scale = 2;
    world.Run(0.75, 0.05);
    EXPECT_NEAR(camera.place.Local().position.z, 2, 0.01f);
    EXPECT_NEAR(camera.place.Local().Angles().y, 5, 0.1f) << "the way that the author wrote";
    EXPECT_NEAR(camera.Get<picture::Camera>()->fieldOfView, 30, 0.1f);
    EXPECT_TRUE(car.IsActive());
    world.Run(2, 0.05);
    EXPECT_EQ(camera.place.Local().position, glm::vec3(0, 2, 8));
    EXPECT_FALSE(car.IsActive());
    EXPECT_FALSE(scene.Get<Timeline>()->IsPlaying());
}

TEST_F(TimelineTest, WaitsUntilToldAndBeginsAnew) {
    SceneObject& scene = Scene(R"(, "startsAtOnce": false, "loops": true)");
    const Place& camera = scene.Child("Camera")->place;
    world.Run(2);
    EXPECT_EQ(camera.Local().position, glm::vec3(9));
    scene.Get<Timeline>()->Play();
    world.Run(5, 0.05);
    // The last key lies at second 3, so 5 seconds are one round and 2 more: halfway from 0 to 8.
    // The tolerance covers one step of 0.05, which moves z by 0.2.
    EXPECT_NEAR(camera.Local().position.z, 4, 0.3f);
}

} // namespace
