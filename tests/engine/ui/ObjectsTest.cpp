/*
 * Exercises living interface objects: how pages, transitions, tweens, lists, loaders and layers
 * change them, and what the root then collects for drawing. A test opens a small description,
 * fetches children by name, changes them and lets time pass with Run where something must move.
 * Results are read back as positions, counters, logs or vertex counts. Time advances only by those
 * runs, so the expected values follow from the durations and sizes in the descriptions.
 */
#include "engine/ui/UiFixture.h"

using namespace ui;

TEST_F(UiTest, PagesOfSeveralControllersStandOnEachOther) {
    // Each page changes just what it names, so the pages of two controllers add up: size gives 64
    // and side hides the icon. The width alone sets both sides of the coin.
    Group& window = Open("this fill\n"
                         "icon coin l10 t10 w32\n"
                         "controller size small large\n"
                         "  large icon w64\n"
                         "controller side left right\n"
                         "  right icon l100 hidden\n");
    Object& icon = window.Get<Object>("icon");
    window.Get<Controller>("size").Turn("large");
    window.Get<Controller>("side").Turn(1);
    EXPECT_EQ(icon.Size(), glm::vec2(64));
    EXPECT_FALSE(icon.IsVisible());
    // Going back to the first pages must restore what the icon's own line says, 32 wide at 10,
    // although the later controller was turned in between.
    window.Get<Controller>("size").Turn(0);
    window.Get<Controller>("side").Turn("left");
    EXPECT_EQ(icon.Size(), glm::vec2(32));
    EXPECT_EQ(icon.Position(), glm::vec2(10));
    EXPECT_TRUE(icon.IsVisible());
    // Valid pages are 0 and 1. A number beyond them is reported instead of failing.
    window.Get<Controller>("side").Turn(2);
    EXPECT_EQ(problems, std::vector<std::string>{"ui/Test/test.ui: side: has no page 2"});
}

TEST_F(UiTest, TransitionsEndOnceInTheirOwnTime) {
    Group& window = Open("this fill\nicon coin\n"
                         "transition go\n  icon x=0>100 1\n  icon y=0>10 alpha=1>1 label=half after=0.5\n"
                         "transition now\n  icon alpha=0>1 0");
    auto& go = window.Get<Transition>("go");
    Counter ends, hooks;
    const Action<> end{&ends, &Counter::Count};
    go.SetHook("half", {&hooks, &Counter::Count});
    go.Play(end);
    // The label stands at 0.5 s, so it is not reached at 0.4 but passed at 0.8, while the movement
    // of x still runs to 1 s and holds back the end action.
    Run(0.4);
    EXPECT_EQ(hooks.calls, 0);
    Run(0.4);
    EXPECT_EQ(hooks.calls, 1);
    EXPECT_EQ(ends.calls, 0);
    Run(2);
    EXPECT_EQ(ends.calls, 1);
    EXPECT_EQ(window.Get<Object>("icon").Position().x, 100);

    window.Get<Transition>("now").Play(end); // without a length it ends at once
    EXPECT_EQ(ends.calls, 2);

    // A plain Stop puts the objects where the run would have ended, which is x = 0 when played
    // backwards, and leaves the action uncalled. With both arguments true it calls the action, so
    // ends goes from 2 to 3.
    go.PlayBackwards(end);
    go.Stop();
    EXPECT_EQ(ends.calls, 2);
    EXPECT_EQ(window.Get<Object>("icon").Position().x, 0);
    go.Play(end);
    go.Stop(true, true);
    EXPECT_EQ(ends.calls, 3);

    // At scale 0 the world's clock stands, so 2 s bring no progress. The same run finishes once it
    // counts real time, without a second Play.
    world.clock.scale = 0;
    go.Play(end);
    Run(2);
    EXPECT_EQ(ends.calls, 3);
    go.isInRealTime = true;
    Run(2);
    EXPECT_EQ(ends.calls, 4);

    // Freeing the window drops its running transition together with the action, so ends stays at
    // 4.
    go.Play([&ends] { ends.Count(); });
    window.Free();
    Run(2);
    EXPECT_EQ(ends.calls, 4);
}

