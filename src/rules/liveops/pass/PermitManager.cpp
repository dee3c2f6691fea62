#include "rules/liveops/pass/PermitManager.h"

#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "core/settings/VariousTimesManager.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "rules/liveops/pass/PassTask.h"

#include <climits>

FIELDS(GamePassRewardList, rewardlist)
FIELDS(PermitManager, LstGamePassList)

namespace {

constexpr double SecondsOfDay = 86'400;

bool PermitData::*MarkOf(PermitType type) {
    return type == PermitType::Special ? &PermitData::specialGet : &PermitData::normalGet;
}

} // namespace

void PermitManager::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &PermitManager::CheckGamePassTimeEnd);
}

void PermitManager::Store() { SaveManager::Instance()->Save(*this); }

void PermitManager::Load(const PermitDatas* stored) {
    if (!stored)
        return InitPermitDatas();
    data_ = {true, stored->point, stored->endTime, stored->adsFree, {}};
    for (const PermitData& entry : stored->permitDataList)
        if (std::ranges::count(data_.permitDataList, entry.id, &PermitData::id) == 0)
            data_.permitDataList.push_back(entry);
    AddMissingRows();
    if (GetPassRewardList().size() > 0)
        Store();
}

void PermitManager::InitPermitDatas() {
    data_ = {true, 0, TimeMgr::Instance()->NowTime().AddDays(SeasonDays), false, {}};
    AddMissingRows();
    Store();
}

void PermitManager::AddMissingRows() {
    for (const PermitEntity& row : GetPassRewardList())
        if (std::ranges::count(data_.permitDataList, row.id, &PermitData::id) == 0)
            data_.permitDataList.push_back({row.id});
}

void PermitManager::CheckGamePassTimeEnd() {
    if (!data_.unlock) // not before the record is loaded
        return;
    const TimeMgr& clock = *TimeMgr::Instance();
    const Date lasting = clock.LastingTime();
    const Date end = TimeMgr::NextDue(data_.endTime, SeasonDays * SecondsOfDay, lasting);
    if (end <= std::min(lasting, clock.NowTime()))
        return InitPermitDatas();
    if (end != data_.endTime) {
        data_.endTime = end;
        Store();
    }
}

void PermitManager::SetPoint(int add) {
    EngineNotifications::RaiseSetPoint(add);
    data_.point = static_cast<int>(std::clamp<long long>(0LL + data_.point + add, 0, INT_MAX));
    Store();
}

void PermitManager::Unlock() {
    data_.unlock = true;
    Store();
}

const TableList<PermitEntity>& PermitManager::GetPassRewardList() {
    return ConfigManager::Instance()->lstPermitEntity;
}

int PermitManager::LastLevel() { return static_cast<int>(GetPassRewardList().size()) - 1; }

int PermitManager::LevelOf(int points) { return std::min(points / PointsOfLevel, LastLevel()); }

bool PermitManager::IsReached(int row) const {
    return row >= 0 && row <= LastLevel() &&
           data_.point >= GetPassRewardList()[static_cast<std::size_t>(row)].point;
}

bool PermitManager::IsCollected(int row, PermitType type) const {
    const auto entry = std::ranges::find(data_.permitDataList, std::to_string(row), &PermitData::id);
    return entry != data_.permitDataList.end() && (*entry).*MarkOf(type);
}

bool PermitManager::CanCollect(int row, PermitType type) const {
    if (!IsReached(row) || IsCollected(row, type))
        return false;
    return type == PermitType::Special
               ? data_.unlock
               : !GetPassRewardList()[static_cast<std::size_t>(row)].normalReward.empty();
}

void PermitManager::RewardCollect(std::string_view id, PermitType type) {
    const auto entry = std::ranges::find(data_.permitDataList, id, &PermitData::id);
    if (entry == data_.permitDataList.end())
        return;
    (*entry).*MarkOf(type) = true;
    Store();
}

void PermitManager::GamePassFreeAdsCollect() {
    data_.adsFree = true;
    Store();
}

bool PermitManager::IsHaveCanGet() const {
    for (int row = 0; row <= LastLevel(); ++row)
        if (CanCollect(row, PermitType::Normal) || CanCollect(row, PermitType::Special))
            return true;
    return false;
}

bool PermitManager::HaveTaskOver() {
    return std::ranges::any_of(PassTask::Of(SelectTask::Day), &PassTask::IsClaimable);
}

bool PermitManager::WeekHaveCanGet() {
    return std::ranges::any_of(PassTask::Of(SelectTask::week), &PassTask::IsClaimable);
}

const GamePassRewardList* PermitManager::GetGamePassRewardList() const {
    const auto version = static_cast<std::size_t>(VariousTimesManager::Instance()->GetGamePassVersion());
    return version < LstGamePassList.size() ? &LstGamePassList[version] : nullptr;
}

const GamePassRewardList* PermitManager::GetTestId() const {
    return LstGamePassList.empty() ? nullptr : &LstGamePassList.front();
}
