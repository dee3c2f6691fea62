#pragma once

#include "engine/physics/Colliders.h"
#include "engine/physics/Layers.h"

#include <functional>
#include <memory>

namespace physics {

/// The world of bodies. Sizes of zero and places that are no numbers are refused with std::invalid_argument.
class Physics {
public:
    static constexpr float stepSeconds = 0.02f; ///< Seconds.

    explicit Physics(const Layers& layers);
    ~Physics();

    ColliderId Add(const ColliderInfo& info);
    void Remove(ColliderId id);
    /// Switched on, and not removed. Every other call ignores colliders that are gone.
    bool IsActive(ColliderId id) const;
    void SetActive(ColliderId id, bool active);
    const ColliderInfo* InfoOf(ColliderId id) const; ///< As it was added; null if it is gone.

    Placement PlacementOf(ColliderId id) const;
    void Move(ColliderId id, const Placement& place);
    void Become(ColliderId id, Motion motion, bool trigger, int layer); ///< Stops it, too.
    void SetSpeed(ColliderId id, glm::vec3 speed, glm::vec3 spin);
    void SetDrag(ColliderId id, float speed, float spin); ///< Shares lost in a second.
    void Push(ColliderId id, glm::vec3 at, glm::vec3 impulse);
    float SpeedOf(ColliderId id) const; ///< Metres a second of its fastest point, roughly.

    int Join(const Joint& joint);
    void Slacken(int joint); ///< Turns its spring off.
    void Separate(int joint);

    /// Moves everything on by stepSeconds and tells `onTouch` which colliders have begun to touch.
    void Step();
    /// Called for both sides of a new touch. Either may be switched off or removed by an earlier call; then
    /// the rest is not told.
    std::function<void(ColliderId self, ColliderId other)> onTouch;

    /// Everything between two points on the layers of the mask, triggers too, nearest first.
    std::vector<Hit> CastRay(glm::vec3 from, glm::vec3 to, std::uint32_t mask = ~0u) const;
    bool IsFree(glm::vec3 middle, float radius, std::uint32_t mask = ~0u) const;

private:
    struct World;
    std::unique_ptr<World> world_;
};

} // namespace physics
