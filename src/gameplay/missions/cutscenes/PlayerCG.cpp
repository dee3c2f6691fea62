#include "gameplay/missions/cutscenes/PlayerCG.h"

#include "engine/world/SceneObject.h"
#include "rules/arsenal/gear/EquipmentManager.h"

FIELDS(PlayerCG, bonesParentEditor)

void PlayerCG::OnCreated() {
    if (bonesParentEditor)
        bonesParentEditor->DestroyNow();
}

void PlayerCG::OnFirstFrame() {
    EquipmentManager::CreateSuitPlay(EquipmentManager::Instance()->GetCurEquipmentEntityList(), &Object());
}
