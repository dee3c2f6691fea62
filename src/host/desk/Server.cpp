/*
 * Answers the game's requests in JSON, from the stored account and invented rivals. Answer first
 * brings the account up to the season of the given date, then picks a method by the action's name.
 * Lists are put together anew for each request, with the player's row set among the rivals;
 * uploads, renaming and deleting go through the account's Change, which stores them.
 */
#include "host/desk/Server.h"

#include "engine/base/Numbers.h"

#include <nlohmann/json.hpp>

namespace desk {

FIELDS(Server, boards, names, present)

struct Server::Request {
    // A view and references into the arguments of Answer: a request must not outlive that call.
    std::string_view action;
    const desk::Fields& fields;
    const std::string& uid;
    Date now;

    std::string Text(const std::string& name) const { return fields.contains(name) ? fields.at(name) : ""; }
    int Count(const std::string& name) const {
        // A missing or unreadable number asks for all 100 rivals; 500 is cut to 100, and -3
        // becomes 0.
        return std::clamp(ReadNumber<int>(Text(name)).value_or(RivalsOfBoard), 0, RivalsOfBoard);
    }
};

namespace {

nlohmann::json Status(bool done) { return {{"status", done ? 1 : 0}}; }

/// From 0. Who was there first stays ahead.
int PlaceAmong(const std::vector<BoardRow>& rivals, double score) {
    // Rivals with 90, 50 and 50 put a score of 50 at place 3, behind its equals. In a list sorted
    // from the best down, this is also the index at which to insert.
    return static_cast<int>(
        std::ranges::count_if(rivals, [&](const BoardRow& rival) { return rival.score >= score; }));
}

/// Whole scores are written without a point.
nlohmann::json ScoreJson(double score) {
    // The bound keeps the cast within 64 bits. Infinity and NaN fail the comparison and stay
    // floating-point.
    const bool isWhole = std::abs(score) < 1e15 && score == std::trunc(score);
    return isWhole ? nlohmann::json(static_cast<std::int64_t>(score)) : nlohmann::json(score);
}

nlohmann::json RowJson(const std::vector<BoardRow>& rows, int place) {
    // The place counts from 0 and must lie inside the rows; it goes out unchanged as "rank".
    const BoardRow& row = rows[static_cast<std::size_t>(place)];
    return {{"uid", row.uid},
            {"nickname", row.nickname},
            {"rank", place},
            {"score", ScoreJson(row.score)},
            {"score_ext", ScoreJson(row.extra)},
            {"info", row.profile}};
}

} // namespace

std::string Server::NickName(const std::string& uid) {
    const std::string& chosen = account_.Get().nickname;
    // Needs a uid of at least four characters: one that ends in 0042 gives "Player0042".
    return chosen.empty() ? "Player" + uid.substr(uid.size() - 4) : chosen;
}

std::string Server::Answer(std::string_view action, const desk::Fields& fields, const std::string& uid,
                           Date now) {
    // Must come before any action. Otherwise an upload would land in the season that has ended,
    // and be lost when that is closed.
    FollowSeason(now);
    const Request request{action, fields, uid, now};
    const Json answer = action == "ranks_setRanks"        ? Upload(request)
                        : action.starts_with("ranks_get") ? List(request)
                        : action == "getAllMailListT"     ? Letters()
                        : action == "delMails"            ? DeleteLetters(request)
                        : action == "updateNickName"      ? Rename(request)
                                                          : Nothing(request);
    // Names and profiles come from requests. Bytes that are not valid UTF-8 are replaced here,
    // where the default would throw.
    return answer.dump(-1, ' ', false, Json::error_handler_t::replace);
}

// --- Seasons

/// A season that has ended has ended. When the clock goes back, the one that runs ends with the season of its
/// new date, and keeps its number: so no season comes twice.
void Server::FollowSeason(Date now) {
    const int today = Season::At(now).number;
    // The comparison is with the calendar, since the account's season may be ahead of the date.
    // Most requests end here without a write.
    if (today == account_.Get().calendar)
        return;
    account_.Change([&](AccountRecord& account) {
        // A new account has no season to close, only a welcome. Its calendar is 0 and today at
        // least 1, so the step below gives it its first season.
        if (account.season == 0)
            account.letters.push_back({"welcome", UnixSeconds(now), "", 0});
        else if (today > account.calendar)
            CloseSeason(account, now);
        // Comes after the closing, which needs the old number. Example: season 10, and the clock
        // goes back to 8: only the calendar changes. When 9 begins, season 10 is closed and the
        // next is max(10 + 1, 9) = 11.
        if (today > account.calendar)
            account.season = std::max(account.season + 1, today);
        account.calendar = today;
    });
}

void Server::CloseSeason(AccountRecord& account, Date now) const {
    for (const Board& board : boards) {
        const auto own = std::ranges::find(account.rows, board.type, &OwnRow::board);
        // Without a row on a board there is neither a place nor a letter.
        if (own == account.rows.end())
            continue;
        // Progress 1 gives the rivals their final scores, and the season's number the same people
        // that the lists showed. Letters count places from 1, hence the addition.
        const int place = PlaceAmong(InventRivals(board, account.season, 1, names, supplies), own->score) + 1;
        // No letter for a place without rewards. The id joins board and season, as in
        // "PVP_Solo-12", which tells the letters of different seasons apart. The date is the
        // season's end, even when the player comes back weeks later.
        if (!supplies.rewardsOf(board.type, place).empty())
            account.letters.push_back({board.type + '-' + std::to_string(account.season),
                                       UnixSeconds(std::min(Season{account.calendar}.End(), now)), board.type,
                                       place});
        // The row itself stays, with its profile. Where the score is kept, it counts again in the
        // next season.
        if (!board.keepsScore)
            own->score = own->extra = 0;
    }
}

// --- Boards

const Board* Server::Find(const std::string& type) const {
    const auto board = std::ranges::find(boards, type, &Board::type);
    return board == boards.end() ? nullptr : &*board;
}

Server::Json Server::List(const Request& request) {
    const Board* board = Find(request.Text("rank_type"));
    if (!board)
        return Status(false);
    const AccountRecord& account = account_.Get();
    // Time follows the calendar, the rivals follow the account's season. After a clock went back
    // from season 10 to 8, the people of 10 are shown with scores that grow by the dates of 8.
    const Season season{account.calendar};
    const auto stored = std::ranges::find(account.rows, board->type, &OwnRow::board);
    // A player without a row is listed all the same, with a score of 0 and no profile.
    const OwnRow own = stored == account.rows.end() ? OwnRow() : *stored;

    std::vector<BoardRow> rows =
        InventRivals(*board, account.season, season.Progress(request.now), names, supplies);
    // Counted before the insertion; afterwards it is the index of the player's own row.
    const int place = PlaceAmong(rows, own.score);
    rows.insert(rows.begin() + place,
                {request.uid, NickName(request.uid), own.score, own.extra, own.profile});

    const bool isNear = request.action == "ranks_getNearRanks";
    // Near ranks reach `count` rows to both sides: place 40 with 5 gives 35 to 45, place 2 gives 0
    // to 7. Other lists begin at the top and end after `limit` rows.
    const int first = isNear ? std::max(place - request.Count("count"), 0) : 0;
    const int end = isNear ? place + request.Count("count") + 1 : request.Count("limit");
    Json data = Json::array();
    for (int each = first; each < std::min(end, static_cast<int>(rows.size())); ++each)
        data.push_back(RowJson(rows, each));
    return {{"status", 1},
            {"myRank", RowJson(rows, place)},
            {"data", std::move(data)},
            {"period", account.season},
            {"nextTime", UnixSeconds(season.End())}};
}

Server::Json Server::Upload(const Request& request) {
    const Board* board = Find(request.Text("rank_type"));
    const std::optional<double> score = ReadNumber<double>(request.Text("score"));
    const double extra = ReadNumber<double>(request.Text("score_ext")).value_or(0);
    // Uses the board and the score unchecked, so it may run only after the test below.
    const auto store = [&](AccountRecord& account) {
        auto own = std::ranges::find(account.rows, board->type, &OwnRow::board);
        // Adding a row can move the others in memory, so the iterator is taken from emplace.
        if (own == account.rows.end())
            own = account.rows.emplace(own);
        // An upload without "info" keeps the earlier profile. The score is replaced even by a
        // lower one.
        const std::string profile = request.Text("info");
        *own = {board->type, *score, extra, profile.empty() ? own->profile : profile};
    };
    if (!board || !score)
        return Status(false);
    account_.Change(store);
    return {{"status", 1}, {"data", {{"score", ScoreJson(*score)}, {"score_ext", ScoreJson(extra)}}}};
}

// --- Mail and name

/// The newest first. The game looks a title up, and shows the content as it comes.
Server::Json Server::Letters() {
    Json data = Json::array();
    for (const Letter& letter : account_.Get().letters) {
        const bool isWelcome = letter.board.empty();
        // Rewards are looked up at each request, so a letter brings what the tables say now.
        const std::vector<std::string> rewards =
            isWelcome ? present : supplies.rewardsOf(letter.board, letter.place);
        // The account appends letters at its end; inserting each at the front turns the order
        // around.
        data.insert(data.begin(),
                    Json{{"id", letter.id},
                         {"title", isWelcome ? "letter_welcome_title" : "letter_" + letter.board + "_title"},
                         {"content", supplies.say(isWelcome ? "letter_welcome" : "letter_season",
                                                  std::to_string(letter.place))},
                         {"type", isWelcome ? 1 : 2},
                         {"value", {{"data", rewards}, {"createTime", letter.time}}}});
    }
    return {{"status", 1}, {"data", std::move(data)}};
}

Server::Json Server::DeleteLetters(const Request& request) {
    // Bars around the list and around each id let only whole ids match: "PVP_Solo-1" is not found
    // in "|PVP_Solo-12|".
    const std::string ids = '|' + request.Text("ids") + '|';
    const auto isMeant = [&](const Letter& letter) { return ids.find('|' + letter.id + '|') != ids.npos; };
    // Looking first spares a write when no letter is meant, and gives the status.
    const bool isThere = std::ranges::any_of(account_.Get().letters, isMeant);
    if (isThere)
        account_.Change([&](AccountRecord& account) { std::erase_if(account.letters, isMeant); });
    return Status(isThere);
}

/// A star would be read as the beginning of a country.
Server::Json Server::Rename(const Request& request) {
    const std::string name = request.Text("nickname");
    // An empty name is refused because it stands for "none chosen" in the account.
    const bool isName = !name.empty() && name.find('*') == name.npos;
    if (isName)
        account_.Change([&](AccountRecord& account) { account.nickname = name; });
    return Status(isName);
}

Server::Json Server::Nothing(const Request& request) {
    const Json none = Json::array();
    const std::int64_t now = UnixSeconds(request.now);
    const auto with = [](Json data) { return Json{{"status", 1}, {"msg", "ok"}, {"data", std::move(data)}}; };
    // Must stand before the test for "freerank_get", which this action would also pass.
    if (request.action == "freerank_getconfig")
        return with({{"time", now}, {"list", none}});
    if (request.action.starts_with("freerank_get"))
        return with({{"list", none}, {"last_flush_time", now}, {"next_flush_time", now}, {"rank_sum", 0}});
    if (request.action.starts_with("freerank_upload"))
        return {{"status", 1000}, {"msg", "no such board"}};
    // Likewise ahead of its prefix "commonpvp_", as this answer also returns the inner action's
    // name.
    if (request.action == "commonpvp_commonInterface")
        return {{"status", 1}, {"data", none}, {"actionCode", request.Text("action")}};
    if (request.action.starts_with("commonpvp_") || request.action.starts_with("342Arena"))
        return with(none);
    // An action that no branch knows gets status 0.
    return Status(false);
}

} // namespace desk
