#pragma once

#include <filesystem>

/// Turns one kind of content into what the game reads. What no packer takes is copied as it is. To add one,
/// write its function into a file of its own here and its line into the list of pack.cpp.
struct Packer {
    /// A folder of content/, which this packer takes away from the copied ones. Runs again when anything in
    /// it has changed. Empty: all of content/, and nothing is taken away.
    const char* from;
    const char* to; ///< a folder of the packed content
    /// Throws std::runtime_error that names file and place of every fault.
    void (*run)(const std::filesystem::path& from, const std::filesystem::path& to);
    bool keepsOld = false; ///< finds what it made before; otherwise `to` is empty
};

void PackBundles(const std::filesystem::path& content, const std::filesystem::path& to);
void PackSounds(const std::filesystem::path& from, const std::filesystem::path& to);
