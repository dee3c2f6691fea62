#pragma once

#include "engine/physics/Ragdoll.h"

/// Stands on something that moves, which carries him on.
bool Rides(const physics::Ragdoll& doll);

/// Carries somebody on who was felled while he rode. Aboard he goes through tunnels, as what carries him
/// does. Who fell off it stays where he came down.
class Ride {
public:
    void Begin() { isAboard_ = false; }
    void Step(physics::Ragdoll& doll); ///< for one physics step
    bool IsAboard() const { return isAboard_; }

private:
    bool isAboard_ = false;
};
