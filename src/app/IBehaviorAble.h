#pragma once

#include "core/Types.h"
#include "engine/base/Ref.h"

#include <glm/vec3.hpp>

#include <string>
#include <string_view>

class ActionBase;
class Place;

/// An actor that the scripts of a level can move: a person, a vehicle, the player of the agent mode.
class IBehaviorAble {
public:
    virtual ~IBehaviorAble() = default;

    virtual Place& CurTransform() = 0;
    /// Also sets the speed that belongs to the animation. An empty id, and the one that plays, change
    /// nothing.
    virtual void ChangeAnim(std::string_view animId) = 0;
    /// By the way over ground, or by the height alone.
    virtual bool ReachTarget(bool ignoreY, glm::vec3 target) = 0;
    virtual float CurMoveSpeed() const = 0; ///< metres a second
    virtual void SetCurMoveSpeed(float speed) = 0;
    virtual float CurRotateSpeed() const = 0; ///< share of the turn that is made in a second
    virtual bool IsAlive() const = 0;
    virtual std::string Name() const = 0;
    virtual void LookAtTarget(bool smoothly, glm::vec3 target) = 0; ///< turns level
    virtual std::string DefaultAnim(StateID state) const = 0;
    virtual HitType CurHitType() const = 0; ///< of the last hit
    virtual void SetCurHitType(HitType type) = 0;
    virtual Ref<ActionBase> CurAction() const = 0; ///< the script that drives it now
    virtual void SetCurAction(Ref<ActionBase> action) = 0;
};
