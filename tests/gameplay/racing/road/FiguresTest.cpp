/*
 * Clones racing zombies onto a flat strip of ground and checks how they walk, die, climb the car
 * and blow up. The fixture adds that ground and a listener for deaths to the race built by
 * RoadTest. Make hands out a figure that has already had time to leave its first idling, and the
 * tests then place the car or strike the figure and read the result from its state, the car's
 * curHp and the listener's text.
 */
#include "RoadFixture.h"

#include "core/Layers.h"
#include "core/ModeNews.h"
#include "engine/physics/Colliders.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/racing/road/RacingZombieChase.h"

namespace {

/// What the screen is told of deaths: "level:score ".
struct Ear : Component {
    // Grows with each death heard, so comparing the whole text also catches a death that is
    // reported twice: "1:10 1:10 ".
    std::string deaths;
    void OnCreated() override { Listen(EngineNotifications::RacingZombieDead, &Ear::Hear); }
    void Hear(int level, glm::vec3, int score) {
        deaths += std::to_string(level) + ":" + std::to_string(score) + " ";
    }
};

class FiguresTest : public RoadTest {
protected:
    FiguresTest() {
        SceneObject& ground = world.Create("Ground");
        ground.SetLayer(static_cast<int>(LayerType::Layer_Building));
        // Two metres high and centred at y = -1, the box has its top at y = 0, where figures and
        // car are placed.
        ground.Add<physics::BoxCollider>().SetSize({60, 2, 800});
        ground.place.SetPosition({0, -1, 0});
        ear = &world.Create("Ear").Add<Ear>();
    }

    /// Walks already.
    template <class T = RacingZombieCtrl> T& Make(const std::string& kind, glm::vec3 place) {
        SceneObject& object = world.Clone(world.templates.Get("Prefabs/Racing/Zombie/Zombie_" + kind),
                                          &race->Object(), {.position = place});
        T& figure = *object.Get<T>();
        // Equal bounds leave nothing to chance: 0.1 s of idling is over within the 0.3 s run
        // below, and a walk of 60 s outlasts the tests.
        figure.idleDurationMin = figure.idleDurationMax = 0.1f;
        figure.walkDurationMin = figure.walkDurationMax = 60;
        Run(0.3);
        return figure;
    }
    static StateID StateOf(const NpcController& figure) { return figure.npcFSMMgr->CurStateID(); }
    static void RunOver(NpcController& figure) {
        // The damage equals the health left, so one blow kills whatever the kind can bear.
        figure.OnHit(figure.curHp, {}, figure.Model()->bodyColliders.front()->CurCollider(), 100, {0, 0, 1},
                     HitPos::Body, HitType::Vehicle);
    }

