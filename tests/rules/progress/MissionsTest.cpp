/*
 * Follows the record of won missions from the first start to the last chapter. A win goes through
 * Pass, which makes the mission current and then registers it, and the tests read back what that
 * opened, paid and stored. Other tests hold the mission table to rules that the game depends on,
 * such as a weapon for every open mission. The rest cover the random choice of special missions,
 * the count that leads to an advertisement, and the pictures of targets.
 */
#include "data/rows/Missions.h"
#include "app/GameController.h"
#include "core/MissionId.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/progress/MissionsManager.h"
#include "rules/side/ExMissionMgr.h"
#include "support/GameTest.h"

namespace {

const MissionEntity* Row(const char* id) { return ConfigManager::Instance()->GetMissionEntity(id); }

class MissionsTest : public GameTest {
protected:
    static MissionsManager& Missions() { return *MissionsManager::Instance(); }
    // Makes the level current before registering it, so that the current mission and the win name
    // the same level. The id must exist in the table, or the current mission would be null.
    void Pass(const char* id) {
        GameController::Instance()->SetCurMissionEntity(Row(id));
        Missions().RegisterMainPass(id);
    }
    // Gives the furthest level won, not the one opened by it: after a win of 1-4 this is
    // Main_01_04. With nothing won it is Main_01_01.
    std::string Furthest() const { return Missions().GetMaxUnlockedLevel()->id; }
};

} // namespace

TEST_F(MissionsTest, NothingIsWonAtFirst) {
    EXPECT_FALSE(Missions().CheckMissionPass("Main_01_01"));
    EXPECT_FALSE(Missions().CheckMissionLastPass(1, 1));
    EXPECT_EQ(Missions().GetPassMaxChapter(), 1);
    EXPECT_EQ(Furthest(), "Main_01_01");
    EXPECT_EQ(Missions().GetMaxLevel(), 2);
    EXPECT_EQ(Missions().GetDynamicReward(), 150);
    // Side levels are numbered from 51, so this is where a player without any side win starts.
    EXPECT_EQ(Missions().GetLastPlaySideChapterAndLevel().level, 51);
}

TEST_F(MissionsTest, AWinOpensTheNextOneAndLasts) {
    Pass("Main_01_04");
    // True only for the first registration. The same call after the restart must return false,
    // which shows that the mark was stored.
    EXPECT_TRUE(Missions().RegisterMissionExperience("Main_01_05"));
    Restart();
    EXPECT_FALSE(Missions().RegisterMissionExperience("Main_01_05"));
    EXPECT_TRUE(Missions().CheckMissionPass(1, 4) && Missions().CheckMissionPass("Main_01_04"));
    // Asks whether the level before the given one is won. The win of 1-4 makes it true for 5 and
    // leaves it false for 6.
    EXPECT_TRUE(Missions().CheckMissionLastPass(1, 5));
    EXPECT_FALSE(Missions().CheckMissionLastPass(1, 6));
    EXPECT_EQ(Furthest(), "Main_01_04");
    EXPECT_EQ(Missions().GetLastPlayChapterAndLevel().level, 4);
}

TEST_F(MissionsTest, ABossPaysWellAndIsNoMeasureForOtherPay) {
    Pass("Main_01_09");
    // Taken before the boss is won, as the measure for both checks: the boss pays at least twice
    // this, and winning it must leave the ordinary reward where it was.
    const int usual = Missions().GetDynamicReward();
    const MissionEntity& boss = *ConfigManager::Instance()->GetMissionEntity("Main_01_10");
    EXPECT_GE(Missions().GetMissionReward(boss), 2 * usual);
    Pass("Main_01_10");
    EXPECT_EQ(Missions().GetDynamicReward(), usual);
}

TEST_F(MissionsTest, AnEarlierOneDoesNotTakeBackWhatIsOpen) {
    Pass("Main_03_10");
    // A replay in an earlier chapter moves the last played level back to chapter 2 and counts as a
    // success, but the furthest level stays in chapter 3.
    Pass("Main_02_25");
    EXPECT_EQ(Furthest(), "Main_03_10");
    EXPECT_EQ(Missions().GetLastPlayChapterAndLevel().chapter, 2);
    EXPECT_EQ(VariousTimesManager::Instance()->GetMissionSuccessTimes("Main_02_25"), 1);
}

