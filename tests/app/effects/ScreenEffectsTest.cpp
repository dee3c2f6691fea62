/*
 * Checks effects laid over the whole screen: the black screen, the radial blur and the blood at
 * the edges. Sheet stands in for a picture and records what is done to it, so brightness and blur
 * can be read as plain values without drawing. The fixture owns a BlackScreen on a camera, and the
 * tests advance time in small steps and compare light and callbacks at chosen moments.
 */
#include "app/effects/BlackScreen.h"
#include "app/effects/EffectsFixture.h"
#include "app/effects/RadialBlurEffect.h"
#include "app/effects/bianyuanxueji.h"
#include "core/FightNews.h"

namespace {

struct Sheet : picture::Image {
    float light = 1;
    std::string blur;

    glm::ivec2 Size() const override { return {1920, 1080}; }
    // Starts from 1 and keeps only green, which is enough for a change from grey to black.
    void Multiply(glm::vec3 colour) override { light *= colour.g; }
    void BlurRadially(float strength, float mix, glm::vec2 middle, int downSampling) override {
        // Puts four settings into one number so that one comparison covers them. Strength 1, mix
        // 0.5, middle 0.5 and sampling 2 give 1 + 5 + 50 + 2000 = 2056.
        blur = std::to_string(strength + 10 * mix + 100 * middle.x + 1000 * static_cast<float>(downSampling));
    }
    void PaintEdge(glm::vec3, float) override {}
};

class ScreenEffectsTest : public EffectsTest {
protected:
    ScreenEffectsTest() {
        // Straight curves make the light follow the time, so half of a fade means half the light.
        black.curve2Black = black.curve2White = Curve::Straight(0, 0, 1, 1);
        world.Step(0.02);
    }
    float Light() {
        Sheet sheet;
        black.OnImage(sheet);
        return sheet.light;
    }
    void Run(double seconds) { world.Run(seconds, 0.02); }

    BlackScreen& black = world.Create("Camera").Add<BlackScreen>();
    std::string calls;
};

} // namespace

TEST_F(ScreenEffectsTest, ABlackScreenGoesAndComesBackByItself) {
    // The fade takes about 2 seconds, so the light is half gone after 1. It is still black at 4.4
    // and half back at 5.5. The end callback comes by then, so it does not wait for full light.
    BlackScreen::Instance->Play([this] { calls += "black "; }, [this] { calls += "end "; }, true);
    Run(1);
    EXPECT_NEAR(Light(), 0.5f, 0.03f);
    EXPECT_EQ(calls, "");
    Run(1.1);
    EXPECT_EQ(Light(), 0);
    EXPECT_EQ(calls, "black ");
    Run(2.3);
    EXPECT_EQ(Light(), 0);
    Run(1.1);
    EXPECT_EQ(calls, "black end ");
    EXPECT_NEAR(Light(), 0.5f, 0.06f);
    Run(2);
    EXPECT_EQ(Light(), 1);
    EXPECT_EQ(calls, "black end ");
}

TEST_F(ScreenEffectsTest, ABlackScreenWaitsForTheGame) {
    // With false as the last argument it stays black until the game raises the end event.
    black.Play(
        {}, [this] { calls += "end "; }, false);
    Run(20);
    EXPECT_EQ(Light(), 0);
    EngineNotifications::RaiseBlackScreenEnd();
    EXPECT_EQ(calls, "end ");
    Run(2.1);
    EXPECT_EQ(Light(), 1);
    // The callback belongs to one showing and is not called twice, though the picture turns black
    // again.
    EngineNotifications::RaiseBlackScreenEnd();
    EXPECT_EQ(calls, "end ");
    EXPECT_EQ(Light(), 0) << "it always comes from black";
}

TEST_F(ScreenEffectsTest, ABlurTakesAQuarterOfThePicture) {
    Sheet sheet;
    world.Create("Other camera").Add<RadialBlurEffect>().OnImage(sheet);
    EXPECT_EQ(sheet.blur, std::to_string(1 + 10 * 0.5f + 100 * 0.5f + 2000));
}

TEST_F(ScreenEffectsTest, SplatsShowOneByOneAlsoWhileTheGameStands) {
    auto& edge = *world.Clone(world.templates.Get("particles/Scene/bianyuanxueji")).Get<bianyuanxueji>();
    const auto shown = [&edge] {
        return std::ranges::count_if(edge.bloodList, [](const auto& splat) { return splat->IsActive(); });
    };
    // With the game's clock at a standstill, the splats have to fade by real time.
    world.clock.scale = 0;
    EXPECT_EQ(shown(), 0);
    edge.ShowBlood();
    Run(1);
    // Three calls more than there are splats, to show that extra ones are harmless and do not
    // renew a visible splat. The first, shown a second earlier, is gone after 1.6 seconds while
    // the others remain.
    for (std::size_t i = 0; i < edge.bloodList.size() + 3; ++i)
        edge.ShowBlood();
    EXPECT_EQ(shown(), static_cast<std::ptrdiff_t>(edge.bloodList.size()));
    Run(0.6);
    EXPECT_EQ(shown(), static_cast<std::ptrdiff_t>(edge.bloodList.size()) - 1);
    Run(1);
    EXPECT_EQ(shown(), 0);
}
