/*
 * Swaps the model placed in the level for a fresh clone of the prefab named by the effect's row,
 * and starts it. This happens once, on the first frame; without a row the object stays as it was.
 */
#include "gameplay/missions/story/MissionEffectCtrl.h"

#include "core/DebugUtil.h"
#include "data/rows/Effects.h"
#include "data/tables/ConfigManager.h"
#include "engine/picture/things/Particles.h"
#include "engine/world/World.h"

FIELDS(MissionEffectCtrl, effectEntityId, effectContainer, effectModel, parentContainer)

void MissionEffectCtrl::OnFirstFrame() {
    const EffectEntity* row = ConfigManager::Instance()->GetEffectEntity(effectEntityId);
    if (!row)
        return;
    if (effectModel) {
        DebugUtil::Log("Old Effect Model Destroy. Effect:" + effectModel->name);
        effectModel->DestroyNow();
    }
    if (SceneObject* original = GetWorld().templates.Find("particles/Scene/" + row->prefab)) {
        // The clone sits at its parent's origin, unturned, and keeps only the scale of its prefab.
        const Transform place{glm::vec3(0), glm::quat(1, 0, 0, 0), original->place.Local().scale};
        SceneObject* parent = effectContainer ? effectContainer.Get() : &Object();
        effectModel = &GetWorld().Clone(*original, parent, place);
        const auto systems = effectModel->GetAll<picture::Particles>();
        for (picture::Particles* system : systems)
            system->isEndless = true;
        if (!systems.empty())
            systems.front()->Play();
    }
    // Follows the cloning, so a model hung below this object is there when the layer is set.
    Object().SetLayerBelow(row->layer);
    if (parentContainer)
        Object().SetParent(parentContainer.Get());
}
