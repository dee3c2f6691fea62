#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A row of a leaderboard, as the host has it.
struct CommonRankItem {
    std::string uid{};
    std::string nickname{}; ///< may have the country behind a star: "Falcon*7"
    int rankNum = -1;       ///< the place, from 0; -1 without one
    float score = -1;       ///< so are both scores
    float scoreExt = -1;
    std::string info{}; ///< the profile that came with the score

    int WholeScore() const;       ///< cut towards 0
    std::string ToString() const; ///< for a log
};

/// A leaderboard, as the host answers it. What is missing or damaged there is empty here.
struct CommonRankData {
    std::optional<CommonRankItem> myRank{}; ///< the player's own row
    std::vector<CommonRankItem> ranks{};    ///< the best first
    int period = 0;                         ///< the number of the season
    std::int64_t nextSettleTime = 0;        ///< its end, in seconds since 1970
    std::string data{};                     ///< the whole reply
};

CommonRankData ParseCommonRankData(std::string_view reply);