TEST_F(MissionsTest, TheLastOfAChapterOpensTheNextChapter) {
    Pass("Main_01_30");
    EXPECT_EQ(Missions().GetPassMaxChapter(), 2);
    EXPECT_EQ(Missions().GetMaxLevel(), 1);
    EXPECT_EQ(Preferences::Current().GetInt("TIP_UNLOCKCHAPTER_KEY"), 1);
    EXPECT_EQ(WeaponManager::Instance()->GetWeaponData("101")->upgradeData->bodyLevel, 5);
    // Removed by hand, so that a second win of the same level would be seen if it set the hint
    // again.
    Preferences::Current().Delete("TIP_UNLOCKCHAPTER_KEY");
    Pass("Main_01_30");
    EXPECT_FALSE(Preferences::Current().Has("TIP_UNLOCKCHAPTER_KEY")) << "it is known by now";
    // Chapter 10 is the highest that can be opened. Winning its last level therefore opens nothing
    // and sets no hint, a win of 1-30 does not lower the chapter, and a request for 11 leaves it
    // at 10.
    Missions().SetPassMaxChapter(10);
    Preferences::Current().Delete("TIP_UNLOCKCHAPTER_KEY");
    Pass("Main_10_30");
    Pass("Main_01_30");
    EXPECT_EQ(Missions().GetPassMaxChapter(), 10);
    EXPECT_FALSE(Preferences::Current().Has("TIP_UNLOCKCHAPTER_KEY"));
    Missions().SetPassMaxChapter(11);
    EXPECT_EQ(Missions().GetPassMaxChapter(), 10);
}

TEST_F(MissionsTest, ASpecialOneChangesNothingButItself) {
    // Shares chapter 1 and level 2 with a main mission. Only the type tells them apart, so the
    // main one must stay unwon.
    Pass("Special_01_02");
    EXPECT_TRUE(Missions().CheckMissionPass(1, 2, MissionType::Special));
    EXPECT_EQ(Missions().GetLastPlayChapterAndLevel().level, 1);
    EXPECT_FALSE(Missions().CheckMissionPass(1, 2));
}

TEST_F(MissionsTest, DevelopersSeeEverythingOpen) {
    // The switch affects the checks by chapter and level. The check by id still reads the true
    // record.
    TestNeed::Instance()->testLevel = true;
    EXPECT_TRUE(Missions().CheckMissionPass(1, 4) && Missions().CheckMissionLastPass(1, 1));
    EXPECT_FALSE(Missions().CheckMissionPass("Main_01_04"));
}

TEST_F(MissionsTest, KeepTheRecordsOfMissionsThatAreGone) {
    const LogWatch log;
    MissionDatas stored;
    // The first id is not in the table and the last entry repeats the second with its marks unset.
    // The win of Main_01_01 must stand, and the stranger must be kept, which makes the saved list
    // one longer than the table.
    stored.lstMissionData = {{"Main_99_01", true, true, false},
                             {"Main_01_01", true, true, false},
                             {"Main_01_01", false, false, false}};
    // A manager of its own, so the records of the running game stay out of the test. It is loaded
    // with nothing first, as on a first start.
    MissionsManager& missions = GetWorld().Create("Other").Add<MissionsManager>();
    missions.Load(nullptr);
    missions.Load(&stored);
    EXPECT_TRUE(missions.CheckMissionPass("Main_99_01") && missions.CheckMissionPass("Main_01_01"));
    EXPECT_EQ(missions.Save().lstMissionData.size(), ConfigManager::Instance()->lstMissionEntity.size() + 1);
    EXPECT_TRUE(log.Has("MissionDatas: refused"));
}

