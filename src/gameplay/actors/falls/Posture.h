#pragma once

#include "engine/physics/Ragdoll.h"

/// How somebody limp sits or lies now, as his own bones and the floor below them say.
class Posture {
public:
    static constexpr float Shin = 0.42f;  ///< metres from a knee to the sole
    static constexpr float Thigh = 0.25f; ///< metres from his hips down to a knee: less, and he sits

    /// What is below the waterline floats.
    Posture(const physics::Ragdoll& doll, float waterline) : doll_(doll), waterline_(waterline) {}

    /// So many metres above a floor at most, or at the face of the water.
    bool IsOver(glm::vec3 point, float height) const;
    bool Stands() const; ///< on straight legs, whatever bears him
    bool Sits() const;   ///< on a bench, or on the ground
    bool Lies() const;   ///< at full length, with all of him on a floor

private:
    const physics::Ragdoll& doll_;
    float waterline_;
};
