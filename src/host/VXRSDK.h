#pragma once

#include <functional>

/// The host's advertisements and its store page. The game shows films through `QVSDKManager::ShowAdAndVideo`.
namespace VXRSDK {

void checkIsVideoReady(const std::function<void(bool ready)>& answer); ///< inside the call
/// False when none is ready. `ended` is told later, if ever, whether it was watched to its end.
bool showVideo(int placement, std::function<void(bool watched)> ended);
bool isVideoRunning();
void showInterstitial(int placement); ///< shows nothing here, and costs no time
void jumpToGP();                      ///< only logged: there is no store page

} // namespace VXRSDK
