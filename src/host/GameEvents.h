#pragma once

#include <string_view>

/// The host's analytics: each event is one line in the log. Callers look at
/// `GameController::useFirebaseLog` first.
namespace GameEvents {

void sendGameStart(int level);
void sendGameResult(int level, bool win);
void sendEarnVirtualCurrency(std::string_view currency, int amount);
void sendEnterRolePage(); ///< the first visit to the weapons: sent once ever
void sendStreamEvent(std::string_view name, std::string_view parameter = "", bool newUser = false);

} // namespace GameEvents
