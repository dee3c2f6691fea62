/*
 * Sends the requests of ICommonRank as named actions with text fields through TestHelper::invoke,
 * whose answer is returned as whether the request was sent. Replies are aimed either at a method
 * of SDKLinkUI or at the caller's receiver. The method names are the same as in UCommonPVP_AND, so
 * CommonPVPRank and CommonRank need not know which of the two classes is in use.
 */
#include "rules/leaderboards/rankmodule/UCommonPVP_Editor.h"

#include "host/HostJson.h"
#include "host/answers/Receivers.h"
#include "host/answers/TestHelper.h"

namespace {

bool Invoke(const char* action, desk::Fields fields, desk::Reply reply) {
    return UCommonModule::TestHelper::invoke(action, "GP", std::move(fields), std::move(reply));
}

// For replies that go to SDKLinkUI. Requests with a receiver of their own build the reply
// themselves and use the overload above.
bool Invoke(const char* action, desk::Fields fields, const char* method) {
    return Invoke(action, std::move(fields), ReplyTo(SDKLinkUI::Name, method));
}

std::string Write(float number) { return nlohmann::json(number).dump(); }

} // namespace

bool UCommonPVP_Editor::SetPvpArchive(Text archive) {
    return Invoke("commonpvp_setArchive", {{"data", archive}}, "OnSetPvpArchiveCallback");
}
bool UCommonPVP_Editor::GetPvpArchive(Text type) {
    return Invoke("commonpvp_getArchive", {{"type", type}}, "OnGetPvpArchiveCallback");
}
// Fields hold texts, so the range and the flag are converted: 0, 20 and true go out as 0, 20 and
// 1.
bool UCommonPVP_Editor::GetPvpRank(Text type, int start, int end, bool old) {
    return Invoke("commonpvp_getRank",
                  {{"startR", std::to_string(start)},
                   {"endR", std::to_string(end)},
                   {"type", type},
                   {"old", old ? "1" : "0"}},
                  "OnGetPvpRankCallback");
}
bool UCommonPVP_Editor::SetPvpRank(Text type, float change) {
    return Invoke("commonpvp_setRank", {{"value", Write(change)}, {"type", type}}, "OnSetPvpRankCallback");
}
bool UCommonPVP_Editor::GetPvpRival(Text type, Text rival) {
    return Invoke("commonpvp_getRival", {{"fuid", rival}, {"type", type}}, "OnGetPvpRivalCallback");
}
bool UCommonPVP_Editor::GetPvpUserList(Text type, float score) {
    return Invoke("commonpvp_getNearUsers", {{"value", Write(score)}, {"type", type}},
                  "OnGetPvpNearUsersCallback");
}

/// The reply is marked with its action here, which a device does by itself.
bool UCommonPVP_Editor::getCommonPVPData(Text action, Text parameters) {
    // The action is copied into the function, because the caller's reference may be gone when the
    // reply comes.
    const auto mark =
        [action, reply = ReplyTo(SDKLinkUI::Name, "OnGetCommonPVPDataCallback")](const std::string& text) {
            // Only an object can bear the mark, and other texts are not passed on. Without the
            // mark CommonPVPRank would find no callback for them.
            if (auto object = UCommonModule::JsonHelper::ParseToJson(text)) {
                (*object)["actionCode"] = action;
                reply(object->dump());
            }
        };
    return Invoke("commonpvp_commonInterface", {{"action", action}, {"param", parameters}},
                  desk::Reply(mark));
}

bool UCommonPVP_Editor::checkCommonFilter(Text kind, Text parameters, Text receiver, Text method) {
    return Invoke("commonpvp_checkCommonFilter", {{"type", kind}, {"param", parameters}},
                  ReplyTo(receiver, method));
}

bool UCommonPVP_Editor::SetRanks(Text type, float score, float extra, Text profile, Text blackList) {
    desk::Fields fields{{"rank_type", type},
                        {"black_ext_rules", blackList},
                        {"score", Write(score)},
                        {"score_ext", Write(extra)}};
    // An empty profile leaves the field out altogether. The overload below relies on this to
    // upload a score without one.
    if (!profile.empty())
        fields["info"] = profile;
    return Invoke("ranks_setRanks", std::move(fields), "OnSetRanksCallback");
}
bool UCommonPVP_Editor::SetRanks(Text type, float score, float extra, Text blackList) {
    return SetRanks(type, score, extra, "", blackList);
}
// The reply does not say which request it belongs to; CommonRank matches it by the order of
// asking.
bool UCommonPVP_Editor::GetRanks(Text type, int limit, Text blackList) {
    return Invoke("ranks_getRanks",
                  {{"rank_type", type}, {"black_ext_rules", blackList}, {"limit", std::to_string(limit)}},
                  "OnGetRanksCallback");
}
bool UCommonPVP_Editor::getR100(Text type, Text receiver, Text method) {
    return Invoke("ranks_getR100", {{"rank_type", type}}, ReplyTo(receiver, method));
}
// The reply goes to the receiver that AskByReceiver made for this one request, so it needs no
// place in a queue.
bool UCommonPVP_Editor::getNearRanks(Text type, int count, Text receiver, Text method) {
    return Invoke("ranks_getNearRanks", {{"rank_type", type}, {"count", std::to_string(count)}},
                  ReplyTo(receiver, method));
}
