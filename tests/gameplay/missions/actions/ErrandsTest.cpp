#include "core/FightNews.h"
#include "gameplay/actors/fights/FoesFixture.h"
#include "gameplay/missions/actions/Flee.h"
#include "gameplay/missions/paths/PathController.h"

namespace {

class ErrandsTest : public FoesTest {
protected:
    /// Ann with a script whose one order begins with the level and tells its end.
    NpcController& Ann(const std::string& script, const std::string& list, const std::string& order,
                       const std::string& position = "[100, 0, 40]") {
        Stand(R"({"name": "Ann", "position": )" + position + R"(, "components": [{"type": "NpcController"},
              {"type": ")" +
              script + R"(", ")" + list + R"(": [{"triggerEvents": [{"eventType": "LevelStart"}],
               "completeEvents": [{"eventType": "ReachEndPoint"}], )" +
              order + "}]}]}");
        return *fight->AllNpcList.back();
    }
    NpcController& Runner(const std::string& order, const std::string& position = "[100, 0, 40]") {
        return Ann("Flee", "fleeActions", order, position);
    }
    /// 40 x 30 cells around (100, 50), far from the middle of the world. A wall of 12 m lies across the
    /// middle, and a closed pen around (112, 60).
    PathController& LayGrid() {
        std::string objects = R"({"name": "Grid", "position": [100, 0.6, 50], "components": [{"type":
            "PathController", "gridLength": 40, "gridWidth": 30, "layerMask": ["Layer_Collider"]}]})";
        for (const char* wall : {R"([100, 1, 50], "size": [12, 2, 1])", R"([112, 1, 57], "size": [7, 2, 1])",
                                 R"([112, 1, 63], "size": [7, 2, 1])", R"([109, 1, 60], "size": [1, 2, 7])",
                                 R"([115, 1, 60], "size": [1, 2, 7])"})
            objects += R"(, {"name": "Wall", "layer": "Layer_Collider", "components": [
                            {"type": "BoxCollider", "centre": )" +
                       std::string(wall) + "}]}";
        Stand(objects);
        EngineNotifications::RaiseMissionEntitiesLoaded();
        return *PathController::Instance;
    }
    bool Arrives(double seconds) {
        return world.RunUntil([&] { return Heard("ReachEndPoint Ann") > 0; }, seconds);
    }
};

TEST_F(ErrandsTest, CellsAreCountedFromWhereTheGridLies) {
    PathController& grid = LayGrid();
    const auto cellOf = [&](glm::vec3 point) {
        const PathController::Node& node = grid.GetNodeByPosition(point);
        return std::pair(node.gridX, node.gridY);
    };
    EXPECT_EQ(cellOf({100, 0, 50}), std::pair(20, 14)) << "halves go to the even number";
    EXPECT_EQ(cellOf({0, 0, 500}), std::pair(0, 29));
    EXPECT_FALSE(grid.CheckAbleThrough({100, 0, 50}));

    using Path = std::vector<glm::vec3>;
    const glm::vec3 start(80.1f, 0, 35.1f), next(81.3f, 0, 35.2f), far(83.2f, 0, 36.1f);
    EXPECT_EQ(grid.GetPath(start, {80.2f, 0, 35.3f}), Path{});
    EXPECT_EQ(grid.GetPath(start, {112, 0, 60}), Path{});
    EXPECT_EQ(grid.GetPath(start, next), (Path{{81.5f, 0.6f, 35.5f}, next}));
    EXPECT_EQ(grid.GetPath(start, far),
              (Path{{81.5f, 0.6f, 36.5f}, {82.5f, 0.6f, 36.5f}, {83.5f, 0.6f, 36.5f}, far}))
        << "of equal ways the one that comes near soonest";
}

TEST_F(ErrandsTest, AFlightOnTheGridLeadsAroundTheWallAndWaitsAtItsEnd) {
    LayGrid();
    NpcController& ann = Runner(R"("findPathMode": "Algorithm", "waypoints": [{"point": [100, 0, 60],
        "moveAnimId": "802", "speedMul": 2, "onArrive": {"Actions": [{"Type": "PlayAnim",
        "animElement": {"time": 1, "animParams": [{"id": "121", "duration": 1}]}}]}}])");
    Throw(Type::LevelStart);
    Run(0.5);
    EXPECT_EQ(ann.CurAnimId(), "802");
    float nearest = 100;
    EXPECT_TRUE(world.RunUntil(
        [&] {
            const glm::vec3 off = glm::abs(ann.GetPlace().Position() - glm::vec3(100, 0, 50));
            nearest = std::min(nearest, std::max(off.x - 6, off.z - 0.5f));
            return ann.CurAnimId() == "121";
        },
        5));
    EXPECT_GT(nearest, 0.2f) << "metres from the wall";
    EXPECT_LT(glm::distance(ann.GetPlace().Position(), glm::vec3(100, 0, 60)), 0.6f);
    EXPECT_FALSE(Arrives(0.8));
    EXPECT_TRUE(Arrives(0.4));
}

