/*
 * Turns moments of the game into named events with text parameters and hands them to
 * `HostService::SendEvent`. Level events share one helper, which sends the level as a parameter
 * and, for low levels, once more as part of the name. The visit to the role page is the one event
 * that depends on a stored mark.
 */
#include "host/GameEvents.h"

#include "host/HostService.h"
#include "host/UPlayerUtils.h"

namespace {

/// The first hundred numbers also have events of their own.
void SendLevelEvent(const std::string& name, int level) {
    // Starting level 7 sends "zLevelStart" with "lv_7" and then "zLevelStart_7"; level 100 sends
    // the first alone.
    GameEvents::sendStreamEvent(name, "lv_" + std::to_string(level));
    if (level <= 99)
        GameEvents::sendStreamEvent(name + '_' + std::to_string(level));
}

} // namespace

void GameEvents::sendGameStart(int level) { SendLevelEvent("zLevelStart", level); }

void GameEvents::sendGameResult(int level, bool win) {
    if (win)
        HostService::SendEvent("level_achieved", {{"level", std::to_string(level)}});
    SendLevelEvent(win ? "zLevelSuccess" : "zLevelFail", level);
}

void GameEvents::sendEarnVirtualCurrency(std::string_view currency, int amount) {
    HostService::SendEvent("earn_virtual_currency", {{"virtual_currency_name", std::string(currency)},
                                                     {"value", std::to_string(amount)}});
}

void GameEvents::sendEnterRolePage() {
    constexpr std::string_view sentKey = "EnterRolePage";
    if (UPlayerUtils::GetInt(sentKey) != 0)
        return;
    // Saved before the event is sent, so a program that ends in between loses the event instead of
    // repeating it.
    UPlayerUtils::Save(sentKey, 1);
    HostService::SendEvent("enter_role_page", {});
}

void GameEvents::sendStreamEvent(std::string_view name, std::string_view parameter, bool newUser) {
    HostService::SendEvent(name, {{"param", std::string(parameter)}, {"newUser", newUser ? "1" : "0"}});
}
