#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/leaderboards/RankMgr.h"
#include "screens/leaderboards/lab_rankpart.h"

/// The four leaderboards, one at a time. Opens on the one that `FairyUIManager::SetMode` has chosen, and asks
/// for a board whenever it is turned to. Until the host has told the player's own row it goes on waiting.
class NewrankPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override { DaoJiShi(); }
    const FieldList& Fields() const override;

    // Offered: the first piece of what a place earns, and the player's own rank in a way to play matches.
    static std::string GetSorceIcon(int place, RankMode mode);  ///< empty when it earns nothing, as below
    static std::string GetScoreCount(int place, RankMode mode); ///< "×400"
    static int ScoreGet(RankMode mode);

private:
    void Turn(RankMode mode);
    void GetRankList();
    void ShowList(const std::shared_ptr<Player>& self, const RankMgr::Players& players);
    void ShowRow(int index, ui::Group& row);
    void ShowWaiting(bool isWaiting);
    void DaoJiShi();

    Ref<ui::Object> graph_hudtouch, timebg, timeicon, com_aimloop;
    Ref<ui::Button> btn_return, btn_pvppage, btn_activitypage;
    ui::Child<ui::Button> btn_duel{"com_pvprank.btn_1v1page"}, btn_team{"com_pvprank.btn_nvnpage"},
        btn_agent{"com_activityrank.btn_1v1page"}, btn_race{"com_activityrank.btn_zombiepage"};
    Ref<ui::Text> text_time;
    Ref<ui::List> list_rank;
    Ref<lab_rankpart> com_selfrank;
    Ref<ui::Controller> mainpage;

    RankMode mode_ = RankMode::PVP_Solo;
    RankMgr::Players players_; ///< of the list
};
