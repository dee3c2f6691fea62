/*
 * Checks that whatever a deal changes reaches the disk in one flush, so that a kill finds either
 * the whole deal or nothing of it. The number of flushes is read from the saved files themselves
 * and not asked of the running game. Each deal is called directly, and the number before it is
 * compared with the number after it.
 */
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/PreferenceFile.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "support/GameTest.h"

namespace {

using OneFlushTest = GameTest;

std::uint64_t FlushesSoFar() {
    preferences::Content content;
    // The journal is applied after the main file, as it continues it. A file that is not there
    // counts as empty.
    for (const char* file : {"preferences", "preferences.journal"})
        preferences::Apply(ReadFile((Folders::Saves() / file).string()).value_or(""), content);
    return content.last;
}

TEST_F(OneFlushTest, NoKillCanPartAPaymentFromWhatItIsFor) {
    Give("5000 coins, 50 diamonds");
    StartMission("Main_01_02");
    ItemManager& items = *ItemManager::Instance();
    // Makes the callback that hands out the weapon as part of the payment; both must land in the
    // same flush.
    const auto unlock = [](const char* id) { return [id] { WeaponManager::Instance()->UnlockWeapon(id); }; };
    Mail letter;
    letter.id = "welcome";
    letter.rewardList = {"Item_101_5"};
    const std::pair<const char*, std::function<void()>> deals[]{
        {"a price", [&] { items.Cost(ItemType::Coin, 10, unlock("102")); }},
        {"two prices",
         [&] { items.CostTwo(ItemType::Coin, ItemType::Diamond, 10, 10, CostType::None, unlock("103")); }},
        {"a reward", [&] { items.AddAllReward("Item_Coin_5,Item_Diamond_5"); }},
        {"a letter", [&] { MailMgr::Instance()->Claim(letter); }},
        {"a victory", [] { Settlement::Of(*MissionCtrl::Current()).Pay(*MissionCtrl::Current()); }},
    };
    for (const auto& [name, deal] : deals) {
        const std::uint64_t before = FlushesSoFar();
        deal();
        // Read with no frame in between, so the flush must be done when the deal returns. From 7
        // it must go to 8: still 7 would mean that nothing was saved, 9 that the deal was split.
        EXPECT_EQ(FlushesSoFar(), before + 1) << name;
    }
}

} // namespace
