/*
 * Notes passers-by who are within 13 m of a target while he waits for a rocket. See has to be
 * called again and again: stops_ keeps where and since when he has stood, and a step of more than
 * 0.3 m starts that anew. Only after a second at rest, and in sight, are the others measured.
 */
#include "levels/judge/Strollers.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

void Strollers::See(const Trial& trial, const std::string& target) {
    constexpr double aMoment = 1; // seconds
    constexpr float aStep = 0.3f; // metres
    if (!WeaponManager::Instance()->CheckWeaponRPG() || !Trial::IsAlive(target))
        return;
    const glm::vec3 at = Trial::BodyOf(target).GetPlace().Position();
    Stop& stop = stops_.try_emplace(target, at, trial.Now()).first->second;
    if (glm::distance(stop.at, at) > aStep)
        stop = {at, trial.Now()};
    if (trial.Now() < stop.since + aMoment || !trial.IsSeen(Trial::MiddleOf(target)))
        return;
    // Names that the level knows are passed over. A later passer-by replaces the earlier one, so
    // there is one fault for each target.
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && npc->IsAlive() && !trial.played.level.Find(npc->Name()))
            if (const float metres = glm::distance(npc->GetPlace().Position(), at); metres < Near)
                faults[target] = npc->Name() + " comes within " + std::to_string(std::lround(metres)) +
                                 " m of where " + target + " waits for a rocket";
}

} // namespace levels
