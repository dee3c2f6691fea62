/*
 * Works out what a weapon can do from its table row and the levels of its parts, and carries out
 * upgrades. The constructors read the parts, then UpdateData adds the steps reached to the base
 * values. Upgrade raises a part at once, while UpgradeWithCoin may only note in upgradeDic when
 * the wait ends. The levels live in a record shared with WeaponManager, so saving the manager also
 * saves what was changed here. Changes go into the record first, then to disk.
 */
#include "rules/arsenal/WeaponData.h"

#include "app/GameController.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "data/rows/Arsenal.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "host/GameEvents.h"
#include "rules/arsenal/WeaponManager.h"

namespace {

constexpr float SharedWait = 0.75f; ///< every player waits that part of the time in the table

// Ties a text cell of the upgrade table to the number it fills, so that a new property needs just
// one more line in Columns.
struct Column {
    WeaponUpgradeEntity::Steps WeaponUpgradeEntity::*cell;
    float WeaponProperty::*value;
};
constexpr auto Columns = std::to_array<Column>({
    {&WeaponUpgradeEntity::damage, &WeaponProperty::damage},
    {&WeaponUpgradeEntity::range, &WeaponProperty::range},
    {&WeaponUpgradeEntity::stability, &WeaponProperty::stability},
    {&WeaponUpgradeEntity::zoomLevels, &WeaponProperty::zoomLevels},
    {&WeaponUpgradeEntity::clipSize, &WeaponProperty::clipSize},
    {&WeaponUpgradeEntity::reloadTime, &WeaponProperty::reloadTime},
    {&WeaponUpgradeEntity::coinCost, &WeaponProperty::coinCost},
    {&WeaponUpgradeEntity::tokenCost, &WeaponProperty::tokenCost},
    {&WeaponUpgradeEntity::diamondCost, &WeaponProperty::diamCost},
    {&WeaponUpgradeEntity::waitTime, &WeaponProperty::waitTime},
    {&WeaponUpgradeEntity::accCost, &WeaponProperty::accCost},
});

// Writes the whole manager, not one weapon. A lent weapon has a record of its own that the manager
// does not hold, so its levels never get into the save.
void Save() { SaveManager::Instance()->Save(*WeaponManager::Instance()); }

// The muffler is left to the constructor that calls this, since only the finished list of parts
// tells whether the weapon takes one.
std::shared_ptr<UpgradeData> AllAt(int level, const std::string& id) {
    auto levels = std::make_shared<UpgradeData>(id);
    for (const auto part : RaisedParts)
        (*levels).*part = level;
    return levels;
}

} // namespace

// Each cell lists one value per step, parted by slashes: "2/3/5" fills steps 0, 1 and 2. Steps
// without an entry keep their default, and entries after the fifth are ignored.
ComponentData::ComponentData(const WeaponUpgradeEntity& row) : category(row.category) {
    for (const auto& [cell, value] : Columns) {
        const auto entries = GameUtil::ToListString(row.*cell, '/');
        for (std::size_t i = 0; i < std::min(entries.size(), steps.size()); ++i)
            steps[i].*value = GameUtil::ToFloat(entries[i]);
    }
}

// Level 2 adds steps 0 and 1. Levels above the maximum count as the maximum, and zero or less adds
// nothing.
WeaponProperty ComponentData::Total(int levels) const {
    WeaponProperty total;
    for (int level = 0; level < std::min(levels, MAX_LEVEL); ++level)
        total += steps[static_cast<std::size_t>(level)];
    return total;
}

// The record must not be null, as UpdateData reads the levels from it.
WeaponData::WeaponData(const WeaponEntity& row, std::shared_ptr<UpgradeData> levels)
    : id(row.id), weaponEntity(&row), upgradeData(std::move(levels)) {
    // When several rows name the same category, the first one wins. Part can therefore look parts
    // up by category alone.
    for (const WeaponUpgradeEntity* part : ConfigManager::Instance()->GetWeaponUpgradeEntitiesByGunId(id))
        if (!Part(part->category))
            lstComponent.emplace_back(*part);
    UpdateData();
}

WeaponData::WeaponData(const WeaponEntity& row, int level) : WeaponData(row, AllAt(level, row.id)) {
    // The muffler has a single level: 1 at the top level if the weapon has such a part, otherwise
    // 0. The first constructor has already summed up without it, hence the second UpdateData.
    upgradeData->mufflerLevel = level >= ComponentData::MAX_LEVEL && Part(NameOf(ComponentCategory::muffler));
    UpdateData();
}

// Starts again from the bare row, so it can be called repeatedly without adding a step twice.
void WeaponData::UpdateData() {
    weaponProperty = {.name = weaponEntity->name,
                      .clipSize = weaponEntity->clipSize,
                      .damage = weaponEntity->damage,
                      .range = weaponEntity->range,
                      .reloadTime = weaponEntity->reloadTime,
                      .stability = weaponEntity->stability,
                      .zoomLevels = weaponEntity->zoomLevels};
    for (const ComponentData& part : lstComponent)
        weaponProperty += part.Total(upgradeData->GetLevelByName(part.category));
}

const ComponentData* WeaponData::Part(std::string_view category) const {
    const auto part = std::ranges::find(lstComponent, category, &ComponentData::category);
    return part == lstComponent.end() ? nullptr : &*part;
}

int WeaponData::WeaponTypeGet() const { return static_cast<int>(WeaponManager::GetWeaponType(id)); }
bool WeaponData::IsVip() const { return weaponEntity->vip; }
bool WeaponData::IsUnlock() const { return upgradeData->isUnlock; }
int WeaponData::GetLevel() const { return weaponEntity->level; }
std::string WeaponData::GetIcon() const { return WeaponManager::GetWeaponIcon(id); }
bool WeaponData::HasScope() const { return weaponEntity->zoomLevels > 0; }

