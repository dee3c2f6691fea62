/*
 * Destroys the authored bones object on creation, then dresses its own object in the player's
 * current equipment on the first frame.
 */
#include "gameplay/missions/cutscenes/PlayerCG.h"

#include "engine/world/SceneObject.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"

FIELDS(PlayerCG, bonesParentEditor)

void PlayerCG::OnCreated() {
    if (bonesParentEditor)
        bonesParentEditor->DestroyNow();
}

void PlayerCG::OnFirstFrame() {
    GearLooks::CreateSuitPlay(EquipmentManager::Instance()->GetCurEquipmentEntityList(), &Object());
}
