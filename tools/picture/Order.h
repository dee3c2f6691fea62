#pragma once

#include <glm/glm.hpp>

#include <optional>
#include <string>
#include <vector>

/// What the command line asks for.
struct Order {
    struct Step {
        std::string verb, what;
    };

    std::string file;
    std::vector<Step> steps; ///< in their order; the first says what is to be seen
    std::string given, date; ///< of the player
    std::vector<std::string> languages{"en"};
    glm::ivec2 size{1280, 720};
    bool isTaught = false; ///< nobody explains anything to this player
    float ahead = 0;       ///< seconds for which it draws as the player's game does

    std::string settings; ///< of a model
    std::optional<glm::vec3> from, to;
    float lens = 45;
    std::string time; ///< of day; empty leaves it to the scene
    bool scope = false;

    /// With several languages each has a file of its own: out-de.png.
    std::string FileOf(const std::string& language) const;

    /// Throws std::runtime_error with the manual when the words make no sense.
    static Order Read(const std::vector<std::string>& words);
};
