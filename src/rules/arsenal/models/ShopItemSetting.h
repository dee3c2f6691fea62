#pragma once

#include "core/Types.h"
#include "engine/world/SceneObject.h"

class WeaponComponetCtrl;

/// Where something stands in a window.
struct SettingInfo {
    glm::vec3 pos{0}, rot{0}, scale{1}; ///< degrees
    const FieldList& Fields() const;
};

/// The rig on the root of every weapon model that is shown in windows. The root lies at the weapon's middle,
/// with the muzzle along +z. Windows look along +z at the origin, and expect a weapon one metre long.
class ShopItemSetting : public Component {
public:
    inline static Ref<ShopItemSetting> Instance; ///< the one made last
    Ref<SceneObject> obj;                        ///< the model's root

    // Authored.
    std::string id; ///< of the weapon, whose parts it shows
    Ref<SceneObject> ammoPoint, bodyPoint, clipPoint, muzzlePoint, scopePoint; ///< where parts hang
    SettingInfo originInfo;                                                    ///< the whole model
    /// Where the model goes while this part is looked at.
    SettingInfo ammoInfo, bodyInfo, clipInfo, muzzleInfo, scopeInfo, mufflerInfo;
    Ref<SceneObject> body; ///< glows when it was made better

    const SettingInfo& InfoOf(ComponentCategory part) const; ///< `originInfo` for none
    /// The model of a muzzle, muffler or scope, when it alone hangs on its point; else null.
    WeaponComponetCtrl* GetWeaponComponent(ComponentCategory part) const;
    static void ClearTrans(SceneObject* point); ///< takes its part off
    void Reset();                               ///< for authors: at the origin, and without parts

    void OnCreated() override;
    const FieldList& Fields() const override;
};
