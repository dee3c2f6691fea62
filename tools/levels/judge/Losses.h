#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Whether a loss says what has lost it: else the player mends the wrong thing.
struct Losses {
    /// Should this fight be lost, its case keeps what is said then and is not so.
    static void HearOf(Trial& trial);
    /// Shoots this enemy while somebody who has to live stands behind him. A rifle that is too weak only
    /// wounds him.
    static std::string UntruthBehind(const Case& played, const Person& enemy, bool isTooWeak);
};

} // namespace levels
