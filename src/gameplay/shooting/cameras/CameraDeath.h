#pragma once

#include "gameplay/shooting/cameras/CameraBase.h"

#include "core/Types.h"
#include "gameplay/shooting/cameras/Onlooker.h"

/// Shows, in slow motion, who was killed by a thing and not by a bullet. The mission is won at once. It
/// stands still, unless he falls behind something or out of the picture.
class CameraDeath : public CameraBase {
public:
    // Authored.
    /// Metres from the victim, along the axes of the world. Elsewhere when something hides him from there.
    glm::vec3 offsetTrans{3, 2, -4};
    float timeScale = 1; ///< of the game meanwhile
    float frame = 20;    ///< frames that this lasts

    void SetTarget(SceneObject* victim) { targetTrans = victim; }
    bool FollowsFall() const { return IsShowing() && onlooker_.FollowsFall(); }

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override { onlooker_.BringBackOthers(); }
    const FieldList& Fields() const override;

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void ShowCamera();
    Lookout::View View(bool isNear) const;
    glm::vec3 FirstEye() const;
    void LookAfter(const Subject& him);
    bool IsInPicture(glm::vec3 point) const;

    Ref<SceneObject> targetTrans;
    glm::vec3 looksAt_{0}, seen_{0}; ///< it turns to the one; the other is before it now
    Onlooker onlooker_;
};
