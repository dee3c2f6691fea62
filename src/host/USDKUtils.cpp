/*
 * Passes account and mail requests on to the running host service. `AskAccount` wraps the callback
 * for `HostService::Ask`, or answers it at once with an empty text when there is no host. The user
 * number comes from the device identifier alone and needs no host.
 */
#include "host/USDKUtils.h"

#include "host/DeviceUtil.h"
#include "host/HostJson.h"
#include "host/HostService.h"
#include "host/answers/Receivers.h"

namespace {

void AskAccount(std::string_view action, const desk::Fields& fields, desk::Reply answer) {
    if (HostService* host = HostService::Current())
        host->Ask(action, fields, ReplyTo(UTools_StringCallback::newInstance(action, std::move(answer))));
    else if (answer)
        answer("");
}

} // namespace

bool USDKUtils::UCommon::IsHaveInternet() {
    const HostService* host = HostService::Current();
    // False only when a host runs and its setting is off; no host counts as being connected.
    return !host || host->haveInternet;
}

std::string USDKUtils::UUser::NickName() {
    HostService* host = HostService::Current();
    return host ? host->server.NickName(UID()) + "*0" : "";
}

/// Nine digits, the same for the same device.
std::string USDKUtils::UUser::UID() {
    // This is the 64-bit FNV-1a hash: each byte is mixed in before the multiplication, and
    // overflow wraps as unsigned arithmetic defines. Other constants or another order would give
    // existing devices a new number.
    std::uint64_t hash = 14695981039346656037u;
    for (const char letter : DeviceUtil::DeviceIdentifier())
        hash = (hash ^ static_cast<unsigned char>(letter)) * 1099511628211u;
    // The remainder is at most 899,999,999, so the sum lies between 100,000,000 and 999,999,999
    // and has nine digits.
    return std::to_string(100'000'000 + hash % 900'000'000);
}

void USDKUtils::UUser::UpdateNickName(const std::string& nickname, const std::string& phone,
                                      std::function<void(bool, const std::string&)> callback) {
    AskAccount("updateNickName", {{"nickname", nickname}, {"phone", phone}},
               [callback = std::move(callback)](const std::string& reply) {
                   // An empty or broken reply parses to null, in which no status is found; the 0
                   // then reports failure.
                   if (callback)
                       callback(JsonExtension::optInt(UCommonModule::Json::Deserialize(reply), "status", 0) ==
                                    1,
                                reply);
               });
}

void USDKUtils::UMail::getMailList(std::function<void(const std::string&)> answer) {
    AskAccount("getAllMailListT", {}, std::move(answer));
}

void USDKUtils::UMail::delMailList(std::span<const std::string> ids,
                                   std::function<void(const std::string&)> answer) {
    // `front` below needs at least one id. The callback is not called in this case.
    if (ids.empty())
        return;
    // The ids "4", "7" and "9" are sent as "4|7|9".
    std::string joined = ids.front();
    for (const std::string& id : ids.subspan(1))
        joined += '|' + id;
    AskAccount("delMails", {{"ids", joined}}, std::move(answer));
}
