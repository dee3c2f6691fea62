#pragma once

#include "gameplay/missions/actions/attacks/Attack.h"

/// Attacks in bursts: the player from where the actor stands, people and things once he has walked up to
/// them, each from a side of his own. Hits come by the clock and never miss. Walls save the player alone: who
/// hits him is seen. Only with the long rifle "109" does a hit ride on the tracer. A hit that is on its way
/// lands also when the actor has died.
class Kill : public Attack {
public:
    struct KillAction : Order {
        // Authored.
        std::string nearAnimId, killAnimId;
        float attackTime = 100;         ///< seconds of a burst
        float attackWaitTime = 0.1f;    ///< between two bursts, with a `waitAnimId`
        float attackDamageDuration = 1; ///< between two hits
        float attackRadius = 10;        ///< metres over the ground

        float timerKill = 0, timerDamage = 0;

        const FieldList& Fields() const;
    };

    std::vector<KillAction> killActions;

    const FieldList& Fields() const override;

protected:
    KillAction* Entry(std::size_t index) override;
    std::string ScriptName() const override { return "Kill"; }
    void Fight(float seconds) override;
    State Engage() override { return ReachTarget() ? State::Kill : State::Near; }
    float SecondsOfWait() override { return CurKillAction().attackWaitTime; }
    void ChangeState(State state) override;

private:
    KillAction& CurKillAction() { return killActions[CurIndex()]; }
    bool ReachTarget();
    static constexpr float Apart = 0.6f;                       ///< metres between two who attack the same
    std::vector<glm::vec3> WaysFromOthers(float metres) const; ///< of them, who stand so near
    void WalkUp(float seconds);
    void Burst(KillAction& order, float seconds);
    void PrepareHit(const KillAction& order);
};
