#pragma once

#include "rules/economy/RewardList.h"

/// True, and says so, when not all of the energy or the tickets that a ware brings would fit. Shops ask
/// before they take a price.
bool RefusesGoods(const RewardList& goods);
