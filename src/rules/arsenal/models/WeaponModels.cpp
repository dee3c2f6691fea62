/*
 * Looks up weapon models and sounds by the weapon's row, and dresses a weapon model with the parts
 * that fit its levels. The UpdateComponent overloads differ in where the points and levels come
 * from: a weapon in the hands, a rig with saved levels, or a rig with one level for everything.
 * They all end in SetParent, which empties a point, moves it to the position in the parts table
 * and hangs a clone there. Muzzle and muffler share one point, so their order counts.
 */
#include "rules/arsenal/models/WeaponModels.h"

#include "app/bundles/BundlesManager.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "engine/sound/Clip.h"
#include "rules/arsenal/WeaponManager.h"

namespace {

// These words are part of both the folder and the asset name in GetWeaponPrefab, so they must
// match the bundles.
constexpr std::string_view NameOf(WeaponDisplayPos pos) {
    switch (pos) {
    case WeaponDisplayPos::Home: return "Home";
    case WeaponDisplayPos::Shop: return "Shop";
    case WeaponDisplayPos::Game: return "Game";
    case WeaponDisplayPos::Prop: return "Prop";
    }
    return "";
}

SceneObject* FindTemplate(const std::string& path) { return World::Current().templates.Find(path); }

/// The saved levels of the rig's weapon; null when there is no such weapon.
std::shared_ptr<UpgradeData> SavedLevels(const ShopItemSetting& rig) {
    const WeaponManager::Weapon weapon = WeaponManager::Instance()->GetWeaponData(rig.id);
    return weapon ? weapon->upgradeData : nullptr;
}

// The muffler must come after the muzzle. Both use muzzlePoint: a weapon with a muffler gets it in
// place of the muzzle just hung, and one without keeps the muzzle, as SetParent then leaves the
// point alone.
void FitAll(const ShopItemSetting& rig, const UpgradeData& levels) {
    using enum ComponentCategory;
    // For ammo and clip SetParent has no model: it only empties their points.
    WeaponModels::SetParent(rig.ammoPoint.Get(), levels, ammo, true);
    WeaponModels::SetParent(rig.clipPoint.Get(), levels, clip, true);
    WeaponModels::SetParent(rig.muzzlePoint.Get(), levels, muzzle, true);
    WeaponModels::SetParent(rig.muzzlePoint.Get(), levels, muffler, true);
    WeaponModels::SetParent(rig.scopePoint.Get(), levels, scope, true);
}

// Several parts share a point: muffler and muzzle one, body and clip another. For none it is null,
// which SetParent ignores.
Ref<SceneObject> PointOf(const ShopItemSetting& rig, ComponentCategory part) {
    switch (part) {
    case ComponentCategory::muffler:
    case ComponentCategory::muzzle: return rig.muzzlePoint;
    case ComponentCategory::ammo: return rig.ammoPoint;
    case ComponentCategory::body:
    case ComponentCategory::clip: return rig.clipPoint;
    case ComponentCategory::scope: return rig.scopePoint;
    case ComponentCategory::none: break;
    }
    return nullptr;
}

} // namespace

SceneObject* WeaponModels::GetWeaponPrefab(std::string_view weaponID, WeaponDisplayPos pos) {
    const WeaponEntity* row = ConfigManager::Instance()->GetWeaponEntity(weaponID);
    if (!row)
        return nullptr;
    const std::string place(NameOf(pos));
    // A row named "abc" at Home gives the asset "abc_Home" in "Bundles/Weapons/Home".
    return BundlesManager::FindAsset("Bundles/Weapons/" + place, row->name + "_" + place);
}

SceneObject* WeaponModels::GetCurShopWeapon() {
    return GetShopWeapon(WeaponManager::Instance()->GetCurWeaponID());
}

SceneObject* WeaponModels::GetCurBullet(std::string_view weaponID) {
    const bool isSling = WeaponManager::GetWeaponClassify(weaponID) == WeaponClassify::Sling;
    const std::string thing = isSling ? "stone" : "bullet";
    // Without cameraKillBulletOld the name gets a 2: "stone2" for a sling, "bullet2" for the rest.
    return FindTemplate("Prefabs/Bullet/" + thing +
                        (WeaponManager::Instance()->cameraKillBulletOld ? "" : "2"));
}

std::string WeaponModels::GetShootClip(std::string_view id) {
    const WeaponEntity* row = ConfigManager::Instance()->GetWeaponEntity(id);
    // The name is given only if the clip can be found, so callers need no check of their own.
    return row && sound::Clip::Find(row->shootClip) ? row->shootClip : std::string();
}

