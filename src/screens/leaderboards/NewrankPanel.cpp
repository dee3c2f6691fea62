/*
 * Shows one leaderboard at a time, with mode_ deciding the buttons, the request, the rows and the
 * countdown. Every change goes through Turn, which marks the buttons and asks for the board;
 * ShowList then stores the players and fills the list, whose rows are drawn from players_ on
 * demand. Meanwhile DaoJiShi runs each frame, whether or not the answer has come.
 */
#include "screens/leaderboards/NewrankPanel.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/TimeLeft.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "rules/economy/ItemManager.h"
#include "rules/pvp/PvpMgr.h"

FIELDS(NewrankPanel, graph_hudtouch, timebg, timeicon, com_aimloop, btn_return, btn_pvppage, btn_activitypage,
       btn_duel, btn_team, btn_agent, btn_race, text_time, list_rank, com_selfrank, mainpage)

using enum RankMode;

namespace {

bool IsOnPvpPage(RankMode mode) { return mode == PVP_Solo || mode == PVP_Multi; }

std::string FirstReward(int place, RankMode mode) {
    // Takes the first entry of the reward list, so the list must hold at least one, even if it is
    // empty text.
    return GameUtil::ToListString(RankMgr::GetRewardByRanking(place, mode)).front();
}

} // namespace

void NewrankPanel::OnAddEvent() {
    for (const auto& [button, mode] : {std::pair(btn_duel, PVP_Solo),
                                       {btn_team, PVP_Multi},
                                       {btn_agent, AGENT_Normal},
                                       {btn_race, Racing_Loop}})
        OnClick(button, [this, board = mode] { Turn(board); });
    // A page button opens the first board of its page, not the one last seen there.
    OnClick(btn_pvppage, [this] { Turn(PVP_Solo); });
    OnClick(btn_activitypage, [this] { Turn(AGENT_Normal); });
    OnClick(btn_return, &NewrankPanel::GoBack, UISound::Cancel);
    graph_hudtouch->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
    list_rank->SetVirtual();
    list_rank->SetRenderer({this, &NewrankPanel::ShowRow});
}

void NewrankPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const RankMode wanted = FairyUIManager::Instance()->rankMode;
    // With no board asked for, the panel stays on its last one, which is solo PvP at the first
    // show.
    Turn(wanted == NONE ? mode_ : wanted);
}

void NewrankPanel::Turn(RankMode mode) {
    mode_ = mode;
    FairyUIManager::Instance()->SetMode(mode); // for who comes back from a detour
    const bool isPvp = IsOnPvpPage(mode);
    mainpage->Turn(isPvp ? "pvp" : "event");
    for (const auto& [page, isShown] : {std::pair(btn_pvppage, isPvp), {btn_activitypage, !isPvp}}) {
        // The page already open can't be pressed, which spares a needless new request for its
        // first board.
        page->SetChosen(isShown);
        page->SetTouchable(!isShown);
    }
    for (const auto& [button, board] : {std::pair(btn_duel, PVP_Solo),
                                        {btn_team, PVP_Multi},
                                        {btn_agent, AGENT_Normal},
                                        {btn_race, Racing_Loop}})
        button->SetChosen(board == mode);
    GetRankList();
}

void NewrankPanel::ShowWaiting(bool isWaiting) {
    // The loop and the rows exclude each other, so rows of the previous board are never seen under
    // the new board's buttons.
    com_aimloop->SetVisible(isWaiting);
    list_rank->SetVisible(!isWaiting);
    com_selfrank->SetVisible(!isWaiting);
}

/// An answer for a board that has been left is dropped.
void NewrankPanel::GetRankList() {
    ShowWaiting(true);
    // The board is captured by value at the time of asking. If the player turns from solo to team
    // before the solo answer arrives, asked no longer equals mode_ and the answer is ignored,
    // while the team request goes on waiting.
    const auto show = WhileAlive(
        [this, asked = mode_](const std::shared_ptr<Player>& self, const RankMgr::Players& players) {
            if (asked == mode_)
                ShowList(self, players);
        });
    if (mode_ == Racing_Loop)
        RankMgr::GetRacingRankList(show);
    else if (mode_ == AGENT_Normal)
        RankMgr::GetAgentRankList(show, AgentMgr::Mode::LOOP);
    else
        RankMgr::GetPvpRankList(show, mode_ == PVP_Solo ? PvpMode::Solo : PvpMode::Multi);
}

void NewrankPanel::ShowList(const std::shared_ptr<Player>& self, const RankMgr::Players& players) {
    ShowWaiting(false);
    // Stored before the count is set, because ShowRow reads players_ as soon as the list draws a
    // row.
    players_ = players;
    list_rank->SetCount(static_cast<int>(players_.size()));
    list_rank->ScrollToCell(0);
    com_selfrank->InitSelf(mode_, self);
}

void NewrankPanel::ShowRow(int index, ui::Group& row) {
    // The list's cells must be lab_rankpart; a cell of another class makes the reference cast
    // throw.
    dynamic_cast<lab_rankpart&>(row).Init(mode_, players_.at(static_cast<std::size_t>(index)));
}

/// Until the season ends.
void NewrankPanel::DaoJiShi() {
    const Date end = RankMgr::GetSettleTime(mode_);
    // The end is looked up by mode_, so turning to another board changes the countdown on the next
    // frame. When the time has passed, text, background and icon disappear together and the text
    // is no longer updated.
    const bool isRunning = end >= TimeMgr::Instance()->NowTime();
    for (const Ref<ui::Object>& part : {Ref<ui::Object>(text_time), timebg, timeicon})
        part->SetVisible(isRunning);
    if (isRunning)
        text_time->SetText(SayTimeLeft("daojishi_key3", end));
}

// --- Offered

std::string NewrankPanel::GetSorceIcon(int place, RankMode mode) {
    const std::string reward = FirstReward(place, mode);
    return reward.empty() ? "" : ItemManager::GetRankIcon(reward);
}

std::string NewrankPanel::GetScoreCount(int place, RankMode mode) {
    // The count is the third field between underscores: a reward \"1_2_400\" gives \"×400\". With
    // fewer than three fields, as for a place that earns nothing, the result is empty.
    const std::vector<std::string> fields = GameUtil::ToListString(FirstReward(place, mode), '_');
    return fields.size() > 2 ? "×" + fields[2] : "";
}

int NewrankPanel::ScoreGet(RankMode mode) {
    // Only team PvP is told apart; the event boards get the solo level.
    return PvpMgr::GetLevel(mode == PVP_Multi ? PvpMode::Multi : PvpMode::Solo);
}
