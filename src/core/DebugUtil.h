#pragma once

#include <string_view>

/// The game's own log. Silent once the host's parameters say so; what must always be written goes to `Log`.
struct DebugUtil {
    static inline bool mIsDebugOn = true;

    static void Log(std::string_view message);
    static void LogWarning(std::string_view message);
    static void LogError(std::string_view message);
    /// Stands among the errors for developers to see, but is none: checks for errors do not count it.
    static void LogTrace(std::string_view message);
    static void SetDebugMode(bool on) { mIsDebugOn = on; }
};
