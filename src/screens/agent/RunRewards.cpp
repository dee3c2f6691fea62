/*
 * Fills a list with the rewards of a run, either summed up or find by find. Both ways share Fill,
 * which dresses the cells with their names hidden and lets a tap open one name at a time; only the
 * sums are then brought in one after the other.
 */
#include "screens/agent/RunRewards.h"

#include "core/CoroutineHelper.h"
#include "rules/agent/AgentMgr.h"

FIELDS(RunReward, gloader_di, icon, title, text_desc, di, img_ex, btn_1, show)

namespace {

void ShowName(const RunReward& cell, bool show) {
    cell.di->SetVisible(show);
    cell.text_desc->SetVisible(show);
}

void Toggle(const ui::Cells<RunReward>& list, int chosen) {
    for (int i = 0; const auto cell = list.At(i); ++i)
        ShowName(*cell, i == chosen && !cell->di->IsVisible());
}

void BringIn(const RunReward& cell, int index) {
    constexpr float Step = 0.25f;
    cell.self->SetVisible(false);
    // Real time is used because the game's own time may stand still. Cell 0 comes after 0 s, cell
    // 3 after 3 * 0.25 = 0.75 s.
    CoroutineHelper::StartYieldWaitRealTimeSecondsCallback(static_cast<float>(index) * Step, [cell] {
        // The cell can be gone by the time its wait is over.
        if (!cell.self)
            return;
        cell.self->SetVisible(true);
        cell.show->Play();
    });
}

void Fill(const ui::Cells<RunReward>& list, const std::vector<AgentRewardEntity>& rewards) {
    list.Fill(rewards, [list](const RunReward& cell, const AgentRewardEntity& reward, int index) {
        cell.gloader_di->SetIcon(reward.BGUrl);
        cell.icon->SetIcon(reward.url);
        cell.title->SetText("×" + std::to_string(reward.Amount()));
        cell.text_desc->SetText(reward.desc);
        cell.img_ex->SetVisible(reward.extra);
        ShowName(cell, false);
        cell.btn_1->clicked.Set([list, index] { Toggle(list, index); });
    });
}

} // namespace

void ShowRunRewards(const ui::Cells<RunReward>& list) {
    Fill(list, AgentMgr::Instance()->ReturnAllRewardList());
    for (int i = 0; const auto cell = list.At(i); ++i)
        BringIn(*cell, i);
}

void ShowRunFinds(const ui::Cells<RunReward>& list) {
    Fill(list, AgentMgr::SortRewardList(AgentMgr::Instance()->AgentRewardList));
}
