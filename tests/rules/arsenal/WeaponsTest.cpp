/*
 * Exercises the shared weapon manager: what a new player holds, how part levels add up and wait,
 * what a save keeps, and how the damage of a shot is worked out. A test changes state through the
 * manager and often calls Restart, then reads the weapons anew to see what was stored. The damage
 * tests steer one calculation from outside, through the mission row, mission controller and
 * mission type of the shared GameController. Some tests point a weapon at a local copy of its
 * table row, so that a case can rewrite a cell without touching the table.
 */
#include "app/GameController.h"
#include "core/HouseNews.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/MissionsManager.h"
#include "support/GameTest.h"

namespace {

using WeaponsTest = GameTest;
using DamageTest = GameTest;

WeaponManager& Weapons() { return *WeaponManager::Instance(); }

/// Writes down what the weapons tell.
struct Listener : Referable {
    // Words are appended in the order of the calls, with a space after them, so one comparison
    // checks order, number and absence of notices.
    std::string heard;
    void Equiped() { heard += "equiped "; }
    void Upgraded() { heard += "upgraded "; }
    void Updated() { heard += "updated "; }

    Listener() {
        EngineNotifications::WeaponEquiped.Add({this, &Listener::Equiped});
        EngineNotifications::WeaponUpgradeEffect.Add({this, &Listener::Upgraded});
        EngineNotifications::WeaponUpdate.Add({this, &Listener::Updated});
    }
};

// Builds a body row for 117. The damage text holds the gains of the levels, separated by slashes.
WeaponUpgradeEntity Part(const char* damage, const char* wait = "") {
    WeaponUpgradeEntity row;
    row.gunID = "117";
    row.category = "body";
    row.damage = damage;
    row.waitTime = wait;
    return row;
}

} // namespace

TEST_F(WeaponsTest, ANewPlayerCarriesTheFirstRifleAndOwnsOne) {
    EXPECT_EQ(Weapons().GetCurWeaponID(), "117");
    // The rifle in hand does not count as owned: 117 is carried yet locked, while 103 is unlocked,
    // and GetHasMaxWeapon answers with the owned one.
    EXPECT_FALSE(Weapons().CheckWeaponUnlock("117"));
    EXPECT_TRUE(Weapons().CheckWeaponUnlock("103"));
    EXPECT_EQ(Weapons().GetHasMaxWeapon(), "103");
    EXPECT_EQ(Weapons().GetCurWeaponProperty().damage, Weapons().GetCurWeaponEntity()->damage);
}

TEST_F(WeaponsTest, LevelsOfAPartAddUp) {
    // Total(n) sums the first n cells: 10 + 20 + 30 gives 60 at level 3, and without an argument
    // all five give 150. Level 0 and an empty cell both add nothing.
    const ComponentData part(Part("10/20/30/40/50"));
    EXPECT_EQ(part.Total(0).damage, 0);
    EXPECT_EQ(part.Total(3).damage, 60);
    EXPECT_EQ(part.Total().damage, 150);
    EXPECT_EQ(ComponentData(Part("")).Total().damage, 0);
}

TEST_F(WeaponsTest, ABetterPartLastsAndIsToldInOrder) {
    const WeaponManager::Weapon rifle = Weapons().GetWeaponData("101");
    // Both numbers are read before the upgrade, because rifle is the live weapon and its
    // properties change in place.
    const float before = rifle->weaponProperty.damage;
    const float more = rifle->GetNextLevelData(ComponentCategory::body)->damage;
    {
        // The block ends the listener's life before the restart, so its string covers just this
        // one upgrade.
        Listener listener;
        rifle->Upgrade(ComponentCategory::body);
        EXPECT_EQ(listener.heard, "upgraded updated ");
    }
    EXPECT_GT(more, 0);
    EXPECT_EQ(rifle->weaponProperty.damage, before + more);
    Restart();
    // The weapon is fetched again, since rifle was obtained before the restart and would not show
    // what the save brought back.
    EXPECT_EQ(Weapons().GetWeaponData("101")->weaponProperty.damage, before + more);
    EXPECT_EQ(Weapons().GetWeaponData("101")->upgradeData->bodyLevel, 1);
}

TEST_F(WeaponsTest, PartsHaveATop) {
    const WeaponManager::Weapon rifle = Weapons().GetWeaponData("101");
    // Seven calls against a top of five: the last two must be ignored rather than push the level
    // on.
    for (int i = 0; i < 7; ++i)
        rifle->Upgrade(ComponentCategory::scope);
    EXPECT_EQ(rifle->upgradeData->scopeLevel, 5);
    EXPECT_FALSE(rifle->GetNextLevelData(ComponentCategory::scope));
    // A muffler has a single level, so one upgrade already leaves no next one. The category none
    // has no levels to offer either.
    rifle->Upgrade(ComponentCategory::muffler);
    EXPECT_FALSE(rifle->GetNextLevelData(ComponentCategory::muffler)); // fitted
    EXPECT_FALSE(Weapons().GetWeaponData("205")->GetNextLevelData(ComponentCategory::none));
}

