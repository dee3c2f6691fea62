#pragma once

#include "rules/economy/RewardList.h"

/// True, and says so, when a ware brings energy of which nothing would fit. Shops ask before they take a
/// price.
bool RefusesEnergy(const RewardList& goods);
