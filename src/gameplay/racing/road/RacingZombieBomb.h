#pragma once

#include "gameplay/racing/road/RacingZombieCtrl.h"

/// Swells and goes off in a cloud when the car is a certain way off. The cloud hurts nobody.
class RacingZombieBomb : public RacingZombieCtrl {
public:
    // Authored.
    float bombDisMin = 50, bombDisMax = 300; ///< metres to the car, drawn anew for each walk
    float bombDuration = 10;                 ///< seconds that the cloud stays

    RacingZombieBomb() { type = RacingZombiesType::Bomb; }

    const FieldList& Fields() const override;

    void OnSeek() override;
    void DoSeek(float seconds) override;
    void OnAttack() override;
    void DoAttack(float seconds) override;

private:
    float distance_ = 0;
};