TEST_F(WeaponsTest, SomeStepsTakeTime) {
    struct Case {
        int level;         ///< of the clip, before
        const char* ready; ///< three quarters of the row's minutes; empty: at once
    };
    for (const auto& [level, ready] :
         {Case{0, ""}, Case{2, "2026-12-26 10:07:01"}, Case{4, "2026-12-26 10:57:01"}}) {
        // A fresh game with a fixed clock for each case, so that the ready time can be compared as
        // exact text.
        Begin({.date = "2026-12-26 10:00:00"});
        const WeaponManager::Weapon rifle = Weapons().GetWeaponData("110");
        // Upgrade raises the level at once, whatever the row's minutes, which makes it fit for
        // reaching the starting level. UpgradeWithCoin is the call that may begin a wait instead.
        while (rifle->upgradeData->clipLevel < level)
            rifle->Upgrade(ComponentCategory::clip);
        rifle->UpgradeWithCoin(ComponentCategory::clip);
        Skip(std::chrono::minutes(1));
        // The second call comes a minute into the wait. The ready time must stay as it was, so
        // asking again neither restarts the wait nor raises the level.
        if (*ready)
            rifle->UpgradeWithCoin(ComponentCategory::clip); // waits already
        EXPECT_EQ(rifle->GetWaitTime(ComponentCategory::clip), ready);
        EXPECT_EQ(rifle->upgradeData->clipLevel, *ready ? level : level + 1);
        Restart();
        // The wait is part of the save: the same ready time is read back after the restart.
        // Upgrade then ends it early and grants the level, so both kinds of step finish at level +
        // 1.
        const WeaponManager::Weapon later = Weapons().GetWeaponData("110");
        EXPECT_EQ(later->GetWaitTime(ComponentCategory::clip), ready);
        if (*ready)
            later->Upgrade(ComponentCategory::clip);
        EXPECT_EQ(later->GetWaitTime(ComponentCategory::clip), "");
        EXPECT_EQ(later->upgradeData->clipLevel, level + 1);
    }
}

TEST_F(WeaponsTest, LentOnesHaveAllPartsAtOneLevelAndAreNotKept) {
    // InitWeaponData builds a weapon apart from the manager's own. The player's 117 has no parts
    // yet, so its damage plus the greatest gain of the parts must equal the lent one's.
    const WeaponManager::Weapon lent = WeaponManager::InitWeaponData("117", 5);
    const WeaponProperty& own = Weapons().GetCurWeaponProperty();
    EXPECT_FLOAT_EQ(lent->weaponProperty.damage,
                    own.damage + lent->GetWeaponMaxAttributeByComponentCategory().damage);
    EXPECT_EQ(lent->upgradeData->scopeLevel, 5);
    EXPECT_TRUE(lent->upgradeData->HasMuffler());
    // The muffler comes with level 5 and is still absent at 4. The manager's 117 stays at level 0
    // throughout, and an unknown id yields a null pointer.
    EXPECT_FALSE(WeaponManager::InitWeaponData("117", 4)->upgradeData->HasMuffler());
    EXPECT_FALSE(WeaponManager::InitWeaponData("201", 5)->upgradeData->HasMuffler()) << "it takes none";
    EXPECT_EQ(Weapons().GetWeaponData("117")->upgradeData->scopeLevel, 0);
    EXPECT_EQ(WeaponManager::InitWeaponData("999", 5), nullptr);
}

TEST_F(WeaponsTest, AllPartsAtOnceAreWhatTheNextStartSays) {
    // Plants a running wait by hand, keyed by the part's name. UpgradeMaxlevel has to remove it,
    // or a wait would remain on a clip that is already at its top.
    Weapons().GetWeaponData("101")->upgradeData->upgradeDic["clip"] = "2026-12-26 10:07:01";
    Weapons().UpgradeMaxlevel("101");
    EXPECT_EQ(Weapons().GetWeaponData("101")->GetWaitTime(ComponentCategory::clip), "")
        << "diamonds would end it for no level";
    // A copy, not a reference, because these values must outlast the restart and be compared with
    // those worked out from the save.
    const WeaponProperty now = Weapons().GetWeaponData("101")->weaponProperty;
    Restart();
    const WeaponProperty& later = Weapons().GetWeaponData("101")->weaponProperty;
    EXPECT_EQ(std::tuple(now.damage, now.range, now.stability, now.clipSize),
              std::tuple(later.damage, later.range, later.stability, later.clipSize));
    EXPECT_TRUE(Weapons().GetWeaponData("101")->upgradeData->HasMuffler());
}

