#include "gameplay/missions/actions/Move.h"
#include "core/scene/GameObjectUtil.h"
#include "gameplay/missions/actions/Spline.h"
#include "support/StageTest.h"

namespace {

using Type = EventsManager::EventType;

/// Goes as fast as its animation says: the hundreds of its id are metres a second, but 1xx stands.
class Walker : public Component, public IBehaviorAble {
public:
    std::vector<std::string> anims;
    float speed = 0;
    bool alive = true;
    Ref<ActionBase> action;

    Place& CurTransform() override { return GetPlace(); }
    void ChangeAnim(std::string_view id) override {
        if (id.empty() || (!anims.empty() && anims.back() == id))
            return;
        anims.emplace_back(id);
        speed = id[0] == '1' ? 0 : static_cast<float>(id[0] - '0');
    }
    bool ReachTarget(bool ignoreY, glm::vec3 target) override {
        return ignoreY ? GameObjectUtil::ReachTargetIgnoreY(GetPlace().Position(), target, 0.5f)
                       : GameObjectUtil::ReachTargetIgnoreXZ(GetPlace().Position(), target, 0.5f);
    }
    float CurMoveSpeed() const override { return speed; }
    void SetCurMoveSpeed(float value) override { speed = value; }
    float CurRotateSpeed() const override { return 8; }
    bool IsAlive() const override { return alive; }
    std::string Name() const override { return Object().name; }
    void LookAtTarget(bool, glm::vec3) override {}
    std::string DefaultAnim(StateID state) const override { return state == StateID::Walk ? "201" : "101"; }
    HitType CurHitType() const override { return HitType::None; }
    void SetCurHitType(HitType) override {}
    Ref<ActionBase> CurAction() const override { return action; }
    void SetCurAction(Ref<ActionBase> value) override { action = value; }
};

/// What was thrown, as its kind and the name of its sender.
struct Ear : Component {
    std::vector<std::string> heard;
    void OnCreated() override { EventsManager::Instance()->NotifEvent.Add({this, &Ear::Hear}); }
    void Hear(const EventsManager::Thrown& event) {
        heard.push_back(std::string(NameOf(event->eventType)) + " " +
                        (event->sender ? event->sender->name : "-"));
    }
    long Count(std::string_view line) const { return std::ranges::count(heard, line); }
};

class MoveTest : public StageTest {
protected:
    MoveTest() { RegisterComponent<Walker>("Walker"); }

    /// An actor at the origin that walks when the level starts. `route` holds the members of its order.
    Walker& MakeWalker(const std::string& route, const std::string& script = "Move") {
        const std::string list = script == "Move" ? "moveActions" : "splineActions";
        SceneObject& original = world.templates.Load(
            "walker" + std::to_string(++made),
            R"({"name": "Level", "children": [{"name": "Ann", "components": [{"type": "Walker"}, {"type": ")" +
                script + R"(", ")" + list +
                R"(": [{"triggerEvents": [{"eventType": "LevelStart"}],
                        "completeEvents": [{"eventType": "ReachEndPoint"}], )" +
                route + "}]}]}]}");
        ear = &world.Create("Ear").Add<Ear>();
        return *world.Clone(original).GetBelow<Walker>();
    }
    void StartLevel() {
        world.Step(0.02);
        EventsManager::Instance()->ThrowEvent(Type::LevelStart);
    }

    Ear* ear = nullptr;
    int made = 0;
};

TEST_F(MoveTest, GoesFromPointToPointAndTellsItsArrival) {
    const Walker& ann =
        MakeWalker(R"("waypoints": [{"point": [0, 0, 4]}, {"point": [6, 3, 4], "moveAnimId": "801",
                                       "speedMul": 0.5}])");
    StartLevel();
    EXPECT_FALSE(ann.CurAction()) << "a script looks at an event one frame later";
    world.Run(4);
    EXPECT_NEAR(ann.GetPlace().Position().z, 4, 0.8);
    EXPECT_TRUE(world.RunUntil([&] { return ear->Count("ReachEndPoint Ann") == 1; }, 5));
    EXPECT_EQ(ann.anims, (std::vector<std::string>{"201", "801"}));
    EXPECT_FLOAT_EQ(ann.GetPlace().Position().y, 0) << "walks level to a point above";
    world.Run(2);
    EXPECT_EQ(ear->Count("ReachEndPoint Ann"), 1);
    EventsManager::Instance()->ThrowEvent(Type::LevelStart);
    world.Run(0.2);
    EXPECT_EQ(ear->Count("ReachEndPoint Ann"), 2) << "entered again at its end, it arrives again";
}

TEST_F(MoveTest, RoutesGoOnAsTheirModeSays) {
    struct Case {
        const char* mode;
        std::vector<int> visits;
    };
    for (const Case& each : {Case{"Loop", {0, 1, 2, 0, 1}}, Case{"PingPong", {0, 1, 2, 1, 0, 1}},
                             Case{"Reset", {0, 1, 2, 0, 1}}}) {
        const Walker& ann =
            MakeWalker(std::string(R"("waypoints": [{"point": [0, 0, 1]}, {"point": [0, 0, 3]},
                                                       {"point": [0, 0, 5]}], "mode": ")") +
                       each.mode + "\"");
        StartLevel();
        std::vector<int> visits;
        auto* move = ann.Object().Get<Move>();
        world.RunUntil(
            [&] {
                const auto* action = move->CurMoveAction();
                if (action && action->curNodeIndex >= 0 &&
                    (visits.empty() || visits.back() != action->curNodeIndex))
                    visits.push_back(action->curNodeIndex);
                return visits.size() == each.visits.size();
            },
            20);
        EXPECT_EQ(visits, each.visits) << each.mode;
        EXPECT_TRUE(ear->heard.size() == 1) << each.mode << " never completes";
        ann.Object().Parent()->DestroyNow();
    }
}

