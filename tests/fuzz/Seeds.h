#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

/// Fills the empty folder that a fuzzer was given with good input to start from.
inline void Seed(int count, char** words, const std::map<std::string, std::string>& good) {
    if (count < 2 || !std::filesystem::is_directory(words[1]) || !std::filesystem::is_empty(words[1]))
        return;
    for (const auto& [name, bytes] : good)
        std::ofstream(std::filesystem::path(words[1]) / name, std::ios::binary) << bytes;
}
