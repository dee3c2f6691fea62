#include "rules/services/QVSDKManager.h"

#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/settings/TestNeed.h"
#include "data/tables/ConfigManager.h"
#include "host/HostService.h"
#include "host/USDKUtils.h"

namespace {

void UnlockAllLevels() {
    TestNeed& settings = *TestNeed::Instance();
    settings.testLevel = settings.checkLevel = settings.noGuid = true;
    TestNeed::SetTestUnlockAllLevel(true);
}

const char* LogNameOf(ItemType type) {
    return type == ItemType::Diamond ? "diamond" : type == ItemType::Coin ? "cash" : nullptr;
}

} // namespace

FIELDS(QVSDKManager, gradingControl, commentcontrol, logDebug, jackpotCostAd, spinCostAd, pushInterval,
       maxPowerVip)

void QVSDKManager::OnCreated() { HostService::Start(); }

void QVSDKManager::OnFirstFrame() {
    Listen(USDKUtils::UListeners::OnGotPackageListData, &QVSDKManager::GotPackageListData);
}

/// A switch is on when the host sends 1. What the host does not send keeps its value.
void QVSDKManager::GotPackageListData() {
    const auto read = [](std::string_view name, int value) {
        return GameUtil::ToInt(USDKUtils::UServerData::GetServerParamS(name, std::to_string(value)));
    };
    gradingControl = read("gradingControl", gradingControl) == 1;
    commentcontrol = read("commentcontrol", commentcontrol) == 1;
    jackpotCostAd = read("jackpotCostAd", jackpotCostAd) == 1;
    spinCostAd = read("spinCostAd", spinCostAd) == 1;
    pushInterval = read("pushInterval", pushInterval);
    rewardReduce = read("rewardReduce", rewardReduce);
    maxPowerVip = read("maxPowerVip", maxPowerVip);
    logDebug = read("logDebug", logDebug) == 1;
    InitLogStatus();
}

void QVSDKManager::InitLogStatus() const {
    DebugUtil::SetDebugMode(logDebug);
    Log::Information(std::string("log Debug:") + (logDebug ? "True" : "False"));
}

void QVSDKManager::HomeLog(int page, int maxLevel, bool need, int diamond, int coin, int energy) const {
    HostService::SendGameLog("home", {{"page", std::to_string(page)},
                                      {"maxlevel", std::to_string(maxLevel)},
                                      {"need", need ? "1" : "0"},
                                      {"diamond", std::to_string(diamond)},
                                      {"cash", std::to_string(coin)},
                                      {"energy", std::to_string(energy)}});
}

void QVSDKManager::ShowPageLog(PageType page) const {
    HostService::SendGameLog("showPage", {{"page", std::to_string(static_cast<int>(page))}});
}

void QVSDKManager::GainLog(ItemType type, int amount, int page, int total) const {
    if (const char* name = LogNameOf(type))
        HostService::SendGameLog("gain", {{name, std::to_string(amount)},
                                          {"page", std::to_string(page)},
                                          {"total", std::to_string(total)}});
}

void QVSDKManager::UseLog(ItemType type, int amount, CostType costType, int page, int total) const {
    if (const char* name = LogNameOf(type))
        HostService::SendGameLog("use", {{name, std::to_string(amount)},
                                         {"object", std::to_string(static_cast<int>(costType))},
                                         {"page", std::to_string(page)},
                                         {"total", std::to_string(total)}});
}

void QVSDKManager::LevelLog(int level, bool win, const std::string& weapon) const {
    HostService::SendGameLog(
        "level", {{"level", std::to_string(level)}, {"result", win ? "1" : "0"}, {"weapon", weapon}});
}

void QVSDKManager::LevelLog(int level, bool win, const std::string& weapon, bool need, bool GPS) const {
    HostService::SendGameLog("level", {{"level", std::to_string(level)},
                                       {"result", win ? "1" : "0"},
                                       {"weapon", weapon},
                                       {"need", need ? "1" : "0"},
                                       {"GPS", GPS ? "1" : "0"}});
}

void QVSDKManager::GiveReward(std::span<const std::string> rewards) {
    for (const std::string& reward : rewards) {
        const std::size_t id = reward.find('_') + 1;
        const CDKEntity* gift =
            ConfigManager::Instance()->GetCDKEntityById(reward.substr(id, reward.find('_', id) - id));
        if (gift && gift->Name == "Level" && gift->itemId == "UnlockAllLevel")
            UnlockAllLevels();
        else
            DebugUtil::LogError("this gift cannot be given: " + reward);
    }
}
