#pragma once

#include "levels/text/Line.h"

namespace levels {

struct Report {
    Faults faults;       ///< with any of these the game is not built
    Faults untranslated; ///< texts that lack a language, and translations whose English has changed
    int written = 0;     ///< templates; the others had not changed
};

/// Turns `levels/` and `places/` of the content into the folder that is laid over it. What lies there and no
/// longer belongs there is removed.
Report Compile(const std::filesystem::path& content, const std::filesystem::path& generated);

} // namespace levels
