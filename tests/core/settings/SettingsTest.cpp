/*
 * Checks the counters that VariousTimesManager keeps and the test switches of TestNeed. The
 * counters lie in two stores, Preferences and UPlayerUtils, and a test reads the raw keys to pin
 * down which lies where. TestNeed's noGuid changes what some getters answer without clearing what
 * was counted.
 */
#include "core/settings/ConstsHelper.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "engine/files/Preferences.h"
#include "host/UPlayerUtils.h"

#include <gtest/gtest.h>

namespace {

using Times = VariousTimesManager;

class SettingsTest : public testing::Test {
protected:
    Times& times() { return *Times::Instance(); }

    World world;
    Preferences store;
};

TEST_F(SettingsTest, CountersAnswerWhatWasCounted) {
    // Numbers are padded to two digits and longer ones are kept whole.
    EXPECT_EQ(Times::GetMissionId(1, 7), "Main_01_07");
    EXPECT_EQ(Times::GetMissionId(100, 12), "Main_100_12");
    // Runs twice to part real counters from flags: tips and failures reach 2, while the activity
    // and PVP entries stay at 1.
    for (int i = 0; i < 2; ++i) {
        times().SetGameTipTimes("tip013");
        times().SetFailCpuntByMissionId("Main_01_07");
        times().SetActivityTime();
        times().SetGuidShowPVPTime();
    }
    // Stored as given, with no lower bound.
    times().SetGamePassVerison(-3);
    EXPECT_EQ(times().GetGameTipTimes("tip013"), 2);
    EXPECT_EQ(times().GetGameTipTimes("tip014"), 0);
    EXPECT_EQ(times().GetFailCpuntByMissionId("Main_01_07"), 2);
    EXPECT_EQ(times().GetinActivityTime(), 1);
    EXPECT_EQ(times().GetGuidShowPVPTime(), 1);
    EXPECT_EQ(times().GetGamePassVersion(), -3);
}

/// Other floors and old saves know the keys, and in which store each one lies.
TEST_F(SettingsTest, KeysStayWhereTheyAre) {
    times().SetALLFreeGPSCpunt();
    // The mission id follows the key directly, without a separator.
    times().SetMissionSuccessUpDiscountTimes("Main_01_07");
    EXPECT_EQ(store.GetInt("FAIL_ALLFREEGPSCOUNT_KEY"), 1);
    EXPECT_EQ(store.GetInt("VTM_MISSIONSUCCESSTIMES_KEYMain_01_07"), 1);
    times().SetMissionSuccessTimes("Main_01_07");
    times().SetGuidShowAgentTime();
    times().SaveActivityAnimationShow(ActivityType::AgentLoop);
    for (const char* key :
         {"VTM_MISSIONSUCCESS_KEYMain_01_07", "GUID_BACHANG_SHOW", "COME_ACTIVITY_ANIAgentLoop"})
        EXPECT_EQ(UPlayerUtils::GetInt(key), 1) << key;
}

TEST_F(SettingsTest, WithoutAGuideEverythingWasShown) {
    times().SetGameTipTimes("tip013");
    times().SetMissionSuccessUpDiscountTimes("Main_01_07");
    times().SaveGarageBtnShow();
    TestNeed::Instance()->noGuid = true;
    // -1 stands in for the count under noGuid, even though one tip was counted.
    EXPECT_EQ(times().GetGameTipTimes("tip013"), -1);
    EXPECT_EQ(times().GetActivityAnimationTime(ActivityType::Racing), -1);
    // These two still answer with their stored values.
    EXPECT_EQ(times().GetMissionSuccessUpDiscountTimes("Main_01_07"), 1);
    EXPECT_EQ(times().GetActivityBtn_Garage(), 1);
}

TEST_F(SettingsTest, UnlockingAllLevelsLastsBeyondTheRun) {
    // A stored 2 does not unlock anything; the switch has to be set through SetTestUnlockAllLevel.
    UPlayerUtils::Save("TestUnlockAllLevel", 2);
    EXPECT_FALSE(TestNeed::Instance()->testLevel);
    TestNeed::SetTestUnlockAllLevel(true);
    // Ends the instance so that the next one has to read the switch back from the store. That one
    // switch then turns on all three flags.
    TestNeed::Instance()->DestroyNow();
    const TestNeed& next = *TestNeed::Instance();
    EXPECT_TRUE(next.testLevel && next.checkLevel && next.noGuid);
}

} // namespace
