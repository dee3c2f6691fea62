/*
 * Fills the list of the day's or the week's tasks and answers the button of each row. A press
 * claims the task and sends points flying to the level bar, or it leads to a film or to the window
 * where the task is done. The look of the button and the way it leads both come from ShortcutOf,
 * so they agree. A claim and a film end in Refresh, which comes back here through SelectTaskType.
 */
#include "app/ui/FairyUIManager.h"
#include "app/ui/TweenAnimationManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "engine/ui/Root.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/liveops/pass/GamePassPanel.h"

FIELDS(GamePassPanel::TaskRow, icon, title, text_num, text_progress, bar_mission, btn_get, c1)

namespace {

constexpr int TaskFilm = -9;
constexpr float PointSize = 30;

/// Where a task is done.
struct Shortcut {
    PanelName window;
    const char* lockedText = "";
    ActionItemBase payload{};
};

// Gives nothing for a task without a window of its own. Its button then shows "open" and GoToTask
// returns without doing anything.
std::optional<Shortcut> ShortcutOf(TaskType type) {
    switch (type) {
    case TaskType::TargetShooting: return Shortcut{PanelName::ActivityPanel, "choose_target"};
    case TaskType::CashLevel:
        return Shortcut{PanelName::NewChoosePanel, "choose_support", NewChoosePanelItem{.showsOddJob = true}};
    case TaskType::Pvp: return Shortcut{PanelName::PVPPanel, "choose_pvpLock"};
    case TaskType::SpendCash: return Shortcut{PanelName::WuqikuPanel};
    case TaskType::Kills:
    case TaskType::Headshots:
    case TaskType::MainLine:
    case TaskType::SpendPower:
    case TaskType::MainProgress: return Shortcut{PanelName::NewChoosePanel};
    default: return std::nullopt;
    }
}

std::string TaskTextDesc(const PassTask& task) {
    // Only tasks of the day, other than login and film, get their target put into the words. The
    // others use desc as it stands.
    const bool namesTarget = task.list == SelectTask::Day && task.taskType != TaskType::DailyLogin &&
                             task.taskType != TaskType::WatchAd;
    return namesTarget ? Texts::Say(task.desc, {std::to_string(task.target)}) : Texts::Say(task.desc);
}

/// What a step of the week has too much counts for the next one, and is told.
int ProgressOf(const PassTask& task) {
    // With 7 done of 5, a step of the week that can be claimed shows 7/5, while a task of the day
    // stays at 5/5.
    const bool goesOn = task.list == SelectTask::week && task.IsClaimable();
    return goesOn ? task.times : std::min(task.times, task.target);
}

// Both tweens last equally long, so the point is out of sight when the end of the fade frees it.
void Vanish(ui::Object& point) {
    const float seconds = TweenAnimationManager::Instance()->ThirdTaskPointTweenTime;
    point.ScaleTo(glm::vec2(0), seconds);
    point.FadeTo(0, seconds).OnEnd({&point, &ui::Object::Free});
}

} // namespace

void GamePassPanel::SelectTaskType(SelectTask list) {
    taskSelect_ = list;
    const bool isDay = list == SelectTask::Day;
    for (const auto& [tab, isChosen] : {std::pair(btn_daily, isDay), {btn_weekly, !isDay}}) {
        tab->SetChosen(isChosen);
        // The chosen tab takes no touch, so a press always changes the list.
        tab->SetTouchable(!isChosen);
    }
    text_desc->SetTextId(isDay ? "battlepass_daily" : "battlepass_weekly");
    list_mission.Fill(PassTask::Of(list), {this, &GamePassPanel::ShowTask});
    if (!isDay && PermitManager::WeekHaveCanGet())
        list_mission->ScrollToCell(0);
    // Marks the list that is not on show, as the tabs of the pages do.
    btn_daily->Get<ui::Object>("lab_tip").SetVisible(!isDay && PermitManager::HaveTaskOver());
    btn_weekly->Get<ui::Object>("lab_tip").SetVisible(isDay && PermitManager::WeekHaveCanGet());
}

void GamePassPanel::ShowTask(const TaskRow& row, const PassTask& task) {
    row.icon->SetIcon(task.iconUrl);
    row.title->SetText(TaskTextDesc(task));
    row.text_num->SetText(task.point);
    // A task that is no longer open has a full bar whatever its count. For an open one, 3 of 4
    // gives 75, so target must not be 0.
    row.bar_mission->SetValue(task.state != PassTask::State::Open
                                  ? 100
                                  : 100.f * static_cast<float>(task.times) / static_cast<float>(task.target));
    row.text_progress->SetText(std::to_string(ProgressOf(task)) + '/' + std::to_string(task.target));
    ShowTaskButton(row, task);
}

