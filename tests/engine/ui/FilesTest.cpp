/*
 * Feeds the interface's file readers with faulty input and checks that each fault is reported as a
 * problem while a usable object still results. Text goes through Open or kit.Define into objects.
 * The faults met on the way collect in the fixture's list of problems, in a log, or in the result
 * of CheckComponent. Many expectations compare whole messages and their order, so a changed
 * wording or a fault reported at another stage fails here.
 */
#include "engine/base/Log.h"
#include "engine/ui/Check.h"
#include "engine/ui/UiFixture.h"
#include "support/TemporaryFolder.h"

#include <fstream>

using namespace ui;

namespace {

// Its fields disagree with the file opened below: buy, state and show have no counterpart there,
// and icon is a Text here but a coin there.
struct Window : Group {
    const FieldList& Fields() const override;
    Ref<Button> buy;
    Ref<Text> icon;
    // Both children are called text_title. The dotted path goes into com_info first, so inner must
    // not end up bound to the outer text, nor title to the inner one.
    Child<Text> title{"text_title"}, inner{"com_info.text_title"};
    Ref<Controller> state;
    Ref<Transition> show;
};
FIELDS(Window, buy, icon, title, inner, state, show)

} // namespace

TEST_F(UiTest, MistakesNameFileAndObject) {
    RegisterClass<Window>("Test/test");
    Group& window = Open("this fill\n"
                         "icon diamnod l10\n"
                         "icon coin\n"
                         "text text bolld shop.nothing\n"
                         "loop Test/test\n"
                         "com_info group\n"
                         "  text_title text \"inner\"\n"
                         "text_title text \"outer\"\n"
                         "controller tab a b\n"
                         "  c icon hidden\n"
                         "  b nobody hidden\n");
    // The registry is shared, so without this a later Open of the same path would build a Window
    // again and add its binding problems.
    Classes().erase("Test/test");
    EXPECT_EQ(problems, (std::vector<std::string>{
                            "ui/Test/test.ui:2: icon: unknown kind 'diamnod' (did you mean 'diamond'?)",
                            "ui/Test/test.ui:3: a second child is called 'icon'",
                            "ui/Test/test.ui:4: text: unknown word 'bolld' (did you mean 'bold'?)",
                            "ui/Test/test.ui:4: text: there is no text 'shop.nothing'",
                            "ui/Test/test.ui:10: 'tab' has no page 'c'",
                            "ui/Test/test.ui: stands inside itself",
                            "ui/Test/test.ui: tab: there is no child 'nobody'",
                            "ui/Test/test.ui: buy: is missing, but the code names it: ui::Button",
                            "ui/Test/test.ui: icon: is of another kind than the code expects: ui::Text",
                            "ui/Test/test.ui: state: is missing, but the code names it: ui::Controller",
                            "ui/Test/test.ui: show: is missing, but the code names it: ui::Transition",
                        }));
    auto& bound = dynamic_cast<Window&>(window);
    EXPECT_EQ(bound.title->GetText(), "outer");
    EXPECT_EQ(bound.inner->GetText(), "inner");
    Counter counter; // what is missing does no harm
    bound.buy->SetText("5");
    bound.state->Turn(3);
    // A missing transition still calls its end action once, so code that waits for the end goes
    // on.
    bound.show->Play({&counter, &Counter::Count});
    EXPECT_EQ(counter.calls, 1);
}

TEST_F(UiTest, CheckFindsWhatAPlayerWouldSee) {
    kit.SetTextSource(ReadTexts({"id\tEN\tDE\tJP\nhub.weapons\tWeapons\tWaffenkammer\t武器\n"}));
    // The faults lie in the numbers: r-50 pushes a button 50 past the right edge, and two starts
    // 150 right of one at the same height, which is less than a button's width.
    kit.Define("Test/test", "this fill\n"
                            "long text l0 t0 w90 h30 hub.weapons\n"
                            "small Close l300 t0 h20\n"
                            "out Button r-50 t100\n"
                            "one Button l0 t200\n"
                            "two Button l150 t200\n"
                            "list list l500 t0 w200 h150 item=Button sample=20\n" // may cover what is below
                            "below Button l500 t150\n");
    const auto found = CheckComponent("Test/test");
    // Exactly one match is asked for, so a problem reported twice fails as well.
    const auto has = [&](const std::string& problem) { return std::ranges::count(found, problem) == 1; };
    EXPECT_TRUE(has("ui/Test/test.ui: DE: long: 'Waffenkammer' does not fit into its place"));
    EXPECT_TRUE(has("ui/Test/test.ui: EN: small: is only 48 x 20 points large"));
    EXPECT_TRUE(has("ui/Test/test.ui: EN: out: lies outside the screen"));
    EXPECT_TRUE(has("ui/Test/test.ui: EN: two: covers one"));
    // The long word is too wide in German alone, while the three faults of place and size recur in
    // each language: 1 + 3 * 3 = 10.
    EXPECT_EQ(found.size(), 1 + 3 * kit.Languages().size()) << testing::PrintToString(found);
}

