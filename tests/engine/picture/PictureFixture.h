/*
 * Gives each picture test its own folder of small models, lights and effects, a world, a window
 * and a renderer. A test places things with Box, adds a camera with Look, then calls ColourAt,
 * which runs the world for some frames and reads one pixel back from the screen. Camera and boxes
 * belong to the world, and the tests only hold references to them.
 */
#pragma once

#include "engine/files/Resources.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Register.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/window/Window.h"
#include "engine/world/World.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <fstream>

namespace picture {

/// A small world of boxes 1 m wide, seen from 10 m away, in a light that shows colours as they are written.
class PictureTest : public testing::Test {
protected:
    static constexpr glm::ivec3 black{0}, red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255}, white{255};

    // The order of these members matters, as they are built from top to bottom: Fill writes into
    // the folder before Resources opens it, and the renderer needs both world and window.
    TemporaryFolder folder;
    Resources content{Fill()};
    World world;
    window::Window window{"Test", {640, 360}};
    Renderer renderer{world, Quality{}, [this] { return window.Pixels(); }};

    void Write(const std::string& file, std::string_view text) {
        std::filesystem::create_directories((folder.path / file).parent_path());
        std::ofstream(folder.path / file) << text;
    }
    // Runs while the members are still being built, so it may use the folder but not the world,
    // window or renderer, which do not exist yet.
    std::filesystem::path Fill() {
        Register();
        Write("models/colours.txt", "red FF0000\ngreen 00FF00\nblue 0000FF\nwhite FFFFFF\n");
        Write("models/materials.txt", "Materials/Blue paint=blue\n");
        Write("models/box.model", "set paint red\nbox 1 1 1 at 0 -0.5 0 colour paint\n");
        Write("models/lamp.model", "box 0.1 0.1 0.1 at 0 4 0 colour white\nlamp at 0 4 0 reach 9\n");
        // Noon has full white from above and below and no haze, so a red box reads as exactly 255,
        // 0, 0. Night leaves the work mostly to lamps, and sunny to the sun alone.
        Write("effects/lights.json",
              R"({"all": [{"name": "noon", "above": [1, 1, 1], "below": [1, 1, 1], "wrap": 0,
                                  "hazeMost": 0, "skyTop": [0, 1, 0], "skyMiddle": [0, 1, 0], "horizon": [0, 1, 0]},
                                 {"name": "studio"},
                                 {"name": "night", "sun": [0, 0, 0.5], "towardsSun": [0.6, 0.8, 0], "above": [0, 0, 0],
                                  "below": [0, 0, 0], "lamps": [1, 1, 0], "hazeMost": 0},
                                 {"name": "sunny", "sun": [1, 1, 1], "above": [0, 0, 0], "below": [0, 0, 0],
                                  "wrap": 0, "hazeMost": 0}]})");
        Write("effects/pop.json", R"({"duration": 1, "parts": [
            {"model": "box", "burst": 1, "lifeLeast": 2, "lifeMost": 2, "sizeEnd": 1}]})");
        Write("effects/fountain.json", R"({"duration": 1, "loops": true, "parts": [
            {"model": "box", "rate": 10, "lifeLeast": 0.5, "lifeMost": 0.5}]})");
        return folder.path;
    }

    Camera& Look(float depth = 0, Clear clear = Clear::Colour, std::uint32_t mask = layers::All) {
        auto& camera = world.Create("Camera").Add<Camera>();
        camera.GetPlace().SetPosition({0, 0, -10});
        camera.depth = depth;
        camera.clear = clear;
        camera.mask = mask;
        return camera;
    }
    ModelRenderer& Box(glm::vec3 at, const std::string& paint = "red", int layer = 0) {
        SceneObject& object = world.Create("Box");
        object.place.SetPosition(at);
        object.SetLayer(layer);
        auto& box = object.Add<ModelRenderer>();
        // Replaces the red that box.model sets for its paint by default.
        box.SetModel("box", "paint=" + paint);
        return box;
    }
    /// After some more frames, where the picture shows this place.
    glm::ivec3 ColourAt(glm::vec3 place, int frames = 1) {
        for (int i = 0; i < frames; ++i)
            world.Step(0.02);
        const Pixels pixels = ReadScreen();
        const glm::ivec2 at(world.FindAll<Camera>().front()->ToScreen(place));
        // Rows in the pixel data run the other way from the camera's y, so the row is flipped. In
        // a picture of 640 by 360, the place 320, 180 is in row 179 and begins at (179 * 640 +
        // 320) * 3 = 344640. The place must lie within the picture, since nothing here checks it.
        const std::size_t first =
            static_cast<std::size_t>((pixels.size.y - 1 - at.y) * pixels.size.x + at.x) * 3;
        return {pixels.rgb[first], pixels.rgb[first + 1], pixels.rgb[first + 2]};
    }
};

} // namespace picture