TEST_F(UiTest, TweensRunFromTheirFirstValueToTheirLast) {
    std::vector<std::string> log;
    std::vector<float> values;
    // The steps are 0.02 s long, so 0.1 s gives six values including both ends: 10, 12, 14, 16,
    // 18, 20.
    const Ref<Tween> tween = &Tween::Run(10.f, 20.f, 0.1f)
                                  .With(Ease::Linear)
                                  .OnBegin([&] { log.push_back("begin"); })
                                  .OnStep([&](Tween& each) {
                                      values.push_back(each.Value());
                                      EXPECT_FLOAT_EQ(each.Elapsed() + each.Remaining(), 0.1f);
                                      // This holds only because the ease is linear; another curve
                                      // would separate the share of time from the share of value.
                                      EXPECT_FLOAT_EQ(each.Share(), (each.Value() - 10) / 10);
                                  })
                                  .OnEnd([&] { log.push_back("end"); });
    Run(0.2);
    // The Ref does not keep the tween alive and turns empty once it has ended.
    EXPECT_FALSE(tween);
    EXPECT_EQ(log, (std::vector<std::string>{"begin", "end"}));
    ASSERT_EQ(values.size(), 6u);
    EXPECT_EQ(values.front(), 10);
    EXPECT_FLOAT_EQ(values[1], 12);
    EXPECT_EQ(values.back(), 20);

    Object& icon = Open("this fill\nicon coin l0 t0").Get<Object>("icon");
    // The tween belongs to the icon and dies with it. OnEnd must stay silent then, so the log
    // keeps its two entries.
    icon.MoveTo({100, 0}, 1).OnEnd([&] { log.push_back("never"); });
    EXPECT_TRUE(Tween::IsTweened(icon));
    Run(0.1);
    icon.Free();
    Run(2);
    EXPECT_EQ(log.size(), 2u);
}

TEST_F(UiTest, ListsRenderEveryCellOnceInOrder) {
    Group& window = Open("this fill\nlist list l0 t0 w200 h120 item=Button");
    auto& list = window.Get<List>("list");
    std::vector<int> rendered;
    list.SetRenderer([&](int index, Group& cell) {
        rendered.push_back(index);
        cell.SetText(index);
    });
    list.SetCount(3);
    EXPECT_EQ(rendered, (std::vector<int>{0, 1, 2}));
    // Kept to compare addresses: shrinking to one cell and growing again must hand back the same
    // object, rendered anew with its index.
    const Object* second = list.Cell(1);
    list.SetCount(1);
    list.SetCount(2);
    EXPECT_EQ(list.Cell(1), second); // from the pool
    EXPECT_EQ(list.Cell(1)->GetText(), "1");

    const auto& button = dynamic_cast<const Button&>(*list.Cell(1));
    Tap(button);
    EXPECT_FALSE(button.IsChosen()); // the window decides that
    // A tap leaves the cell unchosen; the choice is held by the list, so it has to show on the
    // cell after a refresh.
    list.Choose(1);
    list.Refresh();
    EXPECT_TRUE(button.IsChosen());

    // From here cells exist only around the visible part. The list is 120 high and a cell 60, so
    // two fit and one more is rendered, not a thousand.
    list.SetVirtual();
    rendered.clear();
    list.SetCount(1000);
    EXPECT_EQ(rendered, (std::vector<int>{0, 1, 2}));
    // It scrolls just far enough: cell 500 becomes the lower of the two visible rows, at y = 60,
    // with 499 above it.
    list.ScrollToCell(500);
    EXPECT_EQ(list.Cell(500)->GetText(), "500");
    EXPECT_EQ(list.Cell(500)->ToRoot().y, 60);
    EXPECT_LT(list.Children().size(), 5u);
    // A height of 900 shows 15 rows. The scroll position is kept with 499 on top, so the last row
    // is 499 + 14 = 513 and ends at the lower edge.
    list.Fill();
    root.Resize({1280, 900});
    EXPECT_EQ(list.Cell(513)->ToRoot().y + 60, 900);
    EXPECT_TRUE(problems.empty()) << testing::PrintToString(problems);
}

