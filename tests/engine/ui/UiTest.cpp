/*
 * Checks the UI below the level of real input: breaking and fitting text, touches, lists,
 * controllers, motions, whole windows and the problems reported for faulty descriptions. The
 * fixture ties a world, a kit and a stage together, and touches go straight to the stage through
 * Feel. Places are only right after Arrange, so a test arranges before it reads or taps them.
 * Whatever the kit or the world reports is gathered in `problems`.
 */
#include "engine/world/World.h"
#include "engine/ui/Check.h"
#include "engine/ui/Stage.h"
#include "windows/ConfirmDialog.h"
#include "windows/ShopWindow.h"
#include "windows/Windows.h"

#include <gtest/gtest.h>

using namespace ui;

namespace {

class UiTest : public testing::Test {
protected:
    UiTest() {
        kit.report = [this](const std::string& problem) { problems.push_back(problem); };
        world.report = kit.report;
        RegisterWindows();
    }

    Group& Open(std::string_view text) {
        kit.Define("test", text);
        return stage.Open("test");
    }
    static glm::vec2 Middle(const Object& object) {
        return object.OnScreen().ToScreen(object.Size() / object.OnScreen().sharp / 2.f);
    }
    void Tap(const Object& object) {
        // Brings the places up to date, since the test may have changed the window after the last
        // frame. The middle is then taken once, so both touches land on the same point even if the
        // first one moves the object.
        stage.Arrange();
        const glm::vec2 at = Middle(object);
        stage.Feel(0, Touch::Begin, at);
        stage.Feel(0, Touch::End, at);
    }
    void Run(double seconds) {
        for (; seconds > 0; seconds -= 0.02)
            world.Step(0.02);
    }

    World world;
    Kit kit{CONTENT};
    Stage stage{world, kit, {1280, 720}};
    std::vector<std::string> problems;
};

struct Counter : Referable {
    void Count() { ++calls; }
    // Counts before it frees, so that calls after the first still show up. `victim` has to be set
    // before this is hooked to anything.
    void Free() {
        ++calls;
        victim->Free();
    }
    int calls = 0;
    Object* victim = nullptr; ///< in memory until the frame ends
};

} // namespace

TEST_F(UiTest, BreaksLinesByTheRulesOfTheLanguage) {
    // Widths are in signs of full width, which the loop multiplies by the text size of 20. In the
    // second case six signs would end the line at す and leave 。 to begin the next, so す moves down
    // and the first line keeps only five.
    const struct {
        const char* text;
        float signsWide;
        std::vector<std::string> lines;
    } cases[] = {
        {"Die eingesetzte Energie geht verloren.", 9, {"Die eingesetzte", "Energie geht", "verloren."}},
        {"港に戻ります。星は残ります。", 6, {"港に戻りま", "す。星は残り", "ます。"}}, // never 。 first
        {"エネルギーー！戻る", 5, {"エネル", "ギーー！戻", "る"}}, // never ー or ！ first
        {"你将返回港口，星星会保留。", 6, {"你将返回港", "口，星星会保", "留。"}},
        {"「港」へ「星」", 4, {"「港」へ", "「星」"}}, // 「 never last
        {"one\ntwo", 9, {"one", "two"}},
    };
    for (const auto& each : cases) {
        const std::string text = each.text;
        const ShapedText shaped = kit.GetFont().ShapeAnew(text, false);
        // The height of 1000 is far more than these texts need, so only the width decides where
        // lines break.
        const FittedText fitted = Fit(shaped, 20, {20 * each.signsWide, 1000}, true);
        std::vector<std::size_t> bytes; // one sign of the font for every letter of these texts
        for (std::size_t i = 0; i < text.size(); ++i)
            if ((text[i] & 0xC0) != 0x80)
                bytes.push_back(i);
        // The end of the text closes the table, because `line.end` points one past the last letter
        // and may equal their number.
        bytes.push_back(text.size());
        std::vector<std::string> lines;
        for (const auto& line : fitted.lines)
            lines.push_back(text.substr(bytes[line.first], bytes[line.end] - bytes[line.first]));
        EXPECT_EQ(lines, each.lines);
    }
}

