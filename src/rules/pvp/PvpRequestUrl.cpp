/*
 * Fetches and uploads the board of a PvP mode through CommonRank, under a board name built from
 * the mode. The singleton keeps one callback for each kind of request, so a newer request replaces
 * the callback of one still waiting.
 */
#include "rules/pvp/PvpRequestUrl.h"

#include "core/DebugUtil.h"
#include "rules/leaderboards/rankmodule/CommonRank.h"

namespace {

std::string BoardOf(PvpMode mode) { return "PVP_" + std::string(NameOf(mode)); }

} // namespace

void PvpRequestUrl::GetPvpUserList(BoardCallback callback, PvpMode mode) {
    onGetPvpUserListResultCallback_ = std::move(callback);
    CommonRank::Instance().GetRankR100(BoardOf(mode), "",
                                       WhileAlive([this, mode](const CommonRankData& board) {
                                           // Calls a copy, since the callback may ask for a list
                                           // again and so replace the member while it runs. The
                                           // mode passed on is that of the answered request.
                                           if (const BoardCallback last = onGetPvpUserListResultCallback_)
                                               last(board, mode);
                                       }));
}

void PvpRequestUrl::SetRanks(float score, UploadCallback callback, PvpMode mode) {
    setRanksCallback_ = std::move(callback);
    CommonRank::Instance().SetRanks(BoardOf(mode), score, -1, "",
                                    [](float stored, float storedExtra, const std::string& reply) {
                                        DebugUtil::LogTrace("s1___" + std::to_string(stored));
                                        DebugUtil::LogTrace("s2___" + std::to_string(storedExtra));
                                        DebugUtil::LogTrace("s2___" + reply);
                                    });
}
