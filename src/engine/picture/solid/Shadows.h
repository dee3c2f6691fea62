#pragma once

#include "engine/picture/solid/MovingThings.h"
#include "engine/picture/solid/StillWorld.h"

#include <optional>

namespace picture {

/// The sun's shadows, drawn once for all cameras. Those of still things are kept until the player looks
/// elsewhere: sharp where he looks, coarse up to 170 m around. Moving things cast them only where it is
/// sharp.
class Shadows {
public:
    explicit Shadows(int pixels);
    int Pixels() const { return map_.Size(); } ///< of an edge of the maps

    /// Chooses the place for the sharp ones. `distance` is how far away the view ends.
    void Aim(const Lens& lens, float distance, glm::vec3 towardsSun);
    const Frustum& Sunlit() const { return sunlit_; }
    void Renew(const Changes& changes) { changes_.Add(changes); } ///< at the next `Draw`
    void Draw(StillWorld& still, const MovingThings& moving, const Program& shape, std::uint32_t mask);
    /// Binds the map to unit 0 and tells the program about them.
    void Use(const Program& program, glm::vec3 eye) const;

private:
    /// What a map covers, seen from the sun: x and y across its light, z along it.
    struct Area {
        glm::vec3 low{0}, size{1};
    };
    glm::mat4 ToMap(const Area& area) const; ///< -1 to 1
    Area AreaAround(glm::vec3 middle, float radius) const;
    Rectangle PixelsOf(const Area& area, glm::vec3 middle, float radius) const; ///< that a ball can shade
    Rectangle MovedArea(const MovingThings& moving) const;
    void DrawStill(bool isSharp, const Rectangle& part, StillWorld& still, const Program& shape);
    void RenewStill(bool isSharp, StillWorld& still, const Program& shape);

    ShadowMap map_;        ///< the sharp place with everything, then the wide one
    ShadowMap stillSharp_; ///< the sharp place without what moves
    Rectangle moved_;      ///< of the first, where it may differ from the second
    glm::mat3 turn_{1};    ///< from the world to the sun's view
    glm::vec3 towardsSun_{0}, middle_{0}, wideMiddle_{0};
    float radius_ = 0;
    Area sharp_, wide_;
    Frustum sunlit_{glm::mat4(1)};
    bool isSharpOld_ = true, isWideOld_ = true;
    Changes changes_;        ///< of the still world since the last drawing
    std::uint32_t mask_ = 0; ///< its layers then
};

} // namespace picture
