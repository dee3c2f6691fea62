#pragma once

#include "engine/world/SceneObject.h"

/// Authored on an object that is to outlive its scene.
class DontDestroyGameObject : public Component {
public:
    void OnCreated() override { Object().LiveAcrossScenes(); }
};
