#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/arsenal/WeaponManager.h"
#include "screens/arsenal/showing/WeaponItem.h"

struct WeaponFreeWindowBase {
    std::vector<std::shared_ptr<WeaponData>> trailWeaponDataList{};
};

/// In the briefing: some rifles that the player lacks. For a film one of them is lent for this mission.
class WeaponFreeWindow : public FairyUIBase {
public:
    /// With a fresh choice of rifles. False, and nothing opens, when there is none left to lend.
    static bool Offer();

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    void ShowCell(const WeaponItem& cell, const WeaponManager::Weapon& weapon, int index);
    void Choose(const std::string& weaponID, int index);
    void WatchForWeapon();
    void Lend();

    ui::Cells<WeaponItem> list_gun;
    Ref<ui::Button> btn_quit, btn_ads;
    Ref<ui::Text> text_package, text_about;

    std::string selectId_;
};
