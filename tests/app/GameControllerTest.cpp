/*
 * Checks that the game controller answers for the row chosen last: mode, level number, cutscenes
 * and scene names. Further cases let a mission clear itself and count how often leaving the game
 * is reported. The tests choose real rows from the packed tables and read the answers back.
 */
#include "app/GameController.h"
#include "app/UpperFloors.h"
#include "data/rows/Missions.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/TestTables.h"
#include "engine/files/Preferences.h"

namespace {

using enum CGType;

class GameControllerTest : public testing::Test {
protected:
    GameControllerTest() { config.Load(); }
    void PlayMission(std::string_view id) { game.SetCurMissionEntity(config.GetMissionEntity(id)); }

    // Members are built in this order, so tables, preferences and world stand before the
    // singletons are fetched and Load runs.
    const PackedTables tables;
    const Preferences preferences;
    World world;
    ConfigManager& config = *ConfigManager::Instance();
    GameController& game = *GameController::Instance();
};

struct Mission : MissionCtrlBase {
    std::string GetMissionID() const override { return ""; }
};

TEST_F(GameControllerTest, TheRowChosenLastSaysWhatIsPlayed) {
    EXPECT_EQ(game.GetMissionLevel(), 0) << "nothing was chosen yet";
    PlayMission("Main_03_07");
    EXPECT_EQ(game.missionType, MissionType::Main);
    EXPECT_EQ(game.CurLevelEntity()->id, "Main_03_07");
    // 3 * 100 + 7, from the two numbers in the id.
    EXPECT_EQ(game.GetMissionLevel(), 307);
    game.SetCurPvpEntity(&*config.lstPvpEntity.begin());
    EXPECT_EQ(game.GetMissionLevel(), 10);
    EXPECT_EQ(game.CurLevelEntity()->id, "Main_03_07") << "the rows of other modes stay";
    game.SetCurRacingEntity(config.GetRacingEntity("Racing_01_02"));
    EXPECT_EQ(game.GetMissionLevel(), 62);
    game.SetCurTargetEntity(&*config.lstTargetEntity.begin());
    EXPECT_EQ(game.GetMissionLevel(), 21);
    // A null row still switches the mode, and the level number needs no row here.
    game.SetCurTowerEntity(nullptr);
    EXPECT_EQ(game.GetMissionLevel(), 51);
    game.SetCurGambleEntity(nullptr);
    EXPECT_EQ(game.GetMissionLevel(), 71);
}

TEST_F(GameControllerTest, OnlyStoryAndRacesHaveCutscenes) {
    EXPECT_EQ(game.GetCgID(LevelStartCG), "");
    PlayMission("Main_01_01");
    EXPECT_EQ(game.GetCgID(LevelStartCG), "101");
    PlayMission("Main_01_03");
    EXPECT_EQ(game.GetCgID(LevelEndCG), "103");
    // The story row is still chosen, so the empty answer comes from the mode alone.
    game.missionType = MissionType::Special;
    EXPECT_EQ(game.GetCgID(LevelEndCG), "");
    RacingEntity race = *config.lstRacingEntity.begin();
    // Both ids are filled, so the empty answer for the end cannot come from an empty column.
    race.cgStart = race.cgEnd = "301";
    game.SetCurRacingEntity(&race);
    EXPECT_EQ(game.GetCgID(LevelStartCG), "301");
    EXPECT_EQ(game.GetCgID(LevelEndCG), "");
}

TEST_F(GameControllerTest, ASceneMayStandInAnyLightOfItsFamily) {
    std::set<std::string> drawn;
    // If the three lights are equally likely, fifty draws miss a given one about twice in a
    // billion runs.
    for (int i = 0; i < 50; ++i)
        drawn.insert(game.GetSceneNameRandom("CJ_01_Dusk"));
    EXPECT_EQ(drawn, (std::set<std::string>{"CJ_01_Dusk", "CJ_01_Night", "CJ_01_Sunny"}));
    EXPECT_EQ(game.GetSceneNameRandom("Chapter1_Square"), "Chapter1_Square");
}

TEST_F(GameControllerTest, AMissionMayClearItselfInItsOwnHandler) {
    struct Suicidal : Mission {
        // Destroys the object whose handler is still running, so the world must bear that in the
        // middle of a step.
        void OnFrame() override { GameController::Instance()->ClearMission(); }
    };
    game.ClearMission();
    game.missionCtrl = &world.Create("Mission").Add<Suicidal>();
    world.Step(0.02);
    EXPECT_FALSE(game.missionCtrl);
    EXPECT_EQ(world.Find("Mission"), nullptr);
}

TEST_F(GameControllerTest, LeavingTheGameIsTold) {
    struct Floors : NoFloors {
        void ApplicationLeft() override { ++left; }
        int left = 0;
    } floors;
    UpperFloors::Set(&floors);
    world.Step(0.02);
    world.Pause(true);
    world.Pause(false);
    // The floors are a local object and must be taken out before they go. Only the pause counts;
    // going on adds nothing.
    UpperFloors::Set(nullptr);
    EXPECT_EQ(floors.left, 1);
}

} // namespace
