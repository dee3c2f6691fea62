/*
 * Carries the five board requests to the host in two ways that take the same arguments. The
 * Android class calls the functions of FreeRankAPI inside AskHost, while the editor class turns
 * each request into an action name with text fields and sends it through TestHelper. In both, the
 * bool tells only whether the request went out; the reply goes to the named method of the
 * receiver. Nothing is kept here between calls.
 */
#include "rules/leaderboards/rankmodule/free/IQZFreeRank.h"

#include "host/answers/HostClasses.h"
#include "host/answers/Receivers.h"
#include "host/answers/TestHelper.h"
#include "rules/leaderboards/rankmodule/Asking.h"

namespace {

bool Redirect(const char* action, desk::Fields fields, const std::string& receiver,
              const std::string& method) {
    return UCommonModule::TestHelper::redirect(action, "GP", std::move(fields), ReplyTo(receiver, method));
}

// Upload and increase share these fields, so only the action name tells the host whether the value
// is a whole score or a growth. Numbers travel as text: a value of 250 is sent as "250".
desk::Fields FieldsOf(const std::string& type, const IQZFreeRank::Score& score) {
    return {{"type", type},
            {"score", std::to_string(score.value)},
            {"ext", score.extra},
            {"time", std::to_string(score.time)},
            {"nonce", score.nonce}};
}

} // namespace

bool QZFreeRankAndroid::GetRankConfig(Text receiver, Text method) {
    // The lambda holds its arguments by reference, here and in the requests below, so it may run
    // only while this call lasts.
    return AskHost([&] { FreeRankAPI::getConfig(receiver, method); });
}
bool QZFreeRankAndroid::GetRanks(Text type, int start, int limit, Text receiver, Text method) {
    return AskHost([&] { FreeRankAPI::getRanksT(type, start, limit, receiver, method); });
}
bool QZFreeRankAndroid::GetTop3AndNearRanks(Text type, int limit, Text receiver, Text method) {
    return AskHost([&] { FreeRankAPI::getNearRank(type, limit, receiver, method); });
}
bool QZFreeRankAndroid::UploadRanks(Text type, const Score& score, Text receiver, Text method) {
    return AskHost([&] {
        FreeRankAPI::submitScore(type, score.value, score.extra, score.time, score.nonce, receiver, method);
    });
}
bool QZFreeRankAndroid::IncreaseRanks(Text type, const Score& increase, Text receiver, Text method) {
    return AskHost([&] {
        FreeRankAPI::increaseScore(type, increase.value, increase.extra, increase.time, increase.nonce,
                                   receiver, method);
    });
}

bool QZFreeRankEditor::GetRankConfig(Text receiver, Text method) {
    return Redirect("freerank_getconfig", {}, receiver, method);
}
bool QZFreeRankEditor::GetRanks(Text type, int start, int limit, Text receiver, Text method) {
    return Redirect("freerank_getranks",
                    {{"type", type}, {"start", std::to_string(start)}, {"limit", std::to_string(limit)}},
                    receiver, method);
}
bool QZFreeRankEditor::GetTop3AndNearRanks(Text type, int limit, Text receiver, Text method) {
    return Redirect("freerank_gettop3andnearranks", {{"type", type}, {"limit", std::to_string(limit)}},
                    receiver, method);
}
bool QZFreeRankEditor::UploadRanks(Text type, const Score& score, Text receiver, Text method) {
    return Redirect("freerank_uploadranks", FieldsOf(type, score), receiver, method);
}
bool QZFreeRankEditor::IncreaseRanks(Text type, const Score& increase, Text receiver, Text method) {
    // The counterpart of increaseScore in the Android class, although the action's name speaks of
    // an upload.
    return Redirect("freerank_uploadranks_delay", FieldsOf(type, increase), receiver, method);
}
