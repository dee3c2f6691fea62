#pragma once

#include "gameplay/shooting/cameras/CameraBase.h"

#include "core/Types.h"
#include "gameplay/shooting/cameras/InTheWay.h"
#include "gameplay/shooting/cameras/Tumble.h"

class Lookout;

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
    bool FollowsFall() const; ///< the victim has not come to rest

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override { others_.BringBack(); }
    const FieldList& Fields() const override;

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void ShowCamera();
    Lookout LookoutFor(std::vector<glm::vec3> points) const;
    glm::vec3 EyeFor(glm::vec3 victim) const;
    void KeepInSight(const std::vector<glm::vec3>& points);
    bool IsInPicture(glm::vec3 point) const;

    Ref<SceneObject> targetTrans;
    glm::vec3 eye_{0}, looksAt_{0}; ///< to which it moves, if it has to
    glm::vec3 seen_{0};             ///< at which it looks now
    double judgedAt_ = 0;
    std::vector<glm::vec3> judged_; ///< how he lay then
    Tumble fall_;
    InTheWay others_;
};
