#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"
#include "rules/agent/AgentMgr.h"
#include "rules/leaderboards/rankmodule/CommonRankData.h"
#include "rules/pvp/Player.h"

#include <functional>
#include <memory>

/// The four leaderboards and their seasons. It asks for all of them when the game starts, and for each one
/// again when its season has ended: so a new season begins before anything counts for it, and the player's
/// scores follow the host's.
class RankMgr : public TSingleton<RankMgr> {
public:
    using Players = std::vector<std::shared_ptr<Player>>;
    using BoardCallback = std::function<void(const CommonRankData&, RankMode)>;
    using ListCallback = std::function<void(const std::shared_ptr<Player>& self, const Players& board)>;
    /// The scores that now stand on the board, or -1, and the host's whole reply.
    using UploadCallback =
        std::function<void(float score, float scoreExt, const std::string& reply, RankMode mode)>;

    static RankMode GetRankMode(PvpMode mode);
    static RankMode GetRankMode(AgentMgr::Mode mode); ///< only endless runs have a board

    /// The first hundred as the host has them. An answer always comes; it is empty when the host has none.
    static void GetRanks(RankMode mode, const BoardCallback& callback);
    /// Brings season and own score up to date with the board. False, and nothing happens, when the player is
    /// not on it.
    static bool TakeOver(const CommonRankData& board, RankMode mode);
    /// The same as players, after the season and the own score were brought up to date. Without an own row
    /// on the board there is no answer: whoever waits sets himself a limit.
    static void GetPvpRankList(const ListCallback& callback, PvpMode mode);
    static void GetAgentRankList(const ListCallback& callback, AgentMgr::Mode mode);
    static void GetRacingRankList(const ListCallback& callback);

    /// `extra` is 0 and `profile` that of GetUserInfo. Ask for the internet first: nothing is tried again.
    static void SetRanks(RankMode mode, float score, float extra, const std::string& profile,
                         const std::string& blackList, const UploadCallback& callback);
    static std::string GetUserInfo(); ///< the player's profile as it is now; see PlayerProfile.h
    static Player ParsePlayer(const CommonRankItem& row, RankMode mode, bool isSelf);

    static std::string GetRewardByRanking(int place, RankMode mode); ///< from 1; empty when it earns nothing

    // --- Seasons
    /// Begins the new season when the board shows one: what counts for a season only is cleared. The board
    /// must hold the own row.
    static void UpdatePeriodMsg(RankMode mode, const CommonRankData& board);
    /// When the board's season ends, as far as the host has told; "never" before that.
    static Date GetSettleTime(RankMode mode);
    static Date GetPvpSettleTime(PvpMode mode) { return GetSettleTime(GetRankMode(mode)); }
    static Date AgentSettleTime() { return GetSettleTime(RankMode::AGENT_Normal); }
    static Date RacingSettleTime() { return GetSettleTime(RankMode::Racing_Loop); }
    static bool IsSettled(RankMode mode); ///< that season is over, and the board not yet asked for the next
    static int GetPeriod(RankMode mode);  ///< the last season that was seen; 0 before the first

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    static void GetList(const ListCallback& callback, RankMode mode);

    double nextLook_ = 0; ///< in real seconds
};
