#pragma once

#include "gameplay/missions/actions/attacks/Attack.h"
#include "gameplay/shooting/weapons/rockets/RocketSettings.h"

/// Fires rockets at the player from where the actor stands. At other targets he only goes through the
/// motions, and frightens. A shot that was begun goes off also when another script has taken over.
class RPG : public Attack {
public:
    struct RPGAction : Order {
        // Authored.
        std::string attackAnimId;    ///< one without `DoShoot`, or a tracer flies beside the rocket
        float attackInterval = 0.1f; ///< seconds between two shots
        MissileParam missileParam;

        float timerAtkInterval = 0;

        const FieldList& Fields() const;
    };

    std::vector<RPGAction> RPGActions;

    const FieldList& Fields() const override;

protected:
    RPGAction* Entry(std::size_t index) override;
    std::string ScriptName() const override { return "RPG"; }
    void Fight(float seconds) override;

private:
    RPGAction& CurRPGAction() { return RPGActions[CurIndex()]; }
    void Rest();
    void Shoot();
};
