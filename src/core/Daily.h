#pragma once

#include "engine/base/Date.h"

#include <string>

/// The day of something that is counted anew each day, or comes once a day. Another day is any other one,
/// also an earlier one: the player's clock may have been ahead.
///     if (!data_.firstLoginTimeForDay.IsToday())
///         BeginDay(); // which sets it to Daily::Today()
struct Daily {
    Date date; ///< any moment of that day

    /// It begins when the clock is set after midnight, and not while a film runs that was begun before.
    static Daily Today();
    bool IsToday() const { return date.Midnight() == Today().date; }
    std::string Text() const; ///< "2026-12-26"
};
