#pragma once

#include "levels/places/Ground.h"

namespace levels {

/// What a model hides: all that it draws, whether it stops a bullet or not.
class Sight {
public:
    /// Looks stay inside the area.
    Sight(const models::Model& model, const Bounds& area);

    bool IsFree(glm::vec3 from, glm::vec3 to) const { return faces_.empty() || !Meets(0, from, to - from); }

private:
    struct Branch {
        Bounds bounds;
        std::size_t begin, end; ///< its faces
        std::size_t second = 0; ///< its first half follows it; 0: it has no halves
    };

    void Grow(std::size_t begin, std::size_t end);
    bool Meets(std::size_t branch, glm::vec3 from, glm::vec3 way) const;

    std::vector<const models::Face*> faces_;
    std::vector<Branch> branches_;
};

} // namespace levels
