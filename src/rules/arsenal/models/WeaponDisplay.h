#pragma once

#include "core/TSingleton.h"
#include "engine/picture/Camera.h"

/// A stage with a camera of its own, on which one weapon stands with all parts at one level. It belongs to
/// the scene Mission_Entities. Cameras draw below the windows: whoever shows it leaves the middle free.
class WeaponDisplay : public TSingleton<WeaponDisplay> {
public:
    // Authored.
    Ref<picture::Camera> mCamera; ///< off while nothing is shown
    Ref<SceneObject> container, GunBG;
    std::string id; ///< these two are for DisplayEditor
    int level = 0;

    void Show(std::string_view weaponID, int partLevel);
    /// In place of the one before. The stage stays empty for an unknown weapon and one that is not loaded.
    void UpdateWeapon(std::string_view weaponID, int partLevel);
    void Hide();
    void SetBGVisable(bool visible) { GunBG->SetActive(visible); }
    void DisplayEditor() { Show(id, level); } ///< for developers

    void OnCreated() override { Hide(); }
    const FieldList& Fields() const override;
};