TEST_F(UiTest, SceneObjectsFollowWhatIsShown) {
    // Its log is static because it is read after the component itself has been destroyed.
    struct Hooks : Component {
        void OnEnabled() override { log += "+"; }
        void OnDisabled() override { log += "-"; }
        void OnDestroyed() override { log += "x"; }
        std::string& log = Log();
        static std::string& Log() {
            static std::string text;
            return text;
        }
    };
    Group& window = Open("this fill\nbox group\n  icon coin");
    Object& icon = window.Get<Object>("icon");
    icon.Scene().Add<Hooks>();
    // Shown leads from the scene object back to the interface object it stands for.
    EXPECT_EQ(icon.Scene().Get<Shown>()->object.Get(), &icon);
    // The window is hidden, not the icon, so the change has to travel down two levels to the
    // icon's scene object.
    window.SetVisible(false);
    window.SetVisible(true);
    EXPECT_EQ(Hooks::Log(), "+-+");
    window.Free();
    // Freeing disables a visible object first and destroys it afterwards, in that order.
    EXPECT_EQ(Hooks::Log(), "+-+-x");
    EXPECT_TRUE(problems.empty());
}

TEST_F(UiTest, PointsFindTheirWayThroughTurnsAndLayers) {
    Group& window = Open("this fill\nbox group l100 t100 w100 h100\n  icon coin l10 t20 w40");
    Object &box = window.Get<Object>("box"), &icon = window.Get<Object>("icon");
    EXPECT_EQ(icon.ToRoot(), glm::vec2(110, 120));
    // The middle of the box is (150, 150) and the icon lies (-40, -30) from it; doubled, that
    // gives (70, 90).
    box.SetScale(2);
    EXPECT_EQ(icon.ToRoot(), glm::vec2(70, 90)); // about the middle of the box
    // Now the corner (100, 100) stays in place, and the offset (10, 20) doubles to (20, 40).
    box.SetPivot({0, 0});
    EXPECT_EQ(icon.ToRoot(), glm::vec2(120, 140));
    box.SetScale(1);
    // A quarter turn clockwise takes the offset (10, 20) to (-20, 10), hence (80, 110).
    box.SetTurn(90);
    const glm::vec2 turned = icon.ToRoot();
    EXPECT_NEAR(turned.x, 80, 0.01);
    EXPECT_NEAR(turned.y, 110, 0.01);
    EXPECT_NEAR(icon.FromRoot(turned).x, 0, 0.01);
    box.SetTurn(0);
    box.SetPivot({0.5f, 0.5f});
    box.SetFlip(60);
    EXPECT_NEAR(icon.FromRoot(icon.ToRoot({5, 6})).y, 6, 0.01);
    // Turned by 60 degrees, half the width shrinks from 50 to about 25, so the right edge comes to
    // lie near 175 instead of 200.
    EXPECT_LT(box.ToRoot({100, 0}).x, 180); // narrower, seen from the side
    icon.SetPivot({0.5f, 0.5f}, true);
    icon.SetPosition({50, 50});
    EXPECT_EQ(icon.Position(), glm::vec2(50));
}

TEST_F(UiTest, APictureCoversItsPlaceWithoutBeingStretched) {
    Open("this fill\nsky picture l100 t100 w200 h100 cover picture=coin");
    const auto& vertices = root.Collect().Vertices();
    ASSERT_EQ(vertices.size(), 4u);
    EXPECT_EQ(glm::vec2(vertices[0].x, vertices[0].y), glm::vec2(100));
    EXPECT_EQ(glm::vec2(vertices[2].x, vertices[2].y), glm::vec2(300, 200));
    // The place is 2:1 and the coin square, so the section taken from the atlas must be 2:1 as
    // well, or the coin would look flattened.
    const int wide = vertices[2].u - vertices[0].u, high = vertices[2].v - vertices[0].v;
    EXPECT_EQ(wide, 2 * high); // the upper and lower quarter are cut off
}

