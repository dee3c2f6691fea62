#pragma once

#include "core/Types.h"

#include <string>

// Of what is counted there can be only so much.

int MostOf(ItemType type);
int RoomFor(ItemType type);         ///< how many more fit
std::string SayMost(ItemType type); ///< "Energy: 50 at most."
