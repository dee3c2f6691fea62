#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace levels {

/// A line of a text, without its comment and the blanks around it.
struct Line {
    std::string source; ///< "levels/01/Main_01_07.level:12"
    std::size_t indent = 0;
    std::string text;

    /// Throws std::runtime_error that names file and line.
    [[noreturn]] void Refuse(const std::string& problem) const;
};

/// Empty lines are left out; a comment begins with # at the start of a word.
std::vector<Line> LinesOf(std::string_view text, const std::string& file);
/// The parts without blanks around them. Empty ones are left out when the separator is a blank.
std::vector<std::string> Split(std::string_view text, char separator = ' ');
std::string Join(const std::vector<std::string>& parts, std::string_view between);

/// Collects what is wrong, so that one run names everything.
struct Faults {
    std::vector<std::string> all; ///< each once

    void Add(const std::string& fault);
    /// False when the step threw.
    bool Attempt(const std::function<void()>& step);
};

/// The folder `content`. Files are named by their path in it.
struct Content {
    std::filesystem::path folder;

    std::string Read(const std::string& file) const; ///< throws when there is none
    std::vector<Line> Lines(const std::string& file) const { return LinesOf(Read(file), file); }
    /// In the order of their names.
    std::vector<std::string> Below(const std::string& part, std::string_view extension) const;
    std::vector<std::string> FilesOfTable(const std::string& table) const;
};

} // namespace levels
