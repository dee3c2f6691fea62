#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Passers-by who come close to where a rocket's target waits. A blast counts from where it hits, often on
/// this side of him, and the player takes his time. Of the level's own people its words speak.
class Strollers {
public:
    static constexpr float Near = 13; ///< metres

    void See(const Trial& trial, const std::string& target);

    std::map<std::string, std::string> faults; ///< by target

private:
    struct Stop {
        glm::vec3 at;
        double since;
    };
    std::map<std::string, Stop> stops_;
};

} // namespace levels
