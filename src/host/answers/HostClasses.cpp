/*
 * Translates typed calls into an action name with text fields and sends them off through
 * `TestHelper::invoke`. `Forward` turns the names of receiver and method into the reply, so an
 * answer goes to a scene object and not back to the caller. Numbers travel as decimal text and
 * flags as "1" or "0". No state is kept between calls, and the action alone tells apart requests
 * whose fields are alike.
 */
#include "host/answers/HostClasses.h"

#include "host/answers/Receivers.h"
#include "host/answers/TestHelper.h"

namespace {

// Takes its arguments by value because it moves them on. Calls that leave out the method get the
// shared default name.
void Forward(std::string_view action, desk::Fields fields, std::string receiver,
             std::string method = UTools_StringCallback::METHOD) {
    UCommonModule::TestHelper::invoke(action, "GP", std::move(fields),
                                      ReplyTo(std::move(receiver), std::move(method)));
}

// Both ways of sending a score use these fields. "score" holds the score itself in one and the
// increase in the other; only the action tells which.
desk::Fields FreeScore(const std::string& type, int score, const std::string& extra, std::int64_t time,
                       const std::string& nonce) {
    return {{"type", type},
            {"score", std::to_string(score)},
            {"ext", extra},
            {"time", std::to_string(time)},
            {"nonce", nonce}};
}

} // namespace

void RankAPI::getR100(Text type, Text receiver, Text method) {
    Forward("ranks_getR100", {{"rank_type", type}}, receiver, method);
}

void RankAPI::getNearRank(Text type, int count, Text receiver, Text method) {
    Forward("ranks_getNearRanks", {{"rank_type", type}, {"count", std::to_string(count)}}, receiver, method);
}

// Without a receiver among the parameters, the answer goes to the object named by
// `SDKLinkUI::Name`, where `method` is called.
void RankAPI::getRanksT(Text type, int limit, Text blackList, Text method) {
    Forward("ranks_getRanks",
            {{"rank_type", type}, {"black_ext_rules", blackList}, {"limit", std::to_string(limit)}},
            SDKLinkUI::Name, method);
}

// `std::to_string` writes a float with six decimals: 12.5 is sent as "12.500000". Whoever reads
// "score" or "score_ext" has to expect a fraction.
void RankAPI::setRanksT(Text type, float score, float extra, Text profile, Text blackList, Text method) {
    Forward("ranks_setRanks",
            {{"rank_type", type},
             {"black_ext_rules", blackList},
             {"score", std::to_string(score)},
             {"score_ext", std::to_string(extra)},
             {"info", profile}},
            SDKLinkUI::Name, method);
}

// Told apart from the overload above by the number of arguments. The "info" field is still sent,
// but empty.
void RankAPI::setRanksT(Text type, float score, float extra, Text blackList, Text method) {
    setRanksT(type, score, extra, "", blackList, method);
}

void RankAPI::setPvpArchiveT(Text archive, Text method) {
    Forward("commonpvp_setArchive", {{"data", archive}}, SDKLinkUI::Name, method);
}

void RankAPI::getPvpArchiveT(Text type, Text method) {
    Forward("commonpvp_getArchive", {{"type", type}}, SDKLinkUI::Name, method);
}

// The bounds go out as given, without a check of their order.
void RankAPI::getPvpRankT(Text type, int start, int end, bool old, Text method) {
    Forward("commonpvp_getRank",
            {{"startR", std::to_string(start)},
             {"endR", std::to_string(end)},
             {"type", type},
             {"old", old ? "1" : "0"}},
            SDKLinkUI::Name, method);
}

// The change keeps its sign: -3 is sent as "-3.000000". It uses the same "value" field that
// carries a score in `getPvpNearUsersT`.
void RankAPI::setPvpRankT(Text type, float change, Text method) {
    Forward("commonpvp_setRank", {{"value", std::to_string(change)}, {"type", type}}, SDKLinkUI::Name,
            method);
}

// The rival is sent under "fuid", next to the type of the board.
void RankAPI::getPvpRivalT(Text type, Text rival, Text method) {
    Forward("commonpvp_getRival", {{"fuid", rival}, {"type", type}}, SDKLinkUI::Name, method);
}

void RankAPI::getPvpNearUsersT(Text type, float score, Text method) {
    Forward("commonpvp_getNearUsers", {{"value", std::to_string(score)}, {"type", type}}, SDKLinkUI::Name,
            method);
}

// Here `action` is only a field. The request itself has one fixed action, so a second choice is
// left to whoever answers it.
void RankAPI::getCommonDataT(Text action, Text parameters, Text method) {
    Forward("commonpvp_commonInterface", {{"action", action}, {"param", parameters}}, SDKLinkUI::Name,
            method);
}

// The one call of this struct that names a receiver but no method, so its answer arrives at the
// default method.
void RankAPI::checkCommonFilterT(Text kind, Text parameters, Text receiver) {
    Forward("commonpvp_checkCommonFilter", {{"type", kind}, {"param", parameters}}, receiver);
}

void FreeRankAPI::getConfig(Text receiver, Text method) {
    Forward("freerank_getconfig", {}, receiver, method);
}

// Pages through a board: `start` and `limit` are passed on as they are, with no check of their
// range.
void FreeRankAPI::getRanksT(Text type, int start, int limit, Text receiver, Text method) {
    Forward("freerank_getranks",
            {{"type", type}, {"start", std::to_string(start)}, {"limit", std::to_string(limit)}}, receiver,
            method);
}

void FreeRankAPI::getNearRank(Text type, int limit, Text receiver, Text method) {
    Forward("freerank_gettop3andnearranks", {{"type", type}, {"limit", std::to_string(limit)}}, receiver,
            method);
}

// The time is sent as a whole number of up to 64 bits, and the nonce unchanged; neither is made or
// checked here.
void FreeRankAPI::submitScore(Text type, int score, Text extra, std::int64_t time, Text nonce, Text receiver,
                              Text method) {
    Forward("freerank_uploadranks", FreeScore(type, score, extra, time, nonce), receiver, method);
}

// Differs from `submitScore` in its action and in the meaning of the number: `increase` fills the
// "score" field.
void FreeRankAPI::increaseScore(Text type, int increase, Text extra, std::int64_t time, Text nonce,
                                Text receiver, Text method) {
    Forward("freerank_uploadranks_delay", FreeScore(type, increase, extra, time, nonce), receiver, method);
}

// The three arena calls leave out the method, so their answers all arrive at the default one and
// differ only by receiver.
void ArenaManager::getArenaList(Text receiver) { Forward("342ArenaList", {}, receiver); }

void ArenaManager::getArenaRival(Text receiver) { Forward("342ArenaRival", {}, receiver); }

// The outcome and both scores are texts already and go out as the caller wrote them; unlike the
// flag in `getPvpRankT`, `isWin` is not turned into "1" or "0".
void ArenaManager::submitArenaResult(Text rival, Text isWin, Text myScore, Text rivalScore, Text receiver) {
    Forward("342ArenaSubPK",
            {{"rival_uid", rival}, {"is_win", isWin}, {"my_srore", myScore}, {"rival_score", rivalScore}},
            receiver);
}
