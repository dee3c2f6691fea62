/*
 * Holds the points where a weapon model's parts hang and the placement the model takes for each
 * part in view. InfoOf picks the placement, GetWeaponComponent finds the controller of a mounted
 * part, and Reset empties the points. The latest rig created is reachable through Instance.
 */
#include "rules/arsenal/models/ShopItemSetting.h"

#include "rules/arsenal/models/ScopeCtrl.h"
#include "rules/arsenal/models/WeaponMuzzleController.h"

FIELDS(SettingInfo, pos, rot, scale)
FIELDS(ShopItemSetting, id, ammoPoint, bodyPoint, clipPoint, muzzlePoint, scopePoint, originInfo, ammoInfo,
       bodyInfo, clipInfo, muzzleInfo, scopeInfo, mufflerInfo, body)

namespace {

// Null when the point is unset, empty or holds more than one child.
template <class Part> Part* OnlyPartOn(const Ref<SceneObject>& point) {
    return point && point->ChildCount() == 1 ? point->Child(0)->Get<Part>() : nullptr;
}

} // namespace

void ShopItemSetting::OnCreated() {
    Instance = this;
    obj = &Object();
}

const SettingInfo& ShopItemSetting::InfoOf(ComponentCategory part) const {
    switch (part) {
    case ComponentCategory::muffler: return mufflerInfo;
    case ComponentCategory::ammo: return ammoInfo;
    case ComponentCategory::body: return bodyInfo;
    case ComponentCategory::clip: return clipInfo;
    case ComponentCategory::muzzle: return muzzleInfo;
    case ComponentCategory::scope: return scopeInfo;
    case ComponentCategory::none: break;
    }
    return originInfo;
}

WeaponComponetCtrl* ShopItemSetting::GetWeaponComponent(ComponentCategory part) const {
    // Muffler and muzzle share one point, so either category returns whichever of them hangs
    // there.
    if (part == ComponentCategory::muffler || part == ComponentCategory::muzzle)
        return OnlyPartOn<WeaponMuzzleController>(muzzlePoint);
    return part == ComponentCategory::scope ? OnlyPartOn<ScopeCtrl>(scopePoint) : nullptr;
}

// Removes the first child only; a null or empty point is left as it is.
void ShopItemSetting::ClearTrans(SceneObject* point) {
    if (SceneObject* part = point ? point->Child(0) : nullptr)
        part->DestroyNow();
}

void ShopItemSetting::Reset() {
    Object().place.SetLocal({});
    for (const Ref<SceneObject>& point : {ammoPoint, bodyPoint, clipPoint, muzzlePoint, scopePoint})
        ClearTrans(point.Get());
}
