#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"
#include "screens/arsenal/showing/WeaponView.h"

struct WeaponData;

/// The shop of the day: one weapon for less, and the way to both classes of the library. What it sells is not
/// taken in hand.
class ArsenalPanel : public FairyUIBase {
public:
    static inline Ref<ArsenalPanel> Instance;

    void OnInit() override { Instance = this; }
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override { UpdateWeapon(); }
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    struct ClassCell : ui::View {
        Ref<ui::Loader> icon;
        Ref<ui::Object> img_lock, lab_off, badge; ///< badge: a part lies ready
        const FieldList& Fields() const;
    };
    void ShowClasses();
    void ShowClass(const ClassCell& cell, WeaponType type);
    void UpdateWeapon();
    void ShowOffer(const WeaponData& weapon);
    void CreateModel();
    void ModelStands();

    Ref<ui::Button> btn_return, btn_coinCost, btn_diamCost, btn_detail;
    ui::Child<ui::Group> coinPrice{"btn_coinCost.price"}, diamPrice{"btn_diamCost.price"};
    Ref<ui::Group> lab_dis, graph_hudtouch;
    Ref<ui::Text> text_type, text_level, text_weapon;
    Ref<ui::Holder> Ggraph_Effect;
    WeaponView graph_weapon;
    ui::Cells<ClassCell> list_type;
    Ref<ui::Controller> offer;

    std::string dailyWeapon_;
};
