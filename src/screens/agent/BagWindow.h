/*
 * Declares a window with two lists behind one page controller, where both lists belong to the same
 * run and are filled together. FightAddition is only declared by name, since the header uses it by
 * pointer alone.
 */
#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/agent/RunRewards.h"

struct FightAddition;

/// What a run holds: cards on one page, finds on the other. Time stands still under it.
class BagWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    struct CardRow : ui::View {
        Ref<ui::Loader> gloader_di, icon;
        Ref<ui::Text> text_desc, text_num;
        Ref<ui::Object> di;
        Ref<ui::Button> btn_1;
        const FieldList& Fields() const;
    };
    // SetSelect hands the value to c1 as its page, so the order here has to match the controller's
    // pages: Cards is 0, Finds is 1.
    enum Page { Cards, Finds };

    void SetSelect(Page page);
    void ShowCard(const CardRow& row, const FightAddition* card, int index) const;
    static void ToggleCard(const ui::Cells<CardRow>& list, int chosen);
    void Close();

    Ref<ui::Button> btn_close, btn_reward, btn_buff;
    ui::Cells<RunReward> list_reward;
    ui::Cells<CardRow> list_buff;
    Ref<ui::Text> lab_empty;
    Ref<ui::Controller> c1;
    Ref<ui::Transition> close;
};
