#pragma once

#include "rules/economy/RewardList.h"

/// Whether all of the energy and the tickets among them would fit.
bool HasRoomFor(const RewardList& goods);
/// True, and says so, when they would not. Shops ask before they take a price, and a gift stays where it
/// lies.
bool RefusesGoods(const RewardList& goods);
