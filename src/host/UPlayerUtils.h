#pragma once

#include <string>
#include <string_view>

/// Preferences that do not lie open: keys, which also carry the device, and values are stored in code. Every
/// write is flushed at once.
namespace UPlayerUtils {

/// The fallback when there is no such key, 0 when its text is no whole number.
int GetInt(std::string_view key, int fallback = 0);
std::string GetString(std::string_view key, std::string_view fallback = "");
void Save(std::string_view key, int value);
void Save(std::string_view key, std::string_view text);
void DeleteKey(std::string_view key);

} // namespace UPlayerUtils
