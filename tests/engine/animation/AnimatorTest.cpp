/*
 * Checks the Animator as a component in a world: what it tells its listeners, and how it moves the
 * children of its object. Build writes a machine and its clips into a fresh content folder, clones
 * a crate with a lid from a template and gives it an Ear, which notes what it hears in one string.
 * A test then calls Listen, sets numbers, flags or triggers, lets the world run and compares that
 * string or the place of the lid. The weapon test uses the real content instead.
 */
#include "engine/animation/Animator.h"

#include "engine/base/Log.h"
#include "engine/files/Resources.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

using namespace animation;

namespace {

namespace fs = std::filesystem;

// Keeps starts, ends and messages in one string, so a comparison checks their order as well: "+1
// Begin7 -1 " is state 1 starting, a message and the state ending.
class Ear : public Component, public IAnimListener {
public:
    std::string told;
    bool OnMessage(std::string_view name, std::string_view value) override {
        told += std::string(name) + std::string(value) + " ";
        // The answer tells whether the message was known. "Whisper" is noted in the string and
        // still refused, which the test of the log relies on.
        return name != "Whisper";
    }
    void OnAnimStart(int state) override { told += "+" + std::to_string(state) + " "; }
    void OnAnimEnd(int state) override { told += "-" + std::to_string(state) + " "; }
};

struct AnimatorTest : testing::Test {
    fs::path folder = fs::temp_directory_path() / ("animator-" + std::to_string(::getpid()));
    // Static, because a new fixture is made for each test while what was read stays for the whole
    // process; a number per fixture would lead back to folders already read.
    static inline int count = 0;
    // Declared before the world and so destroyed after it: the content outlives the objects that
    // use it.
    std::unique_ptr<Resources> packed;
    World world;
    SceneObject& object = world.Create("Crate");

    ~AnimatorTest() override { fs::remove_all(folder); }

    Animator& Build(const std::string& machine, const std::string& clips) {
        // The assignment below would make the new Resources while the old one is still alive, so
        // the old one has to go first.
        packed.reset();
        const fs::path content = folder / std::to_string(++count); // what was read is kept for good
        fs::create_directories(content / "clips");
        std::ofstream(content / "clips/crate.machine") << machine;
        std::ofstream(content / "clips/crate.clips") << clips;
        packed = std::make_unique<Resources>(content);
        world.templates.Load("crate",
                             R"({"name": "Crate", "components": [{"type": "Animator", "machine": "crate"}],
            "children": [{"name": "Lid", "position": [0, 1, 0]}]})");
        SceneObject& crate = world.Clone(world.templates.Get("crate"));
        crate.Add<Ear>();
        return *crate.Get<Animator>();
    }
    static std::string& Told(Animator& animator) { return animator.Object().Get<Ear>()->told; }
    // Runs once before the first test. The template in Build names its component by the text
    // "Animator", which must be registered by then.
    static void SetUpTestSuite() { RegisterComponent<Animator>("Animator"); }
};

TEST_F(AnimatorTest, ChangesOnNumbersTriggersAndEndsAndTellsEverythingOnce) {
    for (const float frame : {0.011f, 0.02f, 0.09f}) { // however long a frame takes
        Animator& animator =
            Build("numbers speed variant\ntriggers strike\n"
                  "state stand by variant reports 1\n  1 still\n  to go if speed>1\n"
                  "state go\n  to stand if speed<1\n"
                  "state strike hit reports 2\n  to stand if end\nany to strike if strike\n",
                  "clip still 1 loop\n event 0 Begin 7\nclip hit 0.5\n event 0.5 Land 3\n event 1 Done 4\n");
        animator.Listen(animator.Object().Get<Ear>());
        animator.Set("unknown", 5);
        animator.Set("variant", 2); // missing: the first one plays
        world.Run(0.6, frame);
        EXPECT_EQ(Told(animator), "+1 Begin7 ") << frame;
        animator.Set("speed", 2); // no clip at all: the pose is held
        world.Run(0.6, frame);
        animator.Set("strike");
        world.Run(0.3, frame);
        animator.Set("speed", 0);
        world.Run(0.9, frame);
        // The state "go" reports no number, so between -1 and +2 nothing is told about it. A
        // state's start comes before the events of its clip, and its end after them.
        EXPECT_EQ(Told(animator), "+1 Begin7 -1 +2 Land3 Done4 -2 +1 Begin7 ") << frame;
        animator.Object().Destroy();
    }
}

TEST_F(AnimatorTest, ANewListenerReplacesTheOldAndAMissingReceiverIsLogged) {
    Animator& animator =
        Build("flags open\nstate shut reports 0\n  to open if open\nstate open whisper reports 1\n",
              "clip whisper 1\n event 0.2 Whisper 0\n");
    Ear& old = *animator.Object().Get<Ear>();
    Ear& other = object.Add<Ear>();
    animator.Listen(&old);
    // Replaces the listener for state 1 alone; state 0 still reports to the old one.
    animator.Listen(1, &other);
    EXPECT_EQ(animator.ReportingStates(), (std::vector<int>{0, 1}));
    animator.Set("open");
    LogWatch log;
    world.Run(0.5);
    EXPECT_EQ(other.told, "+1 ");
    EXPECT_TRUE(log.Has("Crate: Animator: nothing here knows 'Whisper'"));
    // The message reaches the old ear although state 1 now reports to the other: messages go to
    // the object of the Animator, whoever listens to its states.
    EXPECT_EQ(old.told, "+0 -0 Whisper0 ");
}

