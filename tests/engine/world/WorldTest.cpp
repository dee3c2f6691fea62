/*
 * Checks the world's frame by letting components write into one shared diary and comparing it with
 * the order expected. Hooks, routines, delayed calls, messages and the destruction of objects all
 * leave their entries there. TakeDiary hands them over and empties the diary, so an expectation
 * covers only what happened since the last one. Errors thrown in hooks go to world.report, which
 * some tests replace to count or read them. The last two tests are about positions and angles
 * alone.
 */
#include "engine/world/World.h"

#include <gtest/gtest.h>

namespace {

using Diary = std::vector<std::string>;
Diary diary;

Diary TakeDiary() { return std::exchange(diary, {}); }

/// The end of its world is no news for the next test.
class WorldTest : public testing::Test {
protected:
    // Runs after the test body, whose world has ended by then and has written its last entries.
    ~WorldTest() override { diary.clear(); }
};

class Shield : public Component {};

/// Writes down what happens to it.
class Witness : public Component {
public:
    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnFirstFrame() override { Note("first frame"); }
    void OnPhysicsStep() override { Note("physics"); }
    void OnFrame() override { Note("frame"); }
    void OnAfterFrame() override { Note("after"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }
    void OnContact(const Contact& contact) override { Note("touches " + contact.collider.Object().name); }
    void OnPaused(bool paused) override { Note(paused ? "paused" : "back"); }
    // Each message is noted first; panic then leaves by throwing, so its entry is not followed by
    // still here.
    bool OnMessage(std::string_view message, std::string_view) override {
        Note(std::string(message));
        if (message == "fall")
            Object().DestroyNow();
        if (message == "panic")
            throw std::runtime_error("no way out");
        Note("still here"); // also after its own end: the memory lives until the frame ends
        return true;
    }

private:
    void Note(const std::string& what) { diary.push_back(Object().name + ' ' + what); }
};

class Soldier : public Component {
public:
    bool foundShield = false;
    int strength = 1;
    int strengthAtFirstFrame = 0;

