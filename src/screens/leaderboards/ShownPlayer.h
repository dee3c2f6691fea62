#pragma once

#include <string>

/// How rows and cards show what a player has.
namespace ShownPlayer {

std::string Flag(const std::string& country); ///< a picture; empty for an unknown id, as below
std::string Badge(int level);                 ///< a picture of the rank
std::string CarName(const std::string& car);

} // namespace ShownPlayer
