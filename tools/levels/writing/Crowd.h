#pragma once

#include "levels/writing/Draft.h"

namespace levels {

/// How many passers-by a level has, and which of the possible crowds.
struct CrowdOrder {
    int count, draw;
    static CrowdOrder Of(const Level& level);
};

/// The place's own life, mostly in the first picture: people on its seats and behind its stalls, groups that
/// talk, and some who go on errands, alone or in pairs. They leave the level's people their spots, and nobody
/// stays in a target's line or looks like him. Who stays where he is joins `draft.standing`.
std::vector<Person> DrawCrowd(Draft& draft, std::optional<int> draw);

} // namespace levels
