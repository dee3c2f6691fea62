#pragma once

#include "app/bundles/AppBundleUtils.h"
#include "engine/bundles/Bundle.h"
#include "engine/bundles/Manifest.h"

/// How much of one bundle, or of several, is on this device.
struct BundleDownloadState {
    AppBundleDownloadStatus status = AppBundleDownloadStatus::PENDING;
    int param = 0;
    std::int64_t availableSize = 0, totalSize = 0; ///< bytes

    int FProgress() const; ///< 0 to 100
};

/// One bundle while the game runs.
class BundleState {
public:
    enum class Status { Unknown, Downloading, Cached, Loading, LoadFail, Loaded };

    explicit BundleState(const ManifestBundle& row, bool isHere);
    BundleState(const BundleState&) = delete;
    BundleState& operator=(const BundleState&) = delete;

    const ManifestBundle& bundle;
    std::unique_ptr<Bundle> assetBundle; ///< only while it is loaded
    std::vector<std::string> contents;   ///< packaged names; known once it was loaded
    Status curStatus = Status::Unknown;
    BundleDownloadState downloadState;

    bool IsHere() const { return curStatus == Status::Cached || curStatus == Status::Loaded; }
    void Download();
    void SetLoaded(std::unique_ptr<Bundle> loaded);
    void Unload(); ///< what was made from it stays

private:
    void DownloadListener(AppBundleDownloadStatus status, int parameter);
};
