/*
 * Holds the candy defence's daily totals and hands out yards at random. Init collects the open
 * yards, and GetTowerRandom draws from a copy of them that is refilled when empty. A round's gifts
 * go through WorthOf, which cuts them to what the day still allows, and GetTowerDefenseCandy books
 * and grants the result. The methods that alter the record store it, while the bag and hasPaid
 * live in memory.
 */
#include "rules/side/TowerDefenseMgr.h"

#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/settings/ConstsHelper.h"
#include "data/rows/Modes.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"

using ConstsHelper::TowerDefenseBaseCandy;
using ConstsHelper::TowerDefenseCandyPerTenGifts;
using ConstsHelper::TowerDefenseMaxCandy;
using ConstsHelper::TowerDefenseMaxMoney;
using ConstsHelper::TowerDefenseMoneyPerGift;

void TowerDefenseMgr::OnCreated() { Listen(EngineNotifications::GotServerTime, &TowerDefenseMgr::CheckDay); }

void TowerDefenseMgr::Load(const TowerData* stored) {
    data_ = stored ? *stored : TowerData{.prevPlayDate = WriteDate(Date())};
    if (!stored)
        Store();
}

void TowerDefenseMgr::Store() { SaveManager::Instance()->Save(*this); }

// --- Yards

void TowerDefenseMgr::Init() {
    // Keeps pointers into the config list, so that list must not be moved or rebuilt afterwards.
    // Rows are appended, so a second call would enter each open yard twice.
    for (const TowerDefenseEntity& row : ConfigManager::Instance()->lstTowerEntity)
        if (row.open)
            towerList_.push_back(&row);
}

const TowerDefenseEntity* TowerDefenseMgr::GetTowerRandom() {
    if (randomTowerList_.empty())
        randomTowerList_ = towerList_;
    // Still empty after the refill means that no yard is open.
    if (randomTowerList_.empty())
        return nullptr;
    const auto drawn =
        randomTowerList_.begin() + GameUtil::GetRandom(0, static_cast<int>(randomTowerList_.size()));
    // The pointer is copied out first, since erasing makes the iterator invalid.
    const TowerDefenseEntity* row = *drawn;
    randomTowerList_.erase(drawn);
    DebugUtil::Log("Tower Random:" + row->id + " " + std::to_string(randomTowerList_.size()));
    return row;
}

// --- The day

void TowerDefenseMgr::CheckDay() {
    if (!IsFirstRoundToday())
        return;
    // Play count and last date survive, and the rest returns to defaults. The date is not moved on
    // here, so IsFirstRoundToday stays true until UpdatePrevPlayDate is given today's date.
    data_ = {.playTimes = data_.playTimes, .prevPlayDate = data_.prevPlayDate};
    Store();
}

bool TowerDefenseMgr::IsFirstRoundToday() const { return data_.prevPlayDate != Daily::Today().Text(); }

void TowerDefenseMgr::RegisterPlayTimes() {
    ++data_.playTimes;
    Store();
}

void TowerDefenseMgr::UpdatePrevPlayDate(std::string date) {
    data_.prevPlayDate = std::move(date);
    Store();
}

void TowerDefenseMgr::SucessWindowSet() {
    // The exchange yields the old flag, so later results of the same day cause no further save.
    if (!std::exchange(data_.firstTimeDay, true))
        Store();
}

void TowerDefenseMgr::SetAdsTime() {
    ++data_.showAdsTime;
    Store();
}

// --- What it pays

bool TowerDefenseMgr::CheckTodayCandyMax() const { return data_.todayCandyNum >= TowerDefenseMaxCandy; }
bool TowerDefenseMgr::CheckTodayMoneyMax() const { return data_.todayMoneyNum >= TowerDefenseMaxMoney; }

TowerDefenseMgr::Reward TowerDefenseMgr::WorthOf(int gifts) const {
    const auto cut = [](int amount, int most, int had) {
        // With a limit of 100 and 90 already had, an amount of 25 is cut to 10. The inner max
        // keeps the upper bound from falling below 0, which clamp needs.
        return std::clamp(amount, 0, std::max(most - had, 0));
    };
    return {cut(gifts * TowerDefenseMoneyPerGift, TowerDefenseMaxMoney, data_.todayMoneyNum),
            cut(gifts / 10 * TowerDefenseCandyPerTenGifts + TowerDefenseBaseCandy, TowerDefenseMaxCandy,
                data_.todayCandyNum)};
}

TowerDefenseMgr::Reward TowerDefenseMgr::GetTowerDefenseCandy(int gifts) {
    const Preferences::OneFlush together;
    // Worked out before the totals grow, or the round would be cut by its own reward.
    const Reward reward = WorthOf(gifts);
    data_.todayCandyNum += reward.candy;
    data_.todayMoneyNum += reward.coins;
    hasPaid = true;
    ItemManager::Instance()->AddItem(ItemType::Candy, reward.candy);
    ItemManager::Instance()->AddItem(ItemType::Coin, reward.coins);
    Store();
    return reward;
}
