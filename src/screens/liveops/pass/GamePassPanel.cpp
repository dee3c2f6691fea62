/*
 * Runs the window of the pass: it picks the page on opening, draws the reward rows and claims a
 * reward when its cell is pressed. Changes mostly end in Refresh, which draws rows, tab marks and
 * the task list anew from PermitManager, so a handler need not patch single parts. The level bar
 * goes its own way: a gain is handed to bar_level, whose settled signal brings the next Refresh
 * when the bar has come to rest.
 */
#include "screens/liveops/pass/GamePassPanel.h"

#include "app/ui/Texts.h"
#include "app/ui/TimeLeft.h"
#include "app/ui/payloads/Modes.h"
#include "core/HouseNews.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/progress/Campaign.h"

FIELDS(GamePassPanel, graph_hudtouch, btn_return, btn_award, btn_mission, btn_daily, btn_weekly, bar_level,
       text_time, text_desc, list_all, list_mission, sky, c1)
FIELDS(GamePassPanel::RewardRow, bar_com, text_level, place, reached, com_blue, com_yellow)
FIELDS(GamePassPanel::RewardCell, btn_item, btn_tip, icon, gloader_di, text_num, c1, show)

namespace {

constexpr int RunUp = 3;     ///< rows that glide by before the next one comes to rest
constexpr int LookAhead = 2; ///< rows behind it that are in sight then
constexpr float GlideSeconds = 0.4f;

const PermitEntity& PassRow(int row) {
    return PermitManager::GetPassRewardList()[static_cast<std::size_t>(row)];
}

} // namespace

void GamePassPanel::OnAddEvent() {
    OnClick(btn_return, &GamePassPanel::GoBack, UISound::Cancel);
    for (const auto& [tab, page] : {std::pair(btn_award, RewardsPage), {btn_mission, TasksPage}})
        OnClick(
            tab,
            [this, opened = page] {
                // The page has to turn first, because Refresh reads it back from c1 to mark the
                // tabs.
                c1->Turn(opened);
                Refresh(true);
            },
            UISound::Set);
    for (const auto& [tab, list] : {std::pair(btn_daily, SelectTask::Day), {btn_weekly, SelectTask::week}})
        OnClick(
            tab,
            [this, chosen = list] {
                taskSelect_ = chosen;
                Refresh(true);
            },
            UISound::Set);
    graph_hudtouch->clicked.Set({this, [] { EngineNotifications::RaiseZhuangTaiAction(); }});
    bar_level->settled.Set({this, [this] { Refresh(true); }});
    Listen(EngineNotifications::Setpoint, &GamePassPanel::TaskAdd);
    Listen(EngineNotifications::GotServerTime, &GamePassPanel::FollowClock);
}

/// On the page where something waits to be collected. Who has found it needs no tip about it any more.
void GamePassPanel::DoShowAnimation() {
    VariousTimesManager::Instance()->SetGameTipTimes(Campaign::PassTip);
    const bool hasToday = PermitManager::HaveTaskOver(), hasThisWeek = PermitManager::WeekHaveCanGet();
    // The tasks open if one can be collected and either the payload asks for them or no reward is
    // waiting. With a task and a reward both waiting and no such payload, the rewards come first.
    const bool opensTasks = (hasToday || hasThisWeek) && (PayloadOrDefault<GamePassPanelItem>().showsTasks ||
                                                          !PermitManager::Instance()->IsHaveCanGet());
    c1->Turn(opensTasks ? TasksPage : RewardsPage);
    // A finished task of the day goes before one of the week. On the rewards page the last choice
    // of list stays as it was.
    if (opensTasks)
        taskSelect_ = hasToday ? SelectTask::Day : SelectTask::week;
    // Takes away points that were still flying when the window was last shown.
    sky->Clear();
    ResetZhezhao();
    Refresh(true);
    bar_level->ShowPoints(PermitManager::Instance()->Point());
}

// ShowGain adds addPoint to the total it is given, so the event has to arrive while Point() is
// still the total before the gain.
void GamePassPanel::TaskAdd(int addPoint) {
    bar_level->ShowGain(PermitManager::Instance()->Point(), addPoint);
}

/// The tasks of a new day are drawn a frame after the clock was set.
void GamePassPanel::FollowClock() {
    // No scrolling here, so the rewards stay where the player has moved them.
    AfterFrames(2, [this] { Refresh(false); });
}

