#pragma once

#include "gameplay/shooting/cameras/CameraBase.h"
#include "gameplay/shooting/weapons/BreathingSetting.h"
#include "gameplay/shooting/weapons/RecoilSetting.h"

#include "core/Types.h"

#include <functional>
#include <optional>

class NpcController;

/// What the player looks through: zoom, look, sway and recoil. The aim is a pair of angles that drags, sway
/// and recoil move; the picture eases after it. Hangs on a pivot, and that on the root of the rig.
class CameraPlayer : public CameraBase {
public:
    static inline Ref<CameraPlayer> Instance; ///< the one that was made last

    struct Range {
        float min = 0, max = 0; ///< degrees
        float Clamp(float angle) const { return std::clamp(angle, min, std::max(min, max)); }
        const FieldList& Fields() const;
    };

    // Authored.
    bool overrideClipPlans = false; ///< keeps the authored planes
    Ref<SceneObject> target;        ///< the pivot
    Range verticalRange{-20, 20};   ///< around the angles with which the player begins
    Range horizontalRange{-45, 45};

    float maxFOV = 40, minFOV = 30;                  ///< degrees with the zoom at 0 and at 1
    float maxSensitivity = 1, minSensitivity = 0.8f; ///< the same
    float damper = 10;                               ///< shares of the way to the aim in a second
    glm::vec2 CurrentAngles{0};                      ///< pitch and yaw of the picture, in degrees
    glm::vec2 targetAngles{0};                       ///< the aim
    bool updateRot = true;                           ///< the picture follows the aim

    void SetFoVWithBar(float zoom); ///< 0 to 1
    void SetMirrorSensitivity(float zoom);
    void SetSensitivity(float sensitivity) { sensitivity_ = sensitivity; }
    float Sensitivity() const { return sensitivity_; } ///< degrees for one unit of a drag
    glm::vec2 Turned() const { return turned_; } ///< by the player's own hand, all in all: no sway, no kick

    /// Only through an open scope, while the player lives and the fight runs.
    void StartBreathing();
    void EndBreathing() { breathingSetting.EndBreathing(); }
    void StartRecoil();
    const BreathingSetting& Breathing() const { return breathingSetting; }

    /// Flies there in about a second and calls back once, also when the goal is gone meanwhile. The picture
    /// never follows the aim again.
    void LockTarget(SceneObject& goal, std::function<void()> callback);
    /// Who lives and stands nearest to the middle of the picture, also behind the camera; null without
    /// anybody.
    NpcController* GetNearNpc() const;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    const FieldList& Fields() const override;
    CameraType Role() const override { return CameraType::Player; }

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void PvpPlayerDieCallback();
    void AgentPlayerDieCallback();
    void WeaponChangedCallback();

    void ResetCamTransform();
    void SetFovAndSensitivity();
    void SetBreathAndRecoil();
    void OnMoveCallback(glm::vec2 direction);
    void SetTransRotation(float seconds);
    void LockLogic(float seconds);

    BreathingSetting breathingSetting;
    RecoilSetting recoilSetting;
    float sensitivity_ = 1;
    glm::vec2 turned_{0};

    struct LockFlight {
        Ref<SceneObject> target;
        float speed = 0; ///< metres a second
        std::function<void()> callback;
    };
    std::optional<LockFlight> lock_;
};
