#pragma once

#include <glm/vec3.hpp>

struct Clock;

/// Whether somebody who was killed still falls, rolls or slides.
class Tumble {
public:
    static constexpr double FromHigh = 6, FromAboard = 3.5; ///< seconds; a vehicle may drag him on and on
    void Begin(const Clock& clock, double longest = FromHigh);
    /// Once a frame: where his middle is, and how far it is from his lowest point up to his highest.
    void Follow(glm::vec3 middle, float height, const Clock& clock);
    void GoOn(const Clock& clock); ///< there is more to see of him
    /// Nobody could say yet how he ends. For no longer than that, whatever becomes of him.
    bool IsOn(const Clock& clock) const;

private:
    static constexpr double never = -1e9;
    double began_ = never, latest_ = never, moved_ = never; ///< seconds of the game
    glm::vec3 place_{0};                                    ///< from which he has not gone far since
};
