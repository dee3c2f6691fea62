#pragma once

#include "engine/animation/Animator.h"
#include "engine/picture/Camera.h"
#include "gameplay/shooting/weapons/Blast.h"
#include "gameplay/shooting/weapons/BreathingSetting.h"
#include "gameplay/shooting/weapons/HitInfo.h"
#include "gameplay/shooting/weapons/RecoilSetting.h"
#include "gameplay/shooting/weapons/TransInfo.h"

#include "core/Types.h"

class NpcController;
class PlayerController;
class WeaponData;
struct WeaponEntity;
namespace physics {
struct Hit;
}

enum class AimMode { Normal, Scope };

/// The weapon in the player's hands, on the root of its model. It raises and lowers its scope, fires a ray
/// from the middle of the screen, hurts what that meets, works its bolt, counts its clip and reloads. The
/// fight window drives it.
class WeaponController : public Component, public animation::IAnimListener {
public:
    /// The weapon's animator has these numbers as its `state`, and reports by them.
    enum class State { Idle, Fire, Lift, Open, Down, Reload, LS, LS_2 };

    /// Once, before its first frame.
    void Init(PlayerController& player, std::shared_ptr<WeaponData> data);

    // For the fight window. What the weapon can't obey at once, in a kick or while hands work the bolt or the
    // magazine, it obeys as soon as that is over; the newest order counts.
    /// The call is for weapons that answer later, such as a camera.
    virtual void DoShoot(const std::function<void()>& callback = {});
    void DoReload();                        ///< unless the clip is full
    void SetCross(float zoom);              ///< 0 to 1: above 0.05 the scope comes up, below it goes down
    void SetSight(float zoom);              ///< the same, and an open scope turns to that zoom
    bool IsReady() const;                   ///< would fire at once
    bool IsOpen() const { return isOpen_; } ///< the scope
    bool IsReloading() const { return isReload_; } ///< or is about to
    bool InReload() const { return state_ == State::Reload; }
    float ReloadSeconds() const; ///< from its beginning to its end, as fast as hands are now
    bool IsFire() const { return state_ == State::Fire; }
    AimMode Mode() const { return mode_; }
    virtual int CurClipSize() const;
    bool CheckBulletInfinity() const;                  ///< the clip stays as it is
    int CurBulletNum() const { return curBulletNum_; } ///< in the clip
    void SetCurBulletNum(int count);
    void FillClip() { SetCurBulletNum(CurClipSize()); }
    static inline Event<> ClipChanged; ///< of the weapon in the player's hands
    int BulletAmount = 100000; ///< presses of the trigger in its whole life, those that fire nothing included

    // For modes and cameras.
    void Ready2Idle(); ///< when sniping begins
    void Idle2Move();  ///< when the player begins to walk
    void LiftUp();
    void PutDown();
    void DoLS();                                      ///< works the bolt
    std::function<void()> idleCallback, openCallback; ///< once, when it next is down, or its scope up
    /// Of the last shot that hit anything; null without one. Good until the next shot.
    const HitInfo* GetLastNpcHitInfo() const;
    const HitInfo* GetLastPropHitInfo() const;
    const NpcController* FirstMet() const; ///< of the people on its way, hurt or not

    const Ref<PlayerController>& PlayerCtrl() const { return playerCtrl_; }
    const std::shared_ptr<WeaponData>& GetWeaponData() const { return weaponData_; }
    State CurState() const { return state_; }
    void ChangeState(State state);
    void PlayReloadAudio(int index);