TEST_F(MoveTest, WaitsOnceForEachVisit) {
    const Walker& ann = MakeWalker(R"("delay": 1, "originWaitTime": 1, "originAnimId": "102", "mode": "Loop",
        "waypoints": [{"point": [0, 0, 2], "onArrive": {"Actions": [
            {"Event": {"eventType": "TriggerPropLink"}},
            {"Type": "PlayAnim", "animElement": {"time": 3, "animParams": [
                {"id": "104", "duration": 1}, {"id": "105", "duration": 1, "once": true}]}}]}},
                      {"point": [0, 0, -2]}])");
    StartLevel();
    world.Run(0.9);
    EXPECT_TRUE(ann.anims.empty());
    world.Run(1);
    EXPECT_EQ(ann.anims.back(), "102");
    ASSERT_TRUE(world.RunUntil([&] { return ear->Count("TriggerPropLink -") == 1; }));
    world.Run(3.1);
    EXPECT_EQ(ann.anims, (std::vector<std::string>{"102", "201", "104", "105", "104", "201"}));
    world.RunUntil([&] { return ear->Count("TriggerPropLink -") == 2; });
    EXPECT_EQ(ear->Count("TriggerPropLink -"), 2) << "the next lap waits again";
}

TEST_F(MoveTest, StandsStillWithGameTimeAndIsNotEnteredDead) {
    Walker& ann = MakeWalker(R"("waypoints": [{"point": [0, 0, 9]}])");
    StartLevel();
    world.Run(1);
    const float way = ann.GetPlace().Position().z;
    EXPECT_GT(way, 1);
    world.clock.scale = 0;
    world.Run(1);
    EXPECT_EQ(ann.GetPlace().Position().z, way);
    world.clock.scale = 1;
    ann.CurAction()->Exit();
    ann.alive = false;
    EventsManager::Instance()->ThrowEvent(Type::LevelStart);
    world.Run(1);
    EXPECT_EQ(ann.GetPlace().Position().z, way);
}

TEST_F(MoveTest, OnlyTheLastEnteredScriptDrives) {
    Walker& ann = MakeWalker(R"("waypoints": [{"point": [0, 0, 9]}])");
    Move& flight = ann.Object().Add<Move>();
    Movement::MoveAction away;
    away.triggerEvents = {{Type::TargetDead, nullptr, &ann.Object(), {}}};
    away.waypoints.resize(1);
    away.waypoints[0].point = &world.Create("Away");
    away.waypoints[0].point->place.SetPosition({-9, 0, 0});
    flight.moveActions = {away};
    StartLevel();
    world.Run(0.5);
    SceneObject& stranger = world.Create("Stranger");
    EventsManager::Instance()->ThrowEvent(Type::TargetDead, nullptr, &stranger);
    world.Run(0.5);
    EXPECT_NE(ann.CurAction().Get(), &flight) << "it waits for another sender";
    EventsManager::Instance()->ThrowEvent(Type::TargetDead, nullptr, &ann.Object());
    world.Run(3);
    EXPECT_EQ(ann.CurAction().Get(), &flight);
    EXPECT_LT(ann.GetPlace().Position().x, -3);
    ann.Object().Destroy();
    EventsManager::Instance()->ThrowEvent(Type::TargetDead, nullptr, &ann.Object());
    world.Run(0.1); // the thrown event outlives script and sender
}

TEST_F(MoveTest, SplineFollowsTheCurveAndComesToRest) {
    const Walker& ann = MakeWalker(
        R"("waypoints": [{"point": [0, 0, 2]}, {"point": [2, 0, 4]}, {"point": [6, 0, 4]}])", "Spline");
    StartLevel();
    EXPECT_TRUE(world.RunUntil([&] { return ear->Count("ReachEndPoint Ann") == 1; }, 12));
    EXPECT_EQ(ann.anims.back(), "101");
    EXPECT_NEAR(ann.GetPlace().Position().x, 6, 0.5);
    EXPECT_NEAR(ann.GetPlace().Forward().x, 1, 0.1);
}

TEST_F(MoveTest, SplineActsOnceForEachArrival) {
    const std::string throws = R"("onArrive": {"Actions": [{"Event": {"eventType": "TriggerPropLink"}}]})";
    // It slows down at the second point, and the third lies beside that.
    MakeWalker(R"("mode": "Loop", "waypoints": [{"point": [0, 0, 1]}, {"point": [0, 0, 6], "speedMul": 3, )" +
                   throws + R"(}, {"point": [0, 0, 6.1]}, {"point": [0, 0, 16]}])",
               "Spline");
    StartLevel();
    for (int lap = 1; lap <= 2; ++lap) {
        ASSERT_TRUE(world.RunUntil([&] { return ear->Count("TriggerPropLink -") >= lap; }, 20));
        world.Run(2);
        EXPECT_EQ(ear->Count("TriggerPropLink -"), lap);
    }
}

} // namespace
