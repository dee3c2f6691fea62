#pragma once

#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/rows/Progress.h"
#include "data/saves/ISaveAble.h"
#include "data/tables/TableList.h"

#include <set>

enum class PermitType { Normal, Special }; ///< the first and the second track

/// Other rewards than those of the table, for authors to try.
struct GamePassRewardList {
    std::vector<PermitEntity> rewardlist;

    const FieldList& Fields() const;
};

/// A row of the pass as mere texts.
struct GamePassReward {
    std::string id, point, normalReward, specialReward, normalIcon, specialIcon, rewardbg;
};

/// The thirty-day pass: the season's points, and what was taken of its two tracks. The first setting of the
/// clock after its time begins the next season, and grants whatever was reached in the old one and not taken;
/// energy that would not fit comes with a later one.
/// Rows are counted by their place in the table, which is also their id and their level.
class PermitManager : public TSingleton<PermitManager>, public ISaveAble<PermitDatas> {
public:
    static constexpr int SeasonDays = 30;
    static constexpr int PointsOfLevel = 100;

    std::vector<GamePassRewardList> LstGamePassList;

    int Point() const { return data_.point; }
    /// Adds. Raises Setpoint first, whose listeners still see the old total.
    void SetPoint(int add);
    Date EndTime() const { return data_.endTime; }
    bool AdsFree() const { return data_.adsFree; }   ///< no interstitials until the season ends
    bool IsUnlocked() const { return data_.unlock; } ///< the second track; it is open to everybody
    void Unlock();

    static const TableList<PermitEntity>& GetPassRewardList();
    static int LastLevel();
    static int LevelOf(int points);                                     ///< at most the last one
    bool IsFull() const { return LevelOf(data_.point) == LastLevel(); } ///< points are worth nothing more
    bool IsReached(int row) const;
    bool IsCollected(int row, PermitType type) const;
    bool CanCollect(int row, PermitType type) const; ///< reached, not taken, and something lies there
    /// Marks it as taken; granting is the caller's. An unknown id changes nothing.
    void RewardCollect(std::string_view id, PermitType type);
    void GamePassFreeAdsCollect();

    // Whether something waits: a reward for which there is room, a task of the day, a step of the week. No
    // task calls once it is full.
    bool IsHaveCanGet() const;
    static bool HaveTaskOver();
    static bool WeekHaveCanGet();

    /// Whether a task waits to which the player was not led yet, today and since the game began.
    bool HasNewTask() const;
    void LedToTasks();

    /// Of the other lists, the one that the preferences name, and the first. Null when there is none.
    const GamePassRewardList* GetGamePassRewardList() const;
    const GamePassRewardList* GetTestId() const;

    PermitDatas Save() const override { return data_; }
    void Load(const PermitDatas* stored) override;
    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void InitPermitDatas(); ///< a season from now on
    void CheckGamePassTimeEnd();
    void AddMissingRows();
    void Store();

    PermitDatas data_;
    std::set<std::string> ledTo_; ///< tasks that waited
};
