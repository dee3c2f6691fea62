/*
 * Checks how a road is laid from lists of blocks, how things on it wake ahead of the car and
 * vanish behind it, and how obstacles answer a blow or a blast. The tests of the road write blocks
 * as JSON text, lay them before calling LoadScene, then put the car at chosen distances and look
 * the things up by name. The others clone or create single pieces and need no list.
 */
#include "RoadFixture.h"

#include "core/Layers.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/racing/CameraRacing.h"
#include "gameplay/racing/road/RacingObstacleCtrl.h"
#include "gameplay/racing/road/RacingObstacleInfo.h"
#include "gameplay/racing/road/RacingTrackCtrl.h"
#include "rules/racing/RacingMgr.h"

namespace {

constexpr float Length = 480; ///< of a piece of road

// Stands at x = 5, to the side of the car's way. The extra text goes in just before the closing
// brace, so it has to begin with a comma.
std::string Bin(const std::string& name, float z, const std::string& more = "") {
    return R"({"use": "Prefabs/Racing/Obstacle/Obstacle_LJX01", "name": ")" + name +
           R"(", "position": [5, 0, )" + std::to_string(z) + "]" + more + "}";
}

TEST_F(RoadTest, StageIsLaidBlockByBlockAndEnds) {
    Lay(1, {Bin("first", 0), Bin("second", 50), Bin("third", 0)});
    road->LoadScene();
    EXPECT_EQ(road->StageCount(), 2);
    // Pieces start at -10, 470 and 950: each begins Length after the one before.
    EXPECT_EQ(road->Tracks().front()->GetPlace().Position(), glm::vec3(0, 0, -10));
    EXPECT_FALSE(Thing("third"));

    // At 455 the first piece does not yet count as passed, at 465 it does, a little before its end
    // at 470.
    DriveTo(Length - 25);
    EXPECT_EQ(race->passTrack, 0);
    DriveTo(Length - 15);
    EXPECT_EQ(race->passTrack, 1);
    DriveTo(Length - 13);
    EXPECT_EQ(race->passTrack, 1) << "a piece counts once";
    EXPECT_EQ(road->StageCount(), 2);
    // At 525 the car is 55 m into the second piece. The third has been laid and the first taken
    // away, so there are still two.
    DriveTo(Length + 45);
    EXPECT_EQ(road->StageCount(), 3);
    ASSERT_EQ(road->Tracks().size(), 2u);
    EXPECT_EQ(road->Tracks().back()->GetPlace().Position().z, 2 * Length - 10);
    // Positions in a block count from the start of its piece: 0 in the third block is 950 on the
    // road.
    EXPECT_EQ(Thing("third")->place.Position().z, 2 * Length - 10);

    // The list is used up, so nothing new is laid while the second piece goes; the last one stays
    // alone.
    DriveTo(2 * Length + 45);
    EXPECT_EQ(road->StageCount(), 3);
    EXPECT_EQ(road->Tracks().size(), 1u);
}

TEST_F(RoadTest, AShortListIsAShortRoad) {
    EXPECT_FALSE(road->LoadScene());
    Lay(1, {Bin("only", 50)});
    EXPECT_TRUE(road->LoadScene());
    EXPECT_EQ(road->StageCount(), 1);
}

TEST_F(RoadTest, EndlessRunDrawsFromTheListOfItsBlock) {
    race->infinite = true;
    // Two lists of one block each, starting at blocks 3 and 6. Blocks 1 and 2 belong to neither.
    for (const int first : {3, 6})
        Lay(first, {Bin("from " + std::to_string(first), 390)});
    road->LoadScene();
    std::string seen;
    for (int block = 1; block <= 7; ++block) {
        // Things are noted and destroyed at once, so each is counted a single time. The inner loop
        // is needed because loading lays two blocks together, both with "from 6", which gives the
        // leading "66"; each further drive adds one digit.
        for (const char* list : {"from 3", "from 6"})
            while (SceneObject* thing = Thing(list)) {
                seen += list[5];
                thing->DestroyNow();
            }
        DriveTo(static_cast<float>(block) * Length + 45);
    }
    EXPECT_EQ(seen, "66333666") << "numbers before the first list are served by the last";
}

