/*
 * Checks how text becomes lines, sizes, runs and translations. The font shapes a string into signs
 * whose widths are counted in multiples of the letter size, and Fit then shrinks, breaks or cuts
 * them for a given place. Markup and language tables are tested apart from that, on their plain
 * results. The last tests open windows to see both on real labels, including the full text that
 * appears under a resting mouse.
 */
#include "engine/ui/UiFixture.h"

using namespace ui;

namespace {

// Lines hold indices of signs, but a sign may take several bytes, so both ends are translated
// through the byte offsets. A line that reaches the last sign has none after it and ends with the
// text.
std::vector<std::string> Lines(const std::string& text, const ShapedText& shaped, const FittedText& fitted) {
    std::vector<std::string> lines;
    for (const auto& line : fitted.lines) {
        const std::size_t end = line.end < shaped.signs.size() ? shaped.signs[line.end].byte : text.size();
        lines.push_back(text.substr(shaped.signs[line.first].byte, end - shaped.signs[line.first].byte));
    }
    return lines;
}

} // namespace

TEST_F(UiTest, BreaksLinesByTheRulesOfTheLanguage) {
    const struct {
        std::string text;
        float signsWide;
        std::vector<std::string> lines;
    } cases[] = {
        {"Die eingesetzte Energie geht verloren.", 9, {"Die eingesetzte", "Energie geht", "verloren."}},
        {"港に戻ります。星は残ります。", 6, {"港に戻りま", "す。星は残り", "ます。"}}, // never 。 first
        {"エネルギーー！戻る", 5, {"エネル", "ギーー！戻", "る"}},                 // never ー or ！ first
        {"你将返回港口，星星会保留。", 6, {"你将返回港", "口，星星会", "保留。"}}, // never one or two alone
        {"エイダが鍵を探しています", 11, {"エイダが鍵を探して", "います"}},
        {"「港」へ「星」", 4, {"「港」へ", "「星」"}}, // 「 never last
        {"one\ntwo", 9, {"one", "two"}},
    };
    for (const auto& each : cases) {
        const auto shaped = kit.font.Shape(each.text, false);
        // The width is given in signs: at size 20, 9 signs make 180. A height of 1000 leaves the
        // breaking to the width alone.
        EXPECT_EQ(Lines(each.text, *shaped, Fit(*shaped, 20, {20 * each.signsWide, 1000}, true)), each.lines);
    }
}

TEST_F(UiTest, QuotationMarksAreNarrowAtLettersAndWideAtChineseSigns) {
    for (const auto& [text, plain] : std::map<std::string, std::string>{
             {"l’eau", "l'eau"}, {"„Reiher“.", "\"Reiher\"."}, {"“Garça”", "\"Garça\""}, {"‘a’", "'a'"}})
        EXPECT_NEAR(kit.font.Shape(text, false)->width, kit.font.Shape(plain, false)->width, 0.25f) << text;
    // A Chinese sign is one unit wide, and a mark beside it takes a full unit too: 1 + 1 here, and
    // 1 + 1 + 1 below.
    EXPECT_EQ(kit.font.Shape("港’", false)->width, 2);
    EXPECT_EQ(kit.font.Shape("“港”", false)->width, 3);
}

TEST_F(UiTest, LongNumbersStandInThrees) {
    // Groups are counted from the right: 1 234 567/2 000 000 has gaps after 1, 4, 2 and 0. Four
    // digits get one as well, but digits attached to Latin letters or after a decimal point do
    // not.
    const struct {
        std::string text, gapsAfter; ///< these digits
    } cases[] = {{"999", ""},        {"5000", "5"},  {"18450", "8"},        {"1234567/2000000", "1420"},
                 {"Player7525", ""}, {"0.1250", ""}, {"获得20000金币", "0"}};
    for (const auto& [text, gapsAfter] : cases) {
        std::string found;
        for (const auto& sign : kit.font.Shape(text, false)->signs)
            if (const char digit = text[sign.byte];
                digit >= '0' && digit <= '9' &&
                sign.width > kit.font.Shape(std::string(1, digit), false)->width + 0.1f)
                found += digit;
        EXPECT_EQ(found, gapsAfter) << text;
    }
}

TEST_F(UiTest, LongLabelsShrinkThenBreakThenEnd) {
    const ShapedText text = *kit.font.Shape("Nachschubkiste kaufen", false);
    const float whole = text.width * 20;
    EXPECT_EQ(Fit(text, 20, {whole + 1, 30}, false).size, 20);
    // At 90 percent of the width, size 18 is enough on one line. At 60 percent it would take 12,
    // so shrinking stops at 16 and the text breaks in two.
    const FittedText smaller = Fit(text, 20, {whole * 0.9f, 30}, false);
    EXPECT_TRUE(smaller.size >= 17 && smaller.size <= 18 && smaller.lines.size() == 1);
    const FittedText broken = Fit(text, 20, {whole * 0.6f, 60}, false);
    EXPECT_TRUE(broken.size == 16 && broken.lines.size() == 2 && !broken.isCut);
    // The height of 30 has no room for a second line, so the text is cut.
    EXPECT_TRUE(Fit(text, 20, {whole * 0.6f, 30}, false).isCut);
}