TEST_F(UiTest, OnlyWhatIsOpaqueAndFillsTheScreenHidesTheWorld) {
    // The screen is 1280 wide, so a width of 1200 leaves a strip of 80 open. The coin fills the
    // screen but is transparent at its corners.
    const std::pair<const char*, bool> cases[]{{"a flat fill night", true},
                                               {"a flat fill night alpha=0.9", false},
                                               {"a flat fill scrim-dialog", false},
                                               {"a flat c0 m0 w1200 h720 night", false},
                                               {"a flat fill night hidden", false},
                                               {"a world/sunset fill cover", true},
                                               {"a world/sunset l0 t0 w1200 h720 cover", false},
                                               {"a coin fill cover", false}};
    for (const auto& [line, hides] : cases) {
        ui::Group& window = Open("this fill\n" + std::string(line));
        EXPECT_EQ(root.HidesWorld(), hides) << line;
        // Without this the window of an earlier case could answer for the next one.
        window.Free();
    }
}

TEST_F(UiTest, WhatLiesBelowAnOpaqueWindowIsNotDrawnUntilThatGoes) {
    Open("this fill\nsky world/sunset fill cover\nicon coin l0 t0", "Test/below");
    // A plain rectangle has four vertices, so the counts tell how many things are drawn.
    const auto count = [this] { return root.Collect().Vertices().size(); };
    const std::size_t alone = count();
    const auto names = [this] { return kit.atlas.Kept({"world/plaza", 1280, 720}) != nullptr; };
    Group& window = Open("this fill\nbox group fill\n  under world/plaza fill\n  ground flat fill night\n"
                         "  above flat l0 t0 w10 h10",
                         "Test/above");
    // Two rectangles remain, ground and above. What lies under ground is left out, both in this
    // window and in the one below.
    EXPECT_EQ(count(), 8u);
    EXPECT_FALSE(names()) << "what nobody sees takes no room";
    // A see-through ground brings back the picture under it, making three rectangles. That picture
    // now hides the lower window.
    window.Get<Object>("ground").SetAlpha(0.5f);
    EXPECT_EQ(count(), 12u) << "the picture below the plane fills the screen, too";
    // Alpha on the window makes all its contents see-through, so the lower window is drawn again
    // as well.
    window.SetAlpha(0.5f);
    EXPECT_EQ(count(), alone + 12);
    window.SetVisible(false);
    EXPECT_EQ(count(), alone);
}

TEST_F(UiTest, LayersKeepTheirOrder) {
    auto& low = root.Add<Group>("low");
    auto& high = root.Add<Group>("high");
    auto& middle = root.Add<Group>("middle");
    low.SetOrder(100);
    high.SetOrder(300);
    middle.SetOrder(200);
    // ToFront moves an object only among those of the same order, so 100 still comes before 200
    // and 300.
    low.ToFront();
    std::string order;
    for (const auto& child : root.Children())
        order += child->name + " ";
    EXPECT_EQ(order, "low middle high ");
}

TEST_F(UiTest, LoadersShowWhatTheirAddressMeans) {
    std::vector<std::string> log;
    // The first function turns an address into the name of a picture, or an empty text if there is
    // none. The second gives the address back.
    loadingHook = {[&](const std::string& address) {
                       log.push_back("load " + address);
                       return address == "GunImage/test" ? std::string("coin") : "";
                   },
                   [&](const std::string& address) { log.push_back("free " + address); }};
    kit.Define("UI/figure", "this w10 h20\nbody flat fill\ntransition run endless\n  body y=0>5 1");
    Group& window = Open("this fill\nicon loader l0 t0 w100 h100");
    auto& icon = window.Get<Loader>("icon");
    icon.SetIcon("GunImage/test");
    icon.SetIcon("ui://UI/figure");
    // The figure is 10 x 20, so in a place of 100 x 100 it grows to 50 x 100 and is centred, with
    // 25 free on either side.
    EXPECT_EQ(icon.Get<Object>("body").ToRoot(), glm::vec2(25, 0)); // found inside, and its ratio kept
    icon.Animate("ui://UI/figure", "run", true);
    EXPECT_TRUE(icon.Get<Transition>("run").IsPlaying());
    icon.SetIcon("");
    EXPECT_EQ(log, (std::vector<std::string>{"load GunImage/test", "free GunImage/test"}));
    EXPECT_TRUE(problems.empty()) << testing::PrintToString(problems);
    icon.SetIcon("GunImage/none");
    EXPECT_EQ(problems.size(), 1u);
    // The hook refers to the local log, so it has to go before the log does.
    loadingHook = {};
}

