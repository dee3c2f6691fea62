#pragma once

#include "core/Types.h"
#include "engine/world/Component.h"

class IBehaviorAble;

/// Keeps a marker above somebody, or at the edge of the screen on their side, until they die. Stands on the
/// scene object of the marker: `marker.Scene().Add<GPSItem>().Init(person)`.
class GPSItem : public Component {
public:
    Ref<SceneObject> targetObj;

    void Init(SceneObject& target) { targetObj = &target; }

    void OnFirstFrame() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

private:
    void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType type);
};
