/*
 * Fetches the leaderboards and carries what they say into the player's own progress. Requests go
 * through GetRanks; TakeOver then settles the season and the own score, and GetList goes on to
 * build players for the caller. The first frame asks for every board, and later frames look about
 * once a second for seasons that have ended.
 */
#include "rules/leaderboards/RankMgr.h"

#include "app/GameManager.h"
#include "core/TimeMgr.h"
#include "data/tables/ConfigManager.h"
#include "rules/leaderboards/rankmodule/CommonRank.h"
#include "rules/pvp/PvpMgr.h"

namespace {

constexpr std::array Boards{RankMode::PVP_Solo, RankMode::PVP_Multi, RankMode::AGENT_Normal,
                            RankMode::Racing_Loop};
constexpr double SecondsBetweenLooks = 1; ///< for seasons that have ended

} // namespace

RankMode RankMgr::GetRankMode(PvpMode mode) {
    return mode == PvpMode::Solo    ? RankMode::PVP_Solo
           : mode == PvpMode::Multi ? RankMode::PVP_Multi
                                    : RankMode::NONE;
}

RankMode RankMgr::GetRankMode(AgentMgr::Mode mode) {
    return mode == AgentMgr::Mode::LOOP ? RankMode::AGENT_Normal : RankMode::NONE;
}

void RankMgr::OnFirstFrame() {
    // TakeOver serves directly as the callback; its result is dropped, since here nobody waits for
    // a list.
    for (const RankMode mode : Boards)
        GetRanks(mode, TakeOver);
    nextLook_ = GetWorld().clock.realNow + SecondsBetweenLooks;
}

void RankMgr::OnFrame() {
    const double now = GetWorld().clock.realNow;
    if (now < nextLook_)
        return;
    nextLook_ = now + SecondsBetweenLooks;
    for (const RankMode mode : Boards)
        if (GetSettleTime(mode) <= TimeMgr::Instance()->NowTime())
            GetRanks(mode, TakeOver);
}

bool RankMgr::TakeOver(const CommonRankData& board, RankMode mode) {
    // UpdatePeriodMsg needs the own row, so this test must come before it.
    if (!board.myRank)
        return false;
    // The season comes first: a new one clears what counts for a season only, and the score set
    // below has to survive that.
    UpdatePeriodMsg(mode, board);
    const int score = board.myRank->WholeScore();
    // The racing board matches none of these cases, so only its season is updated.
    for (const PvpMode match : {PvpMode::Solo, PvpMode::Multi})
        if (GetRankMode(match) == mode)
            PvpMgr::SetScore(score, match);
    if (mode == RankMode::AGENT_Normal)
        AgentMgr::SetMaxScoreLoop(score);
    return true;
}

void RankMgr::GetRanks(RankMode mode, const BoardCallback& callback) {
    Instance(); // which asks for all boards once
    // The lambda holds copies of the callback and the mode, so the caller's may be gone when the
    // answer comes.
    CommonRank::Instance().GetRankR100(std::string(NameOf(mode)), "",
                                       [=](const CommonRankData& board) { callback(board, mode); });
}

void RankMgr::GetPvpRankList(const ListCallback& callback, PvpMode mode) {
    GetList(callback, GetRankMode(mode));
}
void RankMgr::GetAgentRankList(const ListCallback& callback, AgentMgr::Mode mode) {
    GetList(callback, GetRankMode(mode));
}
void RankMgr::GetRacingRankList(const ListCallback& callback) { GetList(callback, RankMode::Racing_Loop); }

void RankMgr::GetList(const ListCallback& callback, RankMode mode) {
    GetRanks(mode, [callback](const CommonRankData& board, RankMode asked) {
        if (!TakeOver(board, asked))
            return;
        // TakeOver has run by now, so the fresh profile that is read for the own player already
        // includes the score it set. This object is separate from the player's entry in the list
        // below.
        const auto self = std::make_shared<Player>(ParsePlayer(*board.myRank, asked, true));
        Players players;
        for (const CommonRankItem& row : board.ranks)
            players.push_back(
                std::make_shared<Player>(ParsePlayer(row, asked, row.uid == GameManager::UID())));
        callback(self, players);
    });
}

void RankMgr::SetRanks(RankMode mode, float score, float extra, const std::string& profile,
                       const std::string& blackList, const UploadCallback& callback) {
    CommonRank::Instance().SetRanks(std::string(NameOf(mode)), score, extra, profile, blackList,
                                    [=](float stored, float storedExtra, const std::string& reply) {
                                        // An upload may go without a callback, while GetRanks
                                        // calls its own untested and must be given one.
                                        if (callback)
                                            callback(stored, storedExtra, reply, mode);
                                    });
}

std::string RankMgr::GetRewardByRanking(int place, RankMode mode) {
    // Places count from 1, as Player::rank does. One without a row in the table earns nothing.
    const RankEntity* row = ConfigManager::Instance()->GetRankEntity(place);
    if (!row)
        return {};
    switch (mode) {
    case RankMode::PVP_Solo:
    case RankMode::PVP_Multi: return row->pvpReward;
    case RankMode::AGENT_Normal: return row->agentReward;
    case RankMode::Racing_Loop: return row->racingReward;
    default: return {};
    }
}
