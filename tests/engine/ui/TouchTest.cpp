/*
 * Plays fingers, mouse, wheel, keys and typed text against a UI root and checks what gets pressed,
 * scrolled, written or framed. A test describes a window as text, opens it through the fixture,
 * hangs counters or lambdas on its objects and then feeds the input. The fixture's Put, Move, Lift
 * and Press step the world themselves, while calls made straight on `input` need a Run or Step
 * before their effect is read. Places are points of the root counted from the top; Pixel turns
 * them into the input's count from the bottom.
 */
#include "engine/ui/Arrows.h"
#include "engine/ui/UiFixture.h"

using namespace ui;

TEST_F(UiTest, EmptyAreasLetTouchesThroughAndOpaqueOnesDoNot) {
    // The second window is opened under the default name, so this one takes a name of its own and
    // the two descriptions stay apart in the kit.
    Group& below = Open("this fill\nbutton Button l0 t0", "Test/below");
    auto& button = below.Get<Button>("button");
    Counter counter;
    button.clicked.Add({&counter, &Counter::Count});
    Group& above = Open("this fill\nveil flat l0 t0 w300 h300 alpha=0");
    Tap(button);
    EXPECT_EQ(counter.calls, 1);
    above.Get<Object>("veil").SetOpaque(true); // still caught with an alpha of 0
    Tap(button);
    EXPECT_EQ(counter.calls, 1);
    // Turning off touches for the whole window outweighs the opaque veil inside it, so the tap
    // reaches the button again.
    above.SetTouchable(false);
    Tap(button);
    EXPECT_EQ(counter.calls, 2);
    button.SetEnabled(false);
    Tap(button);
    EXPECT_EQ(counter.calls, 2);
    button.SetEnabled(true);
    // Greyed is weaker than disabled: the button still clicks, which takes the count from 2 to 3.
    button.SetGreyed(true);
    Tap(button);
    EXPECT_EQ(counter.calls, 3);
}

TEST_F(UiTest, AHandlerMayFreeItsOwnWindow) {
    Group& window = Open("this fill\nlist list l0 t0 w200 h60 item=Button sample=1");
    // These references turn empty once their objects are freed, which is how the test sees that
    // the window took its list and cell along.
    const Ref<List> list = &window.Get<List>("list");
    const Ref<Object> cell = list->Children()[0].get();
    int calls = 0;
    for (int i = 0; i < 2; ++i) // freeing twice is harmless, and both handlers run
        cell->clicked.Add([&calls, raw = &window] {
            ++calls;
            raw->Free();
        });
    // The second handler calls Free through a raw pointer after the first has already freed the
    // window, so the window's memory has to outlast the whole click.
    Tap(*cell);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(list || cell);
    EXPECT_TRUE(problems.empty());
}

TEST_F(UiTest, ADraggedListScrollsAndClicksNothing) {
    Group& window = Open("this fill\nlist list l0 t0 w200 h120 item=Button sample=9");
    auto& list = window.Get<List>("list");
    Counter counter;
    for (const auto& cell : list.Children())
        cell->clicked.Add({&counter, &Counter::Count});
    Put({50, 100});
    Move({50, 70});
    Move({50, 10});
    Run(1); // it rests, so it does not glide
    // The finger went from 100 to 10, so the list scrolled by 90. Cell 2 starts at 2 * 60 = 120
    // and now stands at 120 - 90 = 30.
    EXPECT_EQ(list.Children()[2]->ToRoot().y, 30);
    EXPECT_EQ(root.Collect().Calls()[0].clip.size.y, 120); // cut at the edge of the list
    Lift();
    Run(1);
    EXPECT_EQ(counter.calls, 0);
    // With 90 scrolled away, the point 10 lies at 100 within the content, which is cell 1. Cell 0
    // ends at 60 - 90 = -30, above the list, and must not catch the tap.
    Tap({50, 10}); // a cell that has left sight is not there any more
    EXPECT_EQ(counter.calls, 1);
    const float before = list.Offset();
    input.MovePointer(Pixel({50, 50}));
    input.TurnWheel(-1);
    Run(0.1);
    // One notch towards -1 moves the list on by 60, the height of one cell, and 0.1 seconds are
    // enough for it to arrive.
    EXPECT_EQ(list.Offset(), before + 60);
}

