#pragma once

#include "engine/ui/Ui.h"

namespace picture {
class Scope;
}

/// The scope in the fight's window: when it shows, its dial, the kick of a shot and the mark of a hit. Glass
/// and cross-hair are drawn with the world and follow it.
class ScopePicture : public Component {
public:
    void Begin(); ///< at every show, with the weapon in hand

    void OnCreated() override;
    void OnDisabled() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

private:
    void FightingPanelStateCallback(int isScope);
    void WeaponSightChangedCallback(float zoom);
    void WeaponShootAnimationCallback();
    void HitTargetShowAniCallback();

    ui::Child<ui::Loader> com_mirror{"Gloader_Mirror"};
    Ref<ui::Controller> miaozhun;
    Ref<ui::Transition> trans_scope;
    Ref<ui::Object> com_kedu, img_jiantou; ///< dial and arrow, which some scopes have
    Ref<picture::Scope> glass_;
};
