#pragma once

#include "engine/world/SceneObject.h"

/// An endless effect of a level, by its row: a smoking chimney, a swarm of gulls.
class MissionEffectCtrl : public Component {
public:
    std::string effectEntityId = "101";
    Ref<SceneObject> effectContainer;
    Ref<SceneObject> effectModel;     ///< what the author has put there to see it; later the effect
    Ref<SceneObject> parentContainer; ///< where this object moves once the effect plays

    void OnFirstFrame() override;
    const FieldList& Fields() const override;
};