TEST_F(UiTest, WhoTurnsTheWheelKnowsWhatComesUnderHisMouse) {
    Group& window = Open("this fill\nlist list l0 t0 w200 h120 item=Button sample=9");
    auto& list = window.Get<List>("list");
    std::array<Counter, 9> counters;
    for (std::size_t i = 0; i < counters.size(); ++i)
        list.Children()[i]->clicked.Add({&counters[i], &Counter::Count});
    // This presses through `input` and not through the fixture's Press, which would call KnowAll
    // first. The root has to find out by itself that the player may click what the wheel has
    // brought under a resting mouse.
    const auto click = [&] {
        input.Press("MouseLeft");
        Run(0.06);
        input.Release("MouseLeft");
        Run(0.06);
    };
    input.MovePointer(Pixel({50, 30}));
    Run(1);
    click();
    // The pointer stays at 30 while the list moves by 60, so it now points at 90 within the
    // content. That is cell 1, and the second click must count there and not on cell 0.
    input.TurnWheel(-1);
    Run(0.1);
    click();
    EXPECT_EQ(counters[0].calls, 1);
    EXPECT_EQ(counters[1].calls, 1);
}

TEST_F(UiTest, TheMouseDragsTheBarOfAList) {
    Group& window = Open("this fill\nlist list l0 t0 w200 h120 item=Button sample=9");
    auto& list = window.Get<List>("list");
    Counter counter;
    for (const auto& cell : list.Children())
        cell->clicked.Add({&counter, &Counter::Count});
    // Finger 0 stands for the mouse. At x = 195 it takes hold of the bar at the right edge of the
    // list, which is 200 wide.
    Put({195, 10}, 0);
    Move({195, 60}, 0);
    // 60 is the middle of the list's height of 120, so the offset is half of what is possible.
    // Dragging far past the end stops at Most().
    EXPECT_EQ(list.Offset(), list.Most() / 2);
    Move({400, 900}, 0); // the bar stays with the mouse
    EXPECT_EQ(list.Offset(), list.Most());
    Lift(0);
    Put({195, 100}, 1); // a finger is too thick for it
    Lift(1);
    EXPECT_EQ(list.Offset(), list.Most());
    // The one click comes from finger 1, which hit the cell beneath the bar. Dragging the bar with
    // the mouse clicked nothing.
    EXPECT_EQ(counter.calls, 1);
}

TEST_F(UiTest, SlotsTellWhatEachFingerRestsOn) {
    struct Watcher : Component {
        // Adds one entry for each slot in every frame. Put and Move step a single frame, so after
        // a clear `seen` holds one round of five. A negative finger marks a free slot, whose
        // target is not touched here.
        void OnFrame() override {
            for (const auto& slot : Root::Current().Slots())
                seen.push_back(slot.finger < 0 ? "" : slot.target->name);
        }
        std::vector<std::string> seen;
    };
    Open("this fill\npanel flat l0 t0 w100 h100 opaque");
    auto& watcher = world.Create("Watcher").Add<Watcher>();
    Put({50, 50}, 1);
    EXPECT_EQ(watcher.seen, (std::vector<std::string>{"", "panel", "", "", ""}));
    watcher.seen.clear();
    Put({500, 500}, 2);
    // Where no object lies under the finger, the root itself is the target. Slot 0 stays empty
    // because no finger 0 is down.
    EXPECT_EQ(watcher.seen, (std::vector<std::string>{"", "panel", "Root", "", ""}));
    watcher.seen.clear();
    Move({500, 400}, 1); // now, and not where it began
    EXPECT_EQ(watcher.seen, (std::vector<std::string>{"", "Root", "Root", "", ""}));
}

