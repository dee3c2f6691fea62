/*
 * Keeps the record of each car, its level and whether it is unlocked, and the car that is driven.
 * Load merges the save with the car table, and Init turns the table's cells into lists by level.
 * The stats come from both: the record gives the level, the list the value, so they read 0 until
 * Init has run. Changes to a car or to the choice are saved at once.
 */
#include "rules/racing/RacingCarMgr.h"

#include "app/bundles/BundlesManager.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/settings/ConstsHelper.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"

namespace {

std::vector<float> Levels(std::string_view cell) {
    std::vector<float> values;
    for (const std::string& part : GameUtil::ToListString(cell, '|'))
        values.push_back(GameUtil::ToFloat(part));
    return values;
}

/// The row so many places further, round the ends; null for one that is not of the table.
const RacingCarEntity* Neighbour(const RacingCarEntity* row, std::size_t steps) {
    const auto& cars = ConfigManager::Instance()->lstRacingCarEntity;
    // Finds the row by its address, so a copy of a row gives null.
    for (std::size_t i = 0; i < cars.size(); ++i)
        if (&cars[i] == row)
            return &cars[(i + steps) % cars.size()];
    return nullptr;
}

} // namespace

void RacingCarMgr::Load(const RacingCarDatas* stored) {
    const auto& rows = ConfigManager::Instance()->lstRacingCarEntity;
    if (stored) {
        curCarID = stored->curId;
        // An empty stored list leaves the present cars in place. Of two records with the same id
        // the first is kept.
        if (!stored->lstRacingCarData.empty())
            cars_.clear();
        for (const RacingCarData& car : stored->lstRacingCarData)
            if (!Find(car.id))
                cars_.push_back(car);
    }
    // Without a table there is nothing to merge or to check the driven car against, so nothing is
    // saved either.
    if (rows.size() == 0)
        return;
    // Cars that the table has and the save lacks get a fresh record. Records of cars that left the
    // table are kept.
    for (const RacingCarEntity& row : rows)
        if (!Find(row.id))
            cars_.push_back({.id = row.id});
    // A new player starts with this car. It has to follow the loop above, as SetCarUnlock changes
    // nothing without a record.
    if (!stored)
        SetCarUnlock(ConstsHelper::GUIDE_RACINGCAR_ID);
    if (!rows.Find(curCarID)) // none yet, or one that is gone: a race needs a car
        curCarID = ConstsHelper::GUIDE_RACINGCAR_ID;
    SaveManager::Instance()->Save(*this);
}

void RacingCarMgr::Init() {
    carAttrPool_.clear();
    for (const RacingCarEntity& row : ConfigManager::Instance()->lstRacingCarEntity) {
        CarAttr car{Levels(row.hp), Levels(row.nitrogen)};
        // The longer list sets the top level: 5 and 3 values give level 4, and At returns 0 where
        // the shorter one has ended.
        car.maxLevel = static_cast<int>(std::max(car.hpList.size(), car.nitrogenList.size())) - 1;
        carAttrPool_.emplace(row.id, std::move(car));
    }
}

const RacingCarData* RacingCarMgr::Find(Id car) const {
    const auto found = std::ranges::find(cars_, car, &RacingCarData::id);
    return found == cars_.end() ? nullptr : &*found;
}

RacingCarData* RacingCarMgr::Find(Id car) {
    // The cast is allowed because this overload runs on a non-const object. The pointer holds
    // until cars_ grows or is cleared.
    return const_cast<RacingCarData*>(std::as_const(*this).Find(car));
}

// The member pointer chooses between the two lists, so both stats share the same checks.
float RacingCarMgr::At(Id car, std::vector<float> CarAttr::*list) const {
    const RacingCarData* data = Find(car);
    const auto attr = carAttrPool_.find(car);
    if (!data || attr == carAttrPool_.end())
        return 0;
    const std::vector<float>& values = attr->second.*list;
    // A negative level turns into a huge index here and so yields 0 below.
    const auto level = static_cast<std::size_t>(data->level);
    return level < values.size() ? values[level] : 0;
}

float RacingCarMgr::GetMaxHp(Id car) const { return At(car, &CarAttr::hpList); }
float RacingCarMgr::GetCarNowNit(Id car) const { return At(car, &CarAttr::nitrogenList); }

// Goes over every row of the table, including cars that are still locked, each at its own level.
float RacingCarMgr::Best(float (RacingCarMgr::*stat)(Id) const) const {
    float best = 0;
    for (const RacingCarEntity& row : ConfigManager::Instance()->lstRacingCarEntity)
        best = std::max(best, (this->*stat)(row.id));
    return best;
}

int RacingCarMgr::GetMaxLevel(Id car) const {
    const auto attr = carAttrPool_.find(car);
    return attr == carAttrPool_.end() ? 0 : attr->second.maxLevel;
}

void RacingCarMgr::UpgradeCar(Id car) {
    RacingCarData* data = Find(car);
    if (!data)
        return;
    // A car unknown to the pool has a top level of 0, so it cannot rise before Init.
    if (data->level >= GetMaxLevel(car))
        return DebugUtil::LogTrace("车辆已达最大等级！");
    ++data->level;
    SaveManager::Instance()->Save(*this);
}

void RacingCarMgr::SetCarUnlock(Id car) {
    if (RacingCarData* data = Find(car))
        data->unlock = true;
    SaveManager::Instance()->Save(*this);
}

void RacingCarMgr::TakeCar(Id car) {
    SetCarUnlock(car);
    // On a tie the present car stays. Both values are taken at the level that each car has now.
    if (GetMaxHp(car) > GetMaxHp(curCarID))
        SelectCar(car);
}

bool RacingCarMgr::CheckCarUnlock(Id car) const {
    const RacingCarData* data = Find(car);
    return data && data->unlock;
}

void RacingCarMgr::SelectCar(Id car) {
    // Asks for a record, not for an unlocked car; callers have to check that themselves.
    if (Find(car))
        curCarID = car;
    SaveManager::Instance()->Save(*this);
}

const RacingCarEntity* RacingCarMgr::GetLeftEntity(const RacingCarEntity* row) const {
    // One step back, written as a full round less one: with 5 cars, index 0 goes to 4. In an empty
    // table the size wraps round, but Neighbour then has no row to find and returns null.
    return Neighbour(row, ConfigManager::Instance()->lstRacingCarEntity.size() - 1);
}
const RacingCarEntity* RacingCarMgr::GetRightEntity(const RacingCarEntity* row) const {
    return Neighbour(row, 1);
}

std::string RacingCarMgr::GetCarIcon(Id car) {
    const RacingCarEntity* row = ConfigManager::Instance()->GetRacingCarEntity(car);
    return row ? row->icon : "";
}
std::string RacingCarMgr::GetCarBgIcon(Id car) {
    const RacingCarEntity* row = ConfigManager::Instance()->GetRacingCarEntity(car);
    return row ? row->rewardBgIcon : "";
}

SceneObject* RacingCarMgr::GetCarPrefab(Id car, RacingCarDisplayPos pos) {
    const RacingCarEntity* row = ConfigManager::Instance()->GetRacingCarEntity(car);
    if (!row)
        return nullptr;
    // The same car has a model for each place, told apart by the ending "_Game" or "_UI".
    return BundlesManager::FindAsset("Bundles/Racing/Cars", row->name + "_" + std::string(NameOf(pos)));
}
