#pragma once

#include <glm/vec3.hpp>

struct Clock;

/// Whether somebody who was killed still falls, rolls or slides.
class Tumble {
public:
    void Begin(const Clock& clock);
    /// Once a frame: where his middle is, and how far it is from his lowest point up to his highest.
    void Follow(glm::vec3 middle, float height, const Clock& clock);
    void GoOn(const Clock& clock); ///< there is more to see of him
    /// Nobody could say yet how he ends. For some seconds at most, whatever becomes of him.
    bool IsOn(const Clock& clock) const;

private:
    static constexpr double never = -1e9;
    double began_ = never, moved_ = never; ///< seconds of the game
    glm::vec3 place_{0};                   ///< from which he has not gone far since
};
