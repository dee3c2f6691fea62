#pragma once

#include <glm/vec2.hpp>

#include <cstdint>
#include <optional>
#include <span>
#include <string>

/// What the player says on the command line.
struct Options {
    glm::ivec2 size{1280, 720};
    bool fullScreen = false;
    std::optional<std::uint64_t> seed;
    std::string scene = "Start";
    std::string mission;  ///< an id; empty: the game begins with its scene
    std::string language; ///< "German"; empty: that of the settings
    double seconds = 0;   ///< 0: until the player ends the game
    bool developer = false;
    bool help = false;

    static const char* const Help;

    /// Without the program's name. Throws std::invalid_argument that names the word it does not understand.
    static Options Read(std::span<const char* const> words);
};
