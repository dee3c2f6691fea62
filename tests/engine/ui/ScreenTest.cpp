/*
 * Draws the interface through a real window and renderer and checks the colours that arrive on the
 * screen. A test opens a description, may add scene objects, cameras or templates, and then asks
 * ColourAt, which advances the world by one frame before it reads a pixel. Asking therefore has an
 * effect: repeated calls let kept pictures come into use, and changes show only after a step. Most
 * scenes have a black ground, so that whatever is drawn or left behind stands out.
 */
#include "engine/files/Resources.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Register.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/Target.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/ui/UiFixture.h"
#include "engine/window/Window.h"

#include <thread>

using namespace ui;

namespace {

/// What the player sees.
class ScreenTest : public UiTest {
protected:
    // The body runs after the members below are built, so drawing begins with the window and
    // renderer in place.
    ScreenTest() { root.BeginDrawing(); }

    glm::ivec3 ColourAt(glm::ivec2 point) {
        world.Step(0.02);
        const picture::Pixels screen = picture::ReadScreen();
        // Three bytes make a pixel and the rows follow each other: (150, 150) on a width of 1280
        // starts at (150 * 1280 + 150) * 3 = 576450.
        const auto first = static_cast<std::size_t>(point.y * screen.size.x + point.x) * 3;
        return {screen.rgb[first], screen.rgb[first + 1], screen.rgb[first + 2]};
    }

    Resources content{CONTENT};
    window::Window window{"Test", {1280, 720}};
    // Stands after window because its function asks the window for its size; members are built in
    // this order and destroyed in reverse.
    picture::Renderer renderer{world, {}, [this] { return window.Pixels(); }};
};

/// A picture of this size is on the first page.
constexpr int Small = 500;

// Throws as soon as it is created, so a template whose components come to life cannot go
// unnoticed.
struct Script : Component {
    void OnCreated() override { throw std::logic_error("a script ran"); }
};

constexpr glm::ivec3 white(255), black(5, 8, 13); // as the tokens say

} // namespace

TEST_F(ScreenTest, WhatStandsStillAndWhatHasChangedLookAlike) {
    Group& test = Open("this fill\nground flat fill black\nveil flat l100 t100 w100 h100 white alpha=0.5");
    const glm::ivec3 first = ColourAt({150, 150});
    // Half of white over black: (255 + 5) / 2 = 130.
    EXPECT_EQ(first.r, 130);
    for (int frame = 0; frame < 3; ++frame) // from the second on out of a kept picture
        EXPECT_EQ(ColourAt({150, 150}), first);
    EXPECT_EQ(ColourAt({250, 150}), black);
    // Moving the veil must discard the kept picture, or it would still be seen at its old place.
    test.Get<Object>("veil").SetX(200);
    EXPECT_EQ(ColourAt({150, 150}), black);
    EXPECT_EQ(ColourAt({250, 150}), first);
}

TEST_F(ScreenTest, AHolderShowsItsObjectBetweenItsNeighboursAndLetsItLive) {
    Group& test = Open("this fill\nground flat fill black\nfigure holder l100 t100 w200 h200\n"
                       "above flat l100 t100 w200 h100 white");
    SceneObject& person = world.Create("Person");
    person.SetLayer(31);
    person.Add<picture::ModelRenderer>().SetModel("people/courier");
    person.place.SetLocal({.position = {0, -0.95f, 0}});
    test.Get<Holder>("figure").Hold(person);
    world.Step(0.02);
    // The white plane covers the holder down to y = 200. Below that the person shows, and in the
    // corner the ground shines through beside the figure.
    EXPECT_EQ(ColourAt({200, 150}), white);
    EXPECT_NE(ColourAt({200, 210}), black);
    EXPECT_EQ(ColourAt({105, 290}), black);
    // This Ref would turn empty if the holder took its object along. The step after Free gives a
    // delayed removal time to happen.
    const Ref<SceneObject> held = &person;
    test.Free();
    world.Step(0.02);
    EXPECT_TRUE(held);
    EXPECT_TRUE(problems.empty()) << testing::PrintToString(problems);
}

TEST_F(ScreenTest, APhotoFadesAndKeepsItsRatioAndIsCutLikeAnyPicture) {
    Group& test = Open("this fill\nground flat fill black\nbox group l100 t100 w200 h150 crop\n"
                       "  photo flat l0 t0 w200 h200 fit");
    auto& camera = world.Create("Camera").Add<picture::Camera>();
    camera.SetEnabled(false);
    camera.clear = picture::Clear::Colour;
    camera.background = {1, 1, 1};
    const auto photo = std::make_shared<picture::Target>(glm::ivec2(80, 60)); // leaves 25 above and below
    photo->Draw({&camera});
    auto& picture = test.Get<Picture>("photo");
    picture.SetPhoto(photo);
    // The photo becomes 200 x 150 and spans y from 125 to 275, while the box cuts at 250. So 120
    // lies above it, 140 on it, and 260 is cut off.
    EXPECT_EQ(ColourAt({200, 120}), black);
    const glm::ivec3 shown = ColourAt({200, 140});
    EXPECT_GT(shown.r, 200);
    EXPECT_EQ(ColourAt({200, 260}), black);
    picture.SetAlpha(0.5f);
    EXPECT_NEAR(ColourAt({200, 140}).r, (shown.r + black.r) / 2, 2);
}

