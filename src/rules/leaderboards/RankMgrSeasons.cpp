/*
 * Notices from a fetched board that a season has moved on, and resets what belongs to the old one.
 * The period and settle time of each known mode are kept among the player's values under the keys
 * from KeysOf; UpdatePeriodMsg writes them, and GetPeriod, GetSettleTime and IsSettled read them
 * back. A season begins when the board's period is greater than the kept one, so a repeated or
 * older reply resets nothing.
 */
#include "core/DateTimeUtil.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/TimeMgr.h"
#include "engine/files/Preferences.h"
#include "host/UPlayerUtils.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/pvp/PvpShopManager.h"

namespace {

/// Under which keys a board's season is kept, and its name in the log.
struct SeasonKeys {
    std::string_view period, settleTime, name;
};

// A mode without a case gets empty views, and UpdatePeriodMsg takes the empty name to mean that no
// season is kept for it.
SeasonKeys KeysOf(RankMode mode) {
    switch (mode) {
    case RankMode::PVP_Solo: return {"Pvp_Cur_Period_Solo", "PvpSettleTime_Solo", "Solo"};
    case RankMode::PVP_Multi: return {"Pvp_Cur_Period_Multi", "PvpSettleTime_Multi", "Multi"};
    case RankMode::AGENT_Normal: return {"AgentCurPeriod", "AgentSettleTime", "Agent"};
    case RankMode::Racing_Loop: return {"RacingCurPeriod", "RacingSettleTime", "Racing"};
    default: return {};
    }
}

void BeginPvpSeason(PvpMode mode) {
    PvpMgr::ClearLevelUpRewardRecord(mode);
    PvpShopManager::RefreshAllBuyCount();
    PvpMgr::SetPvpWinCountPeriod(mode, 0);
    PvpMgr::SetPvpEnterCountPeriod(mode, 0);
}

void BeginSeason(RankMode mode) {
    if (mode == RankMode::AGENT_Normal)
        AgentMgr::SetMaxScoreLoop(0);
    for (const PvpMode match : {PvpMode::Solo, PvpMode::Multi})
        if (RankMgr::GetRankMode(match) == mode)
            BeginPvpSeason(match);
}

} // namespace

void RankMgr::UpdatePeriodMsg(RankMode mode, const CommonRankData& board) {
    const std::string end = WriteDate(DateTimeUtil::TimeStampToDateTime(board.nextSettleTime));
    const std::string period = std::to_string(board.period);
    DebugUtil::LogTrace(std::string(NameOf(mode)) + "  Period______" + period + " nextSettleTimeParse______" +
                        end);
    const SeasonKeys keys = KeysOf(mode);
    if (keys.name.empty())
        return;
    const Preferences::OneFlush together;
    // Written even when the period stays the same, so an end that the host moves within a season
    // is taken over.
    if (UPlayerUtils::GetString(keys.settleTime) != end)
        UPlayerUtils::Save(keys.settleTime, end);
    const int last = GetPeriod(mode);
    // With 3 kept, a board of period 3 or 0 ends here and one of period 4 goes on. A reply that
    // could not be parsed has period 0.
    if (board.period <= last)
        return;
    DebugUtil::LogTrace(std::string(keys.name) + " Period Changed:PrevPeriod______" + std::to_string(last) +
                        " NewPeriod______" + period);
    // Saved before the resets, so GetPeriod already gives the new number while they run.
    UPlayerUtils::Save(keys.period, board.period);
    BeginSeason(mode);
}

Date RankMgr::GetSettleTime(RankMode mode) {
    Instance(); // which finds it out
    return GameUtil::ToDateTime(UPlayerUtils::GetString(KeysOf(mode).settleTime));
}

bool RankMgr::IsSettled(RankMode mode) {
    const Date end = GetSettleTime(mode);
    // A default Date stands for an unknown end, which is not settled. An end equal to the present
    // moment is.
    return end != Date() && end <= TimeMgr::Instance()->NowTime();
}

int RankMgr::GetPeriod(RankMode mode) { return UPlayerUtils::GetInt(KeysOf(mode).period); }