TEST_F(UiTest, GesturesKeepTheirFingerAndStopWithIt) {
    Group& window = Open("this fill\narea flat l100 t100 w100 h100\narrow flat l300 t100 w100 h100");
    std::vector<float> ways;
    int presses = 0, every = 0;
    window.Get<Object>("area").Swipe().moved.Add([&](glm::vec2 way) { ways.push_back(way.x); });
    Put({150, 150});
    Move({180, 150});
    Move({500, 150}); // far outside of where it began
    Lift();
    Move({600, 150});
    // Each entry is the way since the last move and not since the start: 180 - 150 = 30, then 500
    // - 180 = 320. The move after Lift adds nothing.
    EXPECT_EQ(ways, (std::vector<float>{30, 320}));

    auto& press = window.Get<Object>("arrow").LongPress();
    press.delay = 0.1f;
    press.interval = 0.1f;
    press.pressed.Add([&] { ++presses; });
    Put({350, 150});
    // This makes 16 steps, so the finger rests for a little over 0.3 seconds: one press after the
    // delay of 0.1 and one after each interval, at about 0.1, 0.2 and 0.3.
    Run(0.31);
    EXPECT_EQ(presses, 3);
    Lift();
    press.delay = press.interval = 0; // every frame, at once
    press.pressed.Set([&] { ++every; });
    Put({350, 150});
    EXPECT_EQ(every, 1);
    Run(0.2);
    // One press came in the frame of Put and ten more in the ten frames of Run(0.2).
    EXPECT_EQ(every, 11);
}

TEST_F(UiTest, EscapeAndEnterPressWhatAFingerCouldPress) {
    Counter back, main, above;
    Group& window = Open("this fill\nclose Close l0 t0\nyes Button l0 t100 main", "Test/below");
    window.Get<Button>("close").clicked.Add({&back, &Counter::Count});
    window.Get<Button>("yes").clicked.Add({&main, &Counter::Count});
    Press("Escape");
    Press("Return");
    EXPECT_EQ(back.calls, 1);
    EXPECT_EQ(main.calls, 1);
    Group& question = Open("this fill opaque\nno Button l0 t300 escape");
    question.Get<Button>("no").clicked.Add({&above, &Counter::Count});
    // Escape now goes to `no` in the window on top. Return finds no main button there, and `yes`
    // below is covered, so nobody gets it.
    Press("Escape");
    Press("Return"); // covered
    EXPECT_EQ(back.calls, 1);
    EXPECT_EQ(main.calls, 1);
    EXPECT_EQ(above.calls, 1);
}

TEST_F(UiTest, EnterPressesTheFirstCellThatHasSomethingToPress) {
    // `open` is marked as main only on the page `arrived`, so a cell turned to `sealed` offers
    // Enter nothing even though its button is still there.
    kit.Define("Test/letter", "this w200 h60\nopen Button l0 t0\n"
                              "controller state arrived sealed\n  arrived open main");
    Group& window = Open("this fill\nlist list l0 t0 w200 h240 item=Test/letter sample=3");
    auto& list = window.Get<List>("list");
    std::vector<int> opened;
    for (int i = 0; i < 3; ++i) {
        auto& open = list.Cell(i)->Get<Button>("open");
        open.clicked.Add([&opened, &open, i] {
            opened.push_back(i);
            // A disabled button no longer counts, so the next Return moves on to the next cell.
            // Three presses give 1, 2 and then nothing, as cell 0 is sealed.
            open.SetEnabled(false);
        });
    }
    list.Cell(0)->Get<Controller>("state").Turn("sealed");
    for (int i = 0; i < 3; ++i)
        Press("Return");
    EXPECT_EQ(opened, (std::vector<int>{1, 2}));
    list.Cell(0)->Get<Controller>("state").Turn("arrived");
    Press("Return");
    EXPECT_EQ(opened, (std::vector<int>{1, 2, 0}));
}

TEST_F(UiTest, EnterChoosesACellAndThenTakesWhatFollows) {
    kit.Define("Test/mode", "this button w200 h60");
    Group& window = Open("this fill\nlist list l0 t0 w200 h240 item=Test/mode sample=3\n"
                         "play Button l400 t0 main");
    auto& list = window.Get<List>("list");
    std::string pressed;
    for (int i = 0; i < 3; ++i)
        dynamic_cast<Button&>(*list.Cell(i)).clicked.Add([&, i] {
            pressed += std::to_string(i);
            list.Choose(i);
        });
    window.Get<Button>("play").clicked.Add([&] { pressed += "play "; });
    // The first Left only shows the frame on the main button, the second takes it to cell 0.
    // Return presses and chooses that cell, and the next Return reaches `play` instead of pressing
    // it again. Down and two more Returns do the same for cell 1.
    for (const char* key : {"Left", "Left", "Return", "Return", "Down", "Return", "Return"})
        Press(key);
    EXPECT_EQ(pressed, "0play 1play ");
}

