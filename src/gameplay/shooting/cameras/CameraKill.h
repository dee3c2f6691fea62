#pragma once

#include "gameplay/shooting/cameras/CameraBase.h"

#include "core/Types.h"
#include "engine/base/Curve.h"
#include "gameplay/shooting/cameras/Onlooker.h"

namespace animation {
class Animator;
}
namespace physics {
class Collider;
}
class WeaponController;

/// Flies with the bullet that decides a mission, while game time stands still. At the hit it hands over (the
/// mission is won) and sinks to the ground beside the victim, to see him fall. `timeScaleCurve` turns real
/// seconds into the progress that all other curves run on: below 0 at the muzzle, 0 to 1 on the way, 1.1 at
/// the end. Without somebody hit, a muzzle or a bullet to follow it hands over at once.
class CameraKill : public CameraBase {
public:
    static inline Ref<CameraKill> Instance; ///< the one that began last
    /// The muzzle as the bullet leaves it: metres right of, above and along the eye's way to the victim.
    static constexpr glm::vec3 OverTheEye{0, 0.12f, 1.2f};
    static constexpr float LastProgress = 1.1f;

    // Authored. Offsets are metres along the axes of the muzzle or of the bullet.
    glm::vec3 offsetBullet{0, 0, -0.4f}, offsetCam{0.5f, 0.2f, -0.6f}, offsetView{0};
    Curve timeScaleCurve;
    Curve offsetXViewCurve, offsetYViewCurve, offsetZViewCurve; ///< what it looks at
    Curve offsetXCamCurve, offsetYCamCurve, offsetZCamCurve;    ///< where it is
    Curve rotCamCurve;                                          ///< roll, in degrees
    float hoverDis = 3;         ///< metres to the hit from which on the bullet goes ahead alone
    float bulletRotSpeed = 10;  ///< degrees a frame, times the slope of the progress
    float bulletMoveSpeed = 10; ///< metres a second, after the hit
    float pullDis = 5;          ///< metres from the victim to the last picture
    float lastHeight = 0.7f;    ///< metres above the victim's feet there
    Ref<SceneObject> bullet;    ///< what spins; else the first child of the bullet's model

    bool IsRunning() const { return isRunning; } ///< the bullet is on its way
    bool IsFocusing() const { return isFocus; }  ///< looks at the victim
    float Progress() const { return process; }
    bool FollowsFall() const; ///< the victim has not come to rest

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;
    CameraType Role() const override { return CameraType::Kill; }

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    bool FindHit();
    bool MakeBullet();
    void LiftWeapon();
    void ShowWeapon(bool shows);
    void StartCam();
    void Fly();
    void Follow(const Place& followed);
    void Arrive();
    float FreeSide() const;

    // CameraKillFall.cpp
    void Focus();
    glm::vec3 WayOfFall() const;
    glm::vec3 FirstEye() const;
    Lookout::View View() const;

    void ChanagePass();
    void LetTimeGoOn();
    float ProgressNow() const;
    float GetTimeSlope() const;
    glm::vec3 GetViewCurveXYZ() const;
    glm::vec3 GetCamCurveXYZ(float progress, float side) const;
    void SetTrailAlpha(float alpha);
    void StepTrailColour();

    Ref<SceneObject> muzzleTrans, bulletTrans;
    Ref<physics::Collider> hitCollider_;
    glm::vec3 hitPoint_{0};
    glm::vec3 feet_{0};                ///< of the victim
    Ref<animation::Animator> animator; ///< his; holds still during the flight
    Ref<WeaponController> lifted_;     ///< while it is out of its place
    Transform lowered_;                ///< which is this
    glm::vec3 trailColour_{1, 0, 0};
    int step = 1; ///< of the trail's way through the colours, 1 to 6

    bool isRunning = false, isFocus = false;
    float process = 0;
    double startTime = 0;  ///< real seconds
    glm::vec3 startPos{0}; ///< of the bullet
    float side_ = 1; ///< on which it comes to the hit: 1 as authored, -1 the other one, 0 behind the bullet
    // After the hit, told without the way of a vehicle that carries him on.
    bool hasArrived_ = false;
    glm::vec3 killPoint{0}; ///< where it was at the hit
    glm::vec3 lastSeen_{0}; ///< of him, who may fall behind something
    Onlooker onlooker_;
};
