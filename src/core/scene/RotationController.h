#pragma once

#include "engine/world/Component.h"

/// Turns its object for ever, about its own axes.
class RotationController : public Component {
public:
    float speedX = 20; ///< degrees per second of game time
    float speedY = 30;
    float speedZ = 40;

    void OnFrame() override;
    const FieldList& Fields() const override;
};
