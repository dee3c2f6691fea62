/*
 * Reads the host's JSON replies into records and writes a board row back for the cache. The
 * replies share one shape: ParseFromJson takes the common part of the object, then the details are
 * read from its "data". Bad rows and rewards are left out one by one instead of spoiling the whole
 * reply. The lists are appended to, so a record should be parsed only once.
 */
#include "rules/leaderboards/rankmodule/free/QZFreeRankData.h"

#include "core/GameUtil.h"
#include "engine/base/Numbers.h"

using namespace JsonExtension;
using nlohmann::json;

namespace {

/// "1-3" or "4".
std::optional<QZFreeRankLv> ReadRange(const std::string& text) {
    const std::vector<std::string> ends = GameUtil::ToListString(text, '-');
    // With a single number, front and back are the same element, so "4" becomes 4 to 4. A text
    // like "1-2-3" has three parts and is refused.
    const std::optional<int> start = ReadNumber<int>(ends.front()), end = ReadNumber<int>(ends.back());
    if (ends.size() > 2 || !start || !end)
        return std::nullopt;
    return QZFreeRankLv{*start, *end};
}

/// A text that holds a list of "Item_5_100": the reward 5, a hundred times.
QZFreeRankItemConfig::Counts ReadRewards(const json& list) {
    QZFreeRankItemConfig::Counts counts;
    for (const json& reward : list) {
        const std::vector<std::string> parts = GameUtil::ToListString(ToText(reward).value_or(""), '_');
        // "Item_5_100" splits into "Item", "5" and "100", which stores 100 under "5". Entries with
        // fewer parts or an unreadable count are skipped, and a repeated id keeps its last count.
        if (const auto count = parts.size() > 2 ? ReadNumber<int>(parts[2]) : std::nullopt)
            counts[parts[1]] = *count;
    }
    return counts;
}

} // namespace

bool QZFreeRankItemConfig::Parse(const json& object) {
    rankType = optString(object, "type", "");
    if (rankType.empty())
        return false;
    currentPeriod = optInt(object, "cycle_num", 0);
    currentPeriodStartTime = optLong(object, "cyc_start_time", 0);
    currentPeriodEndTime = optLong(object, "cyc_end_time", 0);
    if (const json* ranges = optJson(object, "reward_config"))
        for (const auto& [places, text] : ranges->items()) {
            const std::optional<QZFreeRankLv> range = ReadRange(places);
            // The value of each range is itself a text of JSON, so it is parsed a second time.
            const json list = UCommonModule::Json::Deserialize(ToText(text).value_or(""));
            if (range && list.is_array())
                rewards[*range] = ReadRewards(list);
        }
    return true;
}

bool QZFreeRankConfig::Parse(const json& object) {
    ParseFromJson(object);
    const json* data = optJson(object, "data");
    if (!data)
        return false;
    // Read before the list is checked, so a reply without open boards still brings the server's
    // time.
    serverTime = optLong(*data, "time", 0);
    const json* list = optArray(*data, "list");
    if (!list || list->empty())
        return false;
    for (const json& row : *list)
        if (QZFreeRankItemConfig board; row.is_object() && board.Parse(row))
            openRanks.push_back(board);
    return true;
}

bool QZFreeRankItem::Parse(const json& object) {
    if (!object.is_object())
        return false;
    rankNum = optInt(object, "rank", -1);
    uid = optString(object, "uid", "");
    score = optInt(object, "score", 0);
    ext = optString(object, "ext", "");
    // The fields are filled even when this is false. Lists drop such a row, but the player's own
    // record keeps the -1, by which the cache sees that he has no place.
    return rankNum >= 0;
}

nlohmann::ordered_json QZFreeRankItem::FillToJson() const {
    // The keys must match those in Parse, because cached rows are read back through it.
    return {{"rank", rankNum}, {"uid", uid}, {"score", score}, {"ext", ext}};
}

bool QZFreeRankList::Parse(const json& object) {
    ParseFromJson(object);
    const json* data = optJson(object, "data");
    if (!data)
        return false;
    if (const json* list = optArray(*data, "list"))
        for (const json& row : *list)
            if (QZFreeRankItem item; item.Parse(row))
                ranks.push_back(item);
    if (const json* own = optJson(*data, "my_info"))
        myRank.Parse(*own);
    lastRefreshTime = optLong(*data, "last_flush_time", 0);
    nextRefreshTime = optLong(*data, "next_flush_time", 0);
    totalRanks = optInt(*data, "rank_sum", 0);
    return true;
}

bool QZFreeRankUploadResult::Parse(const json& object) {
    ParseFromJson(object);
    // The cast checks nothing: a status without an enumerator stays as its bare number.
    reason = static_cast<QZFreeRankUploadCode>(StatusCode);
    return true;
}
