#pragma once

#include "engine/physics/Ragdoll.h"

/// Bears somebody who was felled in the water, or falls into it: its face would hold him like a floor, so
/// that lets him through, and he floats. It also raises whoever was felled in a hole, in the ice or below a
/// hatch.
class Buoyancy {
public:
    /// When he gives way. Who sits is in no hole.
    void Enter(physics::Ragdoll& doll, bool sits);
    void FallIn(physics::Ragdoll& doll);     ///< if there is water close below him, or over him and his boat
    void Bear(const physics::Ragdoll& doll); ///< for one physics step
    bool IsIn() const { return std::isfinite(line_); }
    bool Floats() const { return floats_; } ///< in deep water
    float Line() const { return line_; }    ///< at which bones come to rest; far down for who is in nothing

private:
    void ComeUp(physics::Ragdoll& doll);
    void Float(physics::Ragdoll& doll, const physics::Hit& face);
    float Swell(glm::vec3 place) const;

    float line_ = -std::numeric_limits<float>::infinity();
    bool floats_ = false;
    float seconds_ = 0;
};
