/*
 * Plays the same mission twice without firing back, once in the first gear and once after
 * upgrades, and compares how long the player lasts. Each run begins the game from a named save,
 * upgrades the gear, starts the mission and waits for the first hit and then for death.
 */
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "support/GameTest.h"

namespace {

class GearInFightTest : public GameTest {
protected:
    struct Stand {
        float health;
        double seconds; ///< from the first hit to the last
    };
    /// Without a shot, in his first clothes, which are so much better.
    Stand StandStill(int levels) {
        Begin({.save = "passed up to 2-3, holds weapon 101", .framesPerSecond = 30});
        EquipmentManager& gear = *EquipmentManager::Instance();
        // Each round raises every default piece once, so 6 levels mean six upgrades for each. This
        // comes before the mission starts, since the player's health is compared with the gear's
        // as soon as it has.
        for (int level = 0; level < levels; ++level)
            for (const auto piece : EquipmentManager::DefaultPieces)
                gear.UpgradeEquipment(piece);
        StartMission("Main_02_04");
        const PlayerController& player = *MissionCtrl::Player();
        EXPECT_EQ(player.curHp, gear.GetHPShow());
        Wait("the first hit", [&] { return !player.CheckFullHp(); });
        // Timing starts at the first hit, so the wait before anyone shoots does not blur the
        // comparison.
        const double first = GetWorld().clock.now;
        Wait(
            "the last hit", [&] { return !player.IsAlive(); }, 120);
        return {player.maxHp, GetWorld().clock.now - first};
    }
};

TEST_F(GearInFightTest, BetterGearLetsOneStandLongerByWhatItGives) {
    const Stand first = StandStill(0), better = StandStill(6);
    EXPECT_GT(better.health, 1.5f * first.health);
    // With 1.6 times the health, for example, he must last between 1.4 and 1.8 times as long.
    EXPECT_NEAR(better.seconds / first.seconds, better.health / first.health, 0.2);
}

} // namespace
