// Whole races, driven with the keys alone.
#include "app/loading/LoadingSceneManager.h"
#include "core/ModeNews.h"
#include "core/settings/VariousTimesManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/SmoothMotion.h"
#include "gameplay/racing/CameraRacing.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingObstacleCtrl.h"
#include "gameplay/racing/road/RacingZombieChase.h"
#include "host/HostService.h"
#include "main/Game.h"
#include "rules/economy/ItemManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"
#include "screens/fight/results/Restart.h"
#include "support/GameTest.h"

namespace race_test {

using enum PanelName;
using Car = RacingCarCtrl;

// Holds what the tests need to drive a race from outside: keys go in through the game's input, and
// the state is read from RacingCtrl::Instance. That pointer is null in the menus, so Race and Van
// may be called only while a race exists. Steer picks a lane, Drive repeats it until the race is
// decided, and Outcome plays a whole race from a new start.
class RaceTest : public GameTest {
protected:
    static RacingCtrl& Race() { return *RacingCtrl::Instance; }
    static Car& Van() { return *Race().carCtrl; }
    static bool Drives() { return RacingCtrl::IsDriving(); }

    void Begin(const char* race) {
        Give("passed up to 1-6");
        StartMission(race);
    }

    /// Without the two guides.
    void BeginEndless() {
        for (const char* guide : {"tip037", "tip038"})
            VariousTimesManager::Instance()->SetGameTipTimes(guide);
        Begin("Racing_01_03");
    }

    /// Looks a second ahead, as anybody does, and holds the key towards the widest gap. Ten looks a second
    /// are enough, and each costs more than a frame.
    void Steer() {
        // On the two frames between looks the keys stay as they are, because a pressed key is held
        // until it is released.
        if (GetWorld().clock.frame % 3 != 0)
            return;
        float best = 1e9f, wanted = 0;
        const glm::vec3 van = Van().GetPlace().Position();
        for (float x = -8; x <= 8; x += 1) {
            // A free road costs little: 0.4 for each unit to move and 0.1 for each unit from the
            // middle. At x 5 staying costs 0.5 and moving to 4 costs 0.8, so the van keeps its
            // lane until something is in the way.
            float cost = std::abs(x - van.x) * 0.4f + std::abs(x) * 0.1f;
            for (const auto* each : GetWorld().FindAll<RacingObstacleCtrl>()) {
                const auto& place = each->GetPlace();
                const glm::vec3 way = place.Position() - van;
                // Leaves out what does no harm, what is more than 3 behind the van and what is
                // more than 75 ahead.
                if (each->HurtValue <= 0 || way.z < -3 || way.z > 75)
                    continue;
                const glm::vec3 size = each->Object().Get<physics::BoxCollider>()->Size();
                // Half the width of the box across the road, with its turn taken into account. For
                // a box turned by 90 degrees Right().x is 0 and Forward().x is 1 or -1, so its
                // length counts instead of its width.
                const float half =
                    (std::abs(place.Right().x) * size.x + std::abs(place.Forward().x) * size.z) / 2;
                // The sum way.x + van.x is the obstacle's own x, and 1.7 is the room left for the
                // van. A hit at 10 ahead adds 90 and one at 70 adds 30, so if all lanes are
                // blocked the one blocked furthest away tends to win.
                if (std::abs(way.x + van.x - x) < half + 1.7f)
                    cost += 100 - way.z;
            }
            if (cost < best)
                best = cost, wanted = x;
        }
        // Within 0.7 of the wanted lane both keys are up, which keeps the van from swinging to and
        // fro. The two conditions exclude each other, so A and D are never held together.
        Hold("A", wanted < van.x - 0.7f);
        Hold("D", wanted > van.x + 0.7f);
    }
    void Hold(const char* key, bool down) {
        if (down)
            GetGame().input.Press(key);
        else
            GetGame().input.Release(key);
    }

    /// Answers the guides and burns the nitro whenever it is full, until the race is decided.
    void Drive(double longest, const std::function<void()>& otherwise) {
        // The condition does the playing: each time it is asked it makes one move and then says
        // whether the race is over. A guide goes first, as it has to be closed before anything
        // else, and the nitro goes before steering.
        Wait(
            "the end of the race",
            [&] {
                if (Sees(GameTipWindow))
                    Press("Return");
                else if (Drives() && Van().CheckBurstReady())
                    Press("Space");
                else
                    otherwise();
                return !Drives();
            },
            longest);
    }

