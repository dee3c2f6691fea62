/*
 * Connects film requests to the host's `films` and logs the other calls as events. Without a host
 * no film is ready, starts or runs.
 */
#include "host/VXRSDK.h"

#include "engine/world/World.h"
#include "host/HostService.h"

void VXRSDK::checkIsVideoReady(const std::function<void(bool)>& answer) {
    const HostService* host = HostService::Current();
    // Called in either case, so `answer` must hold a function; an empty one throws.
    answer(host && host->films.IsReady());
}

bool VXRSDK::showVideo(int placement, std::function<void(bool)> ended) {
    HostService* host = HostService::Current();
    // A film that does not start returns here, before the event is logged.
    if (!host || !host->films.Play(placement, std::move(ended), World::Current().clock))
        return false;
    HostService::SendEvent("video", {{"placement", std::to_string(placement)}});
    return true;
}

bool VXRSDK::isVideoRunning() {
    const HostService* host = HostService::Current();
    return host && host->films.IsRunning();
}

void VXRSDK::showInterstitial(int placement) {
    HostService::SendEvent("interstitial", {{"placement", std::to_string(placement)}});
}

void VXRSDK::jumpToGP() { HostService::SendEvent("store_page", {}); }
