#pragma once

#include "engine/physics/Ragdoll.h"

/// As who has fallen asleep on a seat: onto what is before him, with hanging arms.
class Slump {
public:
    /// As he sits, before the blow throws him half out of his seat.
    void Remember(const physics::Ragdoll& doll) { sat_ = PlacesOf(doll); }
    void Begin(const physics::Ragdoll& doll);
    void Step(const physics::Ragdoll& doll);

private:
    using Places = std::array<Transform, animation::limbCount>;
    static Places PlacesOf(const physics::Ragdoll& doll);

    Places sat_, thrown_;
    float sunk_ = 1; ///< share of the way
};
