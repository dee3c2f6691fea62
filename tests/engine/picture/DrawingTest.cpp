/*
 * Checks that the renderer's shortcuts do not show in the picture: things that stand still, lamps
 * and shadows kept between frames, shared canvases, joined draw calls and leaving out what is not
 * in view. The usual way is to draw until a state has settled, change one thing, and compare the
 * next picture with the expected colour or with one made from scratch. Others cover portraits,
 * materials, quality settings, image effects and the errors of shaders. Camera, boxes and reading
 * of pixels come from the fixture.
 */
#include "engine/models/text/TextFile.h"
#include "engine/picture/PictureFixture.h"
#include "engine/picture/Studio.h"
#include "engine/picture/driver/GlObjects.h"
#include "engine/picture/light/SceneLight.h"
#include "engine/picture/overlays/ImageEffect.h"
#include "engine/picture/things/Bones.h"

#include <glm/gtc/matrix_transform.hpp>

using namespace picture;

namespace {

using DrawingTest = PictureTest;
// Enough frames without a change for the renderer to treat a thing as still. Tests pass it to get
// into that state and then use one frame to see whether a change is noticed at once.
constexpr int untilStill = 70; ///< frames

TEST_F(DrawingTest, WhatStoodStillCanMoveChangeAndGo) {
    Look();
    ModelRenderer& box = Box({0, 0, 0});
    EXPECT_EQ(ColourAt({0, 0, 0}, untilStill), red);
    EXPECT_TRUE(box.SetMaterial("Materials/Blue"));
    EXPECT_EQ(ColourAt({0, 0, 0}), blue);
    // Lets the blue box become still again, so that the move below also starts from that state.
    ColourAt({0, 0, 0}, untilStill);
    box.GetPlace().SetPosition({2, 0, 0});
    EXPECT_EQ(ColourAt({0, 0, 0}), black);
    EXPECT_EQ(ColourAt({2, 0, 0}, untilStill), blue);
    box.Object().Destroy();
    world.Step(0.02);
    EXPECT_EQ(ColourAt({2, 0, 0}), black);
}

TEST_F(DrawingTest, APortraitShowsTheFaceWhateverIsHeldAboveIt) {
    // The parasol is a box of the spine bone, 3 up and 2 wide. A portrait framed by the whole
    // figure would include it; one framed by the head leaves it out.
    Write("models/lady.model",
          "bone spine none at 0 0 0\nbox 0.4 1 0.4 colour red\nbox 2 0.2 2 at 0 3 0 colour green\n"
          "bone head spine at 0 1 0\nbox 0.4 0.4 0.4 at 0 1 0 colour blue\n");
    const SceneObject& lady = world.templates.Load(
        "lady", R"({"name": "Lady", "components": [{"type": "ModelRenderer", "model": "lady"}]})");
    StudioView portrait;
    portrait.angles.y = 180;
    portrait.top = 0.7f;
    const std::vector<std::uint32_t> pixels = DrawInStudio(world, lady, portrait, {64, 64});
    const auto shows = [&](int part) { // of a colour
        // Red is in the lowest byte, green in the next and blue in the third, so part 2 shifts by
        // 16. Above 60 the colour counts as present, which leaves room for shading.
        return std::ranges::any_of(pixels,
                                   [&](std::uint32_t pixel) { return (pixel >> part * 8 & 255) > 60; });
    };
    EXPECT_TRUE(shows(2)) << "her face";
    EXPECT_TRUE(shows(0)) << "and her shoulders";
    EXPECT_FALSE(shows(1)) << "a parasol";
}

TEST_F(DrawingTest, LampsAndShadowsThatFollowedEachChangeLookAsIfMadeAnew) {
    Place& eye = Look().GetPlace();
    eye.SetPosition({0, 20, -14});
    eye.LookAt({0, 0, 0});
    auto& light = world.Create("Light").Add<SceneLight>();
    light.SetTime("night");
    const auto stand = [&](glm::vec3 at, glm::vec3 size) -> Place& {
        Place& place = Box(at, "white").GetPlace();
        place.SetLocal({.position = at, .scale = size});
        return place;
    };
    stand({0, -0.5f, 0}, {40, 1, 40});
    stand({-3, 2.5f, 2}, {1, 5, 6}); // a wall that stays
    Place& van = stand({2, 2, 0}, {2, 4, 5});
    ModelRenderer& lamp = Box({0, 0, 0});
    lamp.SetModel("lamp");
    // They stand at opposite corners, so moving the lamp between them does not change the extent
    // of the map.
    for (const float far : {-60.f, 60.f}) // these decide where the map of lamps lies
        Box({far, 0, far}).SetModel("lamp");
    const auto picture = [&](int frames) {
        // Asked once for each frame, this counts down and lets only the last frame be drawn: with
        // 3 frames it answers true, true, false. It also ends the loop below, which waits for the
        // same counter.
        renderer.isHidden = [&frames] { return --frames > 0; }; // only the last one is looked at
        while (frames > 0)
            world.Step(0.02);
        // The handler refers to the parameter of this call and must not stay behind after the
        // return.
        renderer.isHidden = nullptr;
        return ReadScreen().rgb;
    };
    std::vector<std::uint8_t> before = picture(untilStill);
    const std::function<void()> changes[] = {[&] {
                                                 van.SetPosition({-1.4f, 2, -4});
                                             },
                                             [&] {
                                                 lamp.GetPlace().SetPosition({5, 0, -3});
                                             },
                                             [&] {
                                                 van.SetPosition({8, 2, -3});
                                             }};
    for (const auto& change : changes) {
        change();
        const std::vector<std::uint8_t> followed = picture(untilStill);
        // Without this check a change that is not visible would pass the comparison below for no
        // reason.
        EXPECT_TRUE(followed != before);
        // Going to another time of day and back forces lamps and shadows to be made anew. The
        // picture that followed the change step by step must equal that one byte for byte, and the
        // new one is the starting point for the next change.
        light.SetTime("sunny"); // another sun and no lamps: nothing is kept
        picture(1);
        light.SetTime("night");
        before = picture(1);
        EXPECT_TRUE(followed == before);
    }
}

TEST_F(DrawingTest, PicturesOfAllSizesShareTheMemoryOfTheLargest) {
    const SceneObject& box = Box({0, 0, 0}).Object();
    const auto draw = [&](glm::ivec2 size) {
        Target target(size);
        DrawObject(box, target);
        return target.Read();
    };
    const Pixels alone = draw({20, 30});
    draw({60, 50});
    // Counted after the largest size, 60 by 50. Both later pictures fit into that, so no further
    // canvas may be made.
    const int made = renderer.CanvasesMade();
    EXPECT_EQ(draw({20, 30}).rgb, alone.rgb) << "nothing of the larger one is left";
    draw({50, 50});
    EXPECT_EQ(renderer.CanvasesMade(), made);
}

TEST_F(DrawingTest, OneOfManyStillThingsCanGo) {
    Look();
    Box({-1, 0, 0}, "blue");
    ModelRenderer& middle = Box({0, 0, 0});
    Box({1, 0, 0}, "white");
    EXPECT_EQ(ColourAt({0, 0, 0}, untilStill), red);
    middle.Object().DestroyNow();
    // The neighbours were settled together with the middle box; its going must show in the next
    // frame and leave them in place.
    EXPECT_EQ(ColourAt({0, 0, 0}), black);
    EXPECT_EQ(ColourAt({-1, 0, 0}), blue);
    EXPECT_EQ(ColourAt({1, 0, 0}), white);
}

TEST_F(DrawingTest, ThousandsOfPartsTakeFewCallsAndNoneWhenOutOfView) {
    Camera& camera = Look();
    camera.GetPlace().SetPosition({0, 60, -60});
    camera.GetPlace().LookAt({0, 0, 0});
    for (int x = -30; x < 30; ++x)
        for (int z = -20; z < 40; ++z)
            Box(glm::vec3(x, 0, z), z < 0 ? "red" : "blue");
    for (const float x : {-25.f, 25.f}) {
        EXPECT_EQ(ColourAt({x, 0.5f, -15}, 2), red);
        EXPECT_EQ(ColourAt({x, 0.5f, 35}), blue);
    }
    // 3600 boxes with at least 10 of their 12 triangles each. Fewer than 5 calls for that many is
    // possible only if boxes are drawn together.
    EXPECT_GE(renderer.Triangles(), 60u * 60 * 10);
    EXPECT_LT(renderer.DrawCalls(), 5);
    // Turned half around, the camera has all the boxes behind it.
    camera.GetPlace().Turn({0, 180, 0}, Space::World);
    world.Step(0.02);
    world.Step(0.02); // the shadows of the new view are drawn once
    EXPECT_EQ(renderer.Triangles(), 0u);
}

TEST_F(DrawingTest, AHatIsSeenWhereverTheHeadLies) {
    struct Fallen : Bones {
        std::vector<glm::mat4> pose = std::vector(4, glm::mat4(1)); // two bones, and the joint of each
        const std::vector<glm::mat4>& Matrices() override { return pose; }
        glm::vec3 Drift() const override { return {0, -0.9f, 0}; }
    };
    Write("models/hat.model",
          "bone hips none at 0 1 0\nbone head hips at 0 1.6 0\nbox 0.2 0.2 0.2 at 0 1.7 0 colour red\n");
    const glm::vec3 there{0.8f, 0.1f, 0};
    SceneObject& body = world.Create("Body");
    // All matrices get the same shift, which brings the point at height 1.8 of the model to the
    // chosen place, far from where the unposed hat would be.
    std::ranges::fill(body.Add<Fallen>().pose, glm::translate(glm::mat4(1), there - glm::vec3(0, 1.8f, 0)));
    body.Add<ModelRenderer>().SetModel("hat");
    Camera& camera = Look();
    camera.GetPlace().SetPosition(there - glm::vec3(0, 0, 10));
    // At distance 10 a view of 5 degrees shows less than 0.45 above and below its middle. If the
    // decision what is in view used the unposed model, the hat would be left out.
    camera.fieldOfView = 5;
    EXPECT_EQ(ColourAt(there), red);
}

TEST_F(DrawingTest, ColoursAndMaterialsAreFoundByName) {
    Look();
    ModelRenderer& box = Box({0, 0, 0}, "white");
    EXPECT_TRUE(box.SetColour("_Color", {0, 1, 0, 1}));
    EXPECT_EQ(ColourAt({0, 0, 0}), green);
    EXPECT_TRUE(box.SetColour("_Color", {1, 1, 1, 0}));
    EXPECT_EQ(ColourAt({0, 0, 0}), black) << "alpha 0 hides";
    EXPECT_FALSE(box.SetColour("_Unknown", {1, 1, 1, 1}));
    EXPECT_FALSE(box.SetMaterial("Materials/Unknown"));
    // An unknown name of a colour or material only gives false, while an unknown paint in the
    // settings throws and leaves the old settings in place.
    EXPECT_THROW(box.SetModel("box", "paint=unknown"), models::FormatError);
    EXPECT_EQ(box.settings, "paint=white") << "goes on showing what it showed";
}

TEST_F(DrawingTest, QualityChangesWhileTheGameRuns) {
    Look().GetPlace().SetPosition({0, 9, -2});
    world.FindAll<Camera>().front()->GetPlace().LookAt({0, 0, 0});
    world.Create("Light").Add<SceneLight>().SetTime("sunny"); // it stands in the zenith
    Box({0, -0.5f, 0}, "white").GetPlace().SetLocalScale({20, 1, 20});
    ModelRenderer& roof = Box({3, 2, 0}, "red");
    roof.GetPlace().SetLocalScale({2, 0.2f, 2});
    // The roof spans x from 2 to 4, so 2.3 is in its shadow. Seen from the camera at height 9, the
    // line to that point passes the height of the roof at about x = 1.8, just beside it, and so
    // the ground is visible.
    const glm::vec3 below{2.3f, 0, 0}, beside{-2, 0, 0};
    const auto isDark = [&] { return ColourAt(below).r < 40; };
    for (const int frames : {1, untilStill}) { // shadows of moving and of still things
        EXPECT_EQ(ColourAt(beside, frames), white);
        EXPECT_TRUE(isDark());
    }
    // No pixels for shadows means no shadows, so the ground under the roof turns white.
    renderer.SetQuality({.name = "poor", .samples = 0, .shadowPixels = 0, .scale = 0.5f});
    EXPECT_EQ(ColourAt(below), white);
    // A new quality replaces the old one completely: what is not named here goes back to its
    // default, and with it the shadows return.
    renderer.SetQuality({.name = "hard", .softShadows = false});
    EXPECT_TRUE(isDark());
}

struct Fade : ImageEffect {
    void OnImage(Image& image) override { image.Multiply({0, 1, 1}); }
};
struct Hurt : ImageEffect {
    void OnImage(Image& image) override { image.PaintEdge({1, 0, 0}, 1); }
};
struct Broken : ImageEffect {
    void OnImage(Image&) override { throw std::runtime_error("out of ink"); }
};

TEST_F(DrawingTest, ImageEffectsChangeTheFinishedPictureOfTheirCamera) {
    std::string problem;
    world.report = [&](const std::string& text) { problem = text; };
    Camera& camera = Look();
    camera.background = {1, 0, 1};
    // The failing effect comes first, to show that its error is reported and the effects after it
    // still run.
    camera.Object().Add<Broken>();
    camera.Object().Add<Fade>();
    auto& hurt = camera.Object().Add<Hurt>();
    const glm::vec3 corner = camera.ToWorld({1, 1, 10});
    // The background of red and blue loses its red in Fade and leaves blue. Hurt was added later
    // and paints its red edge after that; in the other order Fade would take the red away again.
    EXPECT_EQ(ColourAt({0, 0, 0}), blue);
    EXPECT_GT(ColourAt(corner).r, 200);
    hurt.SetEnabled(false);
    EXPECT_EQ(ColourAt(corner), blue);
    EXPECT_NE(problem.find("out of ink"), std::string::npos);
}

TEST_F(DrawingTest, ABrokenShaderNamesItself) {
    // The first pair fails while compiling, on a name that is not declared. The second fails while
    // linking, because the same name is a vec2 on one side and a vec4 on the other.
    const std::pair<const char*, const char*> broken[] = {
        {"void main() { gl_Position = nothing; }", "void main() {}"},
        // Each is right by itself, but they do not fit together.
        {"out vec2 nothing; void main() { nothing = vec2(0); gl_Position = vec4(0); }",
         "in vec4 nothing; out vec4 picture; void main() { picture = nothing; }"}};
    for (const auto& [vertex, fragment] : broken) {
        try {
            const Program program("sparkle", vertex, fragment);
            ADD_FAILURE() << "accepted " << vertex;
        } catch (const std::runtime_error& error) {
            // The message needs both the name given to the program and the word at fault,
            // whichever stage refused it.
            EXPECT_NE(std::string(error.what()).find("sparkle"), std::string::npos) << error.what();
            EXPECT_NE(std::string(error.what()).find("nothing"), std::string::npos) << error.what();
        }
    }
}

} // namespace
