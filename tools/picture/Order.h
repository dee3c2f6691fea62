#pragma once

#include <glm/glm.hpp>

#include <optional>
#include <string>
#include <vector>

/// What the command line asks for.
struct Order {
    std::string file;
    std::string kind; ///< `model`, `template` or `scene`
    std::string name;
    std::string settings; ///< of a model
    std::optional<glm::vec3> from, to;
    float lens = 45;
    std::string time;   ///< of day; empty leaves it to the scene
    float after = 0.1f; ///< seconds that the world lives before
    glm::ivec2 size{1280, 720};
    bool scope = false;
    std::string window, language; ///< of the interface, on top

    /// Throws std::runtime_error with the manual when the words make no sense.
    static Order Read(const std::vector<std::string>& words);
};