TEST_F(WeaponsTest, StoredLevelsStayWithinTheirBounds) {
    // Each row gives the stored number, the level kept for clip and scope, and the muffler's. -1
    // is lifted to 0 and 99 cut to 5, while a muffler stored as 3 becomes 1, its own top.
    for (const auto& [stored, kept, muffler] : {std::tuple(-1, 0, 0), {3, 3, 1}, {99, 5, 1}}) {
        WeaponDatas save = Weapons().Save();
        for (UpgradeData& weapon : save.lstUpgradeData)
            weapon.clipLevel = weapon.scopeLevel = weapon.mufflerLevel = stored;
        Weapons().Load(&save);
        Restart();
        const UpgradeData& levels = *Weapons().GetWeaponData("110")->upgradeData;
        EXPECT_EQ(std::tuple(levels.clipLevel, levels.scopeLevel, levels.mufflerLevel),
                  std::tuple(kept, kept, muffler));
    }
}

TEST_F(WeaponsTest, ASaveThatNamesNoWeaponOfTheGameGoesOnWithTheFirst) {
    // This record has an unknown current weapon and an empty weapon list. The first rifle takes
    // over, and weapons absent from the list still exist: 205 has its scope at level 5 without any
    // stored entry.
    WeaponDatas stored;
    stored.curWeaponID = "999";
    Weapons().Load(&stored);
    Restart();
    EXPECT_EQ(Weapons().GetCurWeaponID(), "117");
    EXPECT_EQ(Weapons().GetWeaponData("205")->upgradeData->scopeLevel, 5);
}

TEST_F(WeaponsTest, AnOwnedOneIsWorthPartOfItsPrice) {
    // The weapon is pointed at this copy, so setting row.price below changes what
    // ReturnWeaponPrice reads.
    WeaponEntity row = *Weapons().GetWeaponEntity("101");
    Weapons().GetWeaponData("101")->weaponEntity = &row;
    // A price is coins, a slash, then diamonds; in these rows the larger number decides the
    // currency of the refund. The worths fit six tenths cut to whole tens: 1005 gives 603 and so
    // 600, 300 gives 180, and 9 gives 5.4 and so 0.
    for (const auto& [price, worth] : {std::pair("1005/50", GetRewardItem::Of(ItemType::Coin, 600)),
                                       std::pair("5/300", GetRewardItem::Of(ItemType::Diamond, 180)),
                                       std::pair("8/9", GetRewardItem::Of(ItemType::Diamond, 0))}) {
        row.price = price;
        EXPECT_EQ(Weapons().ReturnWeaponPrice("101"), worth);
    }
}

TEST_F(WeaponsTest, TheOfferOfTheDayIsOnePickADay) {
    const std::string offer = Weapons().pushWeaponID;
    const WeaponManager::Weapon weapon = Weapons().GetWeaponData(offer);
    ASSERT_TRUE(weapon);
    EXPECT_TRUE(WeaponManager::GetWeaponType(offer) == WeaponType::Sniper && !weapon->IsUnlock() &&
                !weapon->IsVip());
    // Buying the offer must not cause a new pick on the same day, even after a restart. A day
    // later the id has to differ, since the old offer is now owned and an offer is a locked
    // weapon.
    Weapons().UnlockWeapon(offer);
    Restart();
    EXPECT_EQ(Weapons().pushWeaponID, offer);
    Restart(std::chrono::days(1));
    EXPECT_NE(Weapons().pushWeaponID, offer);
}

TEST_F(WeaponsTest, AChapterOffersItsRiflesForDiamonds) {
    EXPECT_FALSE(Weapons().HaveWeaponCanshow()) << "those of the first cost coins, or much effort";
    MissionsManager::Instance()->RegisterMainPass("Main_01_29"); // the next chapter is near
    EXPECT_TRUE(Weapons().HaveWeaponCanshow());
    // Unlocks the weapons of level 2, the ones that passing Main_01_29 brought into view, after
    // which there is nothing left to show.
    for (const WeaponManager::Weapon& weapon : Weapons().All())
        if (weapon->GetLevel() == 2)
            Weapons().UnlockWeapon(weapon->id);
    EXPECT_FALSE(Weapons().HaveWeaponCanshow()) << "none is lacking";
}

TEST_F(WeaponsTest, SomeDemandsDoNotCountForSome) {
    WeaponEntity row = *Weapons().GetCurWeaponEntity();
    Weapons().GetCurWeaponData()->weaponEntity = &row;
    // Sets the cell and returns five flags, where a number in the cell is the index of the flag
    // that turns true. Numbers are split by a bar, so "1|3" sets the second and fourth; 7 lies
    // past the end and is ignored.
    const auto freeWith = [&](const char* excluded) {
        row.excludeProperty = excluded;
        return WeaponManager::GetFreeCheck(*Weapons().GetCurWeaponEntity());
    };
    EXPECT_EQ(freeWith(""), (std::array{false, false, false, false, false}));
    EXPECT_EQ(freeWith("2"), (std::array{false, false, true, false, false}));
    EXPECT_EQ(freeWith("1|3"), (std::array{false, true, false, true, false}));
    EXPECT_EQ(freeWith("7"), freeWith(""));
}

