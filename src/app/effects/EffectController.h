#pragma once

#include "core/Layers.h"
#include "engine/world/SceneObject.h"

struct EffectEntity;
namespace picture {
class Particles;
}

/// One playing effect. Follows its parent, with an offset that does not turn along, and hides itself when its
/// time is over or the parent is gone. Hidden ones wait to be played again.
class EffectController : public Component {
public:
    void Init(const EffectEntity& row);
    /// Without a parent all values count in the world. `overRotate` keeps the angles instead of adding them
    /// to the parent's.
    void SetTransform(SceneObject* parent, glm::vec3 position, glm::vec3 angles, float scale,
                      bool overRotate = false);
    void SetLiveTime(float seconds) { liveTime_ = seconds; } ///< 0: until it is hidden
    bool Loop() const { return liveTime_ == 0; }
    void SetLayer(LayerType layer);
    LayerType OwnLayer() const; ///< that of its row
    void Play();
    void Hide(bool destroy = false);

    void OnFrame() override;
    void OnAfterFrame() override;

private:
    void Follow();

    const EffectEntity* row_ = nullptr;
    Ref<picture::Particles> particles_; ///< of the first child
    Ref<SceneObject> parent_;
    bool follows_ = false, overRotate_ = false;
    glm::vec3 position_{0}, angles_{0};
    float scale_ = 1, liveTime_ = 0, timer_ = 0;
};
