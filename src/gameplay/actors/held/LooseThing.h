#pragma once

#include "engine/world/Component.h"

namespace physics {
class Body;
}

/// Something that fell out of a hand, beside its physics::Body: it lies down on its widest side, instead of
/// standing on its end, and on the ground, instead of a little above it.
class LooseThing : public Component {
public:
    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    void LieClose(const physics::Body& body);

    glm::vec3 axis_{0};   ///< its own: that of its thickness, or that of a rod
    bool isFlat_ = false; ///< the axis wants to point up, and that of a rod to lie
    float leans_ = 0;     ///< degrees that may be left between them
    float loose_ = 0;     ///< seconds
    float still_ = 0;     ///< seconds, until it lies close
};
