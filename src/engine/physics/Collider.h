#pragma once

#include "engine/world/SceneObject.h"

class btCollisionShape;

namespace physics {

class Body;
struct Lump;

/// What can be touched and hit by rays, with the tag and layer of its object. Belongs to the nearest Body on
/// its own object or above. Sizes are metres, times the scale of its place; a collider without a proper size
/// is reported and takes part in nothing. Switch it off with SetEnabled.
class Collider : public Component {
public:
    const FieldList& Fields() const override;
    void OnEnabled() override;
    void OnDisabled() override;

    void SetTrigger(bool isTrigger); ///< one that notices touches and stops nothing
    /// Off: touches with solid things that never move are told to nobody while forces do not move this.
    /// People have a dozen colliders each, and stand on something all the time.
    void NoticeScenery(bool notices);
    glm::vec3 Centre() const { return centre; } ///< as its place sees it
    void SetCentre(glm::vec3 point);
    Body* GetBody() const; ///< null while it is off, or has none

protected:
    void Rebuild(); ///< after a change of size

private:
    friend class PhysicsWorld;
    friend struct Lump;

    /// Null without a proper size. `falls` asks for a shape that forces can move.
    virtual std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale, bool falls) const = 0;

    // Authored, so named as in content.
    bool trigger = false;
    glm::vec3 centre{0};

    Ref<Body> body_;
    Lump* lump_ = nullptr;     ///< what it is part of; null while nothing can touch it
    std::uint64_t number_ = 0; ///< in the order in which colliders were switched on
    bool isWanted_ = false, noticesScenery_ = true;
};

} // namespace physics
