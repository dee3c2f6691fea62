/*
 * Registers the managers of boxes, jackpot and wheels, each under the name of its class.
 */
#include "rules/economy/draws/Register.h"

#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/economy/draws/SpinManager.h"

void RegisterDraws() {
    RegisterComponent<BoxManager>("BoxManager");
    RegisterComponent<LotteryManager>("LotteryManager");
    RegisterComponent<SpinManager>("SpinManager");
}
