#pragma once

#include "rules/pvp/Player.h"

/// The picture of the weapon with which he fights; empty when there is none.
std::string WeaponPictureOf(const Player& player);
