#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"
#include "screens/arsenal/gear/GearCell.h"

struct EqupmentItem {
    std::string id{};
    bool IsBeWear = false;
    Ref<SceneObject> Player{}; ///< the figure that wears it
    bool Guid = false;         ///< the guide led here
};

/// A piece that the player owns: what it gives now and at its next level. Here he puts it on and pays for
/// that level. Takes an EqupmentItem.
class EquipmentUpgradeWinow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override { Refresh(); }
    const FieldList& Fields() const override;

private:
    struct AttributeLine : ui::View {
        void Show(AttributeprimeType type, float value) const;

        Ref<ui::Object> icon, upgrade;
        Ref<ui::Text> title, text_num, text_nextnum, text_lv;
        Ref<ui::Controller> state, where;
        const FieldList& Fields() const;
    };
    struct CostLine : ui::View {
        Ref<ui::Object> icon, title;
        const FieldList& Fields() const;
    };
    struct CostUPgrade {
        ItemType coseType;
        int costnum;
    };

    void Refresh();
    void RefreshCurr(ItemType, int) { Refresh(); }
    void ShowLevel();
    void ShowAttributes();
    void ShowSuitBonus();
    void ShowCosts();
    void Wear();
    void Upgrade();
    void Close();

    GearCell btn_item;
    ui::Child<ui::Text> text_name{"box.title"};
    Ref<ui::Button> btn_close, btn_equip, btn_upgrade;
    Ref<ui::Text> text_about, text_ce_num, text_up, text_lv_num;
    ui::Cells<AttributeLine> list_upgrade, list_extra;
    ui::Cells<CostLine> list_cost;
    Ref<ui::Object> com_suitbonus, gloader_equiptype;
    Ref<ui::Text> text_suitnumber, text_suitdesc;
    ui::Child<ui::Group> diamonds{"btn_upgrade.price"};
    Ref<ui::Controller> state, way, suit, paid;
    Ref<ui::Transition> upgrade;

    EqupmentItem Item; ///< without an id before the first show
};
