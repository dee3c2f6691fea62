/*
 * Turns the host's text about a leaderboard into a CommonRankData and puts up with missing or
 * damaged fields. ParseCommonRankData keeps the raw text before it parses, so the text is there
 * even when nothing else can be read. ReadRow serves both the player's own row and the listed
 * ones.
 */
#include "rules/leaderboards/rankmodule/CommonRankData.h"

#include "host/HostJson.h"

#include <cmath>
#include <limits>

namespace {

using nlohmann::json;

constexpr std::int64_t LastSecond = 253'402'300'799; // of the year 9999

// A missing or null score is -1, but one that cannot be read or does not fit a float is 0: 1e38
// stays, 1e39 becomes 0.
float ReadScore(const json& row, std::string_view key) {
    const json* value = JsonExtension::Find(row, key);
    if (!value || value->is_null())
        return -1;
    const double score = JsonExtension::ToDouble(*value).value_or(0);
    return std::abs(score) <= std::numeric_limits<float>::max() ? static_cast<float>(score) : 0;
}

CommonRankItem ReadRow(const json& row) {
    const json* rank = JsonExtension::Find(row, "rank");
    const int place = rank && !rank->is_null() ? JsonExtension::ToInt(*rank).value_or(0) : -1;
    // The greatest int is lowered by one, so that adding 1 to a place cannot overflow.
    return {.uid = JsonExtension::optString(row, "uid", ""),
            .nickname = JsonExtension::optString(row, "nickname", ""),
            .rankNum = std::min(place, std::numeric_limits<int>::max() - 1), // places are also counted from 1
            .score = ReadScore(row, "score"),
            .scoreExt = ReadScore(row, "score_ext"),
            .info = JsonExtension::optString(row, "info", "")};
}

} // namespace

int CommonRankItem::WholeScore() const {
    using Limits = std::numeric_limits<int>;
    // Clamped as a double, which holds both limits exactly, since casting a float beyond them is
    // undefined. 12.9 gives 12, and 3e9 gives 2147483647.
    return static_cast<int>(std::clamp<double>(score, Limits::min(), Limits::max()));
}

std::string CommonRankItem::ToString() const {
    const auto line = [](const char* name, const std::string& value) {
        return name + (" => " + value + "\n");
    };
    return line("用户ID", uid) + line("昵称", nickname) + line("名次", std::to_string(rankNum)) +
           line("分数", json(score).dump()) + line("其他", json(scoreExt).dump());
}

CommonRankData ParseCommonRankData(std::string_view reply) {
    CommonRankData board;
    board.data = reply;
    const std::optional<json> object = UCommonModule::JsonHelper::ParseToJson(reply);
    if (!object)
        return board;
    if (const json* own = JsonExtension::optJson(*object, "myRank"))
        board.myRank = ReadRow(*own);
    // Entries that are not objects are skipped, so ranks may be shorter than the array.
    if (const json* rows = JsonExtension::optArray(*object, "data"))
        for (const json& row : *rows)
            if (row.is_object())
                board.ranks.push_back(ReadRow(row));
    board.period = JsonExtension::optInt(*object, "period", 0);
    const std::int64_t end = JsonExtension::optLong(*object, "nextTime", 0);
    // An end outside 1970 to 9999 counts as missing, as UpdatePeriodMsg makes a date of it.
    board.nextSettleTime = end >= 0 && end <= LastSecond ? end : 0;
    return board;
}
