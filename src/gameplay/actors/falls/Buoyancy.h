#pragma once

#include "engine/physics/Ragdoll.h"

/// Bears somebody who was felled in the water, or in a hole in the ice: he would hang in its face, so that
/// lets him through, and he rises. Others fall onto the water.
class Buoyancy {
public:
    /// When he gives way. Who sits is in no hole.
    void Enter(physics::Ragdoll& doll, bool sits);
    void Bear(const physics::Ragdoll& doll) const; ///< for one physics step
    bool IsIn() const { return std::isfinite(line_); }
    float Line() const { return line_; } ///< at which bones float; far down for who did not stand in water

private:
    float line_ = -std::numeric_limits<float>::infinity();
};
