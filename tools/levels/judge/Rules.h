#pragma once

#include "levels/judge/Play.h"

namespace levels {

using Complaints = std::vector<std::string>;

/// What is unfair. Each rule is one entry of a list in Rules.cpp.
Complaints ComplaintsOf(const Level& level, const Watch& watch);
Complaints ComplaintsOf(const Play& play);
/// Of one level among all.
Complaints ComplaintsOf(const Level& level, const std::vector<Level>& all);

} // namespace levels
