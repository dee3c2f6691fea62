/*
 * Asks for leaderboards, uploads scores, and turns the replies from text into boards or scores.
 * GetRankR100 and getNearRanks give each request a receiver of its own. The replies to GetRanks
 * and SetRanks arrive through OnMessage and name no request, so the queues boards_ and uploads_
 * match them by order. An empty text stands for a failed request and goes through the same readers
 * as a real reply.
 */
#include "rules/leaderboards/rankmodule/CommonRank.h"

#include "engine/world/SceneObject.h"
#include "host/HostJson.h"
#include "host/answers/Receivers.h"
#include "rules/leaderboards/rankmodule/ICommonRank.h"

namespace {

// The callback is copied into the reader, which may run long after the caller's reference has
// ended. An empty or broken reply still reaches it, as a board without rows.
TextReply ReadBoard(const CommonRank::RanksCallback& callback) {
    return [callback](const std::string& reply) {
        if (callback)
            callback(ParseCommonRankData(reply));
    };
}

TextReply ReadUpload(const CommonRank::UploadCallback& callback) {
    return [callback](const std::string& reply) {
        const auto object = UCommonModule::JsonHelper::ParseToJson(reply);
        const nlohmann::json* data = object ? JsonExtension::optJson(*object, "data") : nullptr;
        // A score that is missing, null or unreadable becomes -1. A data object with only a score
        // of 12.5 gives 12.5 and -1.
        const auto score = [&](std::string_view key) {
            const nlohmann::json* value = data ? JsonExtension::Find(*data, key) : nullptr;
            const bool isNumber = value && !value->is_null();
            return static_cast<float>(isNumber ? JsonExtension::ToDouble(*value).value_or(-1) : -1);
        };
        if (callback)
            callback(score("score"), score("score_ext"), reply);
    };
}

} // namespace

CommonRank& CommonRank::Instance() {
    SceneObject& receiver = SDKLinkUI::Get();
    CommonRank* present = receiver.Get<CommonRank>();
    return present ? *present : receiver.Add<CommonRank>();
}

void CommonRank::GetRankR100(Text type, Text, const RanksCallback& callback) {
    // Named because it is needed twice: by the receiver, and below when nothing was sent, as
    // AskByReceiver does not call it then.
    const TextReply read = ReadBoard(callback);
    if (!AskByReceiver("GetRankR100", read, [&](Text receiver) {
            return URankModuleHelper::getImpl().getR100(type, receiver, UTools_StringCallback::METHOD);
        }))
        read("");
}

void CommonRank::getNearRanks(Text type, int count, const RanksCallback& callback) {
    const TextReply read = ReadBoard(callback);
    if (!AskByReceiver("getNearRanks", read, [&](Text receiver) {
            return URankModuleHelper::getImpl().getNearRanks(type, count, receiver,
                                                             UTools_StringCallback::METHOD);
        }))
        read("");
}

void CommonRank::GetRanks(Text type, int limit, Text blackList, const RanksCallback& callback) {
    boards_.Ask(ReadBoard(callback),
                [&] { return URankModuleHelper::getImpl().GetRanks(type, limit, blackList); });
}

void CommonRank::SetRanks(Text type, float score, Text blackList, const UploadCallback& callback) {
    // An upload without an extra score sends -1, the number that also stands for a missing score
    // when a board is read.
    SetRanks(type, score, -1, blackList, callback);
}

void CommonRank::SetRanks(Text type, float score, float extra, Text blackList,
                          const UploadCallback& callback) {
    uploads_.Ask(ReadUpload(callback),
                 [&] { return URankModuleHelper::getImpl().SetRanks(type, score, extra, blackList); });
}

void CommonRank::SetRanks(Text type, float score, float extra, Text profile, Text blackList,
                          const UploadCallback& callback) {
    // Shares the queue with the upload without a profile, because both are answered under
    // OnSetRanksCallback. With a queue for each, a reply could not be told to belong to one or the
    // other.
    uploads_.Ask(ReadUpload(callback), [&] {
        return URankModuleHelper::getImpl().SetRanks(type, score, extra, profile, blackList);
    });
}

bool CommonRank::OnMessage(std::string_view name, std::string_view text) {
    // False tells that the message is not for this component. A known name gives true even when
    // nobody waits and the queue passes over the reply.
    if (name != "OnSetRanksCallback" && name != "OnGetRanksCallback")
        return false;
    (name == "OnSetRanksCallback" ? uploads_ : boards_).Answer(std::string(text));
    return true;
}
