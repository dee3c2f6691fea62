#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "screens/arsenal/showing/WeaponStats.h"
#include "screens/arsenal/showing/WeaponView.h"
#include "screens/frontend/home/Extras.h"

struct MissionEntity;

struct ShengjiPanelItem {
    const MissionEntity* entity = nullptr;            ///< whose demands count, or else the next one's
    std::string weaponID{};                           ///< of his own, or else the one in hand
    ComponentCategory part = ComponentCategory::none; ///< that is chosen
};

/// The upgrade screen: one weapon, its six parts, and the ways to pay for a part's next level. It points at
/// the part that the next mission asks for. The reason for which it was opened decides on the hints.
class ShengjiPanel : public FairyUIBase {
public:
    ComponentCategory SelectCom() const { return selectCom_; }
    SceneObject* Weapon() const { return graph_weapon.Model(); }

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    const FieldList& Fields() const override;

private:
    struct PartButton : ui::View {
        Ref<ui::Loader> icon;
        Ref<ui::Text> text_level;
        Ref<ui::Object> upTip, img_sign; ///< the mission asks for it; its wait is over
        Ref<ui::Controller> grade;
        const FieldList& Fields() const;
    };
    struct StatRow : ui::View {
        StatBar bar_att;
        Ref<ui::Text> lable_up;
        Ref<ui::Group> lable_att;
        const FieldList& Fields() const;
    };

    // The sequence, the prices and the pages.
    void OnShow();
    void Select(ComponentCategory part);
    void Choose(ComponentCategory part); ///< without drawing anything
    void ClickPart(ComponentCategory part);
    void UpdateUpgradeProperty();
    void ShowPage();
    void ShowWorkTime(PartStep::State state);
    void PlayBtnEff();
    void UpdateUI();
    bool IsMufflerLocked() const;
    bool IsMufflerFree() const;
    void CheckGuid();
    void Teach(ComponentCategory part, const Ref<ui::Button>& button);
    void ShowGifts();
    void GoBack();

    // The ways to a level.
    void PayCoins();
    void PayDiamonds();
    void FinishWait();
    void UpgradeByFilm();
    void Pay(ItemType currency, int price, const PanelAction& upgrade);
    void Upgrade(); ///< at once, and for nothing

    // What is seen of the weapon.
    PartButton& ButtonOf(ComponentCategory part);
    void UpdateWeapon();
    void UpdateProperty();
    void UpdateSign();
    void UpdateComponment();
    void UpdateTrans() const;
    void ResetPos() const;
    void RefreshComlistIcon();
    void WeaponEffectAction();
    void ItemRenderer(const StatRow& row, const WeaponStat& stat) const;
    void ShowDemand(const StatRow& row, const WeaponStat& stat) const;

    // The hints.
    void CheckTiaoZhuan();
    void MarkNeeded(bool selects);
    void MarkOnly(ComponentCategory part);

    Ref<ui::Button> btn_return, btn_upgrade_coin, btn_upgrade_diam, btn_quickUpgrade, btn_equip, bnt_adslevel;
    ui::Child<ui::Group> coinPrice{"btn_upgrade_coin.price"}, diamPrice{"btn_upgrade_diam.price"},
        quickPrice{"btn_quickUpgrade.price"};
    PartButton btn_muffler, btn_ammo, btn_body, btn_clip, btn_muzzle, btn_scope;
    Extras::Film btn_adscoin, btn_adsdia;
    Ref<ui::Object> com_timer, graph_hudtouch, icon_time;
    Ref<ui::Text> text_name, text_time, text_choose;
    ui::Child<ui::Text> text_timer{"com_timer.text_timer"};
    ui::Cells<StatRow> list_atts;
    WeaponView graph_weapon;
    Ref<ui::Holder> Ggraph_Effect;
    Ref<ui::Controller> control_state;
    Ref<ui::Transition> show, Coin_Upgrade, Diamond_Upgrade, Text_Upgrade, Max_Upgrade;

    WeaponManager::Weapon weaponData_; ///< from the first show on
    ComponentCategory selectCom_ = ComponentCategory::none;
    PartStep step_; ///< of that part
    ShengjiPanelItem item_;
    const MissionEntity* missionEntity_ = nullptr; ///< whose demands count
    bool needTiaoZhuan_ = true; ///< the cheapest needed part is still to be chosen for the player
    bool showBtnEff_ = false;
    bool isRaised_ = false; ///< the part has just become better, and its new model is still to be fitted
};