    Ref<Ear> ear;
};

TEST_F(FiguresTest, EachKindHasItsBodyItsWayAndItsWorth) {
    struct Case {
        const char* kind;
        NpcModel body;
        StateID does;
        const char* worth;
    };
    for (const auto& [kind, body, does, worth] :
         {Case{"Normal", NpcModel::Man_Normal, StateID::Seek, "1:10 "},
          Case{"Chase", NpcModel::Man_Normal, StateID::Seek, "2:30 "},
          Case{"Bomb", NpcModel::Man_Fat, StateID::Seek, "1:10 "},
          Case{"Strong", NpcModel::Man_Strong, StateID::Idle, "1:10 "}}) {
        RacingZombieCtrl& figure = Make(kind, {0, 0, 20});
        ASSERT_TRUE(figure.Model()) << kind;
        EXPECT_EQ(figure.Model()->GetModelType(), body) << kind;
        EXPECT_EQ(StateOf(figure), does) << kind;
        // One ear serves the whole loop, so the text is emptied before each blow.
        ear->deaths.clear();
        RunOver(figure);
        EXPECT_EQ(ear->deaths, worth) << kind;
        EXPECT_EQ(StateOf(figure), StateID::Die) << kind;
        figure.Recycle();
    }
}

TEST_F(FiguresTest, WalkersTurnBackAtTheKerbAndAtObstacles) {
    RacingZombieCtrl& figure = Make("Normal", {0, 0, 20});
    figure.seekType = RacingZombieCtrl::SeekType::Random;
    // Half a metre beyond the kerb: a single short step has to bring it back to between 9.8 and 10
    // and turn it away from +x.
    figure.GetPlace().SetPosition({10.5f, 0, 20});
    Run(0.02);
    EXPECT_NEAR(figure.GetPlace().Position().x, 9.9f, 0.1f);
    EXPECT_LE(figure.GetPlace().Forward().x, 0.01f);

    figure.GetPlace().SetPosition({0, 0, 20});
    // Zero angles face +z, straight at the bin laid 3 m ahead.
    figure.GetPlace().SetAngles({0, 0, 0});
    world.Clone(world.templates.Get("Prefabs/Racing/Obstacle/Obstacle_LJX02"), nullptr,
                {.position = {0, 0, 23}});
    Run(3);
    EXPECT_LT(figure.GetPlace().Position().z, 21) << "it has walked away from the bin";
}

TEST_F(FiguresTest, RunnerClimbsTheCarThatHasPassedItAndClawsAtIt) {
    auto& runner = Make<RacingZombieChase>("Chase", {-2, 0, 20});
    car->runningMode = RacingCarCtrl::RunningMode::Burst;
    DriveTo(30);
    EXPECT_EQ(StateOf(runner), StateID::Seek) << "nobody catches a car that bursts";
    car->runningMode = RacingCarCtrl::RunningMode::Normal;
    DriveTo(32);
    EXPECT_TRUE(runner.immuneCarHit);
    Wait(
        "a rider", [&] { return StateOf(runner) == StateID::Attack; }, 3);
    // Seat 0 is the one at x = -1, on the side from which the runner came.
    EXPECT_EQ(runner.Object().Parent(), car->AttachPoints[0].Get());
    EXPECT_EQ(car->curHp, 100);
    Run(3.1);
    EXPECT_EQ(car->curHp, 99);

    car->ShakeDownZombie(runner);
    // Longer than the 3.1 s that cost the car a point above, so a rider still clinging would show.
    Run(3.5);
    EXPECT_EQ(car->curHp, 99) << "whoever was shaken off hurts nobody";
    EXPECT_FALSE(car->attachZombiesPool[0]);
}

TEST_F(FiguresTest, ObstacleBrushesTheRunnerOffInMidJump) {
    auto& runner = Make<RacingZombieChase>("Chase", {-2, 0, 20});
    DriveTo(32);
    Wait(
        "a jump", [&] { return StateOf(runner) == StateID::Jump; }, 3);
    // Multiplying by (1, 0, 1) drops the height: the obstacle stands on the ground right under the
    // jumping runner.
    world.Clone(world.templates.Get("Prefabs/Racing/Obstacle/Obstacle_JZX"), nullptr,
                {.position = runner.GetPlace().Position() * glm::vec3(1, 0, 1)});
    Run(1);
    EXPECT_FALSE(runner.IsAlive());
    EXPECT_EQ(ear->deaths, "2:30 ");
    EXPECT_FALSE(car->attachZombiesPool[0]);
    EXPECT_EQ(StateOf(runner), StateID::Die) << "the end of the jump must not wake it";
}

TEST_F(FiguresTest, FatOneGoesOffAheadOfTheCar) {
    auto& fat = Make("Bomb", {0, 0, 200});
    // Turns false once the figure is destroyed, whereas the plain reference must not be touched
    // after that.
    const Ref<RacingZombieCtrl> kept(&fat);
    // Steps of 1.5 m with 0.05 s each make 30 m/s. The drive ends at the latest 40 m short of
    // where the figure was put.
    for (float z = -140; kept && z < 160; z += 1.5f)
        DriveTo(z);
    EXPECT_FALSE(kept);
    EXPECT_EQ(ear->deaths, "1:10 ");
    EXPECT_EQ(car->curHp, 100);
}

} // namespace
