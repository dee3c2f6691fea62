/*
 * Keeps the last second at which a look found something to shoot at; the time since then is how
 * long the player has been idle. A look asks in turn for enemies in the line of fire, bosses in
 * sight, vehicles in sight and things that can be shot, and ends at the first yes.
 */
#include "levels/judge/Idleness.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace levels {

void Idleness::Look() {
    // With work last found at 12 s and none up to 25 s, Seconds gives 13, which is more than
    // Longest.
    if (HasWork())
        busy_ = now_;
}

/// Whom he sees, or what he could still try on those whom he doesn't see.
bool Idleness::HasWork() const {
    const MissionCtrl& mission = *MissionCtrl::Current();
    const Case& played = trial_->played;
    bool isAnybodyLeft = false;
    for (const Ref<NpcController>& npc : mission.AllNpcList) { // waves are many of one name
        const Person* person =
            npc && npc->IsAlive() && !npc->invincible2All ? played.level.Find(npc->Name()) : nullptr;
        if (!person || !(person->IsEnemy() || person->ComesInWaves()))
            continue;
        isAnybodyLeft = true;
        if (trial_->LineTo(*npc).first != LineOfFire::Blocked)
            return true;
    }
    // One who vanishes and comes back is no moment out of reach for long.
    for (const Person& person : played.level.people)
        if (person.IsEnemy() && person.Is("boss #") && Trial::IsAlive(person.name)) {
            isAnybodyLeft = true;
            // Sight is enough here, so a boss whom the loop above passed over, being invincible or
            // out of the line of fire, can still count as work.
            if (trial_->IsSeen(Trial::MiddleOf(person.name)))
                return true;
        }
    const auto carriesEnemy = [&](const VehicleController& vehicle) {
        const Person* itself = played.level.Find(vehicle.Name());
        const bool canBeWrecked = itself && itself->vehicle && itself->vehicle->kind->weakPoints > 0;
        // A vehicle without weak points is no work on account of its riders, even when one of them
        // is a living enemy.
        return canBeWrecked &&
               std::ranges::any_of(vehicle.behaviorAblePool, [&](const Ref<SceneObject>& rider) {
                   const Person* person = rider ? played.level.Find(rider->name) : nullptr;
                   return person && person->IsEnemy() && Trial::IsAlive(person->name);
               });
    };
    for (const Ref<VehicleController>& vehicle : mission.AllVehicleList)
        if (vehicle && vehicle->IsAlive() &&
            (mission.CheckTargetVehicle(*vehicle) || carriesEnemy(*vehicle))) {
            isAnybodyLeft = true;
            if (trial_->IsSeen(Trial::MiddleOf(vehicle->Name())))
                return true;
        }
    const auto isEnemy = [](const Person& person) { return person.IsEnemy() || person.ComesInWaves(); };
    // Things count only while an enemy is left, or where the level has none at all. Otherwise,
    // once the last one is dead, a thing that could still be shot doesn't stop the idle time.
    return (isAnybodyLeft || std::ranges::none_of(played.level.people, isEnemy)) &&
           std::ranges::any_of(played.Things(), [&](const std::string& thing) {
               return trial_->LineTo(Trial::Thing(thing)).first != LineOfFire::Blocked;
           });
}

} // namespace levels
