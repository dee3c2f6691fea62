#pragma once

#include "gameplay/missions/actions/ActionBase.h"

enum class TargetType { None, Player, Npc, Prop };
constexpr auto NamesOf(TargetType) {
    return std::to_array<std::string_view>({"None", "Player", "Npc", "Prop"});
}

/// What `Kill` and `RPG` share: the actor waits, shows his weapon, and attacks one target after the other
/// until none is left. Among endless enemies he goes on looking instead.
class Attack : public ActionBase {
public:
    enum class State { None, Delay, Origin, Seek, Near, Kill, Wait, Complete };

    struct KillTarget {
        Ref<SceneObject> obj;
        const FieldList& Fields() const;
    };

    struct Order : ActionEntry {
        // Authored.
        float originWaitTime = 0; ///< seconds in the pose that warns of the attack
        std::string originAnimId;
        TargetType type = TargetType::None;
        std::vector<KillTarget> killTargets;       ///< people or things, the first one first
        std::string waitAnimId;                    ///< between attacks, and at the end
        float attackToPlayer = 10;                 ///< damage
        float attackToNpc = 100, attackForce = 20; ///< of a blow; a thing breaks at the first one
        PanicLevel panicLevel = PanicLevel::None;  ///< that each attack spreads
        float panicRadius = 5;

        // How far it has come.
        State state = State::None;
        Ref<SceneObject> curTarget;
        float timerWait = 0;

        void SeekTarget();
        const FieldList& Fields() const;
    };

    static bool CheckTargetAlive(const SceneObject* target);

    void Enter() override;
    void Exit() override;
    void OnFrame() override;

protected:
    static constexpr double SecondsToShot = 0.3; ///< into the animation of an attack

    Order* Entry(std::size_t index) override = 0;
    virtual std::string ScriptName() const = 0; ///< for the log
    /// A frame in Near or Kill, with a target that lives.
    virtual void Fight(float seconds) = 0;
    /// The state that follows when a target is found.
    virtual State Engage() { return State::Kill; }
    virtual float SecondsOfWait() { return 0; }
    /// Acts each time, also for the state that it is in.
    virtual void ChangeState(State state);

    void FaceTarget();
    void SpreadPanic(const Order& order, const SceneObject* spared) const;

private:
    Order& CurOrder() { return *Entry(CurIndex()); }
    void BeginAfterDelay();
    void Pause(Order& order, float seconds);
    void Seek();

    std::optional<glm::quat> seat_; ///< how somebody who rides sat there before he turned to his target
};
