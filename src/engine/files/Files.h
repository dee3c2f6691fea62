#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// The file behind a path, a `file://` address or a place inside the packed content ("<content>!assets/x").
std::filesystem::path PathOf(std::string_view address);

/// The whole file, or nothing when it is missing or cannot be read.
std::optional<std::string> ReadFile(std::string_view address);

/// In one step: a reader, also after a power cut, finds the old file or the new one. Throws std::system_error
/// and then leaves the old file. `rights` are those of a new file, as chmod counts them.
void WriteFile(const std::filesystem::path& path, std::string_view bytes, int rights = 0644);

/// Files made, renamed or removed in it survive a power cut from now on.
void SyncFolder(const std::filesystem::path& folder);
