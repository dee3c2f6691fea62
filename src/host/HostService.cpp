#include "host/HostService.h"

#include "engine/base/DateText.h"
#include "engine/base/Log.h"
#include "engine/files/Machine.h"
#include "engine/world/World.h"
#include "host/DeviceUtil.h"
#include "host/HostJson.h"
#include "host/USDKUtils.h"

namespace {

nlohmann::json packageList; ///< the last one
std::function<void(const std::string&)> packageListReply;

/// Nine digits, the same for the same device.
std::string AccountNumber() {
    std::uint64_t hash = 14695981039346656037u;
    for (const char letter : DeviceUtil::DeviceIdentifier())
        hash = (hash ^ static_cast<unsigned char>(letter)) * 1099511628211u;
    return std::to_string(100'000'000 + hash % 900'000'000);
}

} // namespace

void HostService::Start() {
    packageList = nullptr;
    World::Current().delays.AfterFrames(2, [] {
        DeliverPackageList(R"({"status": 1, "param": {"logDebug": 1}, "datetimes": ")" +
                           WriteDate(World::Current().clock.date) + "\"}");
    });
}

void HostService::DeliverPackageList(std::string_view reply) {
    packageList = UCommonModule::Json::Deserialize(reply);
    if (packageListReply)
        packageListReply(std::string(reply));
    USDKUtils::UListeners::OnGotPackageListData.Raise();
}

void HostService::SendGameLog(std::string_view event, const GameLog& texts) {
    nlohmann::ordered_json line;
    for (const auto& [name, text] : texts)
        line[name] = text;
    Log::Information("game log " + std::string(event) + " " + line.dump());
}

void UZarvell::getPackageListData(std::function<void(const std::string&)> reply) {
    packageListReply = std::move(reply);
}

bool USDKUtils::UCommon::IsHaveInternet() { return Machine::This().HasNetwork(); }

std::string USDKUtils::UUser::NickName() { return "Player" + AccountNumber().substr(5) + "*0"; }

std::string USDKUtils::UUser::UID() { return AccountNumber(); }

std::string USDKUtils::UServerData::GetServerParamS(std::string_view key, std::string_view fallback) {
    const nlohmann::json* parameters = JsonExtension::Find(packageList, "param");
    const bool isParameter = parameters && JsonExtension::Find(*parameters, key);
    return JsonExtension::optString(isParameter ? *parameters : packageList, key, fallback);
}