TEST_F(RoadTest, AnEndlessRunBeginsWithAFreeWay) {
    const std::string
        middle =
            R"({"use": "Prefabs/Racing/Obstacle/Obstacle_LJX01", "name": "middle", "position": [0.5, 0, 70]})",
        farther =
            R"({"use": "Prefabs/Racing/Obstacle/Obstacle_LJX01", "name": "farther", "position": [0.5, 0, 170]})";
    // In an endless run the single block is laid again as the second one, so each name may turn up
    // twice.
    race->infinite = true;
    Lay(1, {middle + "," + farther + "," + Bin("aside", 70)});
    road->LoadScene();
    EXPECT_TRUE(Thing("aside"));
    EXPECT_TRUE(Thing("farther"));
    ASSERT_TRUE(Thing("middle"));
    // The copy in the second block lies at 470 + 70 = 540; one left in the first block would lie
    // at 60.
    EXPECT_GT(Thing("middle")->place.Position().z, Length) << "only the second block has one";
}

TEST_F(RoadTest, ThingsWakeAheadOfTheCarAndGoBehindIt) {
    const float view = race->GetViewObj();
    // The first piece starts at -10, so "near" lies 10 m inside the view and "far" 5 m outside it
    // when the car is at 0. "never" is close by, but its component has apply set to false and it
    // stays asleep.
    Lay(1, {Bin("near", view) + "," + Bin("far", view + 15) + "," +
                Bin("never", 20, R"(, "components": [{"type": "RacingObstacleCtrl", "apply": false}])") +
                R"(, {"use": "Prefabs/Racing/Zombie/Zombie_Strong", "name": "doll", "position": [0, 0, 60]},
                {"use": "Prefabs/Racing/Obstacle/Obstacle_LJX02", "name": "carrier", "id": "carrier", "position": [0, 0, 350]},
                {"use": "Prefabs/Racing/Effect/Effect_Fire01", "name": "fire", "position": [0, 0, 350],
                 "components": [{"type": "RacingEffectCtrl", "parentObstacle": "@carrier"}]})",
            Bin("next", 0)});
    road->LoadScene();
    DriveTo(0);
    EXPECT_TRUE(IsAwake("near"));
    EXPECT_FALSE(IsAwake("far"));
    EXPECT_FALSE(IsAwake("never"));
    EXPECT_EQ(Thing("doll")->place.World().scale, glm::vec3(1.3f));
    EXPECT_EQ(Thing("near")->place.World().scale, glm::vec3(1));
    // The doll stands at 60 - 10 = 50, now 110 m behind the car.
    DriveTo(160);
    EXPECT_FALSE(Thing("doll")) << "more than 100 m behind";
    EXPECT_TRUE(IsAwake("far"));
    ASSERT_TRUE(IsAwake("carrier"));
    // The fire was laid beside its carrier; after waking it hangs below the object that
    // parentObstacle names.
    ASSERT_TRUE(Thing("carrier")->Child("fire"));
    EXPECT_TRUE(Thing("carrier")->Child("fire")->IsActive());
}