TEST_F(AnimatorTest, AStateThatBeganUnheardEndsUnheard) {
    Animator& animator = Build("flags open\nstate shut reports 0\n  to open if open\nstate open reports 1\n",
                               "clip still 1\n");
    world.Run(0.1);
    // State 0 has already begun by now, so its end is kept from the new listener, who would
    // otherwise hear "-0" without a "+0".
    animator.Listen(animator.Object().Get<Ear>());
    animator.Set("open");
    world.Run(0.1);
    EXPECT_EQ(Told(animator), "+1 ");
}

TEST_F(AnimatorTest, MovesChildrenFromWhereTheyStandAndBack) {
    Animator& animator = Build("flags open\nstate shut shut\n  to open if open blend 0\n"
                               "state open open\n  to shut if !open blend 0.4\n",
                               "clip shut 1\nclip open 1\n  0 Lid.angles 0,0,0  Lid.place 0,0,0\n  1 "
                               "Lid.angles -90,0,0  Lid.place 0,1,0\n");
    const Place& lid = animator.Object().Child("Lid")->place;
    animator.Set("open");
    animator.speed = 0.5f;
    world.Run(1, 0.05);
    // At half speed one second plays 0.5 s of the clip: -45 degrees, which reads as 315, and half
    // a metre on top of the 1 m where the lid stands. The tolerance leaves room for a frame.
    EXPECT_NEAR(lid.Local().Angles().x, 315, 5);
    EXPECT_NEAR(lid.Local().position.y, 1.5f, 0.05f);
    animator.speed = 1;
    world.Run(2);
    EXPECT_NEAR(lid.Local().Angles().x, 270, 0.1f);
    world.clock.scale = 0;
    animator.Set("open", 0);
    world.Run(1);
    EXPECT_NEAR(lid.Local().position.y, 2, 0.001f) << "standing still when game time does";
    world.clock.scale = 1;
    world.Run(1);
    // The clip "shut" does not mention the lid, so the lid returns to its own place at height 1
    // and not to 0.
    EXPECT_NEAR(lid.Local().position.y, 1, 0.001f);
    EXPECT_NEAR(lid.Local().rotation.w, 1, 0.001f);
}

TEST_F(AnimatorTest, AWeaponTellsTheEndOfEachShotHoweverSoonTheNextComes) {
    packed = std::make_unique<Resources>(CONTENT);
    SceneObject& bone = world.Create("Bone001", &object);
    for (const char* part : {"Bolt", "Magazine", "HandLeft", "HandRight"})
        world.Create(part, &bone);
    auto& ear = object.Add<Ear>();
    auto& animator = object.Add<Animator>();
    animator.SetMachine("weapon");
    animator.Listen(&ear);
    animator.Set("state", 1);
    world.Run(0.35);
    EXPECT_EQ(ear.told, "+1 -1 ");
    animator.Set("state", 0);
    // At the next frame the number is 1 just as before, yet a second start and end must be told.
    animator.Set("state", 1); // fires again before a frame has passed
    world.Run(0.36);
    EXPECT_EQ(ear.told, "+1 -1 +1 -1 ");
    animator.Set("state", 5);
    animator.Set("reload_time", 1.8f);
    // The reload is stretched to 1.8 s: at 1.75 s both sounds have been told but not the end,
    // which comes within the next 0.2 s.
    world.Run(1.75);
    EXPECT_EQ(ear.told, "+1 -1 +1 -1 +5 ReloadAudio0 ReloadAudio1 ");
    world.Run(0.2);
    EXPECT_EQ(ear.told, "+1 -1 +1 -1 +5 ReloadAudio0 ReloadAudio1 -5 ");
}

TEST_F(AnimatorTest, WheelsTurnWithTheWay) {
    Animator& animator = Build("state roll roll pace ground\n",
                               "clip roll 1 loop\n  speed 4\n  0 Lid.angles 0,0,0\n  0.25 Lid.angles 90,0,0\n"
                               "  0.5 Lid.angles 180,0,0\n  0.75 Lid.angles 270,0,0\n");
    const Place& wheel = animator.Object().Child("Lid")->place;
    // A first step lets the Animator see where the crate stands, so that the move below counts as
    // way.
    world.Step(0.01);
    const glm::quat before = wheel.Local().rotation;
    animator.GetPlace().Move({0, 0, 1});
    world.Step(0.1);
    // The clip covers 4 m in one full turn, so 1 m is 90 degrees. Going by time, the step of 0.1 s
    // would turn the wheel by just 36.
    EXPECT_NEAR(glm::degrees(glm::angle(glm::inverse(before) * wheel.Local().rotation)), 90, 2);
}

} // namespace
