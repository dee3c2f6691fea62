#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include <array>

namespace picture {

/// An eye in the world, told in plain data. Left-handed: x right, y up, looking along +z.
struct Lens {
    glm::vec3 eye{0};
    glm::quat rotation{1, 0, 0, 0};
    float fieldOfView = 45; ///< vertical, in degrees
    float nearest = 0.1f, farthest = 2600;
    float height = 0; ///< metres; above 0 there is no perspective, and this much fits into the picture

    glm::vec3 Forward() const { return rotation * glm::vec3(0, 0, 1); }
    glm::mat4 ToView() const;
    glm::mat4 ToScreen(float aspect) const;
    /// Metres between the lower and the upper edge of the picture, so far ahead.
    float HeightAt(float distance) const;
};

/// Upright, with its edges along the axes.
struct Box {
    glm::vec3 low, high;

    void Add(glm::vec3 place) { low = glm::min(low, place), high = glm::max(high, place); }
    glm::vec3 Middle() const { return (low + high) / 2.f; }
    float Radius() const { return glm::distance(low, high) / 2; }
    bool Touches(const Box& other) const {
        return glm::all(glm::lessThanEqual(glm::max(low, other.low), glm::min(high, other.high)));
    }
    bool IsMet(glm::vec3 origin, glm::vec3 direction, float length) const; ///< by a ray, also from within
};

/// The space that a camera or the sun sees; what lies outside need not be drawn.
class Frustum {
public:
    explicit Frustum(const glm::mat4& toScreen);
    bool Touches(glm::vec3 middle, float radius) const;
    bool Touches(const Box& box) const;
    /// Metres behind the nearest plane.
    float Depth(glm::vec3 place) const { return glm::dot(glm::vec3(planes_[4]), place) + planes_[4].w; }

private:
    std::array<glm::vec4, 6> planes_;
};

} // namespace picture
