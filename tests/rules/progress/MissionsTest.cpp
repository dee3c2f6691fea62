#include "app/GameController.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "support/PlayersGame.h"

#include <gtest/gtest.h>

namespace {

const MissionEntity* Row(const char* id) { return ConfigManager::Instance()->GetMissionEntity(id); }

struct Story : PlayersGame {
    void Win(const char* id) {
        GameController::Instance()->SetCurMissionEntity(Row(id));
        Missions().RegisterMainPass(id);
    }
    std::string Furthest() const { return Missions().GetMaxUnlockedLevel()->id; }
};

} // namespace

TEST(Missions, NothingIsWonAtFirst) {
    const Story game;
    EXPECT_FALSE(game.Missions().CheckMissionPass("Main_01_01"));
    EXPECT_FALSE(game.Missions().CheckMissionLastPass(1, 1));
    EXPECT_EQ(game.Missions().GetPassMaxChapter(), 1);
    EXPECT_EQ(game.Furthest(), "Main_01_01");
    EXPECT_EQ(game.Missions().GetMaxLevel(), 2);
    EXPECT_EQ(game.Missions().GetDynamicReward(), 150);
    EXPECT_EQ(game.Missions().GetLastPlaySideChapterAndLevel().level, 51);
}

TEST(Missions, AWinOpensTheNextOneAndLasts) {
    Story game;
    game.Win("Main_01_04");
    game.Restart();
    EXPECT_TRUE(game.Missions().CheckMissionPass(1, 4) && game.Missions().CheckMissionPass("Main_01_04"));
    EXPECT_TRUE(game.Missions().CheckMissionLastPass(1, 5));
    EXPECT_FALSE(game.Missions().CheckMissionLastPass(1, 6));
    EXPECT_EQ(game.Furthest(), "Main_01_04");
    EXPECT_EQ(game.Missions().GetLastPlayChapterAndLevel().level, 4);
}

TEST(Missions, AnEarlierOneDoesNotTakeBackWhatIsOpen) {
    Story game;
    game.Win("Main_03_10");
    game.Win("Main_02_25");
    EXPECT_EQ(game.Furthest(), "Main_03_10");
    EXPECT_EQ(game.Missions().GetLastPlayChapterAndLevel().chapter, 2);
    EXPECT_EQ(VariousTimesManager::Instance()->GetMissionSuccessTimes("Main_02_25"), 1);
}

TEST(Missions, TheLastOfAChapterOpensTheNextChapter) {
    Story game;
    game.Win("Main_01_30");
    EXPECT_EQ(game.Missions().GetPassMaxChapter(), 2);
    EXPECT_EQ(game.Missions().GetMaxLevel(), 1);
    EXPECT_EQ(game.preferences.GetInt("TIP_UNLOCKCHAPTER_KEY"), 1);
    EXPECT_EQ(game.Weapons().GetWeaponData("101")->upgradeData->bodyLevel, 5);
    game.Missions().SetPassMaxChapter(10);
    game.preferences.Delete("TIP_UNLOCKCHAPTER_KEY");
    game.Win("Main_10_30");
    game.Win("Main_01_30");
    EXPECT_EQ(game.Missions().GetPassMaxChapter(), 10);
    EXPECT_FALSE(game.preferences.Has("TIP_UNLOCKCHAPTER_KEY"));
    game.Missions().SetPassMaxChapter(11);
    EXPECT_EQ(game.Missions().GetPassMaxChapter(), 10);
}

TEST(Missions, ASpecialOneChangesNothingButItself) {
    Story game;
    game.Win("Special_01_02");
    EXPECT_TRUE(game.Missions().CheckMissionPass(1, 2, MissionType::Special));
    EXPECT_EQ(game.Missions().GetLastPlayChapterAndLevel().level, 1);
    EXPECT_FALSE(game.Missions().CheckMissionPass(1, 2));
}

TEST(Missions, DevelopersSeeEverythingOpen) {
    const Story game;
    TestNeed::Instance()->testLevel = true;
    EXPECT_TRUE(game.Missions().CheckMissionPass(1, 4) && game.Missions().CheckMissionLastPass(1, 1));
    EXPECT_FALSE(game.Missions().CheckMissionPass("Main_01_04"));
}

TEST(Missions, KeepTheRecordsOfMissionsThatAreGone) {
    Story game;
    MissionDatas stored;
    stored.lstMissionData = {{"Main_99_01", true, true, false},
                             {"Main_01_01", true, true, false},
                             {"Main_01_01", false, false, false}};
    MissionsManager& missions = game.world->Create("Other").Add<MissionsManager>();
    missions.Load(&stored);
    EXPECT_TRUE(missions.CheckMissionPass("Main_99_01") && missions.CheckMissionPass("Main_01_01"));
    EXPECT_EQ(missions.Save().lstMissionData.size(), ConfigManager::Instance()->lstMissionEntity.size() + 1);
}

TEST(Missions, SpecialOnesComeOnceEachBeforeAnyComesAgain) {
    const Story game;
    const std::size_t count = MissionsManager::GetSpecialsByChapter(1).size();
    ASSERT_GT(count, 1u);
    for (int round = 0; round < 3; ++round) {
        std::set<const MissionEntity*> drawn;
        for (std::size_t i = 0; i < count; ++i)
            drawn.insert(game.Missions().GetSpecialRandom(1));
        EXPECT_EQ(drawn.size(), count);
    }
    EXPECT_EQ(game.Missions().GetSpecialRandom(77), nullptr);
}

TEST(Missions, AnAdvertisementIsDueAfterFiveFromTheSixthLevelOn) {
    Story game;
    const auto choose = [&](int times) {
        for (int i = 0; i < times; ++i)
            game.Missions().MissionChosen();
        return game.Missions().pushReady;
    };
    EXPECT_FALSE(choose(9));
    game.Win("Main_01_06");
    EXPECT_FALSE(choose(4));
    EXPECT_TRUE(choose(1));
    EXPECT_TRUE(choose(20));
    game.Missions().pushReady = false;
    EXPECT_FALSE(choose(4));
}

TEST(Missions, PicturesOfWantedMen) {
    using Pictures = std::array<std::string, 3>;
    EXPECT_EQ(MissionsManager::GetMissionPhotoUrl(""), (Pictures{"1001", "1001", "1001"}));
    EXPECT_EQ(MissionsManager::GetMissionPhotoUrl("1003"), (Pictures{"1003", "1001", "1001"}));
    EXPECT_EQ(MissionsManager::GetMissionPhotoUrl("1003|1002"), (Pictures{"1003", "1002", "1001"}));
}
