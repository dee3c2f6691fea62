#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"
#include "rules/leaderboards/rankmodule/CommonRankData.h"

#include <functional>

/// Asks for the board of a way to play duels. All answers go to whoever asked last. RankMgr does more.
class PvpRequestUrl : public TSingleton<PvpRequestUrl> {
public:
    using BoardCallback = std::function<void(const CommonRankData&, PvpMode)>;
    using UploadCallback = std::function<void(float, float, const std::string&, PvpMode)>;

    void GetPvpUserList(BoardCallback callback, PvpMode mode);
    /// Without a profile. The callback is kept and never called; the answer only shows in the log.
    void SetRanks(float score, UploadCallback callback, PvpMode mode);

private:
    BoardCallback onGetPvpUserListResultCallback_;
    UploadCallback setRanksCallback_;
};