TEST_F(ScreenTest, ATemplateIsDrawnOnceInItsFrameAndNothingOfItLives) {
    picture::Register();
    RegisterComponent<Script>("Script");
    // The template's own position and scale must not matter; otherwise the van would leave the
    // frame or overflow it.
    world.templates.Load("van", R"({"position": [40, 7, 0], "scale": [9, 9, 9], "components": [
        {"type": "ModelRenderer", "model": "street/van"}, {"type": "Script"}]})");
    Group& test = Open("this fill\nground flat fill black\nicon loader l100 t100 w320 h192");
    test.Get<Loader>("icon").SetIcon("model://car/van");
    const glm::ivec3 middle = ColourAt({260, 196});
    EXPECT_NE(middle, black);
    // These points lie two inside each side of the 320 x 192 place, so the van has to keep a
    // margin.
    for (const glm::ivec2 edge : {glm::ivec2(260, 102), {260, 290}, {102, 196}, {418, 196}})
        EXPECT_EQ(ColourAt(edge), black);
    EXPECT_TRUE(world.Roots().empty());
    // The template is emptied, so the van can appear at its new place only if the first drawing
    // was kept.
    world.templates.Load("van", "{}");
    test.Get<Loader>("icon").SetX(500);
    EXPECT_EQ(ColourAt({660, 196}), middle) << "out of the atlas";
    EXPECT_TRUE(problems.empty()) << testing::PrintToString(problems);
}

TEST_F(ScreenTest, AnAddressOfATemplateSaysWhatIsWrongWithIt) {
    // Supplies one unreadable template and no others, so a broken file and a missing one can be
    // told apart.
    world.templates.readFile = [](const std::string& file) {
        return file == "templates/broken.json" ? std::optional<std::string>("{") : std::nullopt;
    };
    auto& icon = Open("this fill\nground flat fill black\nicon loader fill").Get<Loader>("icon");
    for (const auto& [address, fault] : {std::pair("model://car/nobody", "no template \"nobody\""),
                                         {"model://kite/van", "no view \"kite\""},
                                         {"model://car/broken", "templates/broken"},
                                         {"model://", "VIEW/TEMPLATE"}}) {
        icon.SetIcon(address);
        EXPECT_EQ(ColourAt({640, 360}), black);
        ASSERT_EQ(problems.size(), 1u) << address;
        EXPECT_NE(problems[0].find(fault), std::string::npos) << problems[0];
        EXPECT_NE(problems[0].find("icon"), std::string::npos) << problems[0];
        // Clears the list so that exactly one problem can be expected for the next address.
        problems.clear();
    }
}

TEST_F(ScreenTest, NothingOfBeforeShowsAtTheEdgesOnceTheAtlasHasBegunAnew) {
    // The scale spreads the coin from 99.5 to 200.5, so its edges fall between pixels and
    // neighbours in the atlas could bleed in.
    Group& test = Open("this fill\nground flat fill black\nicon coin l100 t100 w100 h100 scale=1.01");
    const std::vector<std::uint32_t> white(std::size_t(Small) * Small, ~0u);
    const auto fillUp = [&] {
        // The generation is noted once at the start; white pictures are added until the atlas has
        // started over.
        for (const int generation = kit.atlas.Generation(); generation == kit.atlas.Generation();)
            kit.atlas.Add(Small, Small, white);
    };
    for (int i = 0; i < 30; ++i)
        kit.atlas.Add(Small, Small, white);
    ui::Changed();
    world.Step(0.02); // now the card has them
    fillUp();
    test.Get<Object>("icon").SetX(300);
    // Called for the frame it draws; the colour is not needed.
    ColourAt({0, 0});
    const picture::Pixels screen = picture::ReadScreen();
    // The rows lie around the upper and lower edge. The ground has 5 in red, so a value of 10 or
    // more is a trace of the old white.
    for (int x = 290; x < 320; ++x) // a coin leaves the corners of its picture free
        for (const int y : {98, 99, 100, 200, 201})
            EXPECT_LT(screen.rgb[static_cast<std::size_t>(y * screen.size.x + x) * 3], 10) << x << ' ' << y;
}

TEST_F(ScreenTest, ALargePictureIsASketchUntilItHasBeenDrawnInTheBackground) {
    kit.atlas.WorkAhead();
    Open("this fill\nback world/sunset fill");
    const glm::ivec3 sketched = ColourAt({0, 0});
    EXPECT_FALSE(kit.atlas.Kept({"world/sunset", 1280, 720}));
    // Waits for 60 s at most, 3000 times 20 ms, and steps the world each time so that the finished
    // picture can be taken over.
    for (int i = 0; i < 3000 && !kit.atlas.Kept({"world/sunset", 1280, 720}); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        world.Step(0.02);
    }
    EXPECT_TRUE(root.Collect().IsAtRest()) << "the sketch is gone";
    // The sketch has to come close to the final colour, so the exchange is hardly seen.
    EXPECT_LT(glm::length(glm::vec3(ColourAt({0, 0}) - sketched)), 8);
}
