#pragma once

#include "host/answers/Results.h"

#include <map>
#include <string>
#include <vector>

// Replies of the boards that the host sets up by itself. `Parse` answers whether a record is valid; what is
// missing or damaged keeps its default. Times are seconds since 1970.

/// A range of places, both ends included.
struct QZFreeRankLv {
    int startLv = 0, endLv = 0;
    bool IsSingle() const { return startLv == endLv; }
    auto operator<=>(const QZFreeRankLv&) const = default;
};

/// A board that is open.
struct QZFreeRankItemConfig : UCommonModule::Models::IResult {
    using Counts = std::map<std::string, int>; ///< by the id of a reward

    std::string rankType;
    int currentPeriod = 0;
    std::int64_t currentPeriodStartTime = 0, currentPeriodEndTime = 0;
    std::map<QZFreeRankLv, Counts> rewards;

    bool Parse(const nlohmann::json& object) override;
};

struct QZFreeRankConfig : UCommonModule::Models::BaseResult, UCommonModule::Models::IResult {
    std::vector<QZFreeRankItemConfig> openRanks;
    std::int64_t serverTime = 0;

    bool Parse(const nlohmann::json& object) override;
};

struct QZFreeRankItem : UCommonModule::Models::IResult {
    int rankNum = 0; ///< the place, from 1
    int score = 0;
    std::string uid;
    std::string ext; ///< whatever came with the score

    bool Parse(const nlohmann::json& object) override;
    nlohmann::ordered_json FillToJson() const;
};

struct QZFreeRankList : UCommonModule::Models::BaseResult, UCommonModule::Models::IResult {
    std::vector<QZFreeRankItem> ranks;
    QZFreeRankItem myRank;
    std::int64_t lastRefreshTime = 0, nextRefreshTime = 0;
    int totalRanks = 0;

    QZFreeRankList() { myRank.rankNum = 99999; }
    bool Parse(const nlohmann::json& object) override;
};

enum class QZFreeRankUploadCode {
    INVALID = 0,
    SUCCESS = 1,
    CONFIG_NOT_FOUNT = 1000,
    SCORE_ERROR,
    DB_ERROR,
    BLACK_USER,
    DATA_TIME_ERROR,
    DATA_REPEAT
};

struct QZFreeRankUploadResult : UCommonModule::Models::BaseResult, UCommonModule::Models::IResult {
    QZFreeRankUploadCode reason = QZFreeRankUploadCode::INVALID;

    bool Parse(const nlohmann::json& object) override;
};
