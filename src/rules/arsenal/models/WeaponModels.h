#pragma once

#include "core/Types.h"
#include "rules/arsenal/models/ShopItemSetting.h"

struct UpgradeData;
struct WeaponPartsEntity;

/// The models of which there is one for each weapon.
enum class WeaponDisplayPos { Home, Shop, Game, Prop = 3 };

/// Finds the models and sounds of weapons, and hangs the models of their parts on them, which show how good
/// the parts are. All models are templates: clone them.
namespace WeaponModels {

/// Null when there is none, and while its bundle is not loaded.
SceneObject* GetWeaponPrefab(std::string_view weaponID, WeaponDisplayPos pos);
inline SceneObject* GetShopWeapon(std::string_view id) { return GetWeaponPrefab(id, WeaponDisplayPos::Shop); }
SceneObject* GetCurShopWeapon();
/// What this weapon fires, as the kill camera follows it; null when there is none.
SceneObject* GetCurBullet(std::string_view weaponID);
std::string GetShootClip(std::string_view id); ///< its sound; empty when it has none

/// Puts a model where its rig wants it in a window. Without `item` the rig on the model counts.
void UpdateWeaponWithItem(SceneObject& model, const ShopItemSetting* item = nullptr);

/// Where the parts of the weapon in the player's hands hang.
struct InHand {
    Ref<SceneObject> scopePoint, muzzlePoint;
};
void UpdateComponent(const InHand& weapon, const UpgradeData& levels);
/// On display. Without a rig nothing happens; the levels are the player's own, or `level` for every part.
void UpdateComponent(SceneObject& model, const ShopItemSetting* rig = nullptr);
void UpdateComponent(SceneObject& model, int level, const ShopItemSetting* rig = nullptr);
void UpdateComponent(const ShopItemSetting& rig, ComponentCategory part);

/// One part on its point. Replaces what hung there, except for a muffler that the weapon does not have.
void SetParent(SceneObject* point, const UpgradeData& levels, ComponentCategory part, bool isUI);

const WeaponPartsEntity* GetWeaponParts(std::string_view id);
glm::vec3 GetScopePos(const WeaponPartsEntity& parts, int level, bool isUI);

} // namespace WeaponModels
