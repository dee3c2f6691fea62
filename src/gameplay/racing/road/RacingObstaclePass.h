#pragma once

#include "gameplay/racing/road/RacingObstacleCtrl.h"

/// The gate that ends a stage. Only the car meets it, in the air too.
class RacingObstaclePass : public RacingObstacleCtrl {
public:
    void OnCreated() override;
    void OnContact(const Contact&) override {}
};
