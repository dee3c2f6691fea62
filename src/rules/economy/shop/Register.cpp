/*
 * Registers the manager of film gifts under its class name.
 */
#include "rules/economy/shop/Register.h"

#include "rules/economy/shop/RewardManager.h"

void RegisterShop() { RegisterComponent<RewardManager>("RewardManager"); }
