/*
 * Passes requests about duels to the ICommonRank in use and hands the replies to the callbacks.
 * Most requests keep their callback under the name of the reply method, by which OnMessage finds
 * it again. getCommonPVPData keeps its callbacks by action instead, and checkCommonFilter uses a
 * receiver of its own. Entries stay after a reply, so a later message of the same name calls the
 * same callback again.
 */
#include "rules/leaderboards/rankmodule/CommonPVPRank.h"

#include "engine/world/SceneObject.h"
#include "host/HostJson.h"
#include "host/answers/Receivers.h"
#include "rules/leaderboards/rankmodule/ICommonRank.h"

namespace {

ICommonRank& Host() { return URankModuleHelper::getImpl(); }

} // namespace

// The component sits on the SDKLinkUI object, to which the host's messages go, and is added there
// at first use.
CommonPVPRank& CommonPVPRank::Instance() {
    SceneObject& receiver = SDKLinkUI::Get();
    CommonPVPRank* present = receiver.Get<CommonPVPRank>();
    return present ? *present : receiver.Add<CommonPVPRank>();
}

void CommonPVPRank::Ask(const char* method, TextReply callback, const std::function<bool()>& send) {
    // Stored before sending, so that a reply that comes while the request is still being sent
    // finds its callback.
    callbacks_[method] = std::move(callback);
    if (!send())
        OnMessage(method, "");
}

void CommonPVPRank::SetPvpArchive(Text archive, TextReply callback) {
    Ask("OnSetPvpArchiveCallback", std::move(callback), [&] { return Host().SetPvpArchive(archive); });
}
void CommonPVPRank::GetPvpArchive(Text type, TextReply callback) {
    Ask("OnGetPvpArchiveCallback", std::move(callback), [&] { return Host().GetPvpArchive(type); });
}
void CommonPVPRank::GetPvpRank(Text type, int start, int end, bool old, TextReply callback) {
    Ask("OnGetPvpRankCallback", std::move(callback),
        [&] { return Host().GetPvpRank(type, start, end, old); });
}
void CommonPVPRank::SetPvpRank(Text type, float change, TextReply callback) {
    Ask("OnSetPvpRankCallback", std::move(callback), [&] { return Host().SetPvpRank(type, change); });
}
void CommonPVPRank::GetPvpRival(Text type, Text rival, TextReply callback) {
    Ask("OnGetPvpRivalCallback", std::move(callback), [&] { return Host().GetPvpRival(type, rival); });
}
void CommonPVPRank::GetPvpUserList(Text type, float score, TextReply callback) {
    Ask("OnGetPvpNearUsersCallback", std::move(callback), [&] { return Host().GetPvpUserList(type, score); });
}

void CommonPVPRank::getCommonPVPData(Text action, const Parameters& parameters, TextReply callback) {
    actions_[action] = std::move(callback);
    // Without parameters the host gets an empty text, where an empty map would be written as a
    // pair of braces.
    if (!Host().getCommonPVPData(action, parameters.empty() ? "" : nlohmann::json(parameters).dump()))
        OnGetCommonPVPDataCallback(nlohmann::json{{"actionCode", action}}.dump());
}

void CommonPVPRank::OnGetCommonPVPDataCallback(Text reply) {
    const auto object = UCommonModule::JsonHelper::ParseToJson(reply);
    // A reply that cannot be parsed or has no actionCode matches no named action and is dropped.
    const auto action = actions_.find(object ? JsonExtension::optString(*object, "actionCode", "") : "");
    if (action == actions_.end())
        return;
    // A copy is called, since the callback may ask again for the same action and so replace the
    // stored function while it runs.
    if (const TextReply callback = action->second)
        callback(reply);
}

void CommonPVPRank::checkCommonFilter(Text kind, Text parameters, const TextReply& callback) {
    const bool isSent = AskByReceiver("checkCommonFilter", callback, [&](Text receiver) {
        return Host().checkCommonFilter(kind, parameters, receiver, UTools_StringCallback::METHOD);
    });
    if (!isSent && callback)
        callback("");
}

bool CommonPVPRank::OnMessage(std::string_view name, std::string_view text) {
    if (name == "OnGetCommonPVPDataCallback")
        return OnGetCommonPVPDataCallback(std::string(text)), true;
    const auto found = callbacks_.find(name);
    if (found == callbacks_.end())
        return false;
    // Copied for the same reason: a callback may send the next request of its own kind.
    if (const TextReply callback = found->second)
        callback(std::string(text));
    return true;
}
