#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/arsenal/showing/WeaponStats.h"

struct RacingCarEntity;

/// The garage. Shows one car at a time, sells it, and begins the endless run with it for a ticket. The one
/// that shows when the player leaves is the one he drives from then on, if it is his.
class RacingGaragePanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

    struct Dot : ui::View {
        Ref<ui::Controller> state;
        const FieldList& Fields() const;
    };

private:
    void Show(const RacingCarEntity* car);
    void ShowWays();
    void ShowStats();
    void Buy();
    void Drive();

    Ref<ui::Button> btn_leftarrow, btn_rightarrow, btn_return, btn_coinCost, btn_diamCost, btn_drive;
    ui::Child<ui::Group> coins{"btn_coinCost.price"}, diamonds{"btn_diamCost.price"};
    Ref<ui::Text> text_carname;
    StatBar bar_Durability, bar_NOS;
    ui::Cells<Dot> list_choosestate;
    Ref<ui::Loader> gloader_car;
    Ref<ui::Controller> carState; ///< coins, diamonds, gift, owned
    Ref<ui::Controller> lock;
    Ref<ui::Transition> preCar, nextCar;

    const RacingCarEntity* curCarEntity_ = nullptr;
};
