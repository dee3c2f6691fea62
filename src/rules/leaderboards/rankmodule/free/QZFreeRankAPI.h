#pragma once

#include "rules/leaderboards/rankmodule/free/IQZFreeRank.h"
#include "rules/leaderboards/rankmodule/free/QZFreeRankData.h"

/// Boards that the host sets up by itself. What QZFreeRankCache still knows is answered at once. A request
/// that cannot be sent is answered with an empty record, and one without a callback is made only for an
/// upload.
struct QZFreeRankAPI {
    using Text = const std::string&;
    template <class Result> using Callback = std::function<void(const Result&)>;

    static IQZFreeRank& Impl(); ///< that of a device, until another is chosen
    static inline std::unique_ptr<IQZFreeRank> impl;

    static void GetRankConfig(const Callback<QZFreeRankConfig>& callback);
    static void GetRanks(Text type, int start, int limit, const Callback<QZFreeRankList>& callback);
    static void GetTop3AndNearRanks(Text type, int limit, const Callback<QZFreeRankList>& callback);
    static void UploadRank(Text type, int score, Text extra,
                           const Callback<QZFreeRankUploadResult>& callback);
    static void IncreaseRank(Text type, int increase, Text extra,
                             const Callback<QZFreeRankUploadResult>& callback);

    static std::string RandStr(int length); ///< letters and digits that nobody can foresee
};
