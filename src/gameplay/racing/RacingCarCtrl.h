#pragma once

#include "core/Types.h"
#include "engine/base/Curve.h"
#include "engine/world/SceneObject.h"

class RacingObstacleCtrl;
class RacingObstacleSpringboard;
class RacingPlayerCtrl;
class RacingZombieCtrl;
enum class ShakeLevel;
struct RacingCarEntity;
namespace animation {
class Animator;
}
namespace physics {
class Body;
}
namespace sound {
class Source;
}

/// The player's car in a race. It moves itself, a little with each physics step; forces only throw it about.
/// Distances in metres, speeds in metres a second.
class RacingCarCtrl : public Component {
public:
    enum class CarState { Waiting, Running, Jumping, Dead };
    enum class RunningMode { Normal, Burst };
    enum class Dir { Forward, Left, Right };
    enum class HurtType { Obstacle, Zombie };

    // Authored.
    float MaxSpeed = 60, MinSpeed = 30, MaxSpeedBurst = 90;
    float HorizontalSpeed = 16; ///< sideways, with the wheel all the way round
    float Acceleration = 30, AccelerationBurst = 200;
    float DecelerationBurst = 100; ///< back to the top speed
    float DecelerationRotate = 5;  ///< while it steers, and after the gate
    float MaxRotateAngle = 15;     ///< degrees, with the wheel all the way round
    Curve RotateCuver;             ///< what the wheel does, from -1 (all left) to 1
    Ref<animation::Animator> animator;
    std::vector<Ref<SceneObject>> BurstFireShowParticals, BurstFireHideParticals;
    std::vector<Ref<SceneObject>> AttachPoints;          ///< where runners cling; the first half on the left
    Ref<SceneObject> playerContainer, teammateContainer; ///< seats
    float energyRecoveryInterval = 1;                    ///< seconds for each point
    int maxEnergy = 100, energyKillZombie = 5;
    float hurtDuration = 3, hurtEffectInterval = 0.1f;                             ///< seconds
    float shakeDownOffset_x = 4, shakeDownOffset_y = 0.5f, shakeDownOffset_z = 15; ///< of a runner thrown off
    float shakeDown_Duration = 1;

    // How it is.
    const RacingCarEntity* carEntity = nullptr;
    CarState State = CarState::Waiting;
    RunningMode runningMode = RunningMode::Normal;
    Dir curDir = Dir::Forward;
    glm::vec3 Speed{0};
    float maxHp = 0, curHp = 0;
    int curEnergy = 0;                                    ///< the nitro burns only when it is full
    float BurstDuration = 3;                              ///< seconds
    std::vector<Ref<RacingZombieCtrl>> attachZombiesPool; ///< who clings to which of the points

    void Init(const RacingCarEntity& row);
    void ChangeState(CarState state);
    void ChangeRunningMode(RunningMode mode);
    void ChangeDir(Dir dir);
    void TurningLeft() { Turn(Dir::Left); } ///< these two with every frame in which the player steers
    void TurningRight() { Turn(Dir::Right); }
    bool CheckBurstReady() const;
    void AddEnergy(int amount); ///< also a negative one
    void IncreaseMaxSpeed(float value, float limit);
    void OnHurt(float amount, HurtType type); ///< only while the race runs
    void OnRevival(); ///< whole again, and back on its wheels beside the middle of the road

    int GetAttachPoint(const RacingZombieCtrl& zombie) const; ///< free, on its side; -1 for none
    void ShakeDownZombie(RacingZombieCtrl& zombie);           ///< lets it lie where it is
    void ShakeDownZombies();                                  ///< throws all of them forward

    void OnCreated() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnContact(const Contact& contact) override;
    const FieldList& Fields() const override;

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void AddRiders();
    void Turn(Dir dir);
    void StepRunning(float seconds);
    void StepJumping(float seconds);
    void StepBurst(float seconds);
    void StepWheel(float seconds);
    void StepHurt(float seconds);
    void StepEnergy(float seconds);
    void ShowMeshes(bool visible) const;
    void Die();
    void Land();
    void RunOver(RacingZombieCtrl& zombie);
    void Jump(const RacingObstacleSpringboard& board);
    void Crash(RacingObstacleCtrl& obstacle);
    void ThrowOver(float obstacleX);
    static void Shake(ShakeLevel level);

    Ref<physics::Body> body_;
    Ref<sound::Source> audioSourceNormal_, audioSourceBurst_;
    Ref<RacingPlayerCtrl> playerCtrl_;
    std::vector<Ref<RacingZombieCtrl>> hitedZombiesPool_;
    Curve jumpCurve_, riseCurve_;
    float jumpAngle_ = 0, landingTime_ = 0, jumpTime_ = 0;
    bool isLanding_ = true;
    float offset_ = 0; ///< of the wheel, from -1 to 1
    float burstTimer_ = 0, energyTimer_ = 0, hurtTimer_ = 0, hurtEffectTimer_ = 0;
    bool keepBurst_ = false; ///< the nitro burns; afterwards the car only slows down
    bool inHurtState_ = false, blinkedOut_ = false;
    float massDefault_ = 1;
};
