#include "core/MissionId.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/NpcController.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "support/GameTest.h"

namespace {

constexpr std::array Parts{ComponentCategory::ammo, ComponentCategory::body, ComponentCategory::muzzle,
                           ComponentCategory::scope};
using Levels = std::array<int, Parts.size()>;

/// One thing that a weapon can be made of, and what its parts cost.
struct Make {
    Levels levels{};
    float coins = 0;
    WeaponProperty does;
};
using Makes = std::vector<Make>; ///< the cheapest first

const Makes& MakesOf(const WeaponData& weapon) {
    static std::map<std::string, Makes> known;
    Makes& makes = known[weapon.id];
    if (!makes.empty())
        return makes;
    makes.push_back({.does = WeaponData(*weapon.weaponEntity, 0).weaponProperty});
    for (std::size_t part = 0; part < Parts.size(); ++part) {
        const auto data =
            std::ranges::find(weapon.lstComponent, NameOf(Parts[part]), &ComponentData::category);
        if (data == weapon.lstComponent.end())
            continue;
        for (const Make& before : Makes(makes)) {
            Make make = before;
            for (const WeaponProperty& step : data->steps) {
                ++make.levels[part];
                make.coins += step.coinCost;
                make.does += step;
                makes.push_back(make);
            }
        }
    }
    std::ranges::sort(makes, {}, &Make::coins);
    return makes;
}

/// Whom nobody advises: he knows all prices, and takes the cheapest way to a weapon that is enough.
struct Miser {
    std::map<std::string, Levels> owns;

    struct Way {
        float coins = std::numeric_limits<float>::infinity();
        std::string weapon;
        Levels levels{};
    };
    Way To(const MissionEntity& mission) const {
        const FitFor fit(mission);
        Way best;
        for (const WeaponManager::Weapon& weapon : WeaponManager::Instance()->All()) {
            const auto own = owns.find(weapon->id);
            const bool isOwn = own != owns.end();
            if (!IsSold(*weapon) || !fit.With(*weapon->weaponEntity, MakesOf(*weapon).back().does).IsEnough())
                continue;
            const float had = isOwn ? std::ranges::find(MakesOf(*weapon), own->second, &Make::levels)->coins
                                    : -static_cast<float>(LibraryPrice(*weapon).coin);
            const auto make = std::ranges::find_if(MakesOf(*weapon), [&](const Make& each) {
                return (!isOwn || std::ranges::equal(each.levels, own->second, std::greater_equal())) &&
                       fit.With(*weapon->weaponEntity, each.does).IsEnough();
            });
            if (make->coins - had < best.coins)
                best = {make->coins - had, weapon->id, make->levels};
        }
        return best;
    }
    float GetReady(const MissionEntity& mission) {
        const Way way = To(mission);
        owns[way.weapon] = way.levels;
        return way.coins;
    }

private:
    /// For coins alone, with its parts.
    static bool IsSold(const WeaponData& weapon) {
        const WeaponEntity& row = *weapon.weaponEntity;
        return row.use && row.festival == 0 && LibraryPrice(weapon).coin > 0 &&
               std::ranges::none_of(weapon.lstComponent, [](const ComponentData& part) {
                   return part.steps.back().tokenCost > 0;
               });
    }
};

/// What the game tells a player before a level, held against all that he could do.
class AdviceTest : public GameTest {
protected:
    static void Equip(WeaponData& rifle, int level, bool isOwn) {
        const WeaponData as(*rifle.weaponEntity, level);
        *rifle.upgradeData = *as.upgradeData;
        rifle.upgradeData->isUnlock = isOwn;
        rifle.weaponProperty = as.weaponProperty;
    }

    /// Does what he is told until nothing is red, and answers what that costs.
    static float Obey(const MissionEntity& mission) {
        float paid = 0;
        for (int deeds = 0; deeds < 30; ++deeds) {
            const Readiness ready = Readiness::For(mission);
            const auto told = ready.IsWeaponEnough() ? std::nullopt : ready.Best();
            if (!told)
                return ready.IsWeaponEnough() ? paid : std::numeric_limits<float>::infinity();
            WeaponData& weapon = *told->weapon;
            if (!told->isOwn) {
                paid += static_cast<float>(LibraryPrice(weapon).coin);
                weapon.Unlock();
            }
            if (ready.weapon != told->weapon)
                WeaponManager::Instance()->SelectWeapon(weapon.id);
            else {
                paid += weapon.GetNextLevelData(told->plan.parts.front())->coinCost;
                weapon.Upgrade(told->plan.parts.front());
            }
        }
        return std::numeric_limits<float>::infinity();
    }

    static void InEachLevel(const std::function<void(const MissionEntity&)>& act) {
        for (int level = 3; level < MissionsManager::Chapters * MissionsManager::LevelsOfChapter; ++level) {
            const MissionEntity& mission = *ConfigManager::Instance()->GetMissionEntity(
                level / MissionsManager::LevelsOfChapter + 1, level % MissionsManager::LevelsOfChapter + 1);
            if (!Readiness::For(mission).isHandedOut)
                act(mission);
            MissionsManager::Instance()->RegisterMainPass(mission.id);
        }
    }
};

} // namespace

TEST_F(AdviceTest, NobodyIsSentForWhatHeDoesNotNeed) {
    constexpr float dear = 1.25f; // times the price of another way
    Give("passed up to 1-3");
    std::string faults;
    InEachLevel([&](const MissionEntity& mission) {
        const int chapter = MissionId(mission.id).chapter;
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
                const float least =
                    Miser{.owns = {{rifle->id, {level, level, level, level}}}}.To(mission).coins;
                if (told && told->plan.InCoins() > dear * least)
                    faults += "\n  " + mission.id + " with " + rifle->id +
                              (level ? " finished: " : " new: ") + told->weapon->id + " for " +
                              std::to_string(told->plan.price) + ", not " +
                              std::to_string(std::lround(least));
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
        for (const WeaponManager::Weapon& weapon : WeaponManager::Instance()->All())
            if (Campaign::LevelThatGives(weapon->id))
                miser.owns.try_emplace(weapon->id);
        if (mission.id == "Main_02_01") // the first rifle got the best of all parts
            miser.owns["101"].fill(ComponentData::MAX_LEVEL);
        paid += Obey(mission), least += miser.GetReady(mission);
        EXPECT_LE(paid, least) << "up to " << mission.id;
    });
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
        for (NpcController& man = Person(c.man); man.IsAlive(); ++hits)
            man.OnHit(damage, {}, nullptr, 0, {}, HitPos::Body, HitType::Bullet);
        EXPECT_EQ(hits, c.hits) << c.level;
    }
}