TEST_F(UiTest, MarkupIsReadAndOutsideTextStaysAsItIs) {
    struct Case {
        std::string text, shown;
        std::size_t runs;
        bool isFine;
    };
    const std::string outside = "[b]x[/b] [a] \\[";
    for (const Case& each : {
             Case{"[size=24]3[/size] /[color=#D1F2FF][b]9[/b][/color]", "3 /9", 3, true},
             Case{"a [tag] b]", "a [tag] b]", 1, true}, // no tag of ours
             Case{Markup::Escape(outside), outside, 1, true},
             Case{"[b]open", "open", 2, false},
             Case{"done[/b]", "done", 1, false},
             Case{"[color=red]x[/color]", "x", 2, false},
             Case{"[size=-3]x[/size]", "x", 2, false},
         }) {
        const Markup markup = Markup::Read(each.text, false);
        std::string shown;
        std::size_t runs = 0;
        for (const TextRun& run : markup.runs) {
            shown += run.text;
            // Empty runs are not counted, as tags standing side by side may leave some.
            runs += !run.text.empty();
        }
        EXPECT_EQ(shown, each.shown);
        EXPECT_EQ(markup.fault.empty(), each.isFine) << each.text << ": " << markup.fault;
        // The number of runs matters only for text without a fault.
        EXPECT_TRUE(runs == each.runs || !each.isFine) << each.text;
    }
    // Neither tag is closed, yet the inner one keeps the colour of the outer and adds its size.
    const Markup markup = Markup::Read("a[color=#CA2828]b[size=30]c", false);
    EXPECT_EQ(markup.runs.back().colour, (Colour{0xCA, 0x28, 0x28}));
    EXPECT_EQ(markup.runs.back().size, 30);
}

TEST_F(UiTest, ATextThatIsCutIsShownWholeUnderTheMouse) {
    Open("this fill\nname text l200 t300 w60 h30 \"A name that nobody expected\"");
    input.MovePointer(Pixel({230, 315}));
    // The full text appears after a rest of between 0.3 and 0.6 s, as a second child of the root.
    Run(0.3);
    EXPECT_EQ(root.Children().size(), 1u);
    Run(0.3);
    ASSERT_EQ(root.Children().size(), 2u);
    EXPECT_EQ(root.Children()[1]->GetText(), "A name that nobody expected");
    EXPECT_LT(root.Children()[1]->ToRoot().y, 300);
    input.MovePointer(Pixel({600, 315}));
    Run(1);
    EXPECT_EQ(root.Children().size(), 1u);
    // The opaque window lies over the name and keeps the mouse from it, so the two children are
    // the two windows and no hint is added.
    Open("this fill opaque", "Test/above");
    input.MovePointer(Pixel({230, 315}));
    Run(1);
    EXPECT_EQ(root.Children().size(), 2u);
}

TEST_F(UiTest, TextsFollowTheLanguage) {
    const std::string table = "id\tEN\tDE\nloading_all\tLoading&now\tLaden\nonly_english\tHere\t\n";
    // The second table brings a new language and new texts, but its loading_all does not replace
    // the one already read.
    kit.SetTextSource(ReadTexts({table, "id\tFR\nmore\tEncore\nloading_all\tnever\n"}));
    EXPECT_EQ(kit.Languages(), (std::vector<std::string>{"EN", "DE", "FR"}));
    Group& window = Open("this fill\nlabel text l0 t0 loading_all");
    auto& label = window.Get<Text>("label");
    EXPECT_EQ(label.GetText(), "Loading\nnow");
    const glm::vec2 before = label.Size();
    kit.SetLanguage("DE");
    EXPECT_EQ(label.GetText(), "Laden");
    EXPECT_LT(label.Size().x, before.x);
    // The German cell is empty, so the English text steps in. The same happens below for French,
    // which has no entry of its own.
    EXPECT_EQ(kit.Say("only_english"), "Here");
    kit.SetLanguage("FR");
    EXPECT_EQ(kit.Say("loading_all"), "Loading\nnow");
    EXPECT_EQ(kit.Say("no_such_text"), "no_such_text");
    // Say returns an unknown id silently; only the label, which can name its file and itself,
    // reports it.
    label.SetTextId("no_such_text");
    EXPECT_EQ(problems, std::vector<std::string>{"ui/Test/test.ui: label: there is no text 'no_such_text'"});
}
