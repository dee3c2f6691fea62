/*
 * Compares the health of those who must live with what was last remembered. Where it has fallen,
 * everybody who is attacking the victim is asked whether a player could have stopped him. Remember
 * sets the values that See measures against, so it has to follow each See: otherwise the same loss
 * is counted again.
 */
#include "levels/judge/Blows.h"

#include "core/scene/GameObjectUtil.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/attacks/Kill.h"

namespace levels {

namespace {

const Kill::KillAction* AttackOn(const NpcController& victim, const NpcController& npc) {
    const auto* script = npc.Object().Get<Kill>();
    if (!script || npc.killTarget != &victim.Object() || script->CurStatus() != ActionBase::Status::Activate)
        return nullptr;
    const auto attack = std::ranges::find_if(script->killActions, [&](const Kill::KillAction& order) {
        return order.state == Attack::State::Kill && order.curTarget == &victim.Object() &&
               order.attackToNpc > 0;
    });
    return attack == script->killActions.end() ? nullptr : &*attack;
}

std::string GroundOf(glm::vec3 at) {
    return std::to_string(std::lround(at.x)) + " " + std::to_string(std::lround(at.z));
}

/// Drops what he does and shields himself, as the game has it, unless he is strapped in.
bool MindsBlows(const Trial& trial, const NpcController& victim) {
    if (victim.CurVehicle())
        return true;
    // The names come from `health_`, which Remember fills from the people of this level, so Find
    // has an answer here.
    const Person& person = *trial.played.level.Find(victim.Name());
    const auto own = person.figure.ways.find("cower");
    const std::string& word = own == person.figure.ways.end() ? "cower" : own->second;
    return victim.CurAnimId() == std::to_string(trial.played.vocabulary.doings.at(word).animation);
}

/// Empty: he can.
std::string WhyNobodyStops(const Trial& trial, const NpcController& attacker, const NpcController& victim,
                           const Kill::KillAction& attack) {
    constexpr float step = 0.8f, floors = 1, armsLength = 2; // metres; the first since the blow
    // Height counts only for a short reach: with a radius of 1.5 a victim 1.2 m higher is on
    // another floor, with 3 he is not. On the ground the distance may exceed the radius by 0.8, so
    // 1.5 allows 2.3 m.
    if (attack.attackRadius < armsLength &&
        std::abs(attacker.GetPlace().Position().y - victim.GetPlace().Position().y) > floors)
        return " is hurt from another floor by ";
    if (!GameObjectUtil::ReachTargetIgnoreY(attacker.GetPlace().Position(), victim.GetPlace().Position(),
                                            attack.attackRadius + step))
        return " is hurt from afar by ";
    if (trial.LineTo(attacker).first == LineOfFire::Blocked)
        return " is hurt, where no bullet helps, by ";
    return attack.attackRadius < armsLength && !MindsBlows(trial, victim)
               ? " goes on as if nothing were, struck by "
               : "";
}

} // namespace

void Blows::See(const Trial& trial) {
    for (auto& [name, before] : health_) {
        const NpcController& victim = trial.Person(name);
        // The sum grows only when health was lost. With `maxHp` 100 and blows of 40 it goes 40,
        // 80, 120: the third is passed over, for without healing he would be dead by then.
        if (victim.curHp >= before || (taken_[name] += before - victim.curHp) > victim.maxHp)
            continue;
        for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
            const Kill::KillAction* attack = npc ? AttackOn(victim, *npc) : nullptr;
            if (!attack)
                continue;
            const std::string why = WhyNobodyStops(trial, *npc, victim, *attack);
            int& inARow = unstopped_[npc->Name()];
            // One blow that can be stopped sets the attacker's count back to 0, whoever the victim
            // is, so it takes two bad ones in a row. `emplace` keeps the first text for each
            // attacker.
            inARow = why.empty() ? 0 : inARow + 1;
            if (inARow > 1) // a post may hide him for a moment
                faults.emplace(npc->Name(),
                               name + why + npc->Name() + " at " + GroundOf(npc->GetPlace().Position()));
        }
    }
}

void Blows::Remember(const Trial& trial) {
    for (const Person& person : trial.played.level.people)
        if (person.Is("keep") && !person.vehicle)
            health_[person.name] = trial.Person(person.name).curHp;
}

} // namespace levels