void WeaponModels::UpdateWeaponWithItem(SceneObject& model, const ShopItemSetting* item) {
    if (!item)
        item = model.Get<ShopItemSetting>();
    if (!item)
        return;
    const SettingInfo& info = item->originInfo;
    // Replaces position, rotation and scale together; info.rot holds angles and is converted
    // first.
    model.place.SetLocal({info.pos, Transform::FromAngles(info.rot), info.scale});
}

void WeaponModels::UpdateComponent(const InHand& weapon, const UpgradeData& levels) {
    // Only the scope heeds the last argument, which picks its position in the game rather than the
    // one in a window. Muzzle and muffler sit at the same place in both.
    SetParent(weapon.scopePoint.Get(), levels, ComponentCategory::scope, false);
    SetParent(weapon.muzzlePoint.Get(), levels, ComponentCategory::muzzle, true);
    SetParent(weapon.muzzlePoint.Get(), levels, ComponentCategory::muffler, true);
}

void WeaponModels::UpdateComponent(SceneObject& model, const ShopItemSetting* rig) {
    if (!rig)
        rig = model.Get<ShopItemSetting>();
    // Neither a missing rig nor a weapon without saved levels changes the model.
    if (const auto levels = rig ? SavedLevels(*rig) : nullptr)
        FitAll(*rig, *levels);
}

void WeaponModels::UpdateComponent(SceneObject& model, int level, const ShopItemSetting* rig) {
    if (!rig)
        rig = model.Get<ShopItemSetting>();
    if (!rig)
        return;
    UpgradeData levels(rig->id, level);
    // The muffler's level is set by itself, so that the asked level counts for it too when
    // HasMuffler decides.
    levels.mufflerLevel = level;
    FitAll(*rig, levels);
}

void WeaponModels::UpdateComponent(const ShopItemSetting& rig, ComponentCategory part) {
    if (const auto levels = SavedLevels(rig))
        SetParent(PointOf(rig, part).Get(), *levels, part, true);
}

void WeaponModels::SetParent(SceneObject* point, const UpgradeData& levels, ComponentCategory part,
                             bool isUI) {
    const WeaponPartsEntity* row = GetWeaponParts(levels.id);
    // All checks come before the point is cleared, so a call that can't go on leaves what hangs
    // there.
    if (!point || !row || (part == ComponentCategory::muffler && !levels.HasMuffler()))
        return;
    ShopItemSetting::ClearTrans(point);
    std::string model;
    if (part == ComponentCategory::scope) {
        // The name of the point object picks the level, so renaming that object in a rig changes
        // which scope appears.
        const int level = levels.GetLevelByName(point->name);
        point->place.SetLocalPosition(GetScopePos(*row, level, isUI));
        model = "Prefabs/Shop/Scopes/scope_" + std::to_string(level);
    } else if (part == ComponentCategory::muzzle) {
        point->place.SetLocalPosition(GameUtil::ToVector3(row->muzzlePosition));
        model = "Prefabs/Shop/Muzzles/" + row->muzzlePrefab;
    } else if (part == ComponentCategory::muffler) {
        point->place.SetLocalPosition(GameUtil::ToVector3(row->mufflerPosition));
        model = "Prefabs/Shop/Muzzles/" + row->mufflerPrefab;
    } else {
        // Other parts have no model to hang. Their point has been emptied by now and keeps its
        // position.
        return;
    }
    // Without a template the point stays empty. The clone takes the layer of its point, so the
    // camera that draws the weapon draws the part as well.
    if (const SceneObject* original = FindTemplate(model))
        GameObjectUtil::Clone(*original, point).SetLayerBelow(point->Layer());
}

// Parts are filed under the name of the weapon's row, not under its id, hence two lookups.
const WeaponPartsEntity* WeaponModels::GetWeaponParts(std::string_view id) {
    const WeaponEntity* row = ConfigManager::Instance()->GetWeaponEntity(id);
    return row ? ConfigManager::Instance()->GetWeaponPartsEntity(row->name) : nullptr;
}

glm::vec3 WeaponModels::GetScopePos(const WeaponPartsEntity& parts, int level, bool isUI) {
    if (!isUI)
        return GameUtil::ToVector3(parts.scopeGamePosition);
    std::string_view positions = parts.scopeUIPosition;
    // Each round drops one entry up to its bar. With "A|B|C" and level 1, "B|C" remains and B is
    // read. A level past the last entry gives the zero position; zero or less reads the first.
    for (; level > 0; --level) {
        const std::size_t bar = positions.find('|');
        if (bar == std::string_view::npos)
            return glm::vec3(0);
        positions.remove_prefix(bar + 1);
    }
    return GameUtil::ToVector3(positions.substr(0, positions.find('|')));
}
