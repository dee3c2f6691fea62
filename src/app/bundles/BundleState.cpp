/*
 * Follows one bundle from its delivery until it is open in memory. Download asks the host, whose
 * reports reach DownloadListener; that updates the figures and moves curStatus. SetLoaded takes
 * ownership of the opened bundle, and Unload drops it and returns to Cached, from where it can be
 * loaded again.
 */
#include "app/bundles/BundleState.h"

#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "engine/world/World.h"

using enum AppBundleDownloadStatus;

namespace {

constexpr std::array statusNames{"UNKNOWN", "PENDING",  "DOWNLOADING",      "TRANSFERRING", "COMPLETED",
                                 "FAILED",  "CANCELED", "WAITING_FOR_WIFI", "NOT_INSTALLED"};

std::string NameOf(AppBundleDownloadStatus status) {
    const auto number = static_cast<std::size_t>(status);
    return number < statusNames.size() ? statusNames[number] : std::to_string(number);
}

} // namespace

// An empty total gives 0 instead of a division by zero; 50 of 200 bytes give 25.
int BundleDownloadState::FProgress() const {
    return totalSize == 0
               ? 0
               : static_cast<int>(static_cast<float>(availableSize) / static_cast<float>(totalSize) * 100);
}

BundleState::BundleState(const ManifestBundle& row, bool isHere)
    : bundle(row),
      curStatus(isHere ? Status::Cached : Status::Unknown), downloadState{isHere ? COMPLETED : PENDING, 0,
                                                                          isHere ? row.Size : 0, row.Size} {}

void BundleState::Download() {
    // The listener keeps `this`, so the state must stay at its address as long as reports can
    // arrive.
    AppBundleUtils::downloadAssets(bundle.Name, [this](AppBundleDownloadStatus status, int parameter) {
        DownloadListener(status, parameter);
    });
}

/// While the bundle is loaded or on its way in, reports change nothing but what the screens show: it must not
/// be loaded twice.
void BundleState::DownloadListener(AppBundleDownloadStatus status, int parameter) {
    downloadState.status = status;
    downloadState.param = parameter;
    // Turns the percentage into bytes: 40 for a bundle of 2000 bytes makes about 800. Other
    // statuses leave the count as it was.
    if (status == COMPLETED)
        downloadState.availableSize = downloadState.totalSize;
    else if (status == DOWNLOADING)
        downloadState.availableSize =
            static_cast<std::int64_t>(static_cast<float>(downloadState.totalSize * parameter) * 0.01f);
    DebugUtil::Log("DownloadListener______" + bundle.Name + " status:" + NameOf(status) +
                   " param:" + std::to_string(parameter) + " progress:" +
                   GameUtil::FormatBytes(downloadState.availableSize, downloadState.totalSize));
    if (curStatus == Status::Loading || curStatus == Status::Loaded)
        return;
    switch (status) {
    case UNKNOWN:
    case FAILED:
    case CANCELED:
    case NOT_INSTALLED: curStatus = Status::Unknown; break;
    case COMPLETED:
        // Set before the news goes out, because the manager answers it by loading, and LoadBundle
        // opens a bundle only when it is Cached.
        curStatus = Status::Cached;
        EngineNotifications::RaiseBundleDownloaded(bundle);
        break;
    default: curStatus = Status::Downloading;
    }
}

void BundleState::SetLoaded(std::unique_ptr<Bundle> loaded) {
    curStatus = Status::Loaded;
    assetBundle = std::move(loaded);
    // Copied, so that after Unload the names still tell which templates came from this bundle.
    contents = assetBundle->Contents();
    DebugUtil::Log("==========Loaded:" + assetBundle->Name() + "______" +
                   std::to_string(World::Current().clock.realNow) + "==============");
    EngineNotifications::RaiseBundleLoaded(bundle);
}

void BundleState::Unload() {
    if (!assetBundle)
        return;
    DebugUtil::Log("Unload  AssetBundle_____" + assetBundle->Name());
    assetBundle.reset();
    curStatus = Status::Cached;
}
