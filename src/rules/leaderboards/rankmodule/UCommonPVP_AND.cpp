/*
 * Carries each ICommonRank request to a call of RankAPI by way of AskHost, which answers false
 * without calling when there is no host. True says only that the call was made. The method names
 * given here must match those under which CommonPVPRank stores its callbacks and which
 * CommonRank::OnMessage compares, or the replies would find nobody.
 */
#include "rules/leaderboards/rankmodule/UCommonPVP_AND.h"

#include "host/answers/HostClasses.h"
#include "rules/leaderboards/rankmodule/Asking.h"

bool UCommonPVP_AND::SetPvpArchive(Text archive) {
    // Capturing by reference works here and below because AskHost runs the function before it
    // returns.
    return AskHost([&] { RankAPI::setPvpArchiveT(archive, "OnSetPvpArchiveCallback"); });
}
bool UCommonPVP_AND::GetPvpArchive(Text type) {
    return AskHost([&] { RankAPI::getPvpArchiveT(type, "OnGetPvpArchiveCallback"); });
}
bool UCommonPVP_AND::GetPvpRank(Text type, int start, int end, bool old) {
    return AskHost([&] { RankAPI::getPvpRankT(type, start, end, old, "OnGetPvpRankCallback"); });
}
bool UCommonPVP_AND::SetPvpRank(Text type, float change) {
    return AskHost([&] { RankAPI::setPvpRankT(type, change, "OnSetPvpRankCallback"); });
}
bool UCommonPVP_AND::GetPvpRival(Text type, Text rival) {
    return AskHost([&] { RankAPI::getPvpRivalT(type, rival, "OnGetPvpRivalCallback"); });
}
bool UCommonPVP_AND::GetPvpUserList(Text type, float score) {
    return AskHost([&] { RankAPI::getPvpNearUsersT(type, score, "OnGetPvpNearUsersCallback"); });
}
bool UCommonPVP_AND::getCommonPVPData(Text action, Text parameters) {
    return AskHost([&] { RankAPI::getCommonDataT(action, parameters, "OnGetCommonPVPDataCallback"); });
}
bool UCommonPVP_AND::checkCommonFilter(Text kind, Text parameters, Text receiver, Text) {
    return AskHost([&] { RankAPI::checkCommonFilterT(kind, parameters, receiver); });
}

bool UCommonPVP_AND::SetRanks(Text type, float score, float extra, Text profile, Text blackList) {
    return AskHost([&] { RankAPI::setRanksT(type, score, extra, profile, blackList, "OnSetRanksCallback"); });
}
// Answered under the same name as the upload with a profile, which is why CommonRank keeps both in
// one queue.
bool UCommonPVP_AND::SetRanks(Text type, float score, float extra, Text blackList) {
    return AskHost([&] { RankAPI::setRanksT(type, score, extra, blackList, "OnSetRanksCallback"); });
}
bool UCommonPVP_AND::GetRanks(Text type, int limit, Text blackList) {
    return AskHost([&] { RankAPI::getRanksT(type, limit, blackList, "OnGetRanksCallback"); });
}
// The reply goes to the receiver named by the caller, so it takes no part in the matching by
// order.
bool UCommonPVP_AND::getR100(Text type, Text receiver, Text method) {
    return AskHost([&] { RankAPI::getR100(type, receiver, method); });
}
bool UCommonPVP_AND::getNearRanks(Text type, int count, Text receiver, Text method) {
    return AskHost([&] { RankAPI::getNearRank(type, count, receiver, method); });
}

// Makes the device's way at first use unless mCommonPVP is already filled. Filling it later
// destroys the former object, so callers fetch the reference anew for each request instead of
// keeping it.
ICommonRank& URankModuleHelper::getImpl() {
    if (!mCommonPVP)
        mCommonPVP = std::make_unique<UCommonPVP_AND>();
    return *mCommonPVP;
}
