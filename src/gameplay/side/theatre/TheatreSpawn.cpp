/*
 * Replaces the windows authored in a place with a clone drawn at random; children without a window
 * stay.
 */
#include "gameplay/side/theatre/TheatreSpawn.h"

#include "engine/world/World.h"

FIELDS(TheatreSpawn, use)

void TheatreSpawn::OnCreated() {
    World& world = GetWorld();
    for (SceneObject* child : Object().Children())
        if (child->GetBelow<TheatreBase>(true))
            child->DestroyNow(); // what authors have put there to see it
    // The upper end is left out, so the name ends in 1 or 2.
    const std::string window = "Prefabs/Theatre_" + std::to_string(world.random.Range(1, 3));
    theatre = world.Clone(world.templates.Get(window), &Object(), {}).Get<TheatreBase>();
}