    // Authored.
    Ref<animation::Animator> animWeapon, animArm; ///< the second may be absent
    Ref<SceneObject> muzzlePoint, scopePoint;     ///< where the models of these parts hang
    Ref<SceneObject> firePoint;                   ///< of the flash; empty: that of the muzzle's model
    TransInfo readyTrans, idleTrans, liftTrans, moveTrans;
    std::string shootClip, mufflerClip; ///< sounds; the first may be left to the table
    std::vector<std::string> reloadClips;
    std::string emptyClip = "dry_click"; ///< when the trigger is pulled and nothing is loaded
    bool lsGun = false;                  ///< has a bolt that is worked after each shot
    bool bulletPenetrate = true;
    int bulletForce = 35;
    float atkInterval = 0; ///< seconds from the end of a shot to the next one, without a bolt
    float bulletDmgRadius = 1.5f;
    BreathingSetting breathingSetting;
    RecoilSetting recoilSetting;

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnAnimStart(int state) override;
    void OnAnimEnd(int state) override;
    const FieldList& Fields() const override;

protected:
    using Ray = picture::Camera::Ray;

    /// What lets the next shot follow. After each one, as soon as the fight runs.
    virtual void MakeReady();
    virtual void OnShoot();
    virtual void OnReload(); ///< the magazine is about to be changed
    virtual void LogicShoot(const Ray& ray, std::uint32_t mask);
    virtual void CreateMuzzleFire();
    virtual void CrossModeChanged(AimMode) {}
    virtual bool CheckBulletBomb(); ///< this shot splashes
    virtual void CreateBulletBombEffect(glm::vec3 position);

    void BeginShot();       ///< takes a bullet, and closes the gate
    void Keep(State order); ///< Fire or Reload, until it can be obeyed

    std::function<void()> shootCallback; ///< once, by the next OnShoot

    struct Gate {
        bool isAtkable = true, isTimer = false;
        float atkTimer = 0;
        bool waitsForSniping = false; ///< a shot ended while nothing could follow it
        /// From the trigger to the end of the kick, also while a death holds the kick back.
        bool IsShooting() const { return !isAtkable && !isTimer; }
    } gate_;

private:
    struct Shot;

    void BindPoses();
    void StartAim(const TransInfo& start, const TransInfo& end);
    void UpdateTrans();
    void SetCrossMode(AimMode mode);
    bool IsAtRest() const;
    void Obey();
    bool IsKeptShotMeant() const;
    void FollowZoom();
    void EnterIdle();
    void EnterLowered(bool& wish);
    void TellAnimators(std::string_view parameter, float value);
    void SetAnimSpeed(float times); ///< as fast as authored
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void ShootCompleted();
    void StepGate();

    void Collect(Shot& shot, const physics::Hit& hit, IHitAble* thing);
    void CreatePanic(const Shot& shot) const;
    void CalculateDamage(const Shot& shot);
    void PlayShootEffect(const Ray& ray, const physics::Hit* nearest);
    void PlayImpact();
    void OnBulletRadiusDmg(glm::vec3 position, const std::shared_ptr<HurtList>& spared);

    int curBulletNum_ = 0;
    State state_ = State::Idle;
    AimMode mode_ = AimMode::Normal;
    bool isOpen_ = false, isLS_ = false, isReload_ = false;
    float curValue_ = 0; ///< the zoom that was asked for last; the scope follows it when it can
    struct {
        State what = State::Idle; ///< that is none
        double since = 0;
        glm::vec2 turned{0}; ///< the player's view, then
    } kept_;
    bool isLaidDown_ = false; ///< for the hands' work, out of an open scope

    struct Aim {
        TransInfo start, end;
        glm::vec3 offPos{0}; ///< off the way between the poses when it began
        glm::quat offRot{1, 0, 0, 0};
        float curProcess = 0; ///< share of the way's time that it was ahead
        double startTime = 0;
        bool isAim = false;
        Transform At(float time) const; ///< a share of the moving time
    } aim_;
    struct Impact {
        std::string_view effect;
        glm::vec3 place{0}, angles{0};
        float seconds = 0, scale = 1;
    } impact_;
    Impact MarkOn(const Ray& ray, const physics::Hit* nearest) const;

    Ref<PlayerController> playerCtrl_;
    std::shared_ptr<WeaponData> weaponData_;
    std::vector<HitInfo> lstHitInfo_;
    float animSpeed_ = 1;
};