TEST_F(MissionsTest, SpecialOnesComeOnceEachBeforeAnyComesAgain) {
    const std::size_t count = MissionsManager::GetSpecialListByChapter(1).size();
    ASSERT_GT(count, 1u);
    // Each round of as many draws as there are missions must yield every one once. Three rounds
    // show that the supply is refilled after it runs out; the order within a round is left open.
    for (int round = 0; round < 3; ++round) {
        std::set<const MissionEntity*> drawn;
        for (std::size_t i = 0; i < count; ++i)
            drawn.insert(Missions().GetSpecialRandom(1));
        EXPECT_EQ(drawn.size(), count);
    }
    EXPECT_EQ(Missions().GetSpecialRandom(77), nullptr);
}

/// Or the last one's launcher would be in his hands, and his first shot would fell honest people.
TEST_F(MissionsTest, EachSaysWhatItIsPlayedWithOrHandsItOut) {
    // Missions that are not open are exempt. An open one needs either a recommended weapon or one
    // that it hands out.
    for (const MissionEntity& mission : ConfigManager::Instance()->lstMissionEntity)
        EXPECT_TRUE(!mission.open || !std::string(mission.recomWeapon).empty() ||
                    !WeaponTrials::HandedOutIn(mission).empty())
            << mission.id;
}

/// Or whoever has bought it would fight with fewer rounds than everybody else.
TEST_F(MissionsTest, ItsToolIsHandedOutUnlessHisOwnHasTheRounds) {
    const MissionEntity& mission = *Row("Main_10_12");
    // Owning and holding 203 is not enough at its first stage, so the mission still hands one out.
    // Once it is perfected the player's own will do, and the result is empty.
    Give("owns weapon 203, holds weapon 203");
    EXPECT_EQ(WeaponTrials::HandedOutIn(mission), "203");
    Give("perfected weapon 203");
    EXPECT_EQ(WeaponTrials::HandedOutIn(mission), "");
}

/// An odd job from an earlier chapter, an extra mission from before the weapon that it asks for.
TEST_F(MissionsTest, JobsBesideTheStoryLeadBackToWhatThePlayerKnows) {
    for (const MissionEntity& job : ConfigManager::Instance()->lstMissionEntity) {
        // The level column names another mission that this one leads back to. A row that names
        // itself refers to none and is skipped, as is one whose reference is not in the table.
        const MissionEntity* known =
            std::string(job.level) == job.id ? nullptr : Row(std::string(job.level).c_str());
        const MissionId id(job.id);
        if (known && id.IsOddJob()) {
            EXPECT_LT(MissionId(known->id).chapter, id.chapter) << job.id;
        } else if (known && ExMissionMgr::CheckMissionIsEXmission(id.chapter, id.level)) {
            // An extra mission may ask for as much range and damage as the one it refers to, or
            // more, but never less.
            EXPECT_LE(known->range, job.range) << job.id;
            EXPECT_LE(known->damage, job.damage) << job.id;
        }
    }
}

TEST_F(MissionsTest, AnAdvertisementIsDueAfterFiveFromTheSixthLevelOn) {
    // Reports whether the advertisement is due after the given number of further choices. The
    // count carries over between calls.
    const auto choose = [&](int times) {
        for (int i = 0; i < times; ++i)
            Missions().MissionChosen();
        return Missions().pushReady;
    };
    // Nine choices before level six must not be saved up, or the four after the win would already
    // be enough. The fifth makes it due, and it stays due through twenty more until the flag is
    // cleared; then four are too few again.
    EXPECT_FALSE(choose(9));
    Pass("Main_01_06");
    EXPECT_FALSE(choose(4));
    EXPECT_TRUE(choose(1));
    EXPECT_TRUE(choose(20));
    Missions().pushReady = false;
    EXPECT_FALSE(choose(4));
}

TEST_F(MissionsTest, PicturesOfWantedMen) {
    using Pictures = std::array<std::string, 3>;
    // Ids are separated by a bar and fill three places from the left. Places without an id get
    // 1001.
    EXPECT_EQ(MissionsManager::GetMissionPhotoUrl(""), (Pictures{"1001", "1001", "1001"}));
    EXPECT_EQ(MissionsManager::GetMissionPhotoUrl("1003"), (Pictures{"1003", "1001", "1001"}));
    EXPECT_EQ(MissionsManager::GetMissionPhotoUrl("1003|1002"), (Pictures{"1003", "1002", "1001"}));
}
