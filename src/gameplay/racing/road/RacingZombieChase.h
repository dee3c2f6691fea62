#pragma once

#include "engine/animation/tweens/Tween.h"
#include "gameplay/racing/road/RacingZombieCtrl.h"

/// Runs after a car that has passed it, jumps onto it where a place is free, and claws at it until something
/// brushes it off.
class RacingZombieChase : public RacingZombieCtrl {
public:
    float jumpDistance = 10; ///< metres; it notices the car from twice as far

    RacingZombieChase() { type = RacingZombiesType::Chase; }
    void LeaveCar() override;

    void OnFirstFrame() override;
    const FieldList& Fields() const override;

    void DoSeek(float seconds) override;
    void OnRun() override;
    void DoRun(float seconds) override;
    void OnJump() override;
    void OnAttack() override;
    void DoAttack(float seconds) override;
    void OnDie() override;

private:
    bool WantsToRun() const;
    void StopJump();

    float damage_ = 0.5f, attackInterval_ = 4; ///< hit points, and seconds between two attacks
    float sideDistance_ = 3;                   ///< metres that it keeps from the car while it runs
    int seat_ = -1;
    bool wasShakenOff_ = false;
    Ref<animation::Tween> jump_, turn_;
};
