/*
 * Puts one weapon model at a time on a stage with its own camera. Showing turns the camera on and
 * then swaps the model; hiding clears the stage and turns the camera off.
 */
#include "rules/arsenal/models/WeaponDisplay.h"

#include "core/scene/GameObjectUtil.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/models/WeaponModels.h"

FIELDS(WeaponDisplay, mCamera, container, GunBG, id, level)

void WeaponDisplay::Show(std::string_view weaponID, int partLevel) {
    if (mCamera)
        mCamera->SetEnabled(true);
    UpdateWeapon(weaponID, partLevel);
}

void WeaponDisplay::UpdateWeapon(std::string_view weaponID, int partLevel) {
    if (!container)
        return;
    // Cleared before the lookup, so a weapon that is not found leaves no old model behind.
    GameObjectUtil::ClearChilds(*container);
    const SceneObject* original = WeaponModels::GetWeaponPrefab(weaponID, WeaponDisplayPos::Home);
    if (!original)
        return;
    // The row needs no check: a prefab is only found for a weapon that has one.
    const float scale = ConfigManager::Instance()->GetWeaponEntity(weaponID)->displayScale;
    SceneObject& model = GameObjectUtil::Clone(*original, container.Get(), glm::vec3(0), glm::vec3(scale));
    WeaponModels::UpdateComponent(model, partLevel);
    // Comes last, because the parts took the layer of their points when they were hung, before the
    // model got this one.
    GameObjectUtil::SetLayer(model, "Layer_Display");
}

void WeaponDisplay::Hide() {
    if (container)
        GameObjectUtil::ClearChilds(*container);
    if (mCamera)
        mCamera->SetEnabled(false);
}
