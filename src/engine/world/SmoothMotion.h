#pragma once

#include "engine/world/SceneObject.h"

/// For an object that moves with the physics steps, of which not every frame has one: the picture shows it on
/// its way between the last two, up to 0.02 s late, so that it glides. Everybody else finds it where the last
/// step has left it. Where a frame has moved it since, hung it elsewhere, or where it jumped, it is shown as
/// it is.
class SmoothMotion : public Component {
public:
    /// Where the picture shows an object, in the world: with all that glides above it.
    static Transform Shown(const SceneObject& object);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class World;
    static void BeginStep();
    static void EndStep();
    static void SetShare(double ofStep); ///< that has passed since the last one

    static std::optional<Transform> ShownAbove(const SceneObject* object);
    Transform OnItsWay() const;

    Transform before_, after_; ///< the last step, as seen from the parent
    Ref<SceneObject> parent_;
};
