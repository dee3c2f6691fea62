/*
 * Carries the host's reports on packs to listeners in the game. The object made by initEngine
 * receives each message, OnMessage unpacks its JSON, and Report turns the text into a number and
 * tells the pack's listener first, then the global one. Both kinds share listenerMap.
 */
#include "app/bundles/AppBundleUtils.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/world/World.h"
#include "host/AabResControler.h"
#include "host/HostJson.h"

using enum AppBundleDownloadStatus;

namespace {

// Shares its map with the pack names, so no pack may bear this name.
constexpr const char* GlobalListener = "___VXR_GLOBAL_DOWNLOAD_LISTENER___";
std::map<std::string, AppBundleUtils::Listener, std::less<>> listenerMap;

/// Nothing when the message should be a number and is none.
std::optional<int> ParameterOf(AppBundleDownloadStatus status, const std::string& message) {
    // DOWNLOADING comes as a fraction, so "0.5" becomes 50; for WAITING_FOR_WIFI the number is
    // kept. Both lose their decimals.
    if (status != DOWNLOADING && status != WAITING_FOR_WIFI)
        return -1;
    const std::optional<float> number = ReadNumber<float>(message);
    if (!number)
        return std::nullopt;
    return static_cast<int>(status == DOWNLOADING ? *number * 100 : *number);
}

void Tell(const std::string& listener, AppBundleDownloadStatus status, int parameter) {
    // Calls a copy, because a listener may replace its own entry while it runs, for instance
    // through downloadAssets.
    if (const auto found = listenerMap.find(listener); found != listenerMap.end() && found->second)
        AppBundleUtils::Listener(found->second)(status, parameter);
}

void Report(const std::string& pack, int code, const std::string& message) {
    const auto status = static_cast<AppBundleDownloadStatus>(code);
    const std::optional<int> parameter = ParameterOf(status, message);
    if (!parameter)
        return Log::Error("the report on pack " + pack + " has no number: " + message);
    Tell(pack, status, *parameter);
    Tell(GlobalListener, status, *parameter);
}

} // namespace

void AppBundleUtils::initEngine() {
    // The method name handed to the host must stay equal to the one that OnMessage compares with.
    const AppBundleUtilsListener& receiver = AppBundleUtilsListener::newListener(Report);
    AabResControler::init(receiver.Object().name, "OnMessage");
}

void AppBundleUtils::addGlobalListener(Listener listener) {
    listenerMap[GlobalListener] = std::move(listener);
}

void AppBundleUtils::downloadAssets(const std::string& asset, Listener listener) {
    // Stored before the request goes out, so that an immediate report finds its listener.
    listenerMap[asset] = std::move(listener);
    AabResControler::downloadAssets(asset);
}

std::optional<AssetLocation> AppBundleUtils::getAssetsPath(const std::string& pack,
                                                           const std::string& asset) {
    const nlohmann::json answer =
        UCommonModule::Json::Deserialize(AabResControler::getAssetsPath(pack, asset));
    if (!answer.is_object())
        return std::nullopt;
    return AssetLocation{JsonExtension::optString(answer, "path", ""), 0,
                         JsonExtension::optLong(answer, "offset", 0),
                         JsonExtension::optLong(answer, "size", 0)};
}

AppBundleUtilsListener& AppBundleUtilsListener::newListener(Callback callback) {
    World& world = World::Current();
    auto& listener = world.Create("____appbundel_listener____" + std::to_string(world.clock.date.ticks))
                         .Add<AppBundleUtilsListener>();
    listener.callback = std::move(callback);
    return listener;
}

void AppBundleUtilsListener::OnCreated() { Object().LiveAcrossScenes(); }

// A message of this name counts as handled even when its JSON is no object, its pack is empty or
// its code is negative; such reports are dropped.
bool AppBundleUtilsListener::OnMessage(std::string_view name, std::string_view text) {
    if (name != "OnMessage")
        return false;
    const nlohmann::json report = UCommonModule::Json::Deserialize(text);
    if (!report.is_object())
        return true;
    const std::string pack = JsonExtension::optString(report, "packName", "");
    const int code = JsonExtension::optInt(report, "code", -1);
    if (code >= 0 && !pack.empty())
        callback(pack, code, JsonExtension::optString(report, "msg", ""));
    return true;
}
