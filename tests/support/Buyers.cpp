/*
 * Works out what it costs to be ready for a mission, in two ways that can be compared. Obey
 * carries out the advice of Readiness one deed at a time and changes the game's own weapons. Miser
 * compares the makes that MakesOf lists for each weapon and writes only to his own map of weapons
 * and levels. InEachLevel walks the story in order and registers each level as passed, so what its
 * callback finds depends on the levels before it.
 */
#include "support/Buyers.h"

#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"

namespace {

// The index in this list is the index into Levels, so both need the same order and length.
constexpr std::array Parts{ComponentCategory::ammo, ComponentCategory::body, ComponentCategory::muzzle,
                           ComponentCategory::scope};
constexpr float Never = std::numeric_limits<float>::infinity();

/// One thing that a weapon can be made of, and what its parts cost.
struct Make {
    Miser::Levels levels{};
    float coins = 0;
    WeaponProperty does;
};
using Makes = std::vector<Make>; ///< the cheapest first

// Starts with the bare weapon and extends each make so far by each step of the next part: two
// parts with two steps each give 1, then 3, then 9 makes. The list is built once per id and kept;
// references to it stay valid, for a map doesn't move its values.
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
        // Walks a copy: the loop appends to the same vector, which may move it, and a make just
        // added must not get this part a second time.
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
    // To relies on this order: its first match is the cheapest, and back() is the dearest.
    std::ranges::sort(makes, {}, &Make::coins);
    return makes;
}

/// For coins alone, with its parts.
bool IsSold(const WeaponData& weapon) {
    const WeaponEntity& row = *weapon.weaponEntity;
    return row.use && row.festival == 0 && LibraryPrice(weapon).coin > 0 &&
           std::ranges::none_of(weapon.lstComponent,
                                [](const ComponentData& part) { return part.steps.back().tokenCost > 0; });
}

} // namespace

float Obey(const MissionEntity& mission) {
    float paid = 0;
    // A weapon for 500 with two steps of 100 takes three deeds, buying and selecting in one, and
    // comes to 700.
    for (int deeds = 0; deeds < 30; ++deeds) {
        const Readiness ready = Readiness::For(mission);
        const auto told = ready.IsWeaponEnough() ? std::nullopt : ready.Best();
        if (!told)
            return ready.IsWeaponEnough() ? paid : Never;
        WeaponData& weapon = *told->weapon;
        if (!told->isOwn) {
            paid += static_cast<float>(LibraryPrice(weapon).coin);
            weapon.Unlock();
        }
        if (ready.weapon != told->weapon)
            WeaponManager::Instance()->SelectWeapon(weapon.id);
        else {
            // The price is read before the upgrade, since afterwards the next level is another
            // one.
            paid += weapon.GetNextLevelData(told->plan.parts.front())->coinCost;
            weapon.Upgrade(told->plan.parts.front());
        }
    }
    return Never;
}

Miser::Way Miser::To(const MissionEntity& mission) const {
    const FitFor fit(mission);
    const auto known = seen.find(mission.id);
    const auto isEnough = [&](const WeaponData& weapon, const Make& make) {
        Fit with = fit.With(*weapon.weaponEntity, make.does);
        // What he has seen in this mission replaces the game's own judgement of the distance.
        if (known != seen.end())
            with.isNear = make.does.zoomLevels >= known->second;
        return with.IsEnough();
    };
    Way best{.coins = Never};
    for (const WeaponManager::Weapon& weapon : WeaponManager::Instance()->All()) {
        const auto own = owns.find(weapon->id);
        const bool isOwn = own != owns.end();
        const Makes& makes = MakesOf(*weapon);
        // If even the dearest make is not enough, no other is tried. Passing this also means that
        // the search below finds something, so its result is used unchecked.
        if (!IsSold(*weapon) || !isEnough(*weapon, makes.back()))
            continue;
        // What he needn't pay again. With parts for 300, a make of 450 costs him 150; a weapon for
        // 1000 that he lacks counts as -1000, so a make of 200 costs 1200.
        const float had = isOwn ? std::ranges::find(makes, own->second, &Make::levels)->coins
                                : -static_cast<float>(LibraryPrice(*weapon).coin);
        // Parts are not given back: for a weapon of his own, no level may be lower than the one he
        // has.
        const auto make = std::ranges::find_if(makes, [&](const Make& each) {
            return (!isOwn || std::ranges::equal(each.levels, own->second, std::greater_equal())) &&
                   isEnough(*weapon, each);
        });
        if (make->coins - had < best.coins)
            best = {make->coins - had, weapon->id, make->levels};
    }
    return best;
}

float Miser::GetReady(const MissionEntity& mission) {
    const Way way = To(mission);
    owns[way.weapon] = way.levels;
    return way.coins;
}

void Miser::TakeGifts(const MissionEntity& next) {
    // try_emplace leaves a weapon that he has already improved at its levels.
    for (const WeaponManager::Weapon& weapon : WeaponManager::Instance()->All())
        if (Campaign::LevelThatGives(weapon->id))
            owns.try_emplace(weapon->id);
    if (next.id == "Main_02_01")
        owns["101"].fill(ComponentData::MAX_LEVEL);
}

void InEachLevel(const std::function<void(const MissionEntity&)>& act) {
    for (int level = 3; level < MissionsManager::Chapters * MissionsManager::LevelsOfChapter; ++level) {
        // Levels are counted from 0 through all chapters, so 3 is chapter 1, level 4.
        const MissionEntity& mission = *ConfigManager::Instance()->GetMissionEntity(
            level / MissionsManager::LevelsOfChapter + 1, level % MissionsManager::LevelsOfChapter + 1);
        if (!Readiness::For(mission).isHandedOut)
            act(mission);
        // Comes after the callback, which has to see the state before the victory, and also for
        // levels that were left out.
        MissionsManager::Instance()->RegisterMainPass(mission.id);
    }
}