TEST_F(UiTest, ASliderTellsOnlyWhatThePlayerMoves) {
    Group& window =
        Open("this fill\nzoom slider l100 t100 w200 h48\n  bar flat l0 t20 w200 h8\n  grip flat w48 h48");
    auto& slider = window.Get<Slider>("zoom");
    std::vector<float> values;
    slider.moved.Add([&](float value) { values.push_back(value); });
    slider.SetValue(30);
    EXPECT_TRUE(values.empty());
    // x = 200 is the middle of a slider that runs from 100 to 300, which gives 50. The move to
    // 1000 goes far past its end and stops at 100.
    Put({200, 124});
    Move({1000, 124});
    Lift();
    EXPECT_EQ(values, (std::vector<float>{50, 100}));
    // Without a grip that can be touched, the slider does not follow the finger, and its value
    // stays at 100.
    slider.Get<Object>("grip").SetTouchable(false);
    Put({200, 124});
    Lift();
    EXPECT_EQ(slider.Value(), 100);
}

TEST_F(UiTest, WritesTextWithTheInputMethod) {
    Group& window = Open("this fill\nname input l0 t0 w300 h40 most=4");
    auto& field = window.Get<TextInput>("name");
    Tap(field);
    ASSERT_TRUE(field.IsWriting());
    const auto type = [&](input::Typing::Kind kind, const char* text) {
        input.Type({kind, text});
        world.Step(0.02);
    };
    using enum input::Typing::Kind;
    type(Text, "a");
    type(Composing, "ほ");
    EXPECT_EQ(field.GetText(), "a"); // not yet said
    type(Text, "星");
    // Kept as a copy to compare with, since the caret moves on as more is typed. There is a caret
    // only while somebody writes.
    const glm::vec2 caret = *input.Caret();
    type(Text, "bcd");                    // one too many
    EXPECT_GT(input.Caret()->x, caret.x); // the system's own window follows
    // The limit counts letters and not bytes: `a星bc` has four letters but six bytes, and only the
    // `d` is dropped.
    EXPECT_EQ(field.GetText(), "a星bc");
    type(Key, "Left");
    type(Key, "Left");
    // Two steps to the left put the caret between 星 and `b`, so 星 is what goes.
    type(Key, "Backspace");
    EXPECT_EQ(field.GetText(), "abc");
    type(Key, "All");
    // An empty composition must leave the selection alone, or the `d` would be added to the text
    // instead of replacing it.
    type(Composing, "");
    type(Text, "d");
    EXPECT_EQ(field.GetText(), "d");
    type(Key, "All");
    type(Key, "Left"); // chooses nothing any more
    type(Text, "c");
    EXPECT_EQ(field.GetText(), "cd");
    Tap({600, 600});
    EXPECT_FALSE(field.IsWriting());
    EXPECT_FALSE(input.Caret());
}

TEST_F(UiTest, ArrowKeysMoveAFrameAndEnterPressesWhatItHolds) {
    Group& window = Open("this fill\n"
                         "a Button l100 t100\nb Button l400 t100\n"
                         "c Button l100 t200 hidden\nd Button l100 t300 main\ne Button r0 t0 w40 h40\n");
    std::string pressed;
    for (const char* name : {"a", "b", "c", "d"})
        window.Get<Button>(name).clicked.Add([&pressed, name] { pressed += name; });
    for (const char* key : {"Down", "Return", "Up", "Return", "Left", "Return", "Right", "Return"})
        Press(key);
    // Down only shows the frame on the main button `d`. Up skips the hidden `c` and lands on `a`,
    // Left finds nothing and stays there, and Right goes to `b`.
    EXPECT_EQ(pressed, "daab");
    // The frame is the last child of the root and surrounds button `b`, which reaches from 400 to
    // 600.
    const Object& frame = *root.Children().back();
    EXPECT_EQ(frame.GetIcon(), "focus");
    EXPECT_LT(frame.ToRoot().x, 400);
    EXPECT_GT(frame.ToRoot(frame.Size()).x, 600);
    window.SetAlpha(0.5f);
    world.Step(0.02);
    EXPECT_EQ(frame.Alpha(), 0.5f) << "it fades with its button";

    input.MovePointer({5, 5}); // the player takes the mouse
    world.Step(0.02);
    // Only the window is left, as the frame goes away with the first movement of the mouse. Return
    // then presses the main button again.
    EXPECT_EQ(root.Children().size(), 1u);
    Press("Return");
    EXPECT_EQ(pressed, "daabd");
    window.Get<Button>("d").SetEnabled(false);
    Press("Down");
    Press("Return");
    EXPECT_EQ(pressed, "daabdb") << "nobody can press the main one now, and the last stands in a corner";
    window.Get<Button>("d").SetEnabled(true);
    Press("Up");
    // The framed button disappears together with its window. The next Return must neither press it
    // nor report a problem, and the frame must not stay behind in the root.
    window.Free();
    Press("Return");
    EXPECT_TRUE(root.Children().empty());
    EXPECT_TRUE(problems.empty()) << testing::PrintToString(problems);
}

