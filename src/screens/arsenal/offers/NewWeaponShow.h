#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Weapons.h"
#include "screens/arsenal/showing/WeaponItem.h"
#include "screens/arsenal/showing/WeaponView.h"

/// Offers one weapon for fewer diamonds: that of the day, or one of the chapter. One that is owned or has no
/// such price is not offered: the window closes at once, as if the player had closed it.
class NewWeaponShow : public FairyUIBase {
public:
    void TestChangeWeapon(const std::string& weaponID); ///< for developers: another model in its place

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void ShowTexts(const WeaponData& weapon);
    void BeginEntrance();
    void Buy(int diamonds);
    bool IsInShop() const;
    void GoToShop();
    void Close();
    void Dismiss();

    Ref<ui::Button> btn_buy, btn_showweapon, btn_close;
    ui::Child<ui::Group> price{"btn_buy.price"};
    Ref<ui::Text> text_title, text_gunname, text_guntype, text_facts;
    ui::Child<ui::Text> text_offnumber{"rebate.title"};
    Ref<ui::Group> text_oriprice;
    WeaponTier gloader_guntier;
    WeaponView Ggraph_mode;
    Ref<ui::Controller> gunType;
    Ref<ui::Transition> close, gunshow;

    NewWeaponShowItem item_;
};
