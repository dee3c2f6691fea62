#pragma once

#include "engine/world/SceneObject.h"

/// What of a race's scene travels along, because nobody ever reaches it.
class RacingSceneCtrl : public Component {
public:
    static inline Ref<RacingSceneCtrl> Instance;

    // Authored.
    Ref<SceneObject> sceneObj; ///< hills, sea and sky
    Ref<SceneObject> fogObj;

    void Init(SceneObject& root); ///< that the camera hangs on

    void OnCreated() override { Instance = this; }
    const FieldList& Fields() const override;
};
