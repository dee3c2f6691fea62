#pragma once

#include "host/desk/Account.h"
#include "host/desk/Request.h"
#include "host/desk/Rivals.h"
#include "host/desk/Season.h"

#include <nlohmann/json_fwd.hpp>

namespace desk {

/// What a phone would ask over the network: name, boards and mail. Answers at once; the waiting is
/// HostService's.
class Server {
public:
    std::vector<Board> boards;
    NameWords names;
    std::vector<std::string> present; ///< in Ada's first letter: "Item_101_20"
    Supplies supplies;

    std::string NickName(const std::string& uid); ///< without a country

    /// JSON, whose "status" is 1 when the action was done.
    /// - "ranks_getR100", "ranks_getRanks" (limit), "ranks_getNearRanks" (count), "ranks_setRanks" (score,
    ///   score_ext, info): of the board "rank_type"
    /// - "getAllMailListT", "delMails" (ids, joined by "|"), "updateNickName" (nickname)
    /// - "commonpvp_..", "freerank_..", "342Arena..": nothing is there, and nothing is kept
    std::string Answer(std::string_view action, const desk::Fields& fields, const std::string& uid, Date now);

    const FieldList& Fields() const;

private:
    struct Request;
    using Json = nlohmann::json;

    void FollowSeason(Date now);
    void CloseSeason(AccountRecord& account, Date now) const;
    const Board* Find(const std::string& type) const;
    Json List(const Request& request);
    Json Upload(const Request& request);
    Json Letters();
    Json DeleteLetters(const Request& request);
    Json Rename(const Request& request);
    static Json Nothing(const Request& request);

    Account account_;
};

} // namespace desk
