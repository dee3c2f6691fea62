#pragma once

#include "engine/world/SceneObject.h"

/// A piece of the road of a race. Tells when the car is about to leave it, and goes when it lies behind.
class RacingTrackCtrl : public Component {
public:
    /// A window or sign on a wall that looks along an axis: it stands a little in front of that wall, or the
    /// two would flicker.
    struct WindowTrans {
        Ref<SceneObject> windowObj;
        glm::vec3 pos{0}; ///< on the wall, as the piece sees it
        glm::vec3 rot{0}; ///< of the yaw 0, 90 and 180 are known; at any other it stays where it is
        const FieldList& Fields() const;
    };

    // Authored.
    Ref<SceneObject> EndPoint; ///< a child, where the next piece begins
    std::vector<WindowTrans> windowTransList;
    float windowOffset = 0.05f; ///< metres

    void OnCreated() override;
    void OnPhysicsStep() override;
    const FieldList& Fields() const override;

private:
    bool carPassing_ = false; ///< the car has been told of
};
