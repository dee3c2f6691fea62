/*
 * Tests text that types itself in and the frame rate printer, on the world and root from UiTest.
 */
#include "core/scene/FPSPrinter.h"
#include "core/scene/UiSetters.h"
#include "engine/ui/UiFixture.h"
#include "engine/ui/text/Markup.h"

namespace {

class ScreenTest : public UiTest {};

TEST_F(ScreenTest, TextsAreTypedInByWholeSigns) {
    ui::Text& text = root.Add<ui::Text>();
    // A null text is ignored.
    GameObjectUtil::SetText(nullptr, "nobody");
    GameObjectUtil::SetText(&text, "at once");
    EXPECT_EQ(text.GetText(), "at once");

    // Mixes tags with signs of several bytes, so a cut by bytes or inside a tag would show.
    const std::string words = "[color=#CA2828]Hafen[/color] [b]港[/b] é!";
    GameObjectUtil::SetText(&text, words, true, 1);
    EXPECT_EQ(text.GetText(), "");
    std::set<std::string> seen;
    const auto look = [&] {
        seen.insert(text.GetText());
        return text.GetText() == words;
    };
    EXPECT_TRUE(world.RunUntil(look, 2));
    // Half a word is shown with its tag already closed; each stage seen has to be valid markup.
    EXPECT_TRUE(seen.contains("[color=#CA2828]Ha[/color]"));
    for (const std::string& shown : seen)
        EXPECT_EQ(ui::Markup::Read(shown, false).fault, "") << shown;

    GameObjectUtil::SetText(&text, "12345", true, 1, GameObjectUtil::ScrambleMode::Lowercase);
    // A fifth of the second types one of five signs; scrambled lowercase letters fill the rest, so
    // the length is 5 from the start.
    world.Run(0.2);
    EXPECT_EQ(text.GetText().size(), 5u);
    EXPECT_TRUE(text.GetText().starts_with('1') && std::islower(text.GetText().back())) << text.GetText();
}

TEST_F(ScreenTest, TheFrameRateIsMeasuredOnlyWhileItShows) {
    FPSPrinter& printer = world.Create("Printer").Add<FPSPrinter>();
    world.clock.targetRate = 30;
    world.Run(1, 1 / 30.0);
    // The printer raises the target to 60 even while hidden, but measures nothing.
    EXPECT_EQ(world.clock.targetRate, 60);
    EXPECT_EQ(printer.FramesPerSecond(), 0);
    EXPECT_TRUE(root.Children().empty());

    printer.m_showFPS = true;
    world.Run(1, 1 / 60.0);
    EXPECT_NEAR(printer.FramesPerSecond(), 60, 0.1);
    EXPECT_EQ(printer.Colour(), (ui::Colour{255, 255, 255, 255}));
    EXPECT_EQ(root.Children().size(), 1u);
    // At 14 frames a second the colour turns from white to red.
    world.Run(1, 1 / 14.0);
    EXPECT_EQ(printer.Colour(), (ui::Colour{255, 0, 0, 255}));
    printer.DestroyNow();
    EXPECT_TRUE(root.Children().empty());
}

} // namespace
