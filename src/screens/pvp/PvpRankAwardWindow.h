#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/pvp/PvpRankRewardListItem.h"

/// All ranks, the highest first, and what each pays: at once, and at the end of a season. The player's better
/// one stands on top.
class PvpRankAwardWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void RefreshPanel(PvpRankRewardType type);

    Ref<ui::Button> btn_close, btn_award, btn_season;
    Ref<ui::List> list_rank;
    Ref<PvpRankRewardListItem> com_my;
    std::vector<const PvpRankEntity*> lstPvpRankEntity_;
    PvpRankRewardType pvpRankRewardType_ = PvpRankRewardType::SeasonReward;
};
