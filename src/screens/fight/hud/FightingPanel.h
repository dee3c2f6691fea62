#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

class EnemyHurtItem;
class FirstLevelGuide;
class RunSigns;
class ScopePicture;
class StatusBars;
struct WeaponData;

/// The controls of every fight: fire, reload, zoom, pause, and the rounds in the clip. Shown again after a
/// death or a camera it begins anew. Its other sides are components beside it: scope, bars, guide, keys.
class FightingPanel : public FairyUIBase {
public:
    static inline Ref<FightingPanel> Instance;

    /// The picture of what it fires; with "-empty" behind it that of the place for one.
    static std::string RoundOf(const WeaponData& weapon);

    void HideOther(bool show);  ///< all controls and figures
    void ShowStatus(bool show); ///< health, clip and muffler

    /// The banner of a kill; nothing for ways to die that are not the player's.
    static void ShowKillTipList(HitType type, HitPos pos);
    void ShowKillTipItem(std::string_view textId, bool up, bool head); ///< what a shot was worth
    void CreateHurtTipItem(const SceneObject& attacker);

    // Full bars above heads.
    EnemyHurtItem& ShowEnemyHurtItem(float max, SceneObject& head); ///< in a match
    EnemyHurtItem& AgentShowEnemyHurtItem(float max, SceneObject& head, bool boss);
    EnemyHurtItem& AgentShowNPCHpTip(float max, SceneObject& head);

    void OnInit() override;
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override;
    void OnPhysicsStep() override;
    const FieldList& Fields() const override;

    Ref<ui::Button> btn_pause, btn_shoot, btn_reload, btn_bag;
    Ref<ui::Slider> slider_gun; ///< 0 to 100
    ui::Child<ui::Object> slider_grip{"slider_gun.grip"};

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void EnableControls(bool enable);
    void RefreshWeapon();
    void ShowClip();
    void ShowBag();

    void Shoot();
    void Reload();
    void Zoom(float value);

    void ArrangeForMode();
    void ShowWeaponControls();
    static void SetReturnTab();

    std::string round_ = "bullet"; ///< the picture of one
    Ref<ScopePicture> scope_;
    Ref<StatusBars> bars_;
    Ref<FirstLevelGuide> guide_;
    Ref<RunSigns> run_;

    Ref<ui::Object> gloader_textNameBg, gGraph_point, ammo, img_mute, bar_hp, bar_armor, icon_armor;
    ui::Child<ui::Object> heart{"n73"};
    Ref<ui::Text> text_name, text_mute;
    Ref<ui::List> list_bullet, list_clip;
    Ref<ui::Group> Com_HurtNode, Com_KillNode;
    Ref<ui::Controller> Agent, control;
};
