#include "engine/files/Resources.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/ui/UiFixture.h"
#include "engine/window/Window.h"

using namespace ui;

namespace {

/// What the player sees.
class ScreenTest : public UiTest {
protected:
    ScreenTest() { root.BeginDrawing(); }

    glm::ivec3 ColourAt(glm::ivec2 point) {
        world.Step(0.02);
        const picture::Pixels screen = picture::ReadScreen();
        const auto first = static_cast<std::size_t>(point.y * screen.size.x + point.x) * 3;
        return {screen.rgb[first], screen.rgb[first + 1], screen.rgb[first + 2]};
    }

    Resources content{CONTENT};
    window::Window window{"Test", {1280, 720}};
    picture::Renderer renderer{world, {}, [this] { return window.Pixels(); }};
};

constexpr glm::ivec3 white(255), black(5, 8, 13); // as the tokens say

} // namespace

TEST_F(ScreenTest, WhatStandsStillAndWhatHasChangedLookAlike) {
    Group& test = Open("this fill\nground flat fill black\nveil flat l100 t100 w100 h100 white alpha=0.5");
    const glm::ivec3 first = ColourAt({150, 150});
    EXPECT_EQ(first.r, 130);
    for (int frame = 0; frame < 3; ++frame) // from the second on out of a kept picture
        EXPECT_EQ(ColourAt({150, 150}), first);
    EXPECT_EQ(ColourAt({250, 150}), black);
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
    EXPECT_EQ(ColourAt({200, 150}), white);
    EXPECT_NE(ColourAt({200, 210}), black);
    EXPECT_EQ(ColourAt({105, 290}), black);
    const Ref<SceneObject> held = &person;
    test.Free();
    world.Step(0.02);
    EXPECT_TRUE(held);
    EXPECT_TRUE(problems.empty()) << testing::PrintToString(problems);
}
