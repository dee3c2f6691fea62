#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/NpcController.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/progress/MissionsManager.h"
#include "support/GameTest.h"

namespace {

/// What the game tells a player before a level, held against what he needs there.
class AdviceTest : public GameTest {
protected:
    static constexpr float Dear = 1.25f; ///< so many times the price of another way

    /// One thing that a rifle can be made of, and what that costs.
    struct Make {
        float coins;
        WeaponProperty does;
    };
    using Makes = std::vector<Make>; ///< the cheapest first

    static bool IsSoldRifle(const WeaponEntity& row) {
        return row.use && row.festival == 0 && row.weaponType == "Sniper";
    }
    /// What the level takes in truth: its people serve other missions, too, and the easiest of them counts.
    static MissionEntity Truth(const MissionEntity& asked) {
        MissionEntity truth = asked;
        for (const MissionEntity& other : ConfigManager::Instance()->lstMissionEntity)
            if (other.level == asked.level)
                truth.damage = std::min(truth.damage, other.damage);
        return truth;
    }

    /// Whether a hit on the body fells, and they are large enough in the scope.
    static bool Fells(const WeaponProperty& does, const MissionEntity& mission) {
        const float share = does.range < mission.range ? 0.8f : 1;
        return does.damage * share >= mission.damage && does.zoomLevels >= mission.maxZoom;
    }

    static Makes MakesOf(const WeaponData& rifle) {
        Makes makes{{static_cast<float>(LibraryPrice(rifle).coin),
                     WeaponData(*rifle.weaponEntity, 0).weaponProperty}};
        for (const ComponentData& part : rifle.lstComponent) {
            if (part.category == "muffler")
                continue;
            const std::size_t before = makes.size();
            for (int levels = 1; levels <= ComponentData::MAX_LEVEL; ++levels) {
                float coins = 0;
                for (int level = 0; level < levels; ++level)
                    coins += part.steps.at(static_cast<std::size_t>(level)).coinCost;
                for (std::size_t i = 0; i < before; ++i) {
                    makes.push_back({makes[i].coins + coins, makes[i].does});
                    makes.back().does += part.Total(levels);
                }
            }
        }
        std::ranges::sort(makes, {}, &Make::coins);
        return makes;
    }

    static bool GrowsOnTokens(const WeaponData& rifle) {
        return std::ranges::any_of(rifle.lstComponent,
                                   [](const ComponentData& part) { return part.steps.back().tokenCost > 0; });
    }

    /// All that a player can buy for coins.
    const std::map<std::string, Makes>& Shelf() {
        if (shelf_.empty())
            for (const WeaponManager::Weapon& rifle : WeaponManager::Instance()->All())
                if (IsSoldRifle(*rifle->weaponEntity) && LibraryPrice(*rifle).coin > 0 &&
                    !GrowsOnTokens(*rifle))
                    shelf_[rifle->id] = MakesOf(*rifle);
        return shelf_;
    }
    static float PriceFor(const Makes& makes, const MissionEntity& mission) {
        const auto first = std::ranges::find_if(makes, [&](const Make& make) {
            return Fells(make.does, mission) && make.does.clipSize >= mission.clipSize;
        });
        return first == makes.end() ? std::numeric_limits<float>::infinity() : first->coins;
    }
    float CheapestFor(const MissionEntity& mission) {
        float least = std::numeric_limits<float>::infinity();
        for (const auto& [id, makes] : Shelf())
            least = std::min(least, PriceFor(makes, mission));
        return least;
    }

    static void Equip(WeaponData& rifle, int level, bool isOwn) {
        const WeaponData as(*rifle.weaponEntity, level);
        *rifle.upgradeData = *as.upgradeData;
        rifle.upgradeData->isUnlock = isOwn;
        rifle.weaponProperty = as.weaponProperty;
    }

    /// Coins for the parts to which the game points, one after the other.
    static float PriceOfParts(WeaponData& rifle, const MissionEntity& mission) {
        float coins = 0;
        for (Readiness ready = Readiness::For(mission);
             !ready.IsWeaponEnough() && ready.ToBetter() == Readiness::Way::Parts;
             ready = Readiness::For(mission)) {
            const ComponentCategory part = ready.Parts()->parts.front();
            coins += rifle.GetNextLevelData(part)->coinCost;
            rifle.Upgrade(part);
        }
        return coins;
    }

    /// What is wrong with what he is told. What costs nothing, and a wrong class, are no matter here.
    std::string Judge(WeaponData& rifle, const MissionEntity& mission, const MissionEntity& truth,
                      float cheapest) {
        const Readiness ready = Readiness::For(mission);
        if (ready.isHandedOut || !ready.HasRightClass())
            return "";
        const bool isEnough = Fells(rifle.weaponProperty, truth);
        if (ready.IsWeaponEnough() != isEnough)
            return "told the contrary";
        const bool isSent = ready.ToBetter() == Readiness::Way::Weapons;
        const auto other = isSent ? ready.OtherWeapon() : std::nullopt;
        if (other && other->isReady)
            return "";
        if (isEnough)
            return isSent ? "sent for another in vain" : "";
        const auto makes = other ? Shelf().find(other->weapon->id) : Shelf().end();
        const float price = !isSent                  ? PriceOfParts(rifle, mission)
                            : makes != Shelf().end() ? PriceFor(makes->second, truth)
                                                     : std::numeric_limits<float>::infinity();
        return price <= Dear * cheapest ? "" : isSent ? "a dear rifle" : "dear parts";
    }

private:
    std::map<std::string, Makes> shelf_;
};

} // namespace

TEST_F(AdviceTest, NobodyIsSentForWhatHeDoesNotNeed) {
    Give("passed up to 1-3");
    std::map<std::string, std::vector<std::string>> faults;
    for (int chapter = 1; chapter <= MissionsManager::Chapters; ++chapter)
        for (int level = chapter == 1 ? 4 : 1; level <= MissionsManager::LevelsOfChapter; ++level) {
            const MissionEntity& mission = *ConfigManager::Instance()->GetMissionEntity(chapter, level);
            const MissionEntity truth = Truth(mission);
            const float cheapest = CheapestFor(truth);
            for (const WeaponManager::Weapon& rifle : WeaponManager::Instance()->All()) {
                const int tier = rifle->GetLevel();
                if (!IsSoldRifle(*rifle->weaponEntity) || tier > chapter || tier < chapter - 2)
                    continue;
                for (const int parts : {0, ComponentData::MAX_LEVEL}) {
                    Equip(*rifle, parts, true);
                    WeaponManager::Instance()->SelectWeapon(rifle->id);
                    if (const std::string fault = Judge(*rifle, mission, truth, cheapest); !fault.empty())
                        faults[fault].push_back(mission.id + " with " + rifle->id +
                                                (parts ? " finished" : " new"));
                    Equip(*rifle, 0, rifle->id == "103");
                }
            }
            MissionsManager::Instance()->RegisterMainPass(mission.id);
        }
    for (const auto& [fault, where] : faults) {
        std::string all;
        for (const std::string& each : where)
            all += "\n  " + each;
        ADD_FAILURE() << fault << ", " << where.size() << " times:" << all;
    }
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
