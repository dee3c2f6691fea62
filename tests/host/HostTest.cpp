#include "engine/files/Machine.h"
#include "engine/files/Preferences.h"
#include "host/DeviceUtil.h"
#include "host/UPlayerUtils.h"
#include "host/USDKUtils.h"

#include <gtest/gtest.h>

namespace {

TEST(UPlayerUtils, KeepsValuesInCode) {
    Preferences store;
    UPlayerUtils::Save("Coins", -12);
    UPlayerUtils::Save("Name", "Falcon*7 \xC3\xA9");
    EXPECT_EQ(UPlayerUtils::GetInt("Coins", 5), -12);
    EXPECT_EQ(UPlayerUtils::GetString("Name"), "Falcon*7 \xC3\xA9");
    EXPECT_EQ(UPlayerUtils::GetInt("Name", 5), 0) << "there, and no number";
    EXPECT_EQ(UPlayerUtils::GetInt("Diamonds", 5), 5);
    EXPECT_FALSE(store.Has("Coins")) << "lies open";

    UPlayerUtils::DeleteKey("Coins");
    EXPECT_EQ(UPlayerUtils::GetInt("Coins", 5), 5);
}

TEST(DeviceUtil, KeepsItsIdentifierWhenTheFoldersMove) {
    Preferences store;
    UPlayerUtils::Save("Coins", 12);
    const std::string account = USDKUtils::UUser::UID();
    const std::string before = std::exchange(Machine::This().deviceId, "00000000000000000000000000000001");
    EXPECT_EQ(UPlayerUtils::GetInt("Coins"), 12);
    EXPECT_EQ(USDKUtils::UUser::UID(), account);
    EXPECT_EQ(account.size(), 9u);
    Machine::This().deviceId = before;
}

} // namespace
