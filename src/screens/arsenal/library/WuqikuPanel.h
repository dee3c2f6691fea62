#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/arsenal/WeaponManager.h"
#include "screens/arsenal/showing/WeaponItem.h"
#include "screens/arsenal/showing/WeaponStats.h"
#include "screens/arsenal/showing/WeaponView.h"

/// The weapon library: all weapons of one class, to look at, take along, buy and try. The reason for which it
/// was opened decides which one is shown first; after a detour it is the one chosen last.
class WuqikuPanel : public FairyUIBase {
public:
    static inline Ref<WuqikuPanel> Instance;

    /// Those that it lists, in their order.
    static std::vector<WeaponManager::Weapon> WeaponsOf(WeaponType type);

    const std::string& SelectID() const { return selected_->id; }
    SceneObject* Weapon() const { return graph_weapon.Model(); }

    void OnInit() override { Instance = this; }
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    // Choosing.
    std::string WantedWeapon() const;
    std::string WeaponForMission() const;
    bool IsSentForIt() const; ///< by a mission that the map shows, for the weapon that is selected
    bool Focus(std::string_view weaponID); ///< false when it is not listed
    void Select(int index);
    void CheckGuid();
    void GiveFirstCoins();
    void AwaitFirstCoins();
    void PointAtPrice();

    // Showing.
    void ShowCell(const WeaponItem& cell, const WeaponManager::Weapon& weapon, int index);
    void WeaponChanged();
    void UpdateModel();
    void UpdateInfo();
    void ShowStats();
    WeaponManager::Weapon Rival() const;
    void ShowStat(const StatBar& bar, const WeaponStat& stat) const;
    void TextLockShow();
    void UpdateTrailBtnView();
    void VipCallback(bool vip, Festival kind);
    void ShowTimeToMidnight() const;

    // Doing.
    void BeginDrag();
    void Drag(const ui::Touch& touch);
    void Equip();
    bool FetchGift() const;
    void BuyWeapon(ItemType currency, int price);
    void Celebrate(WeaponManager::Weapon before);
    void Grow(ui::Tween& tween);
    void ForgetReplaced();
    void OnClickTrailWeaponVideo();
    void GoToUpgrade();
    void GoToSugarShop();
    void GoBack();

    Ref<ui::Button> btn_return, btn_equip, btn_coinCost, btn_diamCost, btn_upgrade, btn_adstrial,
        btn_sugarshop;
    ui::Child<ui::Group> coinPrice{"btn_coinCost.price"}, diamPrice{"btn_diamCost.price"};
    ui::Child<ui::Picture> trialFilm{"btn_adstrial.icon"};
    ui::Cells<WeaponItem> list_weapon;
    ui::Cells<StatBar> list_atts;
    WeaponView graph_weapon;
    WeaponTier tier;
    Ref<ui::Object> graph_screen, com_lock, Image_Effect;
    Ref<ui::Text> text_name, text_about, text_lock, text_lockfestival, text_timer;
    Ref<ui::Controller> c1, parts, trial, rarity, festival;
    Ref<ui::Transition> bought;

    std::vector<WeaponManager::Weapon> weaponDataList_;
    WeaponManager::Weapon selected_; ///< one of them, from the first show on
    WeaponManager::Weapon replaced_; ///< by the one that was just bought; null when that was the first
    float grown_ = 1;                ///< its figures, from those of the other to its own
    bool isTouch_ = false;
};