TEST_F(UiTest, LongLabelsShrinkThenBreakThenEnd) {
    const ShapedText text = kit.GetFont().ShapeAnew("Nachschubkiste kaufen", false);
    // `text.width` is the width at size 1, so this is the whole label at size 20.
    const float whole = text.width * 20;
    EXPECT_EQ(Fit(text, 20, {whole + 1, 30}, false).size, 20);
    const FittedText smaller = Fit(text, 20, {whole * 0.9f, 30}, false);
    // 0.9 of the width calls for about 20 * 0.9 = 18, which is still large enough to stay on one
    // line.
    EXPECT_TRUE(smaller.size >= 17 && smaller.size <= 18 && smaller.lines.size() == 1);
    const FittedText broken = Fit(text, 20, {whole * 0.6f, 60}, false);
    // 0.6 of the width would call for size 12, but shrinking stops at 16. The label is then 0.8 of
    // its full width, too wide for one line, and breaks into two.
    EXPECT_TRUE(broken.size == 16 && broken.lines.size() == 2 && !broken.cut);
    // The same width with a height of 30 has no room for a second line at size 16, so the text is
    // cut.
    EXPECT_TRUE(Fit(text, 20, {whole * 0.6f, 30}, false).cut);
}

TEST_F(UiTest, EmptyAreasLetTouchesThroughAndOpaqueOnesDoNot) {
    Group& below = Open("this fill\nbutton Button l0 t0");
    auto& button = dynamic_cast<Button&>(*below.Find("button"));
    Counter counter;
    button.clicked.Add({&counter, &Counter::Count});
    kit.Define("above", "this fill\nveil flat l0 t0 w300 h300 alpha=0");
    Group& above = stage.Open("above");
    Tap(button);
    EXPECT_EQ(counter.calls, 1);
    above.Find("veil")->opaque = true; // still caught with an alpha of 0
    Tap(button);
    EXPECT_EQ(counter.calls, 1);
    // With the veil gone only the button itself can refuse the tap, which is what being disabled
    // has to do.
    above.Free();
    button.Enable(false);
    Tap(button);
    EXPECT_EQ(counter.calls, 1);
}

TEST_F(UiTest, AHandlerMayFreeItsOwnWindow) {
    Group& window = Open("this fill\nlist list l0 t0 w200 h60 item=common/Button sample=1");
    Counter counter;
    counter.victim = &window;
    const Ref<List> list = dynamic_cast<List*>(window.Find("list"));
    const Ref<Object> cell = list->Children()[0].get();
    cell->clicked.Add({&counter, &Counter::Free});
    cell->clicked.Add({&counter, &Counter::Free}); // freeing twice is harmless
    Tap(*cell);
    EXPECT_EQ(counter.calls, 2);
    // The references are empty right after the tap, before any frame has run. The frames that
    // follow must get by without the freed objects.
    EXPECT_FALSE(list || cell);
    Run(0.1);
    EXPECT_TRUE(problems.empty());
}

TEST_F(UiTest, ADraggedListScrollsAndClicksNothing) {
    Group& window = Open("this fill\nlist list l0 t0 w200 h120 item=common/Button sample=9");
    auto& list = dynamic_cast<List&>(*window.Find("list"));
    Counter counter;
    for (const auto& cell : list.Children())
        cell->clicked.Add({&counter, &Counter::Count});
    stage.Feel(0, Touch::Begin, {50, 100});
    stage.Feel(0, Touch::Move, {50, 70});
    stage.Feel(0, Touch::Move, {50, 10});
    stage.Feel(0, Touch::End, {50, 10});
    stage.Arrange();
    EXPECT_EQ(counter.calls, 0);
    // The finger moved up by 90 in all, so cell 2 stands at 2 * 60 - 90 = 30. No frame runs
    // between the touches and this line.
    EXPECT_EQ(list.Children()[2]->OnScreen().at.y, 30);
    EXPECT_EQ(stage.Picture().Calls()[0].clip.size.y, 120); // cut at the edge of the list
    stage.Feel(0, Touch::Begin, {50, 10}); // a cell that has left sight is not there any more
    stage.Feel(0, Touch::End, {50, 10});
    EXPECT_EQ(counter.calls, 1);
}

TEST_F(UiTest, PagesOfSeveralControllersStandOnEachOther) {
    Group& window = Open("this fill\n"
                         "icon coin l10 t10 w32\n"
                         "pages size small large\n"
                         "  large icon w64\n"
                         "pages side left right\n"
                         "  right icon l100 hidden\n");
    Object& icon = *window.Find("icon");
    window.Turn("size", "large");
    window.Turn("side", "right");
    stage.Arrange();
    // Only the width is given as 64; the height follows it. The page `right` changes the place and
    // hides the icon without undoing the size from `large`.
    EXPECT_EQ(icon.Size(), glm::vec2(64));
    EXPECT_FALSE(icon.shown);
    window.Turn("size", "small");
    window.Turn("side", "left");
    // Going back to the first pages must restore what the icon's own line says, 32 wide at 10, 10,
    // though no page repeats these values.
    stage.Arrange();
    EXPECT_EQ(icon.Size(), glm::vec2(32));
    EXPECT_EQ(icon.OnScreen().at, glm::vec2(10));
    EXPECT_TRUE(icon.shown);
}

