#include "rules/services/QVSDKManager.h"

#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/MissionId.h"
#include "data/rows/Missions.h"
#include "engine/base/Json.h"
#include "engine/sound/Sounds.h"
#include "host/HostService.h"
#include "host/USDKUtils.h"
#include "host/VXRSDK.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"

namespace {

/// Not by the player's switches: they are stored, and a crash would leave the game mute.
void Silence(bool silent) {
    if (sound::Sounds* speakers = sound::Sounds::Current())
        speakers->SetSilent(silent);
}

/// A switch is on when the host sends 1. What the host does not send keeps its value. No price or share is
/// below 0, nor so high that what a level pays cannot be counted.
struct RemoteValue : FieldVisitor {
    std::string_view name;

    int Sent(long long value) const {
        return GameUtil::ToInt(USDKUtils::UServerData::GetServerParamS(name, std::to_string(value)));
    }
    void Value(bool& value) override { value = Sent(value) == 1; }
    void Whole(long long& value, long long, long long) override {
        value = std::clamp(Sent(value), 0, 100'000);
    }
};

} // namespace

FIELDS(QVSDKManager, gradingControl, commentcontrol, logDebug, jackpotCostAd, JackpotCostNum, spinCostAd,
       spinCostADnum, pushInterval, pushOdds, rewardReduce, videoCoin, videoDiamond, maxPowerNormal,
       maxPowerVip, agentTrialOdds, agentTrialAD, targetFreeTime)

void QVSDKManager::OnCreated() { HostService::Start(); }

void QVSDKManager::OnFirstFrame() {
    Listen(USDKUtils::UListeners::OnGotPackageListData, &QVSDKManager::GotPackageListData);
}

void QVSDKManager::GotPackageListData() {
    RemoteValue remote;
    const RecordView self(*this);
    for (const Field& field : self.fields->All()) {
        remote.name = field.name;
        field.type->visit(remote, field.In(self.address));
    }
    InitLogStatus();
}

void QVSDKManager::InitLogStatus() const {
    DebugUtil::SetDebugMode(logDebug);
    Log::Information(std::string("log Debug:") + (logDebug ? "True" : "False"));
}

std::string QVSDKManager::UID() { return USDKUtils::UUser::UID(); }

void QVSDKManager::ShowAdAndVideo(int placement, Action success) {
    if (placement >= 0)
        return PermitManager::Instance()->AdsFree() ? void() : VXRSDK::showInterstitial(placement);
    if (filmReward_ ||
        !VXRSDK::showVideo(placement, WhileAlive([this](bool watched) { FilmEnded(watched); })))
        return;
    filmReward_ = std::move(success);
    Silence(true);
}

/// A film that is over without a word counts as closed.
void QVSDKManager::OnFrame() {
    if (filmReward_ && !VXRSDK::isVideoRunning())
        FilmEnded(false);
}

void QVSDKManager::FilmEnded(bool watched) {
    const Action success = std::exchange(filmReward_, std::nullopt).value_or(Action());
    Silence(false);
    if (!watched)
        return;
    TaskMgr::Instance()->RegisterTask(TaskType::WatchAd, 1);
    BoxManager::Instance()->SaveAdsTime();
    if (success)
        success();
}

void QVSDKManager::ShowAdLevel(const MissionEntity* mission) {
    if (!mission || !MissionId(mission->id).IsStory())
        return;
    const int level = MissionId(mission->id).Number();
    ShowAdAndVideo(level <= 120 ? level : level % 2 == 1 ? 5 : 6);
}
