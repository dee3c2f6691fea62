#pragma once

#include "engine/world/Component.h"

#include <functional>
#include <optional>

/// How far the delivery of a pack is. Hosts may send codes above the last one.
enum class AppBundleDownloadStatus {
    UNKNOWN,
    PENDING,
    DOWNLOADING, ///< with the percentage that is here
    TRANSFERRING,
    COMPLETED,
    FAILED,
    CANCELED,
    WAITING_FOR_WIFI, ///< with a number of the host's
    NOT_INSTALLED
};

/// Where an asset of a delivered pack lies.
struct AssetLocation {
    std::string path;
    std::int32_t crc = 0; ///< hosts tell none
    std::int64_t offset = 0, size = 0;
};

/// The way to the host that delivers packs.
namespace AppBundleUtils {

/// The second number is -1 where the status has none.
using Listener = std::function<void(AppBundleDownloadStatus, int)>;

void initEngine();
void addGlobalListener(Listener listener);
/// The pack's reports go to `listener`, which replaces an earlier one.
void downloadAssets(const std::string& asset, Listener listener);
/// Nothing while the pack isn't here.
std::optional<AssetLocation> getAssetsPath(const std::string& pack, const std::string& asset);

} // namespace AppBundleUtils

/// Gets the host's reports, on an object of its own that lives across scenes.
class AppBundleUtilsListener : public Component {
public:
    using Callback = std::function<void(const std::string& pack, int status, const std::string& message)>;
    Callback callback;

    static AppBundleUtilsListener& newListener(Callback callback);

    void OnCreated() override;
    bool OnMessage(std::string_view name, std::string_view text) override;
};
