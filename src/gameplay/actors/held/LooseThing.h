#pragma once

#include "engine/world/Component.h"

/// Something that fell out of a hand, beside its physics::Body: it lies down on its widest side, instead of
/// standing on its end.
class LooseThing : public Component {
public:
    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    glm::vec3 axis_{0};   ///< its own: that of its thickness, or that of a rod
    bool isFlat_ = false; ///< the axis wants to point up, and that of a rod to lie
    float leans_ = 0;     ///< degrees that may be left between them
    float loose_ = 0;     ///< seconds
};
