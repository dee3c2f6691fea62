/*
 * Runs the seasons of the pass: points, marks for both tracks, the change of season and the signs
 * that something waits. Rows come from the config table, and the record holds one entry per row id
 * with a mark for each track. When the server time arrives, CheckGamePassTimeEnd closes a season
 * that has run out, grants its leftovers and only then settles overdue tasks. Changes to the
 * record go through Store.
 */
#include "rules/liveops/pass/PermitManager.h"

#include "core/Daily.h"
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

// A pointer to the member lets reading and marking share one choice of track.
bool PermitData::*MarkOf(PermitType type) {
    return type == PermitType::Special ? &PermitData::specialGet : &PermitData::normalGet;
}

int Sum(int points, int more) {
    // The sum is made in long long, so it cannot overflow before it is clamped: 150 and -200 give
    // 0, and too large a total gives INT_MAX.
    return static_cast<int>(std::clamp<long long>(0LL + points + more, 0, INT_MAX));
}

/// Unless it was taken before, or there is no room for it now.
void TakeWith(RewardList& taken, const RewardList& rewards, bool& isTaken) {
    // Room is tested for everything taken so far plus these rewards, since all of it is granted
    // together. If it does not fit, neither the list nor the mark changes.
    RewardList all = taken;
    all.insert(all.end(), rewards.begin(), rewards.end());
    if (isTaken || !HasRoomFor(all))
        return;
    isTaken = true;
    taken = std::move(all);
}

/// What was reached in it and not taken. Only rows whose energy would not fit yet stay in it.
RewardList TakeRest(PermitSeason& season) {
    RewardList rest;
    std::vector<PermitData> waiting;
    for (PermitData& entry : season.permitDataList) {
        const PermitEntity* row = PermitManager::GetPassRewardList().Find(entry.id);
        // Rows that the table no longer has, or that the season's points did not reach, are
        // dropped for good.
        if (!row || season.point < row->point)
            continue;
        TakeWith(rest, row->normalReward, entry.normalGet);
        TakeWith(rest, row->specialReward, entry.specialGet);
        // One open track keeps the whole entry, and the mark of the other track keeps that one
        // from being granted twice.
        if (!entry.normalGet || !entry.specialGet)
            waiting.push_back(entry);
    }
    season.permitDataList = std::move(waiting);
    return rest;
}

/// Each with its day, so that one is new again tomorrow.
std::vector<std::string> WaitingTasks() {
    std::vector<std::string> names;
    for (const SelectTask list : {SelectTask::Day, SelectTask::week})
        for (const PassTask& task : PassTask::Of(list))
            if (task.IsClaimable())
                names.push_back(Daily::Today().Text() + (list == SelectTask::Day ? " day " : " week ") +
                                std::to_string(task.slot) + " " + std::to_string(task.step));
    return names;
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
    // The flag also tells CheckGamePassTimeEnd that a record is loaded.
    data_.unlock = true;
    data_.permitDataList.clear();
    // Of entries with the same id the first one wins, with its marks.
    for (const PermitData& entry : stored->permitDataList)
        if (std::ranges::count(data_.permitDataList, entry.id, &PermitData::id) == 0)
            data_.permitDataList.push_back(entry);
    AddMissingRows();
    // With an empty table nothing is written back.
    if (GetPassRewardList().size() > 0)
        Store();
}

void PermitManager::InitPermitDatas() {
    // This replaces the whole record, earlier seasons included, so whoever still needs those must
    // take them out beforehand.
    data_ = {{true, 0, TimeMgr::Instance()->NowTime().AddDays(SeasonDays), false, {}}, {}};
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
    const TimeMgr& clock = *TimeMgr::Instance();
    // The older seasons are moved out first, because InitPermitDatas below would wipe them.
    std::vector<PermitSeason> over = std::exchange(data_.before, {});
    if (data_.endTime <= clock.NowTime()) {
        over.push_back(data_);
        InitPermitDatas();
    }
    data_.endTime = clock.NextDue(data_.endTime, SeasonDays * 86'400.0);
    // Each season is granted before the next one is examined. TakeRest also cuts the season down
    // to the rows that still wait.
    for (PermitSeason& season : over)
        LateRewards::Grant(TakeRest(season), false);
    // A season without waiting rows has nothing left to give; the others are kept for the next
    // check.
    std::erase_if(over, [](const PermitSeason& season) { return season.permitDataList.empty(); });
    data_.before = std::move(over);
    Store();
    // Comes after the change of season, so the points of overdue tasks count for the season now
    // running.
    PassTask::ClaimOverdue();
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

// An empty table gives -1, which LevelOf then returns as well, so such a pass counts as full.
int PermitManager::LastLevel() { return static_cast<int>(GetPassRewardList().size()) - 1; }

// With 100 points to a level, 250 points are level 2. In a table of 6 rows, 1000 points stop at
// level 5.
int PermitManager::LevelOf(int points) { return std::min(points / PointsOfLevel, LastLevel()); }

bool PermitManager::IsReached(int row) const {
    // The bounds are tested before the table is indexed. What counts is the row's own points, not
    // PointsOfLevel.
    return row >= 0 && row <= LastLevel() &&
           data_.point >= GetPassRewardList()[static_cast<std::size_t>(row)].point;
}

bool PermitManager::IsCollected(int row, PermitType type) const {
    // The entry's id is the row number as text; a row without an entry counts as not collected.
    const auto entry = std::ranges::find(data_.permitDataList, std::to_string(row), &PermitData::id);
    return entry != data_.permitDataList.end() && (*entry).*MarkOf(type);
}

bool PermitManager::CanCollect(int row, PermitType type) const {
    if (!IsReached(row) || IsCollected(row, type))
        return false;
    // The second track depends on the unlock flag, the first on whether the row has normal
    // rewards.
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
        // Stricter than CanCollect: a reward that would not fit now does not call the player.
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

bool PermitManager::HasNewTask() const {
    // The names carry the date, and ledTo_ is not part of the record, so a task still waiting is
    // new again on another day or after a restart.
    return std::ranges::any_of(WaitingTasks(),
                               [this](const std::string& task) { return !ledTo_.contains(task); });
}

void PermitManager::LedToTasks() {
    for (const std::string& task : WaitingTasks())
        ledTo_.insert(task);
}

const GamePassRewardList* PermitManager::GetGamePassRewardList() const {
    // A negative version becomes a huge index through the cast, so it fails the size test and
    // gives null like one past the end.
    const auto version = static_cast<std::size_t>(VariousTimesManager::Instance()->GetGamePassVersion());
    return version < LstGamePassList.size() ? &LstGamePassList[version] : nullptr;
}

const GamePassRewardList* PermitManager::GetTestId() const {
    return LstGamePassList.empty() ? nullptr : &LstGamePassList.front();
}