TEST_F(UiTest, MotionsEndOnceInTheirOwnTime) {
    Group& window = Open("this fill\nicon coin\nmotion go\n  icon x=0>100 1\nmotion now\n  icon alpha=0>1 0");
    auto& go = dynamic_cast<Motion&>(*window.FindPart("go"));
    Counter counter;
    const Handler<> count(&counter, &Counter::Count);
    go.Play(count);
    Run(0.5);
    EXPECT_EQ(counter.calls, 0);
    // Runs well past the motion's length of one second: the handler must be called once and not
    // again, and the icon stays at 100.
    Run(2);
    EXPECT_EQ(counter.calls, 1);
    EXPECT_EQ(window.Find("icon")->offset->x, 100);

    // There is no Run before the check, so the handler must be called within Play itself.
    dynamic_cast<Motion&>(*window.FindPart("now")).Play(count); // without a length it ends at once
    EXPECT_EQ(counter.calls, 2);

    // With the clock scaled to 0 the motion stands still. It is not played again below: switching
    // `realTime` on lets the same run go on and end.
    world.clock.scale = 0;
    go.Play(count);
    Run(2);
    EXPECT_EQ(counter.calls, 2);
    go.realTime = true;
    Run(2);
    EXPECT_EQ(counter.calls, 3);

    go.Play(count);
    // A motion whose window goes away in the middle must not call its handler any more.
    window.Free();
    Run(2);
    EXPECT_EQ(counter.calls, 3);
}

TEST_F(UiTest, ConfirmAnswersOnceAndLeaves) {
    auto& dialog = stage.Open<ConfirmDialog>("common/Confirm");
    Counter counter;
    dialog.confirmed.Add({&counter, &Counter::Count});
    world.clock.scale = 0; // the game stands still behind it
    Run(1);
    const Ref<Object> yes = dialog.Find("yes");
    Tap(*yes);
    // The dialog still exists here, since no frame has run after the first tap. The second tap
    // reaches the same button and must not confirm again.
    Tap(*yes);
    Run(1);
    EXPECT_EQ(counter.calls, 1);
    EXPECT_FALSE(yes);
    EXPECT_TRUE(problems.empty());
}

TEST_F(UiTest, ShopShowsTheOffersOfItsTab) {
    auto& shop = stage.Open<ShopWindow>("shop/Shop");
    shop.Sell(
        {{"shop.vest", "vest", "epic", "coin", "10", 0}, {"shop.sample", "ammo", "rare", "coin", "20", 2}});
    struct Buyer : Referable {
        void Buy(int offer) { bought.push_back(offer); }
        std::vector<int> bought;
    } buyer;
    shop.bought.Add({&buyer, &Buyer::Buy});
    Run(1);
    Tap(*shop.Find("coinTab"));
    const auto& cells = dynamic_cast<List&>(*shop.Find("cells")).Children();
    ASSERT_EQ(cells.size(), 1u);
    Tap(*dynamic_cast<OfferCell&>(*cells[0]).buy);
    // The single cell on this tab shows the second offer. The buyer gets 1, the offer's place in
    // the list given to Sell, and not 0, the place of the cell.
    EXPECT_EQ(buyer.bought, std::vector<int>{1});
    EXPECT_TRUE(problems.empty());
}

TEST_F(UiTest, MistakesNameFileAndObject) {
    struct Window : Group {
        // Ties the names in the text to the references in the same order, so the two lists must
        // match. Here `buy` has no object and `icon` expects a Text, which gives the last two
        // problems.
        const FieldList& Fields() const override {
            static const FieldList list(Origin(this), "buy, icon", {buy, icon});
            return list;
        }
        Ref<Button> buy;
        Ref<Text> icon;
    } window;
    kit.Define("test", "this fill\n"
                       "icon diamnod l10\n"
                       "icon coin\n"
                       "text text bolld shop.nothing\n"
                       "loop test\n"
                       "pages tab a b\n"
                       "  c icon hidden\n");
    window.Read(kit, kit.File("test"));
    // The order counts as well: first what is wrong in single lines, with their numbers, then
    // unknown kinds, and last what the class misses. A description that names itself as a kind is
    // reported as unknown and does not build itself without end.
    EXPECT_EQ(problems, (std::vector<std::string>{
                            "ui/test.ui:3: a second child is called 'icon'",
                            "ui/test.ui:4: text: unknown word 'bolld' (did you mean 'bold'?)",
                            "ui/test.ui:4: text: there is no text 'shop.nothing'",
                            "ui/test.ui:7: 'tab' has no page 'c'",
                            "ui/test.ui: icon: unknown kind 'diamnod' (did you mean 'diamond'?)",
                            "ui/test.ui: loop: unknown kind 'test' (did you mean 'text'?)",
                            "ui/test.ui: buy: is missing, but its class names it",
                            "ui/test.ui: icon: is not of the kind that its class expects",
                        }));
}

