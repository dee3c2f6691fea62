/*
 * Remembers the rows of each board by place and answers later requests from them, as long as the
 * board's next refresh is not past. AddCache merges the rows of a reply into the board of that
 * type; the two lookups drop a board that has run out, gather the wanted places and give up if one
 * is unknown. Write then builds a text that QZFreeRankList::Parse reads like a reply of the host.
 * All of this hangs on the clock that OnGotServerConfig sets, and the state is shared by the whole
 * program.
 */
#include "rules/leaderboards/rankmodule/free/QZFreeRankCache.h"

#include "engine/world/World.h"

namespace {

struct CachedBoard {
    std::map<int, QZFreeRankItem> ranks; ///< by their places
    std::int64_t lastRefreshTime = 0, nextRefreshTime = 0;
    QZFreeRankItem myRank;
    int totalRanks = 0;

    CachedBoard() { myRank.rankNum = 9999; }
    // A board still counts in the very second of its refresh.
    bool Valid() const { return nextRefreshTime >= QZFreeRankCache::CurrentServerTime(); }
};

/// Of a range that is known whole: its ends, as far as the board goes.
struct Places {
    std::int64_t first, last;
};

std::map<std::string, CachedBoard> boards;
std::int64_t serverTime = 0;
double gameTime = 0; // when the server told its own

// Erases a board that has run out. The pointer stays good until that board is erased or Clear is
// called.
CachedBoard* FreshBoard(const std::string& rankType) {
    const auto board = boards.find(rankType);
    if (board == boards.end())
        return nullptr;
    if (board->second.Valid())
        return &board->second;
    boards.erase(board);
    return nullptr;
}

/// Adds the places that are not there yet. False when one is unknown.
bool Collect(const CachedBoard& board, Places places, std::vector<int>& into) {
    // The ends are 64 bits wide so that sums of start and limit cannot overflow. Once cut to 1 and
    // totalRanks, every place fits an int again.
    const std::int64_t last = std::min<std::int64_t>(places.last, board.totalRanks);
    for (std::int64_t place = std::max<std::int64_t>(places.first, 1); place <= last; ++place) {
        const int known = static_cast<int>(place);
        if (!board.ranks.contains(known))
            return false;
        // The top three may lie in the player's neighbourhood too, and must be listed once.
        if (std::ranges::find(into, known) == into.end())
            into.push_back(known);
    }
    return true;
}

// Each place must be known to be in the board, since `at` throws for a missing one.
std::string Write(const CachedBoard& board, const std::vector<int>& places) {
    nlohmann::ordered_json list = nlohmann::ordered_json::array();
    for (const int place : places)
        list.push_back(board.ranks.at(place).FillToJson());
    const nlohmann::ordered_json data{{"last_flush_time", board.lastRefreshTime},
                                      {"next_flush_time", board.nextRefreshTime},
                                      {"time", QZFreeRankCache::CurrentServerTime()},
                                      {"rank_sum", board.totalRanks},
                                      {"list", list},
                                      {"my_info", board.myRank.FillToJson()}};
    return nlohmann::ordered_json{{"status", 1}, {"msg", "ok"}, {"data", data}}.dump();
}

} // namespace

std::int64_t QZFreeRankCache::CurrentServerTime() {
    // If the server told 1000 when the game clock stood at 50.0, then at 62.7 this gives 1012.
    // Before any config both bases are 0 and the result is just the game clock.
    return serverTime + static_cast<std::int64_t>(World::Current().clock.realNow - gameTime);
}

void QZFreeRankCache::OnGotServerConfig(const QZFreeRankConfig& config) {
    serverTime = config.serverTime;
    gameTime = World::Current().clock.realNow;
}

void QZFreeRankCache::AddCache(const std::string& rankType, const QZFreeRankList& list) {
    // An empty list, such as one from a failed reply, must not replace what is known.
    if (list.ranks.empty())
        return;
    CachedBoard& board = boards[rankType];
    board.nextRefreshTime = list.nextRefreshTime;
    board.lastRefreshTime = list.lastRefreshTime;
    if (!board.Valid())
        board.ranks.clear();
    for (const QZFreeRankItem& row : list.ranks)
        board.ranks[row.rankNum] = row;
    board.myRank = list.myRank;
    board.totalRanks = list.totalRanks;
}

std::optional<std::string> QZFreeRankCache::GetFromCache(const std::string& rankType, int start, int limit) {
    const CachedBoard* board = FreshBoard(rankType);
    std::vector<int> places;
    // Start 11 and limit 10 ask for places 11 to 20; on a board of 15 places, 11 to 15 are enough.
    if (!board || !Collect(*board, {start, std::int64_t{start} + limit - 1}, places))
        return std::nullopt;
    return Write(*board, places);
}

std::optional<std::string> QZFreeRankCache::GetTop3AndNearFromCache(const std::string& rankType, int limit) {
    const CachedBoard* board = FreshBoard(rankType);
    if (!board || !board->ranks.contains(1) || !board->ranks.contains(2) || !board->ranks.contains(3))
        return std::nullopt;
    const std::int64_t own = board->myRank.rankNum, total = board->totalRanks;
    std::vector<int> places{1, 2, 3};
    // A player at 10 with limit 5 needs places 5 to 15. Without a place, 100 ranks and limit 10
    // give 91 to 100. Fewer rows than the limit count as no answer.
    if (!Collect(*board, own < 0 ? Places{total - limit + 1, total} : Places{own - limit, own + limit},
                 places) ||
        std::ssize(places) < limit)
        return std::nullopt;
    return Write(*board, places);
}

void QZFreeRankCache::Clear() {
    boards.clear();
    serverTime = 0;
    gameTime = 0;
}