TEST_F(UiTest, TheFrameTakesAListAlongAndComesBackWhenWhatCoveredItGoes) {
    kit.Define("Test/cell", "this button w200 h60");
    Group& window = Open("this fill\nfirst Button l100 t20 main\n"
                         "offers list l100 t100 w200 h150 item=Test/cell gap=10\nlast Button l100 t300");
    auto& list = window.Get<List>("offers");
    // Both kinds of list have to give the same walk. The view of 150 shows only two whole cells of
    // 60 with their gap of 10, so the list must scroll along for the frame to reach all nine.
    for (const bool isVirtual : {false, true}) {
        list.SetVirtual(isVirtual);
        list.SetCount(9);
        list.ScrollTo(0);
        Press("Up"); // shows the frame, or does nothing
        std::vector<int> cells;
        for (int i = 0; i < 10; ++i) {
            Press("Down");
            cells.push_back(list.IndexOfCell(*root.Framed()));
        }
        // After the last cell the tenth Down leaves the list for `last`, which is no cell and
        // therefore gives -1.
        EXPECT_EQ(cells, (std::vector<int>{0, 1, 2, 3, 4, 5, 6, 7, 8, -1})) << isVirtual;
        for (int i = 0; i < 10; ++i)
            Press("Up");
        EXPECT_EQ(root.Framed(), &window.Get<Button>("first"));
    }
    Group& question = Open("this fill opaque\nyes Button l400 t300 main", "Test/above");
    Counter yes;
    question.Get<Button>("yes").clicked.Add({&yes, &Counter::Count});
    world.Step(0.02);
    // The opaque question covers the framed button, so nothing is framed, and Return goes to the
    // question's main button. Once it is freed, the frame is back where it was.
    EXPECT_FALSE(root.Framed());
    Press("Return");
    EXPECT_EQ(yes.calls, 1);
    question.Free();
    world.Step(0.02);
    EXPECT_EQ(root.Framed(), &window.Get<Button>("first"));
}

TEST_F(UiTest, ArrowsThatAWindowHasNoUseForMoveTheFrame) {
    Group& window = Open("this fill\nup Button l100 t100\nmain Button l100 t300 main");
    int levels = 0;
    window.Add<Arrows>().pressed.Add([&](glm::vec2 way, bool& isUsed) {
        // The window keeps only the sideways arrows by setting `isUsed`. The others go on to move
        // the frame.
        isUsed = way.x != 0;
        levels += isUsed;
    });
    for (const char* key : {"Right", "Left", "Down"})
        Press(key);
    EXPECT_EQ(levels, 2);
    EXPECT_EQ(root.Framed(), &window.Get<Button>("main")) << "there is nothing below";
    Press("Up");
    EXPECT_EQ(root.Framed(), &window.Get<Button>("up"));
    Press("Right"); // no button there
    EXPECT_EQ(levels, 3);
    // The window used this arrow itself, and the frame is gone after it.
    EXPECT_FALSE(root.Framed());
}

TEST_F(UiTest, KeysWorkAgainWhenTheWindowOfATextHides) {
    Group& window = Open("this fill\nname input l0 t0 w300 h40");
    Tap(window.Get<TextInput>("name"));
    ASSERT_TRUE(input.Caret());
    // Hiding the window has to end the writing too, for a caret that stayed would keep the keys
    // with a field that nobody sees.
    window.SetVisible(false);
    world.Step(0.02);
    EXPECT_FALSE(input.Caret());
}