    // Runs inside Add, so it finds only what the object already had; the test adds the Shield
    // first.
    void OnCreated() override { foundShield = Object().Get<Shield>(); }
    void OnFirstFrame() override { strengthAtFirstFrame = strength; }
};

TEST_F(WorldTest, AnObjectLivesThroughItsHooksInOrder) {
    World world;
    SceneObject& guard = world.Create("Guard");
    const Ref<Witness> witness = &guard.Add<Witness>();
    EXPECT_EQ(TakeDiary(), (Diary{"Guard created", "Guard enabled"}));

    world.Step(0.02);
    EXPECT_EQ(TakeDiary(), (Diary{"Guard first frame", "Guard physics", "Guard frame", "Guard after"}));
    // Physics steps are 0.02 seconds long: 0.04 brings two of them, but still one frame.
    world.Step(0.04);
    EXPECT_EQ(TakeDiary(), (Diary{"Guard physics", "Guard physics", "Guard frame", "Guard after"}));
    guard.Touch({world.Create("Wall").Add<Shield>(), true, {}});
    world.Pause(true);
    EXPECT_EQ(TakeDiary(), (Diary{"Guard touches Wall", "Guard paused"}));

    const Ref<SceneObject> reference = &guard;
    guard.Send("fall");
    EXPECT_FALSE(reference);
    EXPECT_FALSE(witness);
    EXPECT_THROW(reference->Send("fall"), std::logic_error);
    world.Step(0.02);
    EXPECT_EQ(TakeDiary(), (Diary{"Guard fall", "Guard disabled", "Guard destroyed", "Guard still here"}));
}

/// Has something to do at every point of a frame.
class Clerk : public Component {
public:
    void OnCreated() override {
        World& world = GetWorld();
        // These four points of the frame are reached through the world's events, the others
        // through hooks, a routine and a delayed call.
        world.simulate.Add({this, &Clerk::Simulate});
        world.readInput.Add({this, &Clerk::Read});
        world.animate.Add({this, &Clerk::Animate});
        world.draw.Add({this, &Clerk::Draw});
    }
    void OnPhysicsStep() override { diary.push_back("physics step"); }
    void OnFrame() override {
        diary.push_back("frame");
        // Started anew in each frame, it runs to NextFrame without an entry; only the following
        // step shows its effect, as with the callback.
        Start(Work());
        GetWorld().delays.AfterFrames(1, [] { diary.push_back("callback"); });
    }
    void OnAfterFrame() override { diary.push_back("after frame"); }

private:
    void Simulate() { diary.push_back("simulate"); }
    void Read() { diary.push_back("input"); }
    void Animate() { diary.push_back("animate"); }
    void Draw() { diary.push_back("draw"); }
    Routine Work() {
        co_await NextFrame();
        diary.push_back("routine");
        co_await FrameEnd();
        diary.push_back("frame end");
    }
};

TEST_F(WorldTest, AFrameHasItsOrder) {
    World world;
    world.Create("Clerk").Add<Clerk>();
    world.Step(0.01);
    EXPECT_EQ(TakeDiary(), (Diary{"input", "frame", "animate", "after frame", "draw"}))
        << "what starts in this frame does not go on in it";
    world.Step(0.01);
    // Two steps of 0.01 make up one physics step of 0.02, which is why it appears only now, in
    // front of the input.
    EXPECT_EQ(TakeDiary(), (Diary{"physics step", "simulate", "input", "frame", "routine", "callback",
                                  "animate", "after frame", "draw", "frame end"}));
}

TEST_F(WorldTest, DestroyWaitsForTheEndOfTheFrame) {
    World world;
    const Ref<SceneObject> squad = &world.Create("Squad");
    const Ref<Witness> member = &world.Create("Member", squad.Get()).Add<Witness>();
    squad->Destroy();
    squad->Destroy();
    TakeDiary();
    EXPECT_TRUE(member);
    world.Step(0.01);
    EXPECT_FALSE(squad);
    EXPECT_FALSE(member);
    EXPECT_EQ(TakeDiary().back(), "Member destroyed");
}

TEST_F(WorldTest, ActivityFollowsTheHierarchy) {
    World world;
    SceneObject& house = world.Create("House");
    SceneObject& room = world.Create("Room", &house);
    SceneObject& lamp = world.Create("Lamp", &room);
    Witness& light = lamp.Add<Witness>();
    TakeDiary();

    house.SetActive(false);
    room.SetActive(false);
    house.SetActive(true); // the room keeps the lamp off
    EXPECT_EQ(TakeDiary(), Diary{"Lamp disabled"});
    room.SetActive(true);
    // Switching the component off leaves its object active. Switching it on again inside the dark
    // room gives no entry; that comes once the component and all its parents are on.
    light.SetEnabled(false);
    EXPECT_TRUE(lamp.IsActive());
    room.SetActive(false);
    light.SetEnabled(true);
    lamp.SetParent(&house); // out of the dark room
    EXPECT_EQ(TakeDiary(), (Diary{"Lamp enabled", "Lamp disabled", "Lamp enabled"}));
    // The lamp is below the house by now, so this would close a circle.
    EXPECT_THROW(house.SetParent(&lamp), std::logic_error);
}

TEST_F(WorldTest, WhoeverAddsMaySetValuesBeforeTheFirstFrame) {
    World world;
    SceneObject& object = world.Create("Soldier");
    object.Add<Shield>();
    auto& soldier = object.Add<Soldier>();
    // Add has already run OnCreated, but OnFirstFrame waits for the step and so sees the 7.
    soldier.strength = 7;
    world.Step(0.01);
    EXPECT_TRUE(soldier.foundShield);
    EXPECT_EQ(soldier.strengthAtFirstFrame, 7);
}

TEST_F(WorldTest, AFailingHookIsLoggedAndTheNextOneStillRuns) {
    World world;
    Diary log;
    world.report = [&](const std::string& text) { log.push_back(text); };
    SceneObject& crowd = world.Create("Crowd");
    SceneObject& man = world.Create("Man", &crowd);
    man.Add<Witness>();
    man.Add<Witness>();
    TakeDiary();
    // Goes to both witnesses; the first one's exception is reported and does not keep the message
    // from the second.
    man.Send("panic");
    EXPECT_EQ(TakeDiary(), (Diary{"Man panic", "Man panic"}));
    ASSERT_EQ(log.size(), 2u);
    EXPECT_TRUE(log[0].starts_with("Crowd/Man: ") && log[0].ends_with("Witness: no way out")) << log[0];
}

TEST_F(WorldTest, AComponentWhoseCreatedHookThrewIsSwitchedOff) {
    // The other hooks are those of Witness and would leave entries if they ran; the empty diary
    // shows that none did, and the single report that the failed hook is not tried again.
    struct HalfMade : Witness {
        void OnCreated() override { throw std::runtime_error("no model"); }
    };
    World world;
    int reports = 0;
    world.report = [&](const std::string&) { ++reports; };
    TakeDiary();
    EXPECT_FALSE(world.Create("Man").Add<HalfMade>().IsEnabled());
    world.Run(0.1);
    EXPECT_EQ(TakeDiary(), Diary{});
    EXPECT_EQ(reports, 1);
}

/// Tries to save something from its own end.
class Clinger : public Component {
public:
    void OnDestroyed() override {
        if (Object().name == "Adds")
            Object().Add<Witness>();
        if (Object().name == "Moves")
            Object().SetParent(nullptr);
        if (Object().name == "Destroys")
            Object().Parent()->DestroyNow();
        if (Object().name == "Repeats")
            Object().DestroyNow();
    }
};

TEST_F(WorldTest, NothingEscapesItsEnd) {
    // Outside the loop, because reports may still arrive while a world is being destroyed.
    int refused = 0;
    // First the ship is destroyed by a call, then it is left to the end of the world; the four
    // reports expected are the sum of both rounds.
    for (const bool withTheWorld : {false, true}) {
        World world;
        world.report = [&](const std::string&) { ++refused; };
        SceneObject& ship = world.Create("Ship");
        for (const char* name : {"Adds", "Moves", "Destroys", "Repeats"})
            world.Create(name, &ship).Add<Clinger>();
        const Ref<SceneObject> last = ship.Children().back();
        if (!withTheWorld) {
            ship.Children()[2]->DestroyNow(); // takes the ship with it
            EXPECT_FALSE(last);
            world.Step(0.1);
        }
    }
    EXPECT_EQ(refused, 4);
}

TEST_F(WorldTest, DelayedCallsKeepTheirFrameAndTheirClock) {
    World world;
    TakeDiary();
    const auto note = [](const char* what) { return [what] { diary.push_back(what); }; };
    world.delays.AfterFrames(0, note("at once"));
    world.delays.AfterSeconds(NAN, note("no number"));
    EXPECT_EQ(TakeDiary(), (Diary{"at once", "no number"}));

    // A fraction is rounded up: 2.5 falls due in the third frame.
    world.delays.AfterFrames(2.5f, note("third frame"));
    world.delays.AfterSeconds(0.15, note("game time"));
    world.delays.AfterRealSeconds(0.15, note("real time"));
    world.delays.AfterFrames(1, [&] {
        diary.push_back("first frame");
        // Ordered before the throw, so it survives it, and counts from this frame: 1 means the
        // next one.
        world.delays.AfterFrames(1, note("second frame"));
        throw std::runtime_error("lost");
    });
    Diary log;
    world.report = [&](const std::string& text) { log.push_back(text); };
    world.clock.scale = 0;
    world.Step(0.1);
    // Real time is at 0.1 of 0.15 here and at 0.2 after the next step, while game time stands at 0
    // until the scale is 1 again.
    EXPECT_EQ(TakeDiary(), Diary{"first frame"});
    EXPECT_EQ(log, Diary{"a delayed call: lost"});
    world.Step(0.1);
    EXPECT_EQ(TakeDiary(), (Diary{"real time", "second frame"}));
    world.clock.scale = 1;
    world.Step(5); // a hitch counts for 0.1 s
    EXPECT_EQ(TakeDiary(), Diary{"third frame"});
    // 0.1 from the hitch and 0.05 now make up the 0.15 seconds of game time.
    world.Step(0.05);
    EXPECT_EQ(TakeDiary(), Diary{"game time"});
}

TEST_F(WorldTest, ATestSetsChanceAndDate) {
    World world(1);
    EXPECT_EQ(world.random.Next(), 0x910A2DECu);
    world.clock.date = Date::From({2026, 12, 31, 23, 59, 59});
    world.clock.scale = 0;
    // The date goes on even with the scale at 0, and these 2 seconds are not cut to 0.1: one
    // second before midnight becomes the new year.
    world.Step(2);
    EXPECT_EQ(world.clock.date.Midnight(), Date::From({2027, 1, 1}));
    EXPECT_EQ(world.clock.date.DayOfWeek(), 5);
    // Month 13 of 2027 is January 2028, and its day 32 is the first of February.
    EXPECT_EQ(Date::From({2027, 13, 32, 0, 0, 0}), Date::From({2028, 2, 1}));
}

/// An inactive object sleeps until it is needed; what is found by class and by interface.
TEST_F(WorldTest, AnInactiveObjectIsCreatedWhenItFirstWakes) {
    World world;
    SceneObject& house = world.Create("House");
    house.SetActive(false);
    SceneObject& cellar = world.Create("Cellar", &house);
    cellar.Add<Witness>();
    world.Step(0.01);
    EXPECT_EQ(TakeDiary(), Diary{});
    EXPECT_TRUE(world.FindAll<Witness>().empty());
    // Asked with true, the search also finds what is inactive, here even a component whose
    // OnCreated has not run yet.
    EXPECT_EQ(world.FindAll<Witness>(true).size(), 1u);
    EXPECT_TRUE(cellar.GetAll<Witness>().empty()) << "active itself, but below a house that is not";
    EXPECT_EQ(world.Find("House/Cellar"), nullptr);
    house.SetActive(true);
    EXPECT_EQ(TakeDiary(), (Diary{"Cellar created", "Cellar enabled"}));
    EXPECT_EQ(world.Find("House/Cellar"), &cellar);
    SceneObject& second = world.Create("Cellar", &house);
    cellar.SetActive(false);
    EXPECT_EQ(world.Find("Cellar"), &second) << "the first one sleeps";
    second.DestroyNow();
    cellar.SetActive(true);
    TakeDiary();
    cellar.SetActive(false);
    cellar.DestroyNow();
    world.Create("Never", &house).SetActive(false);
    house.Child("Never")->Add<Witness>();
    house.DestroyNow();
    EXPECT_EQ(TakeDiary(), (Diary{"Cellar disabled", "Cellar destroyed"})) << "what never began does not end";
}

TEST(Place, FollowsItsParentsAndTellsWhatMoved) {
    World world;
    SceneObject& car = world.Create("Car");
    SceneObject& driver = world.Create("Driver", &car);
    // Turned by 90 degrees the car looks along x, and its scale of 2 makes 2 of the driver's 1: 10
    // + 2 = 12.
    car.place.SetLocal({{10, 0, 0}, Transform::FromAngles({0, 90, 0}), glm::vec3(2)});
    driver.place.SetLocalPosition({0, 0, 1});
    EXPECT_LT(glm::distance(driver.place.Position(), {12, 0, 0}), 1e-4f);
    const auto before = driver.place.Changes();
    // Moves along the car's own axes and without its scale: 3 forward is 3 along x, so the driver
    // goes from 12 to 15.
    car.place.Move({0, 0, 3});
    EXPECT_NE(driver.place.Changes(), before);
    EXPECT_LT(glm::distance(driver.place.Position(), {15, 0, 0}), 1e-4f);

    driver.SetParent(nullptr);
    EXPECT_LT(glm::distance(driver.place.Position(), {15, 0, 0}), 1e-4f);
    EXPECT_NEAR(driver.place.Angles().y, 90, 0.01);
    // Without Keep::Local the driver stayed where he was; with it his numbers stay, so the 15 now
    // counts from the car.
    driver.SetParent(&car, Keep::Local);
    EXPECT_LT(glm::distance(driver.place.Local().position, {15, 0, 0}), 1e-4f);
    driver.place.SetAngles({350, 20, 0});
    EXPECT_LT(glm::distance(driver.place.Angles(), {350, 20, 0}), 0.05f);
    driver.place.LookAt(driver.place.Position());
    EXPECT_NEAR(driver.place.Angles().y, 20, 0.05) << "nowhere to look: keeps the rotation";
    driver.place.LookAt(driver.place.Position() + glm::vec3(0, 5, 0));
    EXPECT_NEAR(driver.place.Forward().y, 1, 1e-4);
}

TEST(Transform, AnglesTurnRightAndLookDown) {
    struct Case {
        // readBack holds the same rotation with each angle brought into the range from 0 to 360,
        // so -30 returns as 330. The third angle, the roll, has no influence on forward.
        glm::vec3 angles, forward, readBack;
    };
    const std::vector<Case> cases{{{0, 90, 0}, {1, 0, 0}, {0, 90, 0}},
                                  {{90, 0, 0}, {0, -1, 0}, {90, 0, 0}},
                                  {{-30, -90, 10}, {-0.866f, 0.5f, 0}, {330, 270, 10}},
                                  {{20, 200, 300}, {-0.321f, -0.342f, -0.883f}, {20, 200, 300}}};
    for (const Case& each : cases) {
        Transform transform;
        transform.SetAngles(each.angles);
        EXPECT_LT(glm::distance(transform.Forward(), each.forward), 0.001f) << each.angles.x;
        EXPECT_LT(glm::distance(transform.Angles(), each.readBack), 0.05f) << each.angles.x;
    }
}

} // namespace
