#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/leaderboards/RankMgr.h"
#include "screens/pvp/PvpRankListItem.h"

/// The boards of duels and team matches, a page each.
class PvpRankWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void GetRankList(PvpMode mode);

    Ref<ui::Button> btn_close, btn_one, btn_more;
    Ref<ui::List> list_all;
    Ref<PvpRankListItem> com_my;
    RankMgr::Players pvpRankList_;
};