    void Drive(double longest) {
        Drive(longest, [this] {
            if (Drives())
                Steer();
        });
    }
    /// Lets things happen, with a finger on that key.
    void Leave(const char* key = nullptr) {
        // Once the race is no longer running Hold gets false, so the key is let go and does not
        // stay down for what comes next.
        Drive(240, [&] {
            if (key)
                Hold(key, Drives());
        });
    }

    MissionState Outcome(const char* race, const char* car, const std::function<void()>& drive,
                         int upgrades = 0) {
        // At 30 frames a second the look at every third frame in Steer gives ten looks a second.
        ScriptedPlayer::Begin({.framesPerSecond = 30});
        ItemManager::Instance()->AddAllReward("Car_" + std::string(car) + "_1");
        RacingCarMgr::Instance()->SelectCar(car);
        for (; upgrades > 0; --upgrades)
            RacingCarMgr::Instance()->UpgradeCar(car);
        Begin(race);
        drive();
        return Race().CurMissionState();
    }

    // The offset is counted from the van: positive z lies ahead and positive x on the side of the
    // D key. The clone is a child of the race, so the reference is good only as long as the object
    // lives; keep a Ref to see it go.
    template <class Thing> Thing& Place(const char* original, glm::vec3 fromVan) {
        SceneObject& object = GetWorld().Clone(GetWorld().templates.Get(original), &Race().Object());
        object.place.SetPosition(Van().GetPlace().Position() + fromVan);
        return *object.Get<Thing>();
    }
};

TEST_F(RaceTest, AStageIsWonWithTheKeysAndPaysATenthTheSecondTime) {
    Begin("Racing_01_01");
    const int before = Count(ItemType::Coin);
    Drive(180);
    ASSERT_EQ(Race().CurMissionState(), MissionState::Pass) << "at " << Race().maxDis << " m";
    EXPECT_GT(Race().killZombiesNormal + Race().killZombiesStrong, 0);
    AwaitWindow(SuccessWindow);
    EXPECT_FALSE(Sees(RacingFightPanel));
    // 2500 and half of it make 3750. What the race adds for other things may come on top, so this
    // is a lower limit.
    EXPECT_GE(Count(ItemType::Coin), before + 2500 * 3 / 2);
    // The win is registered by now, so the reward asked for here is already that of a repeat, a
    // tenth of 2500.
    EXPECT_EQ(Race().Racingreward(), 250);
    Tap(SuccessWindow, "btn_next");
    Wait("the menus", [] { return !RacingCtrl::Instance; });
    EXPECT_EQ(physics::PhysicsWorld::Current().Gravity().y, -10);
}

TEST_F(RaceTest, AWonVanRollsOutStraightAndUnharmed) {
    for (const char* guide : {"tip037", "tip038"})
        VariousTimesManager::Instance()->SetGameTipTimes(guide);
    Begin("Racing_01_01");
    const auto shows = [] {
        const auto parts = Van().Object().GetAll<picture::ModelRenderer>();
        return std::ranges::all_of(parts, &Component::IsEnabled);
    };
    Hold("A", true);
    Run(1);
    Van().OnHurt(1, Car::HurtType::Obstacle);
    // Waits until a part of the van is hidden, so that the win comes in the middle of the blinking
    // and has to show all parts again.
    Wait("a blink", [&] { return !shows(); });
    EXPECT_LT(Van().Speed.x, -4);
    Van().AddEnergy(100);
    Press("Space");
    const SceneObject& flame = *Van().BurstFireShowParticals.front();
    EXPECT_TRUE(flame.IsActive());
    Race().SetCurMissionState(MissionState::Pass);
    EXPECT_TRUE(shows());
    EXPECT_FALSE(flame.IsActive());
    // As much harm as wrecks a van elsewhere in these tests, but after the win it must change
    // nothing.
    Van().OnHurt(1000, Car::HurtType::Obstacle);
    Run(1.8);
    EXPECT_EQ(Race().CurMissionState(), MissionState::Pass);
    EXPECT_EQ(Van().State, Car::CarState::Running);
    // A is still held here. The sideways speed goes back to about 0 because a won van no longer
    // listens to the keys.
    EXPECT_NEAR(Van().Speed.x, 0, 1);
}

TEST_F(RaceTest, TheKeyThatTheTipOfTheNitroNamesEndsItAndBurnsTheNitro) {
    // Only the first guide is marked as known, so the one about the nitro still comes up.
    VariousTimesManager::Instance()->SetGameTipTimes("tip037");
    Begin("Racing_01_01");
    Wait(
        "the tip",
        [this] {
            Steer();
            return Sees(GameTipWindow);
        },
        60);
    Run(1);
    // One press has to do both: close the tip and start the nitro.
    Press("Space");
    EXPECT_FALSE(Sees(GameTipWindow));
    EXPECT_EQ(Van().runningMode, Car::RunningMode::Burst);
    EXPECT_EQ(GetWorld().clock.scale, 1);
}

TEST_F(RaceTest, AFingerThatHasWaitedForTheNitroBurnsItAtOnce) {
    BeginEndless();
    // The place is measured once, and the taps go to that spot on the screen whatever state the
    // button is in. The three early taps find the nitro empty and must not block the one that
    // counts.
    const glm::vec2 place = Child(RacingFightPanel, "btn_dash").InRoot().Middle();
    for (int press = 0; press < 3; ++press) {
        TapAt(place);
        Run(0.2);
    }
    EXPECT_EQ(Van().runningMode, Car::RunningMode::Normal);
    Van().AddEnergy(100);
    Run(0.1);
    TapAt(place);
    EXPECT_EQ(Van().runningMode, Car::RunningMode::Burst);
}

TEST_F(RaceTest, ATouchOfTheWheelMovesItALittleAndAHeldOneFar) {
    BeginEndless();
    Wait("the top speed", [] { return Van().Speed.z == Van().MaxSpeed; });
    const auto moves = [this](double held) {
        const float from = Van().GetPlace().Position().x;
        Press("D", held);
        // Both attempts last 1.5 s in all, however long the key is held, so the distance includes
        // the drift after it is released.
        Run(1.5 - held);
        return Van().GetPlace().Position().x - from;
    };
    const float little = moves(0.2), far = moves(0.7);
    EXPECT_GT(little, 0.3f);
    EXPECT_LT(little, 1.6f);
    EXPECT_GT(far, 5);
}

/// A road and a car.
class RacesTest : public RaceTest,
                  public testing::WithParamInterface<std::tuple<const char*, const char*>> {};

TEST_P(RacesTest, IsWonByDrivingAndLostWithoutHands) {
    const auto& [race, car] = GetParam();
    EXPECT_EQ(Outcome(race, car, [this] { Drive(240); }), MissionState::Pass)
        << "at " << Race().maxDis << " m";
    // The race without hands gets the car at its highest level, while the driven one is won
    // without upgrades. Even the strongest car must not win by itself.
    const int upgrades = RacingCarMgr::Instance()->GetMaxLevel(car);
    EXPECT_EQ(Outcome(
                  race, car, [this] { Leave(); }, upgrades),
              MissionState::Fail)
        << "with " << Van().curHp << " left";
}

// Four stages and five cars make 20 tests, with names such as Racing_01_01_101. The endless
// Racing_01_03 is not among them, as it cannot be won.
INSTANTIATE_TEST_SUITE_P(
    Racing, RacesTest,
    testing::Combine(testing::Values("Racing_01_01", "Racing_01_02", "Racing_01_04", "Racing_01_05"),
                     testing::Values("101", "102", "103", "104", "105")),
    [](const auto& drive) { return std::string(std::get<0>(drive.param)) + "_" + std::get<1>(drive.param); });

// Eight races, each with one key held from start to end, so leaning on the edge of the road is no
// way round the obstacles.
TEST_F(RaceTest, NobodyWinsAlongTheKerb) {
    for (const char* race : {"Racing_01_01", "Racing_01_02", "Racing_01_04", "Racing_01_05"})
        for (const char* key : {"A", "D"})
            EXPECT_EQ(Outcome(race, "101", [&] { Leave(key); }), MissionState::Fail) << race << " " << key;
}

TEST_F(RaceTest, ALostStageBeginsAnewAndCanBeLeft) {
    const auto gravity = [] { return physics::PhysicsWorld::Current().Gravity().y; };
    Begin("Racing_01_01");
    Van().OnHurt(1000, Car::HurtType::Zombie);
    Run(0.5);
    // Revival gives back full health and puts the van at x 5, wherever it was wrecked.
    Van().OnRevival();
    EXPECT_EQ(Van().curHp, Van().maxHp);
    EXPECT_EQ(Van().GetPlace().Position().x, 5);
    EXPECT_EQ(Van().State, Car::CarState::Running);
    Tap(FailedWindow, "btn_restart");
    Wait("another van", [] { return RacingCtrl::Instance && Race().carCtrl && Van().curHp == Van().maxHp; });
    AwaitFight();
    Run(0.6); // what has just come takes no press
    EXPECT_EQ(gravity(), -30);
    Press("Escape");
    Tap(PauseWindow, "btn_quit");
    Wait("the menus", [] { return !RacingCtrl::Instance; });
    EXPECT_EQ(gravity(), -10);
    EXPECT_EQ(GetWorld().clock.scale, 1);
}

TEST_F(RaceTest, TheRoadMovesEvenlyInEveryFrame) {
    BeginEndless();
    Wait("the top speed", [] { return Van().Speed.z == Van().MaxSpeed; });
    // Reads the position as it is drawn, which is smoothed between physics steps, and not the
    // place of the object itself.
    const auto seen = [](const Component& thing) { return SmoothMotion::Shown(thing.Object()).position.z; };
    for (const int framesPerSecond : {60, 144}) {
        const double frame = 1.0 / framesPerSecond;
        // One frame at the new rate passes before measuring, so that each difference below covers
        // two frames of equal length.
        GetWorld().Step(frame);
        for (int i = 0; i < 50; ++i) {
            const float eye = seen(*Race().cameraRacing), van = seen(Van());
            GetWorld().Step(frame);
            ASSERT_NEAR(seen(*Race().cameraRacing) - eye, Van().MaxSpeed * frame, 0.02);
            ASSERT_NEAR(seen(Van()) - van, Van().MaxSpeed * frame, 0.02);
        }
    }
}

TEST_F(RaceTest, TheEndlessRunLastsAsLongAsTheVan) {
    BeginEndless();
    Wait("a start", [] { return Race().maxDis > 60; });

    // The nitro burns only when it is full, lasts as the car says, and shakes off whoever clings.
    Press("Space");
    EXPECT_EQ(Van().runningMode, Car::RunningMode::Normal);
    auto& runner = Place<RacingZombieChase>("Prefabs/Racing/Zombie/Zombie_Chase", {3, 0, -7});
    Ref<RacingZombieChase> clings = &runner;
    Wait("a rider", [] {
        // Repeated at each look, since the van would otherwise speed up and leave the runner
        // behind.
        Van().Speed.z = 5; // as behind something in its way
        return std::ranges::any_of(Van().attachZombiesPool, [](auto& each) { return !!each; });
    });
    Van().AddEnergy(100);
    Press("Space");
    EXPECT_EQ(Van().runningMode, Car::RunningMode::Burst);
    // The places on the van are empty at once, in the same moment as the press. The runner itself
    // is gone only after the 1.2 s below.
    EXPECT_TRUE(std::ranges::none_of(Van().attachZombiesPool, [](auto& each) { return !!each; }));
    const float hp = Van().curHp;
    Run(1.2);
    EXPECT_FALSE(clings);
    EXPECT_EQ(Van().Speed.z, Van().MaxSpeedBurst);
    EXPECT_EQ(Van().curHp, hp);
    Wait(
        "the end of the nitro", [] { return Van().runningMode == Car::RunningMode::Normal; }, 5);

    Place<RacingObstacleCtrl>("Prefabs/Racing/Obstacle/Obstacle_ShangPo", {0, 0, 25});
    Wait(
        "a jump", [] { return Van().State == Car::CarState::Jumping; }, 3);
    Wait(
        "height", [] { return Van().GetPlace().Position().y > 2; }, 3);
    Wait(
        "the road", [] { return Van().State == Car::CarState::Running; }, 5);

    // Who has decided to go on cannot quit any more.
    Press("Escape");
    AwaitWindow(RacingPauseWindow);
    const int reached = Race().maxDis;
    Tap(RacingPauseWindow, "btn_continue");
    TapAt(Child(RacingPauseWindow, "btn_quit"));
    Run(1);
    // The minute in the background must not count towards the delay before the race goes on: 2.5 s
    // of play after the tap it is still paused and no further.
    Minimise(std::chrono::seconds(60));
    Run(1.5);
    EXPECT_EQ(Race().CurMissionState(), MissionState::Paused);
    EXPECT_EQ(Race().maxDis, reached);
    Wait(
        "the road again", [] { return Drives(); }, 5);
    Run(0.5);
    EXPECT_GT(Race().maxDis, reached);

    // Who clings to it can wreck it in the air.
    Place<RacingObstacleCtrl>("Prefabs/Racing/Obstacle/Obstacle_ShangPo", {0, 0, 25});
    Wait(
        "another jump", [] { return Van().GetPlace().Position().y > 2; }, 4);
    // In the air the van must still come down after the wreck, so its height is checked before the
    // result.
    Van().OnHurt(1000, Car::HurtType::Zombie);
    Run(1);
    EXPECT_LT(Van().GetPlace().Position().y, 1);
    // Read now, because the race is gone once the menus are back.
    const int distance = Race().maxDis;
    EXPECT_EQ(Race().CurMissionState(), MissionState::Fail);
    Tap(AgentSuccessWindow, "btn_next");
    Wait("the menus", [] { return !RacingCtrl::Instance && !LoadingSceneManager::IsLoading(); });
    // After a new start the best distance can only come from what was saved.
    Restart();
    EXPECT_EQ(RacingMgr::Instance()->bestDis, distance);
}

TEST_F(RaceTest, TheNumberOfHitsGrowsWithThem) {
    BeginEndless();
    // The calls add up to 1, 10 and 30 hits. Each waits half a second before it measures, so that
    // the jump in size of the last hit is over.
    const auto hit = [this](int times) {
        for (int i = 0; i < times; ++i)
            EngineNotifications::RaiseRacingZombieDeadShow(1, {600, 300, 10}, 10);
        Run(0.5);
        return Child(RacingFightPanel, "com_kill.text_killnumber").InRoot().size.x;
    };
    const float one = hit(1);
    EXPECT_NEAR(hit(9), one * 1.2f, 1);
    EXPECT_NEAR(hit(20), one * 1.32f, 1);
    EXPECT_EQ(TextOf(RacingFightPanel, "com_kill.text_killnumber"), "30");
}

TEST_F(RaceTest, TheEndlessRunSoonEndsWithoutHandsAndHasPaidBeforeItsResultShows) {
    BeginEndless();
    const int tokens = Count(ItemType::Token);
    Wait("the wreck", [] { return Race().CurMissionState() == MissionState::Fail; });
    const int pay = Race().GetTokenInfinite();
    EXPECT_LT(pay, 220);
    // Starts the game anew before the result is confirmed. The tokens are there only if they were
    // booked and saved when the run was lost.
    Restart();
    EXPECT_EQ(Count(ItemType::Token), tokens + pay);
}

TEST_F(RaceTest, TheEndlessRunBeginsAnewForATicket) {
    BeginEndless();
    Give("1 of Ticket");
    Run(1);
    Press("Escape");
    AwaitWindow(RacingPauseWindow);
    const Ref<RacingCtrl> left = RacingCtrl::Instance;
    EXPECT_TRUE(ReStartRacingLoop());
    // The Ref becomes empty when the old race is destroyed. Waiting for that as well as for an
    // instance keeps the old race from being taken for the new one.
    Wait("another race", [&] { return !left && RacingCtrl::Instance; });
    AwaitFight();
    EXPECT_EQ(Count(ItemType::Ticket), 0);
    // The only ticket is spent, so a second restart is refused, and the refusal must leave the
    // running race alone.
    EXPECT_FALSE(ReStartRacingLoop());
    Run(0.2);
    EXPECT_TRUE(Drives());
}

} // namespace race_test
