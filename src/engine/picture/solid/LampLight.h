#pragma once

#include "engine/models/Model.h"
#include "engine/picture/solid/Lens.h"

#include <vector>

namespace picture {

/// Light of lamps as a map of the ground, seen from above. Each pixel holds the brightness and how high the
/// ground lies there, as a share of `ceiling`. Walls that are as high as a lamp keep its light off.
class LampLight {
public:
    static constexpr int pixels = 512;   ///< Edge of the map.
    static constexpr float ceiling = 51; ///< Metres: the highest ground that a lamp can light.

    explicit LampLight(const std::vector<models::Lamp>& lamps);

    /// Takes other lamps and answers where those stand that came or went. Their light changes with the next
    /// `Shine` there.
    std::vector<Box> Replace(const std::vector<models::Lamp>& lamps);
    bool CoversItsLamps() const; ///< after `Replace`; if not, it takes a new map
    /// From now on `AddWall` and `Shine` work only on what changes with the things in this box. Forgets the
    /// walls there, and answers the space from which they have to be added again.
    Box Reopen(const Box& changed);

    /// Steep triangles are walls. Before `Shine`.
    void AddWall(glm::vec3 a, glm::vec3 b, glm::vec3 c);
    void Shine();

    glm::vec2 Corner() const { return corner_; } ///< With the lowest x and z.
    float Size() const { return size_; } ///< Metres along an edge: at least 256, more for lamps far apart.
    const std::vector<glm::u8vec2>& Pixels() const { return map_; }
    /// Brightness, 0 to 1.
    float At(glm::vec2 place) const;

private:
    struct Wall {
        float low = 1e9f, high = -1e9f;
    };
    /// Of pixels; the high ones are part of it.
    struct Patch {
        glm::ivec2 low, high;
        bool Touches(const Patch& other) const {
            return glm::all(glm::lessThanEqual(glm::max(low, other.low), glm::min(high, other.high)));
        }
    };
    glm::ivec2 PixelAt(glm::vec2 place) const;
    bool IsShaded(const models::Lamp& lamp, glm::vec2 place) const;
    Patch PatchOf(const models::Lamp& lamp) const;
    void Shine(const models::Lamp& lamp, const Patch& dark, std::vector<glm::vec2>& strongest);

    std::vector<models::Lamp> lamps_;
    glm::vec2 corner_{0};
    float size_ = 256;
    Patch open_{glm::ivec2(0), glm::ivec2(pixels - 1)}; ///< where walls are added
    std::vector<Wall> walls_;
    std::vector<glm::u8vec2> map_;
};

} // namespace picture