void WeaponData::Unlock() {
    upgradeData->isUnlock = true;
    Save();
    // Listeners are told after the record has changed and been saved, so they already find the
    // weapon owned.
    EngineNotifications::RaiseWeaponUpdate();
    if (GameController::SendsAnalytics())
        GameEvents::sendEarnVirtualCurrency(weaponEntity->name, 1);
}

// The cell holds coins, then diamonds: "5000/20" is 5000 coins and 20 diamonds. A missing second
// number is logged and counts as 0 diamonds.
WeaponData::Price WeaponData::GetUnlockPrice() const {
    const auto prices = GameUtil::ToListString(weaponEntity->price, '/');
    if (prices.size() < 2)
        DebugUtil::LogError("武器ID" + id + " price配置错误");
    return {GameUtil::ToInt(prices.front()), prices.size() > 1 ? GameUtil::ToInt(prices[1]) : 0};
}

std::optional<WeaponProperty> WeaponData::GetNextLevelData(ComponentCategory category) const {
    const ComponentData* part = Part(NameOf(category));
    const int level = upgradeData->GetLevelByName(NameOf(category));
    // A muffler is finished at its first level, which the general limit of five would not notice.
    const bool isFitted = category == ComponentCategory::muffler && upgradeData->HasMuffler();
    if (!part || isFitted || level >= ComponentData::MAX_LEVEL)
        return std::nullopt;
    // The current level is also the index of the next step: at level 2 this is steps[2], which
    // leads to level 3.
    return part->steps.at(static_cast<std::size_t>(level));
}

WeaponProperty WeaponData::GetWeaponMaxAttributeByComponentCategory() const {
    WeaponProperty most;
    for (const ComponentData& part : lstComponent)
        most += part.Total();
    return most;
}

void WeaponData::Upgrade(ComponentCategory category) {
    const std::string_view name = NameOf(category);
    const ComponentData* part = Part(name);
    // Read before the record is raised, because the step to add is the one that starts at the old
    // level.
    const int level = upgradeData->GetLevelByName(name);
    if (!part || level >= ComponentData::MAX_LEVEL)
        return;
    upgradeData->upgradeDic.erase(std::string(name));
    upgradeData->Upgrade(name);
    // One step is enough here, as weaponProperty already contains all the earlier ones.
    weaponProperty += part->steps.at(static_cast<std::size_t>(level));
    EngineNotifications::RaiseWeaponUpgrade();
    Save();
    EngineNotifications::RaiseWeaponUpdate();
}

void WeaponData::UpgradeWithCoin(ComponentCategory category) {
    const ComponentData* part = Part(NameOf(category));
    const int level = upgradeData->GetLevelByName(NameOf(category));
    if (!part || level >= ComponentData::MAX_LEVEL)
        return;
    const int minutes = WaitOf(*part);
    // Without a wait the level comes at once, and nothing is written to upgradeDic.
    if (minutes <= 0)
        return Upgrade(category);
    // One second more than the full minutes: 15 minutes are 901 seconds. FollowClock uses the same
    // formula, and the two must stay alike.
    const Date ready = TimeMgr::Instance()->NowTime().AddSeconds(minutes * 60 + 1);
    // A wait that is already running is kept. Asking again neither restarts it nor saves.
    if (upgradeData->upgradeDic.try_emplace(part->category, WriteDate(ready)).second) {
        Save();
        EngineNotifications::RaiseWeaponUpdate();
    }
}

int WeaponData::WaitOf(const ComponentData& part, int ahead) const {
    // The clamp keeps the index within the steps: at level 4, looking one ahead still gives the
    // last step.
    const int level =
        std::clamp(upgradeData->GetLevelByName(part.category) + ahead, 0, ComponentData::MAX_LEVEL - 1);
    // Fractions are dropped twice: 10.9 becomes 10, then 7.5, then 7. A table value of 1 becomes
    // 0, which UpgradeWithCoin takes as no wait.
    return static_cast<int>(std::trunc(part.steps.at(static_cast<std::size_t>(level)).waitTime) * SharedWait);
}

int WeaponData::WaitOf(ComponentCategory category) const {
    const ComponentData* part = Part(NameOf(category));
    return part ? WaitOf(*part) : 0;
}

// Runs when the clock was set. The level does not rise during a wait, so WaitOf still gives the
// length it began with. Nothing is saved here: WeaponManager::FollowClock does that once for all
// weapons.
void WeaponData::FollowClock() {
    for (auto& [name, ready] : upgradeData->upgradeDic) {
        const ComponentData* part = Part(name);
        const double wait = part ? WaitOf(*part) * 60 + 1 : 0;
        ready = WriteDate(TimeMgr::Instance()->NextDue(GameUtil::ToDateTime(ready), wait));
    }
}

std::string WeaponData::GetWaitTime(ComponentCategory category) const {
    const auto wait = upgradeData->upgradeDic.find(std::string(NameOf(category)));
    return wait == upgradeData->upgradeDic.end() ? "" : wait->second;
}

void WeaponData::SetWaitTime(ComponentCategory category) {
    if (upgradeData->upgradeDic.erase(std::string(NameOf(category))) > 0)
        Save();
}

// Several levels jump at once, so the properties are rebuilt with UpdateData and not raised by a
// single step.
void WeaponData::UpgradeMaxlevel() {
    UpgradeData& levels = *upgradeData;
    levels.ammoLevel = levels.bodyLevel = levels.clipLevel = levels.muzzleLevel = levels.scopeLevel =
        ComponentData::MAX_LEVEL;
    levels.mufflerLevel = 1;
    levels.upgradeDic.clear(); // nothing is left to wait for
    UpdateData();
    Save();
}
