/*
 * Asks the host for boards and uploads scores, and turns each reply into a record for the
 * callback. Reads of a board try QZFreeRankCache first and go to the host only when it has no full
 * answer; a board that the host sends is then cached. The config reply also sets the clock of the
 * cache, which stamps every upload, so the config should be fetched before scores are sent. Both
 * cached texts and replies pass through Call, so callers get the same kind of record from either.
 */
#include "rules/leaderboards/rankmodule/free/QZFreeRankAPI.h"

#include "core/DebugUtil.h"
#include "host/answers/Receivers.h"
#include "rules/leaderboards/rankmodule/Asking.h"
#include "rules/leaderboards/rankmodule/free/QZFreeRankCache.h"

#include <random>

namespace {

using Text = const std::string&;
using Sender = std::function<bool(Text)>;
constexpr std::string_view STR = "abcdefghijklmnopqrstuvwxyz0123456789";
constexpr int NonceLength = 8;

/// The record that the callback got; nothing when the reply is no object.
template <class Result>
std::optional<Result> Call(std::string_view reply, const QZFreeRankAPI::Callback<Result>& callback) {
    std::optional<Result> heard;
    const auto object = UCommonModule::JsonHelper::ParseToJson(reply);
    if (object)
        heard.emplace().Parse(*object);
    // The callback runs even when the reply was no object, with a default record, so a caller that
    // waits gets an answer. What Parse returned is not passed on; damaged parts just keep their
    // defaults.
    if (callback)
        callback(heard ? *heard : Result());
    return heard;
}

// The callback must be set, since it is called unchecked when sending fails; GetRanks and
// GetTop3AndNearRanks see to that.
void GetList(const char* tag, Text type, const std::optional<std::string>& cached,
             const QZFreeRankAPI::Callback<QZFreeRankList>& callback, const Sender& send) {
    if (cached) {
        DebugUtil::Log("从缓存中获取排行榜信息");
        Call(*cached, callback);
        return;
    }
    // Copies of type and callback are captured because the reply may come after this function has
    // returned. The sender, in contrast, refers to the caller's arguments and must not be kept.
    const auto hear = [type, callback](Text reply) {
        if (const auto list = Call(reply, callback))
            QZFreeRankCache::AddCache(type, *list);
    };
    if (!AskByReceiver(tag, hear, send))
        callback({});
}

void Upload(const char* tag, const QZFreeRankAPI::Callback<QZFreeRankUploadResult>& callback,
            const Sender& send) {
    const auto hear = [callback](Text reply) { Call(reply, callback); };
    // Unlike a read, an upload is worth sending without a callback, so it is tested only before
    // the failure is reported.
    if (!AskByReceiver(tag, hear, send) && callback)
        callback({});
}

IQZFreeRank::Score ScoreOf(int value, Text extra) {
    return {value, extra, QZFreeRankCache::CurrentServerTime(), QZFreeRankAPI::RandStr(NonceLength)};
}

const std::string Method = UTools_StringCallback::METHOD;

} // namespace

IQZFreeRank& QZFreeRankAPI::Impl() {
    // Made on first use, so an implementation that was put into impl earlier stays in place.
    if (!impl)
        impl = std::make_unique<QZFreeRankAndroid>();
    return *impl;
}

void QZFreeRankAPI::GetRankConfig(const Callback<QZFreeRankConfig>& callback) {
    if (!callback)
        return;
    const auto hear = [callback](Text reply) {
        if (const auto config = Call(reply, callback))
            QZFreeRankCache::OnGotServerConfig(*config);
    };
    if (!AskByReceiver("URankModule_QZFreeRank_GetRankConfig", hear,
                       [](Text receiver) { return Impl().GetRankConfig(receiver, Method); }))
        callback({});
}

void QZFreeRankAPI::GetRanks(Text type, int start, int limit, const Callback<QZFreeRankList>& callback) {
    if (callback)
        GetList("URankModule_QZFreeRank_GetRanks", type, QZFreeRankCache::GetFromCache(type, start, limit),
                callback,
                [&](Text receiver) { return Impl().GetRanks(type, start, limit, receiver, Method); });
}

void QZFreeRankAPI::GetTop3AndNearRanks(Text type, int limit, const Callback<QZFreeRankList>& callback) {
    if (callback)
        GetList("URankModule_QZFreeRank_GetTop3AndNearRanks", type,
                QZFreeRankCache::GetTop3AndNearFromCache(type, limit), callback,
                [&](Text receiver) { return Impl().GetTop3AndNearRanks(type, limit, receiver, Method); });
}

void QZFreeRankAPI::UploadRank(Text type, int score, Text extra,
                               const Callback<QZFreeRankUploadResult>& callback) {
    // ScoreOf runs inside the sender, so the time and a fresh nonce are taken when the request is
    // really made.
    Upload("URankModule_QZFreeRank_UploadRank", callback,
           [&](Text receiver) { return Impl().UploadRanks(type, ScoreOf(score, extra), receiver, Method); });
}

void QZFreeRankAPI::IncreaseRank(Text type, int increase, Text extra,
                                 const Callback<QZFreeRankUploadResult>& callback) {
    Upload("URankModule_QZFreeRank_IncreaseRank", callback, [&](Text receiver) {
        return Impl().IncreaseRanks(type, ScoreOf(increase, extra), receiver, Method);
    });
}

std::string QZFreeRankAPI::RandStr(int length) {
    std::random_device system;
    // Both ends of the distribution are included, hence the size less one: 36 characters give the
    // indices 0 to 35.
    std::uniform_int_distribution<std::size_t> any(0, STR.size() - 1);
    std::string text;
    // The signed size lets a length of 0 or below end the loop at once with an empty text.
    while (std::ssize(text) < length)
        text += STR[any(system)];
    return text;
}
