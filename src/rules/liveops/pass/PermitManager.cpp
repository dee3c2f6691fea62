#include "rules/liveops/pass/PermitManager.h"

#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "core/settings/VariousTimesManager.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/LateRewards.h"
#include "rules/economy/shop/Refusal.h"
#include "rules/liveops/pass/PassTask.h"

#include <climits>

FIELDS(GamePassRewardList, rewardlist)
FIELDS(PermitManager, LstGamePassList)

namespace {

bool PermitData::*MarkOf(PermitType type) {
    return type == PermitType::Special ? &PermitData::specialGet : &PermitData::normalGet;
}

int Sum(int points, int more) {
    return static_cast<int>(std::clamp<long long>(0LL + points + more, 0, INT_MAX));
}

constexpr int LongestWait = 15; ///< days after its end in which a season may turn out to go on

/// Whether a season with that end has this day. A clock may have been some hours ahead when it began.
bool Has(Date end, Date date) { return end.AddDays(-PermitManager::SeasonDays - 1) <= date && date < end; }

/// Without the end that a clock shows while it is behind.
Date OwnEnd(const PermitDatas& season) {
    return season.ownEndTime == Date() ? season.endTime : season.ownEndTime;
}

/// Takes what was reached in it and not taken.
RewardList TakeRest(PermitDatas& season) {
    RewardList rest;
    for (const PermitEntity& row : PermitManager::GetPassRewardList()) {
        const auto entry = std::ranges::find(season.permitDataList, row.id, &PermitData::id);
        if (season.point < row.point || entry == season.permitDataList.end())
            continue;
        for (const PermitType type : {PermitType::Normal, PermitType::Special}) {
            const RewardList rewards = type == PermitType::Special ? row.specialReward : row.normalReward;
            if (!std::exchange((*entry).*MarkOf(type), true))
                rest.insert(rest.end(), rewards.begin(), rewards.end());
        }
    }
    return rest;
}

} // namespace

void PermitManager::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &PermitManager::CheckGamePassTimeEnd);
}

void PermitManager::Store() { SaveManager::Instance()->Save(*this); }

void PermitManager::Load(const PermitDatas* stored) {
    if (!stored)
        return InitPermitDatas();
    data_ = *stored;
    data_.unlock = true;
    data_.permitDataList.clear();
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
    const Preferences::OneFlush together;
    const Date now = TimeMgr::Instance()->NowTime();
    const Date lasting = std::min(TimeMgr::Instance()->LastingTime(), now);
    if (GoesOnBefore(now))
        TakeUpSeason();
    FollowClock(now);
    CloseSeasonBefore(lasting);
    if (data_.endTime <= now) {
        BeginNextSeason(lasting);
        CloseSeasonBefore(lasting);
    }
    PassTask::ClaimOverdue();
}

/// Whether the clock has come back to the season before. One that is behind leads there for a start, or by
/// some hours.
bool PermitManager::GoesOnBefore(Date now) const {
    if (data_.before.empty())
        return false;
    const Date end = data_.before.front().endTime;
    return Has(end, now) && TimeMgr::Instance()->LastingTime() < end &&
           now < OwnEnd(data_).AddDays(-SeasonDays - 1);
}

void PermitManager::TakeUpSeason() {
    PermitDatas season = std::move(data_.before.front());
    season.point = Sum(season.point, data_.point);
    data_ = std::move(season);
    Store();
}

/// When it is behind, the season ends after its usual length at the latest, or it would last for years. Its
/// own end holds again as soon as the clock is back.
void PermitManager::FollowClock(Date now) {
    const Date own = OwnEnd(data_);
    const bool isBehind = now < own.AddDays(-SeasonDays);
    const Date farthest = now.AddDays(SeasonDays);
    const bool isShort = data_.endTime <= farthest && now < data_.endTime.AddDays(SeasonDays);
    const Date end = !isBehind ? own : isShort ? data_.endTime : farthest;
    if (end == data_.endTime)
        return;
    data_.endTime = end;
    data_.ownEndTime = isBehind ? own : Date();
    Store();
}

/// While the end of the season before has not lasted, the one since then was perhaps never there.
void PermitManager::BeginNextSeason(Date lasting) {
    std::vector<PermitDatas> before = std::move(data_.before);
    data_.before.clear();
    if (before.empty() || before.front().endTime <= lasting)
        before = {data_};
    InitPermitDatas();
    data_.before = std::move(before);
    Store();
}

void PermitManager::CloseSeasonBefore(Date lasting) {
    if (data_.before.empty() || lasting < data_.before.front().endTime)
        return;
    PermitDatas& season = data_.before.front();
    const RewardList rest = TakeRest(season);
    season.adsFree = true; // everybody has reached the first row
    if (season.endTime.AddDays(LongestWait) <= lasting)
        data_.before.clear();
    Store();
    LateRewards::Grant(rest, false);
}

bool PermitManager::OwesPrizes() const {
    std::vector<PermitDatas> before = data_.before;
    return !before.empty() && !TakeRest(before.front()).empty();
}

void PermitManager::SetPoint(int add) {
    EngineNotifications::RaiseSetPoint(add);
    data_.point = Sum(data_.point, add);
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
    const auto awaits = [this](const PermitEntity& row, PermitType type) {
        return CanCollect(GameUtil::ToInt(row.id), type) &&
               HasRoomFor(type == PermitType::Special ? row.specialReward : row.normalReward);
    };
    return std::ranges::any_of(GetPassRewardList(), [&](const PermitEntity& row) {
        return awaits(row, PermitType::Normal) || awaits(row, PermitType::Special);
    });
}

bool PermitManager::HaveTaskOver() {
    return !Instance()->IsFull() &&
           std::ranges::any_of(PassTask::Of(SelectTask::Day), &PassTask::IsClaimable);
}

bool PermitManager::WeekHaveCanGet() {
    return !Instance()->IsFull() &&
           std::ranges::any_of(PassTask::Of(SelectTask::week), &PassTask::IsClaimable);
}

const GamePassRewardList* PermitManager::GetGamePassRewardList() const {
    const auto version = static_cast<std::size_t>(VariousTimesManager::Instance()->GetGamePassVersion());
    return version < LstGamePassList.size() ? &LstGamePassList[version] : nullptr;
}

const GamePassRewardList* PermitManager::GetTestId() const {
    return LstGamePassList.empty() ? nullptr : &LstGamePassList.front();
}
