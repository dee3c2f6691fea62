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

/// Empty: he can.
std::string WhyNobodyStops(const Trial& trial, const NpcController& attacker, const NpcController& victim,
                           const Kill::KillAction& attack) {
    constexpr float step = 0.8f; // metres, since the blow
    if (!GameObjectUtil::ReachTargetIgnoreY(attacker.GetPlace().Position(), victim.GetPlace().Position(),
                                            attack.attackRadius + step))
        return " is hurt from afar by ";
    return trial.LineTo(attacker).first == LineOfFire::Blocked ? " is hurt, where no bullet helps, by " : "";
}

} // namespace

void Blows::See(const Trial& trial) {
    for (auto& [name, before] : health_) {
        const NpcController& victim = trial.Person(name);
        if (victim.curHp >= before || (taken_[name] += before - victim.curHp) > victim.maxHp)
            continue;
        for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
            const Kill::KillAction* attack = npc ? AttackOn(victim, *npc) : nullptr;
            if (!attack)
                continue;
            const std::string why = WhyNobodyStops(trial, *npc, victim, *attack);
            int& inARow = unstopped_[npc->Name()];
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
