#pragma once

#include "engine/physics/Ragdoll.h"

#include <optional>

/// Takes somebody down through the ground, which has a gap only where it is drawn: clear of the rim, until
/// nothing of him is seen.
class Hole {
public:
    void Open(physics::Ragdoll& doll, glm::vec3 mouth);
    bool IsOpen() const { return mouth_.has_value(); }
    /// For one physics step. Whether he is gone.
    bool Swallow(const physics::Ragdoll& doll) const;

private:
    std::optional<glm::vec3> mouth_; ///< its middle
};
