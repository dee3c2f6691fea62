#pragma once

#include "engine/picture/things/Drawable.h"

#include <deque>

namespace picture {

/// A ribbon along the way that its object has gone.
class Trail : public Drawable {
public:
    float time = 0.3f;  ///< game seconds until a piece has faded
    float width = 0.1f; ///< metres at the object; it ends in a point
    glm::vec3 colour{1, 0.9f, 0.7f};

    void OnEnabled() override; ///< begins anew
    void OnDisabled() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

    void Clear() { points_.clear(); } ///< after a jump to another place

    struct Point {
        glm::vec3 place;
        double time;
    };
    const std::deque<Point>& Points() const { return points_; } ///< the oldest first

private:
    std::deque<Point> points_;
};

} // namespace picture