TEST_F(ErrandsTest, AFlightWithoutAWayIsLoggedAndDoesNotStart) {
    const auto expectRefused = [&](const char* from, const std::string& waypoints, const char* why) {
        LogWatch log;
        NpcController& ann = Runner(R"("findPathMode": "Algorithm", "waypoints": )" + waypoints, from);
        Throw(Type::LevelStart);
        EXPECT_FALSE(Arrives(0.2)) << why;
        EXPECT_TRUE(log.Has(why)) << why;
        EXPECT_FALSE(ann.CurAction()) << why;
        ann.Object().DestroyNow();
    };
    expectRefused("[100, 0, 40]", R"([{"point": [100, 0, 60]}])", "Flee Grid null!=>Ann");
    LayGrid();
    expectRefused("[100, 0, 40]", "[]", "Flee Waypoints null!=>Ann");
    expectRefused("[100, 0, 50]", R"([{"point": [100, 0, 60]}])", "起始点为不可通过区域！=>Ann");
    expectRefused("[100, 0, 40]", R"([{"point": [100, 0, 50]}])", "目标点为不可通过区域！=>Ann");
    expectRefused("[100, 0, 40]", R"([{"point": [112, 0, 60]}])", "Flee A* Path null!=>Ann");
}

TEST_F(ErrandsTest, AFlightByPointsLooksBackAndRunsOnceFromTheNearest) {
    NpcController& ann = Runner(R"("mode": "Loop", "originWaitTime": 1, "waypoints": [
        {"point": [90, 0, 40]}, {"point": [100, 9, 40]}, {"point": [100, 0, 43]}, {"point": [100, 0, 46]}])");
    ann.curEffectPanicSource = {110, 0, 40};
    Throw(Type::LevelStart);
    Run(0.9);
    EXPECT_NEAR(ann.GetPlace().Angles().y, 90, 2);
    EXPECT_TRUE(Arrives(2.5));
    EXPECT_EQ(ann.CurAnimId(), "801");
    EXPECT_NEAR(ann.GetPlace().Position().z, 46, 0.6);
}

TEST_F(ErrandsTest, WhoComesUponSomebodyWhoDucksDoesSoBehindHim) {
    const std::string polite = R"("duckAnimId": "121", "waypoints": [{"point": [100, 0, 50]}])";
    fight->target = &Runner(R"("waypoints": [{"point": [102, 0, 90]}])", "[102, 0, 40]");
    const NpcController &first = Runner(polite), &next = Runner(polite, "[100, 0, 37]");
    Throw(Type::LevelStart);
    EXPECT_TRUE(world.RunUntil([&] { return next.CurAnimId() == "121"; }, 2));
    EXPECT_EQ(first.CurAnimId(), "121");
    EXPECT_GT(glm::distance(first.GetPlace().Position(), next.GetPlace().Position()), 0.5f);
    EXPECT_TRUE(world.RunUntil([&] { return Heard("ReachEndPoint Ann") == 2; }, 10)) << "both run on";
}

TEST_F(ErrandsTest, AnErrandPlaysItsAnimationsInTurnAndWaitsOnlyTheFirstTime) {
    NpcController& ann =
        Ann("Anim", "animActions", R"("delay": 1, "animElement": {"time": 3.5, "animParams": [
        {"id": "104", "duration": 1}, {"id": "105", "duration": 1}, {"id": "106", "duration": 1}]})");
    Throw(Type::LevelStart);
    Run(0.3);
    for (const char* id : {"101", "104", "105", "106", "104"}) {
        EXPECT_EQ(ann.CurAnimId(), id);
        EXPECT_EQ(Heard("ReachEndPoint Ann"), 0);
        Throw(Type::LevelStart); // does not disturb her
        Run(1);
    }
    EXPECT_EQ(Heard("ReachEndPoint Ann"), 1);

    Throw(Type::LevelStart);
    Run(1.3);
    EXPECT_EQ(ann.CurAnimId(), "105");
    Fell(ann);
    Throw(Type::LevelStart);
    Run(4);
    EXPECT_EQ(Heard("ReachEndPoint Ann"), 1) << "the dead finish nothing";
}

} // namespace