/// Its points are worth nothing when the pass is full.
void GamePassPanel::ShowTaskButton(const TaskRow& row, const PassTask& task) {
    const bool isFull = PermitManager::Instance()->IsFull();
    // The first match counts. A done task stays "done" in a full pass, where the others turn
    // "open". A claim goes before "film", so a film task that has been fulfilled offers its points
    // and not another film.
    row.c1->Turn(task.state == PassTask::State::Done  ? "done"
                 : isFull                             ? "open"
                 : task.IsClaimable()                 ? "ready"
                 : task.taskType == TaskType::WatchAd ? "film"
                 : ShortcutOf(task.taskType)          ? "go"
                                                      : "open");
    // The handler runs after this call has ended, so it holds its own copy of the task and a Ref
    // to the button.
    OnClick(row.btn_get, [this, task, button = row.btn_get] { Press(task, *button); });
}

void GamePassPanel::Press(const PassTask& task, const ui::Object& button) {
    if (!task.IsClaimable())
        return GoToTask(task.taskType);
    // The middle of the button in the coordinates of sky. It is taken before the claim, because
    // Refresh fills the rows anew and the button may then belong to another task.
    const glm::vec2 start = button.To(*sky, button.Size() / 2.f);
    ui::Root::Current().Renew(button); // another row comes under the finger
    // task is const here, so the claim is made on a copy. Points fly only if it succeeds, but the
    // list is drawn again either way.
    if (PassTask(task).Claim())
        Start(TaskPointFly(start, TweenAnimationManager::Instance()->pointnum));
    Refresh(true);
}

void GamePassPanel::GoToTask(TaskType type) {
    QVSDKManager& host = *QVSDKManager::Instance();
    // Dealt with first, since ShortcutOf has no entry for a film and the task would end at the
    // return below.
    if (type == TaskType::WatchAd) {
        host.ClickLog(PageType::PassPage, ButtonType::PassAdButton);
        return host.ShowAdAndVideo(TaskFilm, WhileAlive([this] { Refresh(true); }));
    }
    const std::optional<Shortcut> way = ShortcutOf(type);
    if (!way)
        return;
    // A closed place is answered with a tip, and no window opens.
    if (!TaskMgr::IsOpen(type))
        return ShowTip(Texts::Say(way->lockedText));

    FairyUIManager& windows = *FairyUIManager::Instance();
    // These fields are set before ReturnTo, so that they are in place when the window opens.
    if (type == TaskType::TargetShooting)
        windows.activityType = ActivityType::ShootRange;
    if (type == TaskType::Pvp)
        windows.pvpChapter = MissionsManager::Instance()->GetLastPlayChapterAndLevel().chapter;
    windows.ReturnTo(way->window, {}, way->payload);
}

// --- Points fly to the level

Routine GamePassPanel::TaskPointFly(glm::vec2 start, int count) {
    const float step = TweenAnimationManager::Instance()->createPointTime;
    // Points aim at the middle of the level number, worked out once for the whole swarm.
    const glm::vec2 end = bar_level->text_level->To(*sky, bar_level->text_level->Size() / 2.f);
    co_await RealSeconds(0.01f);
    for (int point = 0; point < count; ++point) {
        // Each point waits as long as the whole launch takes: with a step of 0.05 and 10 points,
        // 0.5 seconds. So the first leaves its stop only after the last has been launched, and
        // they leave one step apart, as they came.
        TaskPointFlyAni(start, end, step * static_cast<float>(count));
        co_await RealSeconds(step);
    }
}

void GamePassPanel::TaskPointFlyAni(glm::vec2 start, glm::vec2 end, float hold) {
    const TweenAnimationManager& feel = *TweenAnimationManager::Instance();
    ui::Object& point = sky->Add(ui::MakeKind("loader"));
    point.SetIcon("ui://dbglzfg7ivef1si4ocv");
    point.SetSize(glm::vec2(PointSize));
    // The pivot is also the anchor, so start, stop and end mean the middle of the point and not
    // its corner.
    point.SetPivot(glm::vec2(0.5f), true);
    point.SetPosition(start);
    point.SetScale(feel.StartScale);
    point.SetAlpha(0);

    // The two parts of reach are the distances to either side: (100, 50) gives a number from -100
    // to 50.
    const auto around = [this](glm::vec2 reach) { return GetWorld().random.Range(-reach.x, reach.y); };
    const glm::vec2 stop =
        sky->FromRoot(ui::rootSize / 2.f + glm::vec2{around(feel.pointX), around(feel.pointY)});
    // Second half of the flight, begun when the first has ended. It runs after this method has
    // returned, so it carries the Ref and the times by value. At the end the point vanishes and
    // frees itself.
    const auto leave = [own = Ref(&point), end, hold, seconds = feel.SecondTaskPointTweenTime] {
        own->MoveTo(end, seconds).After(hold).With(ui::Ease::QuartIn).OnEnd({own.Get(), [own] {
                                                                                 Vanish(*own);
                                                                             }});
    };
    point.FadeTo(1, feel.FirstTaskPointTweenTime).With(ui::Ease::Linear);
    point.MoveTo(stop, feel.FirstTaskPointTweenTime).With(ui::Ease::CircOut).OnEnd({&point, leave});
}
