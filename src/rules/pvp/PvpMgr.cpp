/*
 * Reads and writes the player's standing in PvP as single numbers in UPlayerUtils. Each getter and
 * its setter build the same key, from a fixed text and, where modes are kept apart, the name of
 * the mode. Ranks are not stored but worked out from a score through ConfigManager.
 */
#include "rules/pvp/PvpMgr.h"

#include "core/DebugUtil.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "host/UPlayerUtils.h"

namespace {

// Stored values are found by these texts, so a changed spelling would lose what players already
// have. Those that end in "_" are completed with the name of a mode.
constexpr std::string_view PVP_SCORE = "PvpScore_";
constexpr std::string_view PVP_HIGHT_SCORE = "PvpHightScore";
constexpr std::string_view PVP_ENTER_COUNT = "Pvp_Enter_Count";
constexpr std::string_view PVP_REPEAT_WIN_COUNT = "Pvp_Repeat_Win_Count";
constexpr std::string_view PVP_REPEAT_FAIL_COUNT = "Pvp_Repeat_Fail_Count";
constexpr std::string_view PVP_ENTER_COUNT_PERIOD = "Pvp_Enter_Count_Period_";
constexpr std::string_view PVP_WIN_COUNT_PERIOD = "Pvp_Win_Count_Period_";
constexpr std::string_view PVP_LEVEL_UP_REWARD = "PvpLevelUpReward_";

std::string KeyOf(std::string_view key, PvpMode mode) { return std::string(key).append(NameOf(mode)); }

std::string RewardKey(PvpMode mode, int level) {
    return KeyOf(PVP_LEVEL_UP_REWARD, mode) + "_" + std::to_string(level);
}

} // namespace

// Held at 0 on reading as well as on writing, so a negative number that was stored some other way
// does not get through.
int PvpMgr::GetScore(PvpMode mode) { return std::max(0, UPlayerUtils::GetInt(KeyOf(PVP_SCORE, mode))); }
void PvpMgr::SetScore(int score, PvpMode mode) {
    UPlayerUtils::Save(KeyOf(PVP_SCORE, mode), std::max(0, score));
}

// Worked out from the score at each call, so rank and score cannot disagree.
int PvpMgr::GetLevel(PvpMode mode) { return ConfigManager::Instance()->GetPvpRankLevel(GetScore(mode)); }
const PvpRankEntity* PvpMgr::GetPvpRankEntity(PvpMode mode) {
    return ConfigManager::Instance()->GetPvpRankEntityByLevel(GetLevel(mode));
}

int PvpMgr::GetHeightScore() { return UPlayerUtils::GetInt(PVP_HIGHT_SCORE); }
// Stores whatever it is given, even a lower score. The comparison is up to the caller.
void PvpMgr::SetHeightScore(int score) { UPlayerUtils::Save(PVP_HIGHT_SCORE, score); }
int PvpMgr::HeightLevelCurrent() { return ConfigManager::Instance()->GetPvpRankLevel(GetHeightScore()); }

int PvpMgr::PvpEnterCount() { return UPlayerUtils::GetInt(PVP_ENTER_COUNT); }
// The setters of counts take the new total, not a step, so the caller reads, adds and stores.
void PvpMgr::SetPvpEnterCount(int count) { UPlayerUtils::Save(PVP_ENTER_COUNT, count); }
int PvpMgr::PvpRepeatWinCount() { return UPlayerUtils::GetInt(PVP_REPEAT_WIN_COUNT); }
void PvpMgr::SetPvpRepeatWinCount(int count) { UPlayerUtils::Save(PVP_REPEAT_WIN_COUNT, count); }
int PvpMgr::PvpRepeatFailCount() { return UPlayerUtils::GetInt(PVP_REPEAT_FAIL_COUNT); }
void PvpMgr::SetPvpRepeatFailCount(int count) { UPlayerUtils::Save(PVP_REPEAT_FAIL_COUNT, count); }

int PvpMgr::GetPvpEnterCountPeriod(PvpMode mode) {
    return UPlayerUtils::GetInt(KeyOf(PVP_ENTER_COUNT_PERIOD, mode));
}
void PvpMgr::SetPvpEnterCountPeriod(PvpMode mode, int count) {
    UPlayerUtils::Save(KeyOf(PVP_ENTER_COUNT_PERIOD, mode), count);
}
int PvpMgr::GetPvpWinCountPeriod(PvpMode mode) {
    return UPlayerUtils::GetInt(KeyOf(PVP_WIN_COUNT_PERIOD, mode));
}
void PvpMgr::SetPvpWinCountPeriod(PvpMode mode, int count) {
    UPlayerUtils::Save(KeyOf(PVP_WIN_COUNT_PERIOD, mode), count);
}

// Only a stored 1 means granted, so a rank without a record can still be rewarded.
bool PvpMgr::CheckLevelUpReward(PvpMode mode, int level) {
    return UPlayerUtils::GetInt(RewardKey(mode, level)) == 1;
}
void PvpMgr::SetLevelUpReward(PvpMode mode, int level, bool granted) {
    UPlayerUtils::Save(RewardKey(mode, level), granted ? 1 : 0);
}
// Goes by the rows of the rank table, so a record for a level that has no row stays as it is.
void PvpMgr::ClearLevelUpRewardRecord(PvpMode mode) {
    const Preferences::OneFlush together;
    for (const PvpRankEntity& row : ConfigManager::Instance()->lstPvpRankEntity)
        SetLevelUpReward(mode, row.level, false);
}
void PvpMgr::ClearLevelUpRewardRecord() {
    const Preferences::OneFlush together;
    // None has keys of its own like the other two modes, and is cleared with them.
    for (const PvpMode mode : {PvpMode::None, PvpMode::Solo, PvpMode::Multi})
        ClearLevelUpRewardRecord(mode);
}

void PvpMgr::GetPvpCount() { DebugUtil::LogTrace("PVP次数：" + std::to_string(PvpEnterCount())); }
void PvpMgr::GetRepeatResult() {
    DebugUtil::LogTrace("连胜：" + std::to_string(PvpRepeatWinCount()));
    DebugUtil::LogTrace("连败：" + std::to_string(PvpRepeatFailCount()));
}