void GamePassPanel::Refresh(bool scroll) {
    const PermitManager& pass = *PermitManager::Instance();
    // The new end is stored while the old one is compared, so a change is seen by one Refresh
    // only. It scrolls even if the caller did not ask for it.
    if (std::exchange(shownEnd_, pass.EndTime()) != pass.EndTime()) { // a new season
        bar_level->ShowPoints(pass.Point());
        scroll = true;
    }
    const bool showsTasks = c1->Page() == TasksPage;
    btn_award->SetChosen(!showsTasks);
    btn_mission->SetChosen(showsTasks);
    // Rows run from 0 up to and including the last level, hence one more.
    list_all.Fill(PermitManager::LastLevel() + 1, {this, &GamePassPanel::ItemRender_Reward});
    // With row 10 next, the list jumps to cell 7 and glides on to cell 12, both held within the
    // list. When all rows are reached next is 0, and the list ends up at its top.
    if (const int next = GetNowPoint(); scroll && list_all->Count() > 0) {
        list_all->ScrollToCell(std::max(next - RunUp, 0));
        list_all->ScrollToCell(std::min(next + LookAhead, list_all->Count() - 1), GlideSeconds);
    }
    // A tab is marked only while the other page is open, as the open page shows its news itself.
    ShowNews(*btn_award, showsTasks && pass.IsHaveCanGet());
    ShowNews(*btn_mission, !showsTasks && (PermitManager::HaveTaskOver() || PermitManager::WeekHaveCanGet()));
    SelectTaskType(taskSelect_);
}

void GamePassPanel::ShowNews(ui::Button& tab, bool hasNews) {
    auto& still = tab.Get<ui::Transition>("still");
    tab.Get<ui::Object>("img_new").SetVisible(hasNews);
    // show runs first and starts still when it ends. A still left over from an earlier call is
    // stopped here in either case, or it would go on in a tab that has no more news.
    still.Stop();
    if (hasNews)
        tab.Get<ui::Transition>("show").Play({&still, [pulse = Ref(&still)] { pulse->PlayAgain(-1); }});
}

// Counts down to the end that Refresh stored last, so a new season is followed after the next
// Refresh.
void GamePassPanel::OnFrame() { text_time->SetText(SayTimeLeft("daojishi_key4", shownEnd_)); }

// --- The rewards

int GamePassPanel::GetNowPoint() {
    // Starts at 1, because 0 is the answer for a pass whose rows are all reached.
    for (int row = 1; row <= PermitManager::LastLevel(); ++row)
        if (!PermitManager::Instance()->IsReached(row))
            return row;
    return 0;
}

void GamePassPanel::ItemRender_Reward(const RewardRow& row, int index) {
    const PermitManager& pass = *PermitManager::Instance();
    const bool isReached = pass.IsReached(index);
    row.place->Turn(index == 0 ? "first" : "later");
    row.reached->Turn(isReached ? "yes" : "no");
    row.text_level->SetText(index);
    // A row not yet reached shows the points gained since the row before it: if that one stands at
    // 200 and the player has 260, the bar shows 60. Rows further ahead would come out negative and
    // are held at 0. Row 0 has none before it and is measured against itself.
    row.bar_com->SetValue(
        static_cast<float>(isReached ? PermitManager::PointsOfLevel
                                     : std::max(pass.Point() - PassRow(std::max(index - 1, 0)).point, 0)));
    ShowReward(row.com_blue, PassReward::Of(index, PermitType::Normal));
    ShowReward(row.com_yellow, PassReward::Of(index, PermitType::Special));
}

/// Sets the cell whole: it has shown other rows, and other seasons.
void GamePassPanel::ShowReward(const RewardCell& cell, const PassReward& reward) {
    const PermitManager& pass = *PermitManager::Instance();
    const bool isSpecial = reward.type == PermitType::Special;
    const bool isReady = pass.CanCollect(reward.row, reward.type);
    cell.self->SetVisible(!reward.icon.empty());
    cell.icon->SetIcon(reward.icon);
    // Only the special cells get a background from the table.
    if (isSpecial)
        cell.gloader_di->SetIcon(PassRow(reward.row).rewardbg);
    cell.text_num->SetText(reward.count);
    cell.text_num->SetVisible(!reward.count.empty());
    cell.c1->Turn(isReady ? "ready" : pass.IsReached(reward.row) ? "taken" : "ahead");
    cell.btn_item->SetTouchable(isReady);
    // A cell that already plays is left alone, or each Refresh would throw its animation back to
    // the start.
    if (!isReady)
        cell.show->Stop();
    else if (!cell.show->IsPlaying())
        cell.show->PlayAgain(-1);
    // Set anew at each drawing, since the cell may have stood for another row. The handlers run
    // later, so they hold copies of the reward and the row number.
    OnClick(cell.btn_item, [this, reward] { Claim(reward); });
    OnClick(cell.btn_tip, [this, isSpecial, row = reward.row] {
        ShowTip(Texts::Say(isSpecial ? "battlepass_levelhint" : "activity_codetxt2", {std::to_string(row)}));
    });
}

void GamePassPanel::Claim(const PassReward& reward) {
    reward.Claim();
    Refresh(false);
}
