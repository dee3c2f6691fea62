#pragma once

#include "engine/world/SceneObject.h"

class RacingObstacleCtrl;

/// An effect at the road of a race, by itself or carried by an obstacle, with which it wakes and goes.
class RacingEffectCtrl : public Component {
public:
    // Authored.
    bool apply = true; ///< else it never shows
    Ref<RacingObstacleCtrl> parentObstacle;

    void OnCreated() override;
    void OnPhysicsStep() override;
    const FieldList& Fields() const override;
};