TEST_F(UiTest, CheckFindsWhatAPlayerWouldSee) {
    kit.Define("test", "this fill\n"
                       "long text l0 t0 w60 h30 hub.weapons\n"
                       "small Close l300 t0 h20\n"
                       "out Button r-50 t100\n"
                       "one Button l0 t200\n"
                       "two Button l150 t200\n"
                       "list list l500 t0 w200 h150 item=common/Button sample=20\n" // may cover what is below
                       "below Button l500 t150\n");
    const auto found = Check(world, kit, "test");
    // Exactly one, so a problem that is reported twice for the same language fails too.
    const auto has = [&](const std::string& problem) { return std::ranges::count(found, problem) == 1; };
    EXPECT_TRUE(has("ui/test.ui: de: long: 'Waffenkammer' does not fit into its place"));
    EXPECT_FALSE(has("ui/test.ui: ja: long: '武器' does not fit into its place"));
    EXPECT_TRUE(has("ui/test.ui: en: small: is only 48 x 20 points large"));
    EXPECT_TRUE(has("ui/test.ui: en: out: lies outside the screen"));
    EXPECT_TRUE(has("ui/test.ui: en: two: covers one"));
    // `small`, `out` and `two` are wrong in every language, which makes three for each. The German
    // label is among the other 2; the Japanese one is short enough.
    EXPECT_EQ(found.size(), 2 + 3 * kit.Languages().size()) << testing::PrintToString(found);
}

TEST_F(UiTest, AllContentIsFine) {
    for (const std::string& file : AllComponents(CONTENT))
        EXPECT_EQ(Check(world, kit, file), std::vector<std::string>());
}

TEST_F(UiTest, PiecesFollowTheTokens) {
    // With the tokens as drawn, every marked colour is the one that stands beside its mark.
    const std::string svg = kit.ReadFile("art/kit/cell-rare.svg");
    const Colour face = kit.Tone("rare 66 night");
    EXPECT_NE(svg.find("fill=\"#284C72\" fill-tone=\"rare 66 night\""), std::string::npos);
    EXPECT_EQ(face, (Colour{0x28, 0x4C, 0x72}));
}

TEST_F(UiTest, BrokenFilesStillOpen) {
    // The fixed seed gives the same damage in every run, so a failure can be repeated.
    Random random(7);
    for (const char* file : {"ui/hub/Hub.ui", "ui/common/Button.ui", "ui/shop/Shop.ui"})
        for (int round = 0; round < 150; ++round) {
            std::string text = kit.ReadFile(file);
            // Each round makes eight edits, and each of them either cuts out a few bytes or
            // overwrites one. The window must still open, arrange itself, take a touch and go away
            // again.
            for (int i = 0; i < 8; ++i) {
                const auto at = static_cast<std::size_t>(random.Range(0, static_cast<int>(text.size())));
                if (random.Range(0, 2))
                    text.erase(at, static_cast<std::size_t>(random.Range(1, 12)));
                else
                    text[at] = static_cast<char>(random.Range(1, 256));
            }
            Group& window = Open(text);
            stage.Arrange();
            stage.Feel(0, Touch::Begin, {640, 360});
            stage.Feel(0, Touch::End, {640, 360});
            window.Free();
        }
    EXPECT_FALSE(problems.empty());

    // `ring` is sound itself but holds `ring/ring`, which holds itself. Building has to stop there
    // with a report and still return a usable window.
    kit.Define("ring", "this fill\nagain ring/ring\n");
    kit.Define("ring/ring", "this fill\nagain ring/ring\n");
    Group& window = stage.Open("ring");
    EXPECT_EQ(problems.back(), "ui/ring/ring.ui: stands inside itself");
    window.Add(kit.Build("common/Button")).Write(std::string(1'000'000, 'm'));
    stage.Arrange();
}
