#pragma once

#include "rules/leaderboards/rankmodule/free/QZFreeRankData.h"

/// Keeps what came of a board until the host refreshes it, and the host's clock. Answers are texts in the
/// form of the host's replies.
struct QZFreeRankCache {
    static std::int64_t CurrentServerTime();
    static void OnGotServerConfig(const QZFreeRankConfig& config);

    static void AddCache(const std::string& rankType, const QZFreeRankList& list);
    /// So many places from `start` on, as far as the board goes. Nothing when one of them is missing.
    static std::optional<std::string> GetFromCache(const std::string& rankType, int start, int limit);
    /// The first three and those around the player; without a place of his own the last ones.
    static std::optional<std::string> GetTop3AndNearFromCache(const std::string& rankType, int limit);
    static void Clear();
};
