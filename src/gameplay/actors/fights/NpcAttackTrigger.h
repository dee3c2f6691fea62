#pragma once

#include "engine/world/Component.h"

#include <functional>

class NpcController;
namespace physics {
class Body;
class Collider;
} // namespace physics

/// A fist or a foot. An animation arms it for the moment of the blow; the first thing that it touches then
/// and that can be hit, its own person apart, takes his `meleeAtk`.
class NpcAttackTrigger : public Component {
public:
    void Init(NpcController& npc); ///< leaves it unarmed
    void Arm(bool on);
    void SetAttackHitCallBack(std::function<void()> callback) { onHitCallback_ = std::move(callback); }

    void OnContact(const Contact& contact) override;

private:
    Ref<NpcController> npcCtrl_;
    Ref<physics::Collider> collider_;
    Ref<physics::Body> rigidbody_;
    std::function<void()> onHitCallback_; ///< once the blow has met something
};
