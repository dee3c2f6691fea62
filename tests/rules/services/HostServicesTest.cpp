#include "core/DebugUtil.h"
#include "core/TimeMgr.h"
#include "core/settings/TestNeed.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/TestTables.h"
#include "engine/base/DateText.h"
#include "engine/files/Machine.h"
#include "engine/files/Preferences.h"
#include "host/HostService.h"
#include "rules/services/QVSDKManager.h"

#include <gtest/gtest.h>

namespace {

class HostServicesTest : public testing::Test {
protected:
    HostServicesTest() { Machine::This().network = Machine::Network::There; }
    ~HostServicesTest() override {
        Machine::This().network = Machine::Network::Ask;
        DebugUtil::SetDebugMode(true);
    }

    World world;
    Preferences store;
};

/// Whatever order the placed managers stand in, the first list reaches them all.
TEST_F(HostServicesTest, TheHostSendsItsListUnasked) {
    const LogWatch log;
    world.clock.date = ReadDate("2026-12-26 08:30:00").value();
    const QVSDKManager& host = world.Create("Host").Add<QVSDKManager>();
    TimeMgr& clock = world.Create("Clock").Add<TimeMgr>();
    world.Run(0.1);
    EXPECT_TRUE(log.Has("timeStr:2026-12-26 08:30:00"));
    EXPECT_LT(clock.NowTime().SecondsSince(world.clock.date), 1);
    EXPECT_TRUE(host.logDebug);
    EXPECT_TRUE(DebugUtil::mIsDebugOn);
}

TEST_F(HostServicesTest, ItsValuesReplaceTheAuthoredOnes) {
    const LogWatch log;
    const QVSDKManager& host = *QVSDKManager::Instance();
    world.Run(0.1);
    HostService::DeliverPackageList(R"({"param": {"logDebug": 0, "pushInterval": "7", "spinCostAd": 2}})");
    EXPECT_EQ(host.pushInterval, 7);
    EXPECT_FALSE(host.spinCostAd);
    EXPECT_TRUE(host.jackpotCostAd) << "was not sent";
    DebugUtil::LogError("unheard");
    EXPECT_FALSE(log.Has("unheard"));
    EXPECT_TRUE(log.Has("log Debug:False"));

    host.HomeLog(3, 107, true, 5, 600, 10);
    EXPECT_TRUE(
        log.Has(R"(home {"page":"3","maxlevel":"107","need":"1","diamond":"5","cash":"600","energy":"10"})"));
}

TEST_F(HostServicesTest, AMailCanOpenAllLevels) {
    const LogWatch log;
    const PackedTables tables{{"CDK", "id\tName\titemId\n501\tLevel\tUnlockAllLevel\n"}};
    ConfigManager::Instance()->Load();
    const std::vector<std::string> gifts{"Other", "Item_77_1", "Level_501_1"};
    QVSDKManager::Instance()->GiveReward(gifts);
    EXPECT_TRUE(TestNeed::Instance()->testLevel && TestNeed::Instance()->noGuid);
    EXPECT_TRUE(TestNeed::TestUnlockAllLevel());
    EXPECT_TRUE(log.Has("cannot be given: Other"));
    EXPECT_TRUE(log.Has("cannot be given: Item_77_1"));
}

} // namespace
