#pragma once

#include <glm/vec3.hpp>

#include <array>
#include <cstdint>
#include <vector>

namespace picture {

/// All that is seen within a ball, as it stands now: `FirstSeen` for many questions about one small place.
/// Every face counts from both sides.
class Surroundings {
public:
    Surroundings(glm::vec3 middle, float radius, std::uint32_t mask);

    bool IsFree(glm::vec3 from, glm::vec3 to) const;   ///< nothing stands between the two
    bool HasRoom(glm::vec3 place, float radius) const; ///< nothing is so near
    /// Only what may stand between a place and a ball: for many questions from there.
    Surroundings Before(glm::vec3 ball, float radius, glm::vec3 place) const;

private:
    using Corners = std::array<glm::vec3, 3>;
    struct Face {
        Corners corners;
        glm::vec3 middle;
        float radius;
        bool Touches(glm::vec3 from, glm::vec3 to, float near) const;
    };
    Surroundings() = default;

    std::vector<Face> faces_;
};

} // namespace picture
