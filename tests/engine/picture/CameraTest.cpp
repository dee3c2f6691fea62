/*
 * Checks what cameras put on the screen, by drawing frames and reading back the colour at a point
 * of the world. The fixture sets up cameras with Look and coloured boxes with Box, and ColourAt
 * draws a number of frames before it reads. Order, layers, scopes, targets, narrow views, hidden
 * windows, the sky and outlines are covered. The first test needs no drawing, as it only turns
 * places into screen points and back.
 */
#include "engine/picture/PictureFixture.h"
#include "engine/picture/Target.h"
#include "engine/picture/overlays/Scope.h"
#include "engine/picture/things/Outline.h"

using namespace picture;

namespace {

using CameraTest = PictureTest;

TEST(CameraPlaces, GoFromTheScreenIntoTheWorldAndBack) {
    World world;
    SetScreenSize({800, 400});
    auto& camera = world.Create("Camera").Add<Camera>();
    camera.GetPlace().SetPosition({5, 2, 1});
    camera.GetPlace().SetAngles({10, 90, 0}); // looks along +x and a little down
    const glm::vec3 middle = camera.ToScreen(glm::vec3(5, 2, 1) + camera.GetPlace().World().Forward() * 7.f);
    // Half of 800 by 400 in x and y; the third number is the distance along the view, here the 7
    // put in above.
    EXPECT_LT(glm::distance(middle, {400, 200, 7}), 1e-3f);
    const glm::vec3 somewhere{12, 1, 3};
    const glm::vec3 point = camera.ToScreen(somewhere);
    EXPECT_LT(point.x, 400) << "+z lies on the left";
    EXPECT_LT(glm::distance(camera.ToWorld(point), somewhere), 1e-3f);
    const Camera::Ray ray = camera.RayAt(point);
    EXPECT_LT(glm::distance(ray.direction, glm::normalize(somewhere - ray.origin)), 1e-4f);
    EXPECT_LT(camera.ToScreen({0, 2, 1}).z, 0) << "behind";
}

TEST_F(CameraTest, DrawInOrderOfDepthAndOnlyTheirLayers) {
    // The three cameras draw in the order 0, 1, 2. Clear::Depth keeps the colours drawn so far and
    // forgets only their depth, so the blue box of the last camera covers the nearer red one.
    Look(0, Clear::Sky, 1u << 19);
    Look(1, Clear::Depth, 1u << 15);
    Camera& weapon = Look(2, Clear::Depth, 1u << 9);
    Box({0, 0, 0}, "red", 15);
    Box({0, 0, 4}, "blue", 9); // behind the red one, and yet over it
    Box({2, 0, 0}, "white", 8);
    EXPECT_EQ(ColourAt({0, 0, 0}), blue);
    EXPECT_EQ(ColourAt({2, 0, 0}), green) << "nobody draws layer 8, so the sky shows";
    weapon.SetEnabled(false);
    EXPECT_EQ(ColourAt({0, 0, 0}), red);
}

TEST_F(CameraTest, AScopeIsRoundAndDarkAroundIt) {
    Camera& camera = Look();
    camera.background = {0, 0, 1};
    camera.Object().Add<Scope>();
    world.Step(0.02);
    // The screen is 640 by 360 with its middle at 320, 180. The first point is 220 pixels from
    // there, more than half the height, and so outside the circle; the second is about 92 away.
    const glm::vec3 beside = camera.ToWorld({100, 180, 10}), within = camera.ToWorld({250, 240, 10});
    EXPECT_EQ(ColourAt(within), blue);
    EXPECT_LT(ColourAt(beside).b, 30);
    Look(2, Clear::Depth, 1u << 9);
    Box(beside, "white", 9);
    EXPECT_LT(ColourAt(beside).b, 30) << "what other cameras draw over the world ends there too";
}

TEST_F(CameraTest, PhotosKeepWhatWasThere) {
    Camera& camera = Look();
    ModelRenderer& box = Box({0, 0, 0});
    Target photo({50, 50});
    // The list may hold a null camera.
    photo.Draw({&camera, nullptr});
    box.SetEnabled(false);
    EXPECT_EQ(ColourAt({0, 0, 0}), black);
    const Pixels kept = photo.Read();
    // Row 25, column 25 of a picture 50 wide, with three bytes for each pixel.
    const std::size_t middle = (25 * 50 + 25) * 3;
    EXPECT_EQ(glm::ivec3(kept.rgb[middle], kept.rgb[middle + 1], kept.rgb[middle + 2]), red);
    // A PNG begins with a byte that is no letter, followed by the letters PNG.
    EXPECT_EQ(kept.Png()[1], 'P');
}

TEST_F(CameraTest, APartOfANarrowViewShowsAllThatStandsThere) {
    Camera& camera = Look();
    camera.fieldOfView = 8;
    camera.part = 0.5f;
    Box({0, 0, 0});
    EXPECT_EQ(ColourAt({0, 0, 0}), red)
        << "nearer things are left out only where the whole view is so narrow";
    // Half the visible height at distance 10 lies at the upper edge, y = 360. The lens already
    // includes the part: half of 8 degrees is 4.
    EXPECT_NEAR(camera.ToScreen({0, camera.GetLens().HeightAt(10) / 2, 0}).y, 360, 1);
    EXPECT_NEAR(camera.GetLens().fieldOfView, 4, 0.01f);
}

TEST_F(CameraTest, RestBehindAWindowButNotWhenTheyDrawATarget) {
    Look();
    Camera& filming = Look();
    filming.target = std::make_shared<Target>(glm::ivec2(50, 50));
    Box({0, 0, 0});
    bool isHidden = true;
    renderer.isHidden = [&] { return isHidden; };
    // Hidden, the screen stays black, but the camera with a target still draws the box there.
    EXPECT_EQ(ColourAt({0, 0, 0}), black);
    EXPECT_EQ(filming.target->Read().rgb[(25 * 50 + 25) * 3], 255);
    isHidden = false;
    EXPECT_EQ(ColourAt({0, 0, 0}), red);
}

/// The sky is drawn only above the horizon; what lies below it is filled.
TEST_F(CameraTest, TheSkyFillsThePictureHoweverTheyLook) {
    Camera& camera = Look(0, Clear::Sky);
    for (const glm::vec3 angles : {glm::vec3(0), glm::vec3(60, 0, 0), glm::vec3(-60, 0, 0),
                                   glm::vec3(10, 0, 40), glm::vec3(0, 0, 90), glm::vec3(0, 0, 180)}) {
        camera.GetPlace().SetAngles(angles);
        world.Step(0.02);
        const Pixels pixels = ReadScreen();
        // Starts at the green byte of the first pixel and jumps 45 rows and 100 pixels each time,
        // which gives eight samples spread over rows and columns.
        for (std::size_t i = 1; i < pixels.rgb.size(); i += 3 * 640 * 45 + 3 * 100)
            ASSERT_EQ(pixels.rgb[i], 255) << angles.x << " " << angles.z << ", pixel " << i / 3;
    }
}

TEST_F(CameraTest, OutlinesShowThroughWallsWhereAsked) {
    Look().Object().Add<OutlineView>().spread = 6; // some pixels wide
    ModelRenderer& box = Box({0, 0, 2});
    Box({0, 0, 0}, "white").GetPlace().SetLocalScale({3, 3, 0.1f});
    auto& outline = box.Object().Add<Outline>();
    outline.colour = {0, 0, 1};
    outline.Show(true);
    // Just outside the half width of the box, but well within the wall in front of it, so blue
    // here can only be the outline.
    const glm::vec3 edge{0.53f, 0, 0};
    EXPECT_EQ(ColourAt(edge), white);
    outline.throughWalls = true;
    EXPECT_EQ(ColourAt(edge), blue);
    outline.Show(false, Outline::Change::Fading);
    // Fading takes several frames: the first still shows some of the outline, and after 20 the
    // wall is white again.
    EXPECT_NE(ColourAt(edge), white);
    EXPECT_EQ(ColourAt(edge, 20), white);
}

} // namespace
