#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Weapons.h"
#include "screens/arsenal/showing/WeaponView.h"

/// A weapon on loan, turning in its light: free or for a film. In the story it cannot be refused.
class ActivityWeaponWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void ShowMode();
    void CreateRPG();
    void Swing() const;
    void Take();
    void Lend();
    void Refuse();
    void OnClose();

    WeaponView graph_weapon;
    Ref<ui::Holder> graph_effect;
    Ref<ui::Loader> loader_bg;
    Ref<ui::Text> text_weapon;
    Ref<ui::Button> btn_ads, btn_quit;
    Ref<ui::Controller> mode;  ///< story, agent, refill, tower
    Ref<ui::Controller> price; ///< free, film, forced
    Ref<ui::Transition> close;

    ActivityWeaponWindowItem item_;
};