TEST_F(UiTest, PiecesFollowTheTokens) {
    // With the tokens as drawn, every marked colour is the one that stands beside its mark.
    const std::string svg = kit.pieces.Read("art/kit/cell-rare.svg");
    EXPECT_NE(svg.find("fill=\"#284C72\" fill-tone=\"rare 66 night\""), std::string::npos);
    EXPECT_EQ(kit.tokens.Tone("rare 66 night"), (Colour{0x28, 0x4C, 0x72}));
}

TEST_F(UiTest, ABrokenPictureNamesItsFileAndStaysInvisible) {
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder.path / "art/kit");
    std::ofstream(folder.path / "art/kit/kit.json") << "{}";
    // The text ends inside a tag, so it cannot be parsed.
    std::ofstream(folder.path / "art/kit/half.svg") << R"(<svg viewBox="0 0 8 8"><path)";
    std::ofstream(folder.path / "art/kit/odd.svg")
        << R"(<svg viewBox="0 0 8 8" xmlns="http://www.w3.org/2000/svg">
        <path d="M0,0 8,0 8,8 0,8Z" fill="#FF0000" fill-tone="no-such-colour"/></svg>)";
    const Pieces pieces(folder.path, kit.tokens);
    // Watching starts after Pieces is built, so the two errors counted must come from finding and
    // drawing the pictures.
    const LogWatch log;
    EXPECT_EQ(pieces.Draw(*pieces.Find("half"), 1, 1)[0], 0u);
    // An unknown tone falls back to the fill written beside it, here opaque red with alpha in the
    // top byte.
    EXPECT_EQ(pieces.Draw(*pieces.Find("odd"), 1, 1)[0], 0xFFFF0000);
    ASSERT_EQ(log.Errors().size(), 2u);
    EXPECT_EQ(log.Errors()[0].find("art/kit/half.svg: "), 0u);
    EXPECT_EQ(log.Errors()[1], "art/kit/odd.svg: there is no colour 'no-such-colour'");
}

TEST_F(UiTest, BrokenFilesStillOpen) {
    // The fixed seed gives the same damage in each run, so a failure can be repeated.
    Random random(7);
    for (const char* file : {"ui/UI/SetWindow.ui", "ui/Common/Button.ui", "ui/UI/DaySevenPanel.ui"})
        for (int round = 0; round < 150; ++round) {
            std::string text = kit.pieces.Read(file);
            for (int i = 0; i < 8; ++i) {
                const auto at = static_cast<std::size_t>(random.Range(0, static_cast<int>(text.size())));
                if (random.Range(0, 2))
                    text.erase(at, static_cast<std::size_t>(random.Range(1, 12)));
                else
                    text[at] = static_cast<char>(random.Range(1, 256));
            }
            Group& window = Open(text);
            // Drawing and a tap both have to get through the damaged tree. The window is then
            // freed, so the next round does not pile up on it.
            root.Collect();
            Tap({640, 360});
            window.Free();
        }
    EXPECT_FALSE(problems.empty());

    // The bare name test leads back to Test/test, so the file contains itself without naming its
    // folder.
    Group& window = Open("this fill\nagain test\n");
    EXPECT_EQ(problems.back(), "ui/Test/test.ui: stands inside itself");
    window.Add(Build("Common/Button")).SetText(std::string(1'000'000, 'm'));
    EXPECT_NE(problems.back().find("a text of 1000000 bytes is cut"), std::string::npos);
    root.Collect();
}