TEST_F(UiTest, AnswersAreEquallyWideAndStandAboveEachOtherWhereTheyMust) {
    Group& window = Open("this fill\nbox group c0 m0 w620 h300\n"
                         "  question text l20 r20 t20 h60 grow\n"
                         "  answers buttons l28 r28 b38 h60\n"
                         "    no Button \"No\"\n    later Button hidden\n    yes Button \"Yes\"");
    auto &no = window.Get<Button>("no"), &yes = window.Get<Button>("yes");
    const Object& box = window.Get<Object>("box");
    // The box leaves 620 - 2 * 28 = 564. Less the gap of 12, that is 276 for each of the two
    // visible answers; the hidden one takes no room.
    EXPECT_EQ(no.Size(), glm::vec2(276, 60));
    EXPECT_EQ(no.ToRoot().y, yes.ToRoot().y);
    EXPECT_EQ(yes.ToRoot().x, no.ToRoot({276 + 12, 0}).x);

    yes.SetText("Take the harbour box now"); // smaller, and so is its neighbour
    const auto size = [](Button& button) { return button.Get<Text>("title").Fitted().size; };
    EXPECT_EQ(box.Size().y, 300);
    EXPECT_LT(size(yes), 22);
    EXPECT_EQ(size(no), size(yes));

    yes.SetText("Nachschubkistenlieferungsvereinbarung unterschreiben");
    // Even the smaller letters are not enough here, so both answers take the full 564 and stand in
    // a column. The last in the file comes on top, and the box grows by one row and gap, 60 + 12 =
    // 72.
    EXPECT_EQ(no.Size(), glm::vec2(564, 60));
    EXPECT_EQ(yes.ToRoot({0, 60 + 12}), no.ToRoot());
    EXPECT_EQ(box.Size().y, 300 + 72);
    EXPECT_EQ(no.ToRoot({0, 60}).y, box.ToRoot(box.Size()).y - 38);
    yes.SetText("Yes");
    EXPECT_EQ(no.Size(), glm::vec2(276, 60));
    EXPECT_EQ(size(no), 22);
}

TEST_F(UiTest, AWindowMayBeEmptiedAfterItWasFreed) {
    Group& window = Open("this fill\none coin\ntwo coin");
    window.Free();
    // The reference is used after Free, so a freed window must still be a valid object here, and
    // emptying it must do no harm.
    window.Clear();
    EXPECT_TRUE(root.Children().empty());
}

TEST_F(UiTest, WhatIsSetToTheSameAgainCostsNoNewPicture) {
    Group& window = Open("this fill\nlabel text l10 t10\nbar Progress l10 t60 w100\nicon coin l10 t90");
    auto& bar = window.Get<ProgressBar>("bar");
    const auto set = [&] {
        window.Get<Text>("label").SetText(7);
        window.Get<Object>("icon").SetIcon("coin");
        window.Get<Object>("icon").SetPosition({50, 90});
        window.Get<Object>("icon").SetAlpha(0.5f);
        bar.SetValue(30);
    };
    set();
    // Collecting between the two calls records the first changes. Setting equal values afterwards
    // must leave the version alone, since a new one means drawing again.
    const std::uint64_t version = root.Collect().Version();
    set();
    EXPECT_EQ(root.Collect().Version(), version);
}
