#include "gameplay/actors/Register.h"

#include "app/effects/Effect.h"
#include "gameplay/actors/NpcController.h"

void RegisterActors() {
    RegisterComponent<NpcController>("NpcController");
    Effect::isActorAble = [](const SceneObject& object) {
        const auto* npc = object.Get<NpcController>();
        return !npc || npc->IsAlive();
    };
}
