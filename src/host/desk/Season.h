#pragma once

#include "engine/base/Date.h"

namespace desk {

/// Four weeks, from a Monday's first moment in local time. All boards share them.
struct Season {
    static constexpr int Days = 28;
    int number = 1;

    static Season At(Date date);
    Date End() const;
    double Progress(Date date) const; ///< from 0 to 1

    auto operator<=>(const Season&) const = default;
};

std::int64_t UnixSeconds(Date local); ///< since 1970, in universal time

} // namespace desk
