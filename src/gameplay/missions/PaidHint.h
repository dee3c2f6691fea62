#pragma once

#include "core/TSingleton.h"

#include <string>

/// The hint of the briefing. It marks the targets until its mission is won, lost or left, however often that
/// is begun anew from the pause.
struct PaidHint : TSingleton<PaidHint> {
    std::string mission; ///< empty: none

    bool IsFor(std::string_view id) const { return !mission.empty() && mission == id; }
};
