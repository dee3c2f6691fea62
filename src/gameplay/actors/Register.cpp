/*
 * Ties the component classes of actors to the names by which content refers to them, and gives
 * effects a way to ask whether an object still counts as able. One call of RegisterActors does
 * both, and passes on to RegisterProps for the props.
 */
#include "gameplay/actors/Register.h"

#include "app/effects/Effect.h"
#include "gameplay/actors/Flock.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/Shielding.h"
#include "gameplay/actors/Startled.h"
#include "gameplay/actors/fights/NpcGroup.h"
#include "gameplay/actors/fights/NpcInvincible.h"
#include "gameplay/actors/held/CarriedSound.h"
#include "gameplay/actors/held/NpcPropController.h"
#include "gameplay/actors/minds/BossTeleport.h"
#include "gameplay/actors/props/Register.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/shots/NpcBullet.h"
#include "gameplay/actors/shots/NpcMissileCtrl.h"

void RegisterActors() {
    RegisterComponent<Flock>("Flock");
    RegisterComponent<NpcController>("NpcController");
    RegisterComponent<NpcModelController>("NpcModelController");
    RegisterComponent<Shielding>("Shielding");
    RegisterComponent<Startled>("Startled");
    RegisterComponent<NpcGroup>("NpcGroup");
    RegisterComponent<NpcInvincible>("NpcInvincible");
    RegisterComponent<NpcPropController>("NpcPropController");
    RegisterComponent<CarriedSound>("CarriedSound");
    RegisterComponent<BossTeleport>("BossTeleport");
    RegisterComponent<NpcBullet>("NpcBullet");
    RegisterComponent<NpcMissileCtrl>("NpcMissileCtrl");
    RegisterProps();
    // An object that is neither a person nor a prop passes. A dead person fails, as does a prop
    // whose isActive is set; an object with both components has to pass both tests.
    Effect::isActorAble = [](const SceneObject& object) {
        const auto* npc = object.Get<NpcController>();
        const auto* prop = object.Get<ScenePropController>();
        return (!npc || npc->IsAlive()) && (!prop || !prop->isActive);
    };
}
