/*
 * Holds the advice given before a level against independent reckonings. Readiness says whether the
 * weapon in hand is enough, what to buy if it is not, and how many hits a man takes. The price of
 * that advice is compared with what a Miser would spend, and the number of hits with real hits in
 * a started mission. Weapons are set to a wanted state by hand, so the tests need no shopping of
 * their own.
 */
#include "core/MissionId.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/progress/MissionsManager.h"
#include "support/Buyers.h"
#include "support/GameTest.h"

namespace {

/// What the game tells a player before a level, held against all that he could do.
class AdviceTest : public GameTest {
protected:
    // Takes parts and properties from a fresh copy at the wanted level, because the two belong
    // together. Ownership is set after the parts are copied, since the copy overwrites it.
    static void Equip(WeaponData& rifle, int level, bool isOwn) {
        const WeaponData as(*rifle.weaponEntity, level);
        *rifle.upgradeData = *as.upgradeData;
        rifle.upgradeData->isUnlock = isOwn;
        rifle.weaponProperty = as.weaponProperty;
    }
};

} // namespace

TEST_F(AdviceTest, NobodyIsSentForWhatHeDoesNotNeed) {
    constexpr float dear = 1.25f; // times the price of another way
    Give("passed up to 1-3");
    std::string faults;
    InEachLevel([&](const MissionEntity& mission) {
        const int chapter = MissionId(mission.id).chapter;
        // Looks at the sniper rifles that a player may sensibly carry: in chapter 5 those of tiers
        // 3, 4 and 5. Each is tried with new parts and with finished ones.
        for (const WeaponManager::Weapon& rifle : WeaponManager::Instance()->All()) {
            const int tier = rifle->GetLevel();
            if (!rifle->weaponEntity->use || tier > chapter || tier < chapter - 2 ||
                WeaponManager::GetWeaponType(rifle->id) != WeaponType::Sniper)
                continue;
            for (const int level : {0, ComponentData::MAX_LEVEL}) {
                Equip(*rifle, level, true);
                WeaponManager::Instance()->SelectWeapon(rifle->id);
                const Readiness ready = Readiness::For(mission);
                const auto told = ready.IsWeaponEnough() ? std::nullopt : ready.Best();
                // This Miser owns nothing but the rifle in hand, with its four parts at the same
                // level, so both sides start from the same state.
                const float least =
                    Miser{.owns = {{rifle->id, {level, level, level, level}}}}.To(mission).coins;
                // If the cheapest way costs 10,000 coins, advice for 12,500 still passes and
                // anything above is a fault. Faults are gathered in one text, so a single run
                // shows every level concerned.
                if (told && told->plan.InCoins() > dear * least)
                    faults += "\n  " + mission.id + " with " + rifle->id +
                              (level ? " finished: " : " new: ") + told->weapon->id + " for " +
                              std::to_string(told->plan.price) + ", not " +
                              std::to_string(std::lround(least));
                // Puts the rifle back to new and, unless it is 103, no longer owned. Otherwise it
                // would count as owned in the advice for the next one.
                Equip(*rifle, 0, rifle->id == "103");
            }
        }
    });
    EXPECT_EQ(faults, "");
}

TEST_F(AdviceTest, WhoDoesWhatHeIsToldPaysNoMoreThanAMiser) {
    Give("passed up to 1-3, holds weapon 101");
    Miser miser{.owns = {{"101", {}}}};
    float paid = 0, least = 0;
    InEachLevel([&](const MissionEntity& mission) {
        miser.TakeGifts(mission);
        // Both sums run on from level to level. A purchase may cost more than the Miser's at one
        // level if as much was saved before, but the total may not be higher at any level.
        paid += Obey(mission), least += miser.GetReady(mission);
        EXPECT_LE(paid, least) << "up to " << mission.id;
    });
}

TEST_F(AdviceTest, WhoseOwnCopyIsTooWeakIsHandedAFinishedOne) {
    Give("passed up to 10-30, owns weapon 101");
    int handedOut = 0;
    for (const MissionEntity& mission : ConfigManager::Instance()->lstMissionEntity)
        if (const LevelEntity* level = ConfigManager::Instance()->GetLevelEntity(mission.level);
            level && !level->trialWeapon.empty()) {
            WeaponData& own = *WeaponManager::Instance()->GetWeaponData(level->trialWeapon);
            WeaponManager::Instance()->SelectWeapon(own.id);
            // With new or finished parts the player must be ready, since a weak copy is replaced
            // for the mission. A finished one has to stay in his hands.
            for (const int parts : {0, ComponentData::MAX_LEVEL}) {
                Equip(own, parts, true);
                const Readiness ready = Readiness::For(mission);
                EXPECT_TRUE(ready.IsWeaponEnough()) << mission.id;
                EXPECT_FALSE(parts != 0 && ready.isHandedOut) << mission.id << " takes his own from him";
                handedOut += ready.isHandedOut;
            }
        }
    // Guards against a test that proves nothing: at least one level must really have handed a
    // weapon out.
    EXPECT_GT(handedOut, 0);
    Equip(*WeaponManager::Instance()->GetWeaponData("118"), 0, true);
    WeaponManager::Instance()->SelectWeapon("118");
    StartMission("Main_09_07");
    // His own 118 has new parts, so finished ammunition in the fight shows that he holds the copy
    // handed out.
    EXPECT_EQ(MissionCtrl::Weapon()->GetWeaponData()->upgradeData->ammoLevel, ComponentData::MAX_LEVEL);
}

TEST_F(AdviceTest, ItForeseesHowManyHitsAManTakes) {
    struct Case {
        const char *weapon, *level, *man;
        int hits;
    };
    for (const Case& c :
         {Case{"perfected weapon 120, holds weapon 120", "Main_08_10", "Ivo Sluice", 1}, // too far
          {"holds weapon 112", "Main_07_21", "man in plate 1", 2}}) {
        Restart();
        Give(c.weapon);
        StartMission(c.level);
        EXPECT_EQ(Readiness::For(*ConfigManager::Instance()->GetMissionEntity(c.level)).fit.shots, c.hits);
        const float damage = WeaponManager::Instance()->GetCurWeaponProperty().GetRealDamage();
        int hits = 0;
        // Hits the body with the damage of the current weapon until the man falls. The fatal hit
        // is counted too, and the sum must equal the forecast.
        for (NpcController& man = Person(c.man); man.IsAlive(); ++hits)
            man.OnHit(damage, {}, nullptr, 0, {}, HitPos::Body, HitType::Bullet);
        EXPECT_EQ(hits, c.hits) << c.level;
    }
}
