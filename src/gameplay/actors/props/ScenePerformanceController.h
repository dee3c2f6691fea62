#pragma once

#include "engine/world/SceneObject.h"

/// Drops the scenery that only the highest picture quality keeps. The level must play the same without it:
/// nothing in it may stop a bullet or hide a person.
class ScenePerformanceController : public Component {
public:
    static inline Ref<ScenePerformanceController> Instance; ///< the one that was made last

    Ref<SceneObject> baseObjs; ///< always stays
    Ref<SceneObject> extralObjs;

    void Init(); ///< when the level stands
    void OnCreated() override { Instance = this; }
    const FieldList& Fields() const override;
};

/// Marks what is meant to hide the outlines behind it. It has nothing to do, since every wall does so.
class StaticOccluderController : public Component {};
