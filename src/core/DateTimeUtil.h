#pragma once

#include "engine/base/DateText.h"

namespace DateTimeUtil {

/// Hosts count seconds since 1970 in universal time; this is the local date.
inline Date TimeStampToDateTime(std::int64_t seconds) { return LocalDate(seconds); }

} // namespace DateTimeUtil
