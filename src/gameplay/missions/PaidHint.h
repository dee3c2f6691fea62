#pragma once

#include "core/TSingleton.h"

#include <string>

/// The hint of the briefing. It marks the targets until a mission is chosen on the map again, however often
/// its own is lost or begun anew, and while it waits for who looks for a weapon.
struct PaidHint : TSingleton<PaidHint> {
    std::string mission; ///< empty: none

    bool IsFor(std::string_view id) const { return !mission.empty() && mission == id; }
};
