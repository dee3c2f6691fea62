/*
 * Checks that values saved through UPlayerUtils come back unchanged but do not lie under their
 * plain key, and that the account id belongs to the store and not to its path. The Preferences
 * object made last is the one the host classes use.
 */
#include "engine/files/Preferences.h"
#include "host/DeviceUtil.h"
#include "host/UPlayerUtils.h"
#include "host/USDKUtils.h"
#include "support/TemporaryFolder.h"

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

TEST(DeviceUtil, HasItsIdentifierInTheStoreAndNowhereElse) {
    const TemporaryFolder folder;
    std::string account;
    {
        // The inner block closes the store before its folder is renamed.
        const Preferences store(folder.path / "preferences");
        UPlayerUtils::Save("Coins", 12);
        account = USDKUtils::UUser::UID();
    }
    std::filesystem::rename(folder.path / "preferences", folder.path / "moved");
    const Preferences moved(folder.path / "moved");
    EXPECT_EQ(UPlayerUtils::GetInt("Coins"), 12);
    EXPECT_EQ(USDKUtils::UUser::UID(), account);
    EXPECT_EQ(account.size(), 9u);

    Preferences older;
    // An identifier already kept in the older plain form is returned as it is.
    older.SetText("UID", std::string(32, 'a'));
    EXPECT_EQ(DeviceUtil::DeviceIdentifier(), std::string(32, 'a'));
}

} // namespace
