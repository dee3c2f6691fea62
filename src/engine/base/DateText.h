#pragma once

#include "engine/base/Date.h"

#include <optional>
#include <string>
#include <string_view>

/// The form in which dates are kept as texts: "2026-12-26 08:30:00". Loses parts of a second.
std::string WriteDate(Date date);
std::string WriteDay(Date date); ///< "2026-12-26"

/// Reads both, and ISO 8601: "2026-12-26T08:30:00.5+01:00". A text that names its time zone becomes local
/// time. Nothing for any other text.
std::optional<Date> ReadDate(std::string_view text);

/// Seconds since 1970 in universal time, as a local date.
Date LocalDate(std::int64_t unixSeconds);