namespace {
struct MissionWithCard : MissionCtrlBase {
    FightAddition card{FightAddition::Type::DamageUp, 20};
    std::string GetMissionID() const override { return "Main_01_01"; }
    const FightAddition* GetFightAdd(FightAddition::Type type) const override {
        // The answer points into this object, so it is good for as long as the mission exists.
        // Other types get null, meaning no such card.
        return type == card.type ? &card : nullptr;
    }
};
} // namespace

TEST_F(DamageTest, FallsWithDistanceAndGrowsWithTheCard) {
    WeaponProperty weapon;
    weapon.damage = 100;
    weapon.range = 250;
    MissionEntity mission = *ConfigManager::Instance()->GetMissionEntity("Main_01_01");
    // Changes the distance in the local mission row, which the controller points to once
    // SetCurMissionEntity has run.
    const auto damageAt = [&](float range) {
        mission.range = range;
        return weapon.GetRealDamage();
    };
    EXPECT_FLOAT_EQ(weapon.GetRealDamage(), 100);
    GameController::Instance()->SetCurMissionEntity(&mission);
    EXPECT_FLOAT_EQ(damageAt(250), 100);
    // The target is 50 beyond a range of 250, a fifth of it, so a fifth of the damage is lost: 100
    // becomes 80. The card's 20 percent then multiplies what is left, 80 * 1.2 = 96.
    EXPECT_FLOAT_EQ(damageAt(300), 80);
    GameController::Instance()->missionCtrl = &GetWorld().Create("Mission").Add<MissionWithCard>();
    EXPECT_FLOAT_EQ(damageAt(250), 120);
    EXPECT_FLOAT_EQ(damageAt(300), 96);
    GameController::Instance()->missionType = MissionType::Pvp; // the row of the last level stays there
    EXPECT_FLOAT_EQ(damageAt(300), damageAt(250));
}

namespace {
struct AgentRun : MissionCtrlBase {
    Shooter shooter;
    std::map<FightAddition::Type, float> totals;
    std::string GetMissionID() const override { return "Agent_01_01"; }
    std::optional<Shooter> GetShooter() const override { return shooter; }
    float GetFightBuffTotal(FightAddition::Type type) const override {
        // A type that is not in the map counts as 0, so a test lists just the cards it needs.
        const auto total = totals.find(type);
        return total == totals.end() ? 0 : total->second;
    }
};
} // namespace

TEST_F(DamageTest, ARunsCardsMultiplyByClassAndHealth) {
    using enum FightAddition::Type;
    const WeaponProperty weapon{.name = "", .damage = 100, .range = 10'000};
    AgentRun& run = GetWorld().Create("Run").Add<AgentRun>();
    GameController::Instance()->missionCtrl = &run;
    GameController::Instance()->missionType = MissionType::Agent;
    // The default shooter counts as a sniper in full health: 100 * 1.3 * 1.1 * 1.2 = 171.6. The
    // rocket, low health and headshot entries must leave this number alone.
    run.totals = {{SniperDamageUp, 30}, {RocketDamageUp, 90}, {DamageUp, 10},
                  {FullHpDamageUp, 20}, {LowHpDamageUp, 5},   {HeadshotDamageUp, 50}};
    constexpr float Gloves = 1.01f; // the first ones add a hundredth
    EXPECT_FLOAT_EQ(weapon.GetRealDamage(), Gloves * 171.6f);
    // No longer in full health, with a count of 3 for the low health card: 3 * 5 percent gives the
    // factor 1.15, and the factor 1.2 falls away.
    run.shooter = {WeaponType::Sniper, false, 3};
    EXPECT_FLOAT_EQ(weapon.GetRealDamage(), Gloves * 100 * 1.3f * 1.1f * 1.15f);
    // A negative DamageUp does lower the damage, to 80, but a negative low health total is left
    // out, or the result would be 68.
    run.totals = {{DamageUp, -20}, {LowHpDamageUp, -5}, {HeadshotDamageUp, 50}};
    EXPECT_FLOAT_EQ(weapon.GetRealDamage(), Gloves * 80);
    // The run's 50 plus 2 from the clothes a new player wears. In a main mission the same call
    // answers 0.
    EXPECT_FLOAT_EQ(WeaponManager::GetHeadDamageBuff(), 52);
    GameController::Instance()->missionType = MissionType::Main;
    EXPECT_FLOAT_EQ(WeaponManager::GetHeadDamageBuff(), 0);
}
