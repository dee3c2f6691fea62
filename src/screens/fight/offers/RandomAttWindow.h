#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/fight/offers/BtnCardItem.h"

/// A hand of cards before a mission: one is picked, and the fight begins with it. Where the mode deals none,
/// it begins at once.
class RandomAttWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override { HideAfter(hide); }
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    enum class Style { FaceUp = 1, Together, InTurn, WhenTapped };

    void Deal();
    void ItemRenderer(const BtnCardItem& cell, int index);
    void ItemClick(int index);
    void StartWithCard();
    void Leave();
    BtnCardItem& CardAt(int index) { return cells_.at(static_cast<std::size_t>(index)); }

    ui::Cells<BtnCardItem> list_ranAtt;
    Ref<ui::Button> btn_start, btn_pause;
    Ref<ui::Object> mask; ///< takes the touches while cards are dealt
    Ref<ui::Transition> start, hide;

    Style style_{};
    std::vector<Card> getCards_;
    std::vector<BtnCardItem> cells_;
    int selectIndex_ = -1;
};
