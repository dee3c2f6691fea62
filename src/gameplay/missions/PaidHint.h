#pragma once

#include "core/TSingleton.h"

#include <string>

/// The hint of the briefing. It marks the targets until its mission is lost or another one is chosen, however
/// often it is begun anew from the pause, and while it waits for who looks for a weapon.
struct PaidHint : TSingleton<PaidHint> {
    std::string mission; ///< empty: none

    bool IsFor(std::string_view id) const { return !mission.empty() && mission == id; }
};
