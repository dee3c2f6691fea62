#pragma once

#include "engine/ui/Ui.h"

/// A cell of Fight/RunReward.
struct RunReward : ui::View {
    Ref<ui::Loader> gloader_di, icon;
    Ref<ui::Text> title, text_desc;
    Ref<ui::Object> di, img_ex; ///< ground of the name; mark of what came on top
    Ref<ui::Button> btn_1;
    Ref<ui::Transition> show;
    const FieldList& Fields() const;
};

/// Lists what the run has brought in so far, also while time stands still. A tap on one tells its name.
void ShowRunRewards(const ui::Cells<RunReward>& list); ///< in sums, which come in one after the other
void ShowRunFinds(const ui::Cells<RunReward>& list);   ///< each find for itself, the most precious first
