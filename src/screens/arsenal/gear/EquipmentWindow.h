#pragma once

#include "app/ui/FairyUIBase.h"

struct EquipmentEntity;

struct EquipmentWindowItem {
    std::vector<const EquipmentEntity*> SuitLsit{};
    std::string url{}; ///< icon of what no figure can wear
    std::string id{};
    int suit = -1;
};

/// A piece that the player does not own: a figure dances in it and in the rest of its suit. Takes an
/// EquipmentWindowItem.
class EquipmentWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    struct PieceLine : ui::View {
        Ref<ui::Text> title, text_name;
        const FieldList& Fields() const;
    };

    void ShowFigure(const EquipmentWindowItem& item);
    void SetList(const std::vector<const EquipmentEntity*>& pieces);
    void Close();
    void GoToBoxes();

    Ref<ui::Object> btn_get, btn_close, Gloader_icon, suitbuff;
    Ref<ui::Holder> Ggraph_Mode;
    Ref<ui::Text> text_desc, text_about, text_limitdesc, text_suitbuff;
    ui::Cells<PieceLine> list_desc;
    Ref<ui::Controller> c1;
    Ref<ui::Transition> close;

    Ref<SceneObject> player; ///< only while the window shows
};
