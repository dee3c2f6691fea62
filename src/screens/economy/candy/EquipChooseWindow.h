#pragma once

#include "app/ui/FairyUIBase.h"

struct EquipmentEntity;

/// The choice of a suit piece that was paid with candy. Closed without one, it waits in the candy shop.
class EquipChooseWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    struct Cell : ui::View {
        Ref<ui::Loader> gloader_equip;
        Ref<ui::Text> text_piece;
        Ref<ui::Object> text_owned;
        const FieldList& Fields() const;
    };

    void ShowPiece(const Cell& cell, const EquipmentEntity* piece, int index);
    void Choose(const std::string& piece, int index); ///< empty and -1: none
    void Close();

    ui::Cells<Cell> list_equip;
    Ref<ui::Button> btn_claim, btn_close;
    Ref<ui::Transition> close;
    std::string chosen_;
};
