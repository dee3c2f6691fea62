/*
 * Plays effects on cloned objects and follows them by the colours on the screen and by IsPlaying,
 * while the clock of the world runs or stands still. Tests that read colours call Look first,
 * because ColourAt needs a camera.
 */
#include "engine/picture/things/Particles.h"
#include "engine/picture/PictureFixture.h"

using namespace picture;

namespace {

class ParticlesTest : public PictureTest {
protected:
    Particles& Play(const std::string& effect, glm::vec3 at) {
        SceneObject& original = world.templates.Load(
            effect,
            R"({"name": "Effect", "components": [{"type": "Particles", "effect": ")" + effect + "\"}]}");
        return *world.Clone(original, nullptr, {.position = at}).Get<Particles>();
    }
};

TEST_F(ParticlesTest, FlyFromWhereTheirObjectStoodUntilTheLastHasGone) {
    Look();
    Particles& pop = Play("pop", {2, 0, 0});
    EXPECT_EQ(ColourAt({2, 0, 0}), red);
    EXPECT_EQ(ColourAt({0, 0, 0}), black);
    pop.GetPlace().SetPosition({-2, 0, 0});
    EXPECT_EQ(ColourAt({2, 0, 0}), red) << "it stays behind";
    world.clock.scale = 0;
    // These 200 frames of 0.02 s make 4 s, more than the 3 s that the effect can last, so it would
    // be over if it ran in real time.
    ColourAt({0, 0, 0}, 200);
    EXPECT_TRUE(pop.IsPlaying()) << "the game stands still";
    world.clock.scale = 1;
    world.Run(3.1);
    EXPECT_FALSE(pop.IsPlaying());
    pop.Play();
    EXPECT_TRUE(pop.IsPlaying());
    EXPECT_EQ(ColourAt({-2, 0, 0}), red);
}

TEST_F(ParticlesTest, LoopUntilTheyAreStopped) {
    Look();
    Particles& fountain = Play("fountain", {0, 0, 0});
    world.Run(5);
    EXPECT_EQ(ColourAt({0, 0, 0}), red);
    fountain.Stop();
    EXPECT_TRUE(fountain.IsPlaying()) << "some are still on their way";
    // Each particle lives 0.5 s, so 0.6 s outlasts even one that was made just before Stop.
    world.Run(0.6);
    EXPECT_FALSE(fountain.IsPlaying());
    EXPECT_EQ(ColourAt({0, 0, 0}), black);
}

TEST_F(ParticlesTest, MissingAndBrokenEffectsAreNamed) {
    std::string problem;
    world.report = [&](const std::string& text) { problem += text; };
    Write("effects/torn.json", R"({"duration": "long"})");
    // Made after torn.json was written, as the fixture's own content is older than that file.
    const Resources changed(folder.path);
    for (const std::string name : {"nowhere", "torn"}) {
        problem.clear();
        EXPECT_FALSE(Play(name, {}).IsPlaying());
        EXPECT_NE(problem.find("effects/" + name + ".json"), std::string::npos) << problem;
    }
}

} // namespace
