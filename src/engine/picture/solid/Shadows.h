#pragma once

#include "engine/picture/solid/MovingThings.h"
#include "engine/picture/solid/StillWorld.h"

#include <array>
#include <span>

namespace picture {

/// The sun's shadows, drawn once for all cameras. Those of still things are kept until the player looks
/// elsewhere: sharp where he looks, sharper still on what is nearest to him, coarse up to 170 m around.
/// Moving things cast them only where it is sharp.
class Shadows {
public:
    explicit Shadows(int pixels);
    int Pixels() const { return map_.Size(); } ///< of an edge of the maps

    /// Chooses the places for the sharp ones. `distance` is how far away the view ends, `nearest` where it
    /// begins.
    void Aim(const Lens& lens, float distance, float nearest, glm::vec3 towardsSun);
    /// What moves casts a shadow if it touches one of these.
    std::span<const Frustum> Sunlit() const { return std::span(sunlit_).first(hasNear_ ? 2 : 1); }
    void Renew(const Changes& changes) { changes_.Add(changes); } ///< at the next `Draw`
    void Draw(StillWorld& still, const MovingThings& moving, const Program& shape, std::uint32_t mask);
    /// Binds the map to unit 0 and tells the program about them.
    void Use(const Program& program, glm::vec3 eye) const;

private:
    /// What a map covers, seen from the sun: x and y across its light, z along it.
    struct Area {
        glm::vec3 low{0}, size{1};
    };
    enum Layer { Sharp, Near, Wide }; ///< of the map; the first two also of the still one
    struct Sheet {
        Area area;
        glm::vec3 middle{0};
        float radius = 0;
        bool isOld = true;
        Rectangle moved; ///< where it may differ from the map of still things
    };
    glm::mat4 ToMap(const Area& area) const; ///< -1 to 1
    Area AreaAround(glm::vec3 middle, float radius) const;
    void Move(Layer layer, glm::vec3 middle, float radius, float slack);
    Rectangle PixelsOf(const Area& area, glm::vec3 middle, float radius) const; ///< that a ball can shade
    Rectangle MovedArea(Layer layer, const MovingThings& moving) const;
    void DrawStill(Layer layer, const Rectangle& part, StillWorld& still, const Program& shape);
    void RenewStill(Layer layer, StillWorld& still, const Program& shape);
    void DrawMoving(Layer layer, const MovingThings& moving, const Program& shape);

    ShadowMap map_;        ///< with everything
    ShadowMap stillSharp_; ///< the sharp places without what moves
    std::array<Sheet, 3> sheets_;
    std::array<Frustum, 2> sunlit_{Frustum(glm::mat4(1)), Frustum(glm::mat4(1))};
    bool hasNear_ = false; ///< else the first place is sharp enough
    glm::mat3 turn_{1};    ///< from the world to the sun's view
    glm::vec3 towardsSun_{0};
    Changes changes_;        ///< of the still world since the last drawing
    std::uint32_t mask_ = 0; ///< its layers then
};

} // namespace picture
