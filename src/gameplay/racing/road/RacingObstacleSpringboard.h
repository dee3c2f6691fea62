#pragma once

#include "engine/base/Curve.h"
#include "gameplay/racing/road/RacingObstacleCtrl.h"

/// Lets the car fly. It needs a trigger alone.
class RacingObstacleSpringboard : public RacingObstacleCtrl {
public:
    // Authored. Times are seconds since the start of the jump.
    Curve JumpCuver; ///< height; 1 is 5 m
    Curve RiseCuver; ///< how far the nose is turned down; 1 is the angle below
    float JumpAngle = 0;
    int LandingIndex = 2; ///< key of the first curve at which the wheels are on the road again

    void CollideWithCar() override {}
    const FieldList& Fields() const override;
};
