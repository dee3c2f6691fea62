#pragma once

#include "engine/world/SceneObject.h"

/// How a rocket leaves its launcher.
struct MissileSetting {
    Ref<SceneObject> prefab; ///< template
    float scale = 1;
    Ref<SceneObject> bornPoint;
    std::vector<Ref<SceneObject>> virtualModelList; ///< rockets that show in the loaded launcher

    const FieldList& Fields() const;
};

/// How a rocket flies and hurts.
struct MissileParam {
    float maxVelocity = 35;         ///< metres a second
    float acceleratedVeocity = 200; ///< more of it in a second
    float rotateSpeed = 3;          ///< share of the turn to its target that it makes in a second
    float lockDis = 5;              ///< metres from the target at which it turns hard
    float awayDuration = 0.1f;      ///< seconds straight ahead before it turns to somebody
    float damageRadius = 10, panicRadius = 100;
    float lifeTime = 10; ///< seconds

    float GetRealDmgRadius() const; ///< with the cards of a run
    const FieldList& Fields() const;
};
