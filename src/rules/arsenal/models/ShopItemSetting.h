#pragma once

#include "engine/world/SceneObject.h"

/// Where something stands in a window.
struct SettingInfo {
    glm::vec3 pos{0}, rot{0}, scale{1}; ///< degrees
    const FieldList& Fields() const;
};

/// The rig on the root of every weapon model that is shown in windows.
class ShopItemSetting : public Component {
public:
    // Authored.
    std::string id; ///< of the weapon, whose parts it shows
    Ref<SceneObject> ammoPoint, bodyPoint, clipPoint, muzzlePoint, scopePoint; ///< where parts hang
    SettingInfo originInfo;                                                    ///< the whole model
    /// Where the model goes while this part is looked at.
    SettingInfo ammoInfo, bodyInfo, clipInfo, muzzleInfo, scopeInfo, mufflerInfo;
    Ref<SceneObject> body; ///< glows when it was made better

    const FieldList& Fields() const override;
};
