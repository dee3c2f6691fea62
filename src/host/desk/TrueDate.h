#pragma once

#include "engine/base/Date.h"

struct Clock;

namespace desk {

/// The date with which the game works, and the only one that anybody asks for. It is the machine's, unless
/// that may be wrong for this start only: a second system, an empty battery, set by hand. Then the game goes
/// on from its last date.
class TrueDate {
public:
    static Date AtStart(); ///< once, when the game begins

    /// Once a frame. True when the date of `clock` has changed: the one that was in doubt has lasted.
    bool Follow(Clock& clock);

private:
    double nextLook_ = 0; ///< in real seconds
};

} // namespace desk
