#pragma once

#include "rules/pvp/Player.h"

// With which he fights.
std::string WeaponOf(const Player& player);
std::string WeaponPictureOf(const Player& player); ///< empty when there is none
