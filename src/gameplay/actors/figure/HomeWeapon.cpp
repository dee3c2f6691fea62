/*
 * Swaps the weapon model under a container. The old children go before the lookup, so a failed one
 * leaves nothing behind; a new model gets its parts before its layer.
 */
#include "gameplay/actors/figure/HomeWeapon.h"

#include "core/scene/GameObjectUtil.h"
#include "rules/arsenal/models/WeaponModels.h"

SceneObject* PutHomeWeapon(SceneObject& container, std::string_view id) {
    for (SceneObject* old : container.Children())
        old->DestroyNow();
    const SceneObject* model = WeaponModels::GetWeaponPrefab(id, WeaponDisplayPos::Home);
    if (!model)
        return nullptr;
    SceneObject& weapon = GameObjectUtil::AddChild(&container, *model);
    WeaponModels::UpdateComponent(weapon);
    GameObjectUtil::SetLayer(weapon, "UI");
    return &weapon;
}
