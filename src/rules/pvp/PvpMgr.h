#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"

struct PvpRankEntity;

/// Where the player stands in duels (Solo) and team matches (Multi). Nothing of it is kept here: every
/// question reads the stored value, which is 0 at first, and every change is stored at once.
class PvpMgr : public TSingleton<PvpMgr> {
public:
    /// Never below 0. The leaderboard has the last word: its own row replaces this score.
    static int GetScore(PvpMode mode);
    static void SetScore(int score, PvpMode mode);
    static int GetLevel(PvpMode mode); ///< of the rank table
    static const PvpRankEntity* GetPvpRankEntity(PvpMode mode);

    static int GetHeightScore();
    static void SetHeightScore(int score);
    static int HeightLevelCurrent();

    // Of both modes together.
    static int PvpEnterCount(); ///< matches begun
    static void SetPvpEnterCount(int count);
    static int PvpRepeatWinCount(); ///< in a row, until now
    static void SetPvpRepeatWinCount(int count);
    static int PvpRepeatFailCount();
    static void SetPvpRepeatFailCount(int count);

    // Of this season.
    static int GetPvpEnterCountPeriod(PvpMode mode);
    static void SetPvpEnterCountPeriod(PvpMode mode, int count);
    static int GetPvpWinCountPeriod(PvpMode mode);
    static void SetPvpWinCountPeriod(PvpMode mode, int count);

    /// Whether the reward for reaching a rank was granted in this season.
    static bool CheckLevelUpReward(PvpMode mode, int level);
    static void SetLevelUpReward(PvpMode mode, int level, bool granted);
    static void ClearLevelUpRewardRecord(PvpMode mode); ///< all ranks can be rewarded again
    static void ClearLevelUpRewardRecord();             ///< in every mode

    // For developers, into the log.
    static void GetPvpCount();
    static void GetRepeatResult();
};
