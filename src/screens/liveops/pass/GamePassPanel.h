/*
 * Declares the window with the row views of its two lists. The rewards and the tasks share the
 * window's controller c1, the level bar and Refresh, which ends by calling SelectTaskType so that
 * both pages are up to date whichever is open.
 */
#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/liveops/pass/PassReward.h"
#include "rules/liveops/pass/PassTask.h"
#include "screens/liveops/pass/PassLevelBar.h"

/// The thirty-day pass: its rewards on one page, on the other the tasks that pay its points.
class GamePassPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    // Code has put the words into the rows, so they are drawn again in the new language, without
    // moving the list.
    void OnLanguageChange() override { Refresh(false); }
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    // c1 is turned by these numbers, so their order has to be that of its pages.
    enum Page { RewardsPage, TasksPage };

    struct RewardCell : ui::View {
        Ref<ui::Button> btn_item;
        ui::Child<ui::Loader> icon{"btn_item.icon"}, gloader_di{"btn_item.gloader_di"};
        ui::Child<ui::Object> text_num{"btn_item.text_num"};
        Ref<ui::Object> btn_tip;
        Ref<ui::Controller> c1;
        Ref<ui::Transition> show;
        const FieldList& Fields() const;
    };
    // One level with two rewards of the same build: com_blue takes the normal one, com_yellow the
    // special one.
    struct RewardRow : ui::View {
        Ref<ui::ProgressBar> bar_com;
        Ref<ui::Text> text_level;
        Ref<ui::Controller> place, reached;
        RewardCell com_blue, com_yellow;
        const FieldList& Fields() const;
    };
    struct TaskRow : ui::View {
        Ref<ui::Loader> icon;
        Ref<ui::Text> title, text_num, text_progress;
        Ref<ui::ProgressBar> bar_mission;
        Ref<ui::Button> btn_get;
        Ref<ui::Controller> c1;
        const FieldList& Fields() const;
    };

    // With scroll the row that is reached next glides into sight. A new season scrolls even
    // without it.
    void Refresh(bool scroll);
    void FollowClock();
    void TaskAdd(int addPoint);
    static void ShowNews(ui::Button& tab, bool hasNews);

    // The rewards
    void ItemRender_Reward(const RewardRow& row, int index);
    void ShowReward(const RewardCell& cell, const PassReward& reward);
    void Claim(const PassReward& reward);
    static int GetNowPoint(); ///< the row that is reached next; 0 when all are

    // The tasks
    void SelectTaskType(SelectTask list);
    void ShowTask(const TaskRow& row, const PassTask& task);
    void ShowTaskButton(const TaskRow& row, const PassTask& task);
    // Claims the task if it can be claimed, and otherwise leads to where it is done.
    void Press(const PassTask& task, const ui::Object& button);
    void GoToTask(TaskType type);
    // start is in the coordinates of sky, to which the points are added. count is the number of
    // points to draw and has no tie to what the task pays.
    Routine TaskPointFly(glm::vec2 start, int count);
    void TaskPointFlyAni(glm::vec2 start, glm::vec2 end, float hold);

    Ref<ui::Object> graph_hudtouch;
    Ref<ui::Button> btn_return, btn_award, btn_mission, btn_daily, btn_weekly;
    Ref<PassLevelBar> bar_level;
    Ref<ui::Text> text_time, text_desc;
    ui::Cells<RewardRow> list_all;
    ui::Cells<TaskRow> list_mission;
    Ref<ui::Group> sky;
    Ref<ui::Controller> c1;

    // Kept while the rewards page is open, so a return to the tasks finds the same list.
    SelectTask taskSelect_ = SelectTask::Day;
    Date shownEnd_; ///< of the season
};