TEST_F(RoadTest, WindowsStandOutOfTheirWalls) {
    struct Case {
        int yaw;
        glm::vec3 place;
    };
    // The window is moved to the listed place and 0.05 further along the way it faces: +z for yaw
    // 0, +x for 90, -z for 180. At 270 it keeps the 7, 7, 7 of its template.
    for (const auto& [yaw, place] :
         {Case{0, {1, 2, 3.05f}}, Case{90, {1.05f, 2, 3}}, Case{180, {1, 2, 2.95f}}, Case{270, {7, 7, 7}}}) {
        const std::string angle = std::to_string(yaw);
        const SceneObject& piece =
            world.Clone(world.templates.Load("road/walls" + angle, R"({"components": [
            {"type": "RacingTrackCtrl", "windowTransList": [{"windowObj": "@window", "pos": [1, 2, 3], "rot": [0, )" +
                                                                       angle + R"(, 0]}]}],
            "children": [{"id": "window", "name": "Window", "position": [7, 7, 7]}]})"));
        EXPECT_EQ(piece.Child("Window")->place.Local().position, place) << yaw;
    }
}

// --- Obstacles

TEST_F(RoadTest, KindsAreToldByTheirNames) {
    struct Case {
        const char* name;
        RacingObstacleType type;
        ShakeLevel shake;
    };
    // A copy's suffix such as " (2)" does not hide the kind, and an unknown name gives None,
    // without shake.
    for (const auto& [name, type, shake] :
         {Case{"Obstacle_Car03 (2)", RacingObstacleType::Car03, ShakeLevel::LEVEL_3},
          Case{"Obstacle_Car12", RacingObstacleType::Car12, ShakeLevel::LEVEL_2},
          Case{"Obstacle_TieZhaLan", RacingObstacleType::TieZhaLan, ShakeLevel::LEVEL_1},
          Case{"Obstacle_Car06", RacingObstacleType::Car06, ShakeLevel::NONE},
          Case{"A hat", RacingObstacleType::None, ShakeLevel::NONE}}) {
        SceneObject& object = world.Create(name);
        auto& obstacle = object.Add<RacingObstacleCtrl>();
        EXPECT_EQ(obstacle.GetObstacleType(), type) << name;
        EXPECT_EQ(obstacle.GetShakeLevel2Car(), shake) << name;
        // A kind without a row gives null here and is expected to do no damage.
        const RacingObstacleEntity* row = RacingMgr::Instance()->GetObstacleEntity(type);
        EXPECT_EQ(obstacle.HurtValue, row ? row->damage : 0) << name;
    }
}

TEST_F(RoadTest, NewVanSurvivesFourBlowsAndNotTen) {
    for (const RacingObstacleEntity& row : ConfigManager::Instance()->lstRacingObstacleEntity)
        if (row.damage > 0) {
            // Together the two limits keep the damage of a row above 10 and below 25. Rows that do
            // no damage are passed over.
            EXPECT_LT(row.damage * 4, 100) << row.id;
            EXPECT_GT(row.damage * 10, 100) << row.id;
        }
}

TEST_F(RoadTest, WhatTheCarHitsFliesAsideAndIsGoneAfterABurst) {
    Lay(1, {Bin("hit", 60) + "," + Bin("burst", 80), ""});
    road->LoadScene();
    DriveTo(40);
    // Calls the collision directly instead of driving into the thing. The place is a reference and
    // follows the flight, while the position before it is a copy.
    const auto hit = [&](const char* name) {
        Thing(name)->Get<RacingObstacleCtrl>()->CollideWithCar();
        const Place& place = Thing(name)->place;
        const glm::vec3 before = place.Position();
        Run(0.2);
        EXPECT_GT(place.Position().x, before.x + 0.3f) << "the car came from the left";
        EXPECT_GT(place.Position().z, before.z + 2) << name;
    };
    hit("hit");
    car->runningMode = RacingCarCtrl::RunningMode::Burst;
    hit("burst");
    EXPECT_EQ(Thing("burst")->Layer(), static_cast<int>(LayerType::Layer_Dead));
    // The obstacle struck at normal speed outlives these two seconds; the one struck in a burst
    // does not.
    Run(2);
    EXPECT_TRUE(IsAwake("hit"));
    EXPECT_FALSE(Thing("burst"));
}

TEST_F(RoadTest, BarrelOfOilBlowsUpAndGivesWay) {
    SceneObject& barrel =
        world.Clone(world.templates.Load("road/barrel", R"({"position": [2, 0.5, 10], "components": [
        {"type": "BoxCollider"}, {"type": "PhysicsBody", "mass": 20},
        {"type": "RacingObstacleInfo", "MassForceProportion": 2000, "ExplosionDirection": [1, -1, -2]}],
        "children": [{"name": "BossOilDrum"}, {"name": "YouTongBaoZha", "active": false}]})"),
                    &race->Object());
    // The blast swaps the two children: the whole drum goes to sleep and the explosion, inactive
    // until now, wakes.
    barrel.Get<RacingObstacleInfo>()->DoBomb();
    Run(0.1);
    EXPECT_GT(barrel.place.Position().z, 11);
    EXPECT_TRUE(barrel.Child("YouTongBaoZha")->IsActive());
    EXPECT_FALSE(barrel.Child("BossOilDrum")->IsActive());
    DriveTo(200);
    EXPECT_FALSE(barrel.IsActive()) << "far behind it only sleeps";
    // The barrel was put to sleep and not destroyed, so the reference still holds and it can be
    // woken.
    barrel.Get<RacingObstacleInfo>()->Activate();
    EXPECT_TRUE(barrel.IsActive());
}

} // namespace
