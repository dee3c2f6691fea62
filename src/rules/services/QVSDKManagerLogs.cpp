/*
 * Turns events of the game into pairs of key and text and sends them to the host's log, each under
 * an event name. Enum values go out as their numbers and yes or no as "1" or "0", so the order of
 * those enums is part of the format. Some methods add the player's progress, which they read from
 * MissionsManager at the moment of the call. GuideLog alone remembers what it has sent, and
 * SendStreamEvent takes another road: it sends names, and only while GameController allows
 * analytics.
 */
#include "app/GameController.h"
#include "core/MemberNames.h"
#include "core/MissionId.h"
#include "data/rows/Missions.h"
#include "host/GameEvents.h"
#include "host/HostService.h"
#include "host/UPlayerUtils.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"

namespace {

// The name becomes the key of the amount. Null for any other type makes GainLog and UseLog send
// nothing.
const char* LogNameOf(ItemType type) {
    return type == ItemType::Diamond ? "diamond" : type == ItemType::Coin ? "cash" : nullptr;
}

// "0" while there is no unlocked level to ask about.
std::string HighestLevel() {
    const MissionEntity* highest = MissionsManager::Instance()->GetMaxUnlockedLevel();
    return std::to_string(highest ? MissionId(highest->id).Number() : 0);
}

} // namespace

// The highest level comes from the caller here, not from HighestLevel.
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
    // A gain of 200 coins that leaves 1200 is sent as cash=200 and total=1200.
    if (const char* name = LogNameOf(type))
        HostService::SendGameLog("gain", {{name, std::to_string(amount)},
                                          {"page", std::to_string(page)},
                                          {"total", std::to_string(total)}});
}

void QVSDKManager::UseLog(ItemType type, int amount, CostType costType, int page, int total) const {
    // The object is the number of the CostType, so it tells what the currency was spent on.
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

// Goes out under the same event name as the other two overloads; the extra keys tell them apart.
void QVSDKManager::LevelLog(int level, bool win, const std::string& weapon, bool need, bool GPS) const {
    HostService::SendGameLog("level", {{"level", std::to_string(level)},
                                       {"result", win ? "1" : "0"},
                                       {"weapon", weapon},
                                       {"need", need ? "1" : "0"},
                                       {"GPS", GPS ? "1" : "0"}});
}

// The second parameter has no name because it is not used; it keeps the call in line with the
// other overloads.
void QVSDKManager::LevelLog(int level, bool, int grade, int ranking, const std::string& weapon, int kills,
                            int deaths, int revives) const {
    HostService::SendGameLog("level", {{"level", std::to_string(level)},
                                       {"grade", std::to_string(grade)},
                                       {"ranking", std::to_string(ranking)},
                                       {"weapon", weapon},
                                       {"kill", std::to_string(kills)},
                                       {"death", std::to_string(deaths)},
                                       {"revive", std::to_string(revives)},
                                       {"maxlevel", HighestLevel()}});
}

// MallButton, for example, is sent as butid=11.
void QVSDKManager::ClickLog(PageType page, ButtonType button) const {
    HostService::SendGameLog("click", {{"page", std::to_string(static_cast<int>(page))},
                                       {"butid", std::to_string(static_cast<int>(button))}});
}

void QVSDKManager::GuideLog(GuideStep step) const {
    const std::string number = std::to_string(static_cast<int>(step));
    // GuideGetWeapon, number 5, is marked under "GUIDE_STEP_KET5". Players' stored marks use this
    // spelling, so another one would send their steps again.
    const std::string sentKey = "GUIDE_STEP_KET" + number;
    if (UPlayerUtils::GetInt(sentKey) != 0)
        return;
    // The mark is set before the sending, so the step counts as sent from here on.
    UPlayerUtils::Save(sentKey, 1);
    HostService::SendGameLog("guide", {{"step", number}});
}

void QVSDKManager::WeaponLog(const std::string& weapon, int type, int diamonds, int coins, int tokens) const {
    // Both this answer and the highest level follow the progress at the time of the call, so a win
    // registered just before can change them.
    const bool need = MissionsManager::Instance()->CheckWeaponAccordNextLevel(weapon);
    HostService::SendGameLog("weapon", {{"items", weapon},
                                        {"type", std::to_string(type)},
                                        {"maxlevel", HighestLevel()},
                                        {"need", need ? "1" : "0"},
                                        {"diamond", std::to_string(diamonds)},
                                        {"cash", std::to_string(coins)},
                                        {"token", std::to_string(tokens)}});
}

// A level of the second track is sent as ispay=1, one of the first as 0.
void QVSDKManager::GoldPassLog(int level, bool secondTrack) const {
    HostService::SendGameLog("goldpass",
                             {{"passlevel", std::to_string(level)}, {"ispay", secondTrack ? "1" : "0"}});
}

void QVSDKManager::SendStreamEvent(StreamEventType event, std::string_view parameter, bool newUser) const {
    // The names are made from the members themselves, so renaming a member changes what is sent.
    // The size is the last value plus one, here 15 + 1 = 16.
    constexpr auto names = memberNames<StreamEventType, static_cast<int>(StreamEventType::Gamble_Reward) + 1>;
    // A value outside the enum makes at() throw rather than read past the names.
    if (GameController::SendsAnalytics())
        GameEvents::sendStreamEvent(names.at(static_cast<std::size_t>(event)), parameter, newUser);
}
