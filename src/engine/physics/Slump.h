#pragma once

#include "engine/physics/Body.h"

namespace physics {

/// As who has fallen asleep on a seat: onto what is before him, with hanging arms.
class Slump {
public:
    using Bones = std::array<Ref<Body>, 11>;

    /// As he sits, before the blow throws him half out of his seat.
    void Remember(const Bones& bones) { sat_ = PlacesOf(bones); }
    void Begin(const Bones& bones);
    void Step(const Bones& bones);

private:
    using Places = std::array<Transform, 11>;
    static Places PlacesOf(const Bones& bones);

    Places sat_, thrown_;
    float sunk_ = 1; ///< share of the way
};

} // namespace physics
