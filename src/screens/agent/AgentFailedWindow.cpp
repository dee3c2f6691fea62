/*
 * Shows the result of a lost fight and sells the ways back into it. Opening it marks the run as
 * failed, which ActivityWindow later reads to decide whether to offer a revival. Getting up costs
 * a film or diamonds, and both roads end in RunWays::Revive. Quitting leaves at once if no revival
 * remains, and otherwise goes through ActivityWindow.
 */
#include "screens/agent/AgentFailedWindow.h"

#include "app/ui/Texts.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "gameplay/agent/AgentCtrl.h"
#include "rules/agent/AgentMgr.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/agent/RunWays.h"
#include "screens/common/purse/Price.h"

FIELDS(AgentFailedWindow, text_mission, text_score, text_num, damage, kill, headshot, rocket, revive, prop,
       text_diamond, lab_empty, btn_bag, btn_re, btn_rediamond, btn_quit, offer, list_reward)

void AgentFailedWindow::OnAddEvent() {
    OnClick(btn_bag, [] { ShowPanel(PanelName::BagWindow); });
    OnClick(btn_re, [this] {
        // The callback needs nothing of the window, but is still tied to its life.
        QVSDKManager::Instance()->ShowAdAndVideo(RunWays::RevivalFilm, WhileAlive([] { RunWays::Revive(); }));
    });
    OnDecision(btn_rediamond, &AgentFailedWindow::PayDiamonds);
    OnDecision(btn_quit, &AgentFailedWindow::Quit);
}

void AgentFailedWindow::DoShowAnimation() {
    using enum AgentStatisticsType;
    FairyUIBase::DoShowAnimation();
    EngineNotifications::RaiseBagShow();
    AgentMgr& run = *AgentMgr::Instance();
    run.PlayerState = AgentState::Fail;
    const AgentCtrl* station = AgentCtrl::Instance.Get();
    // Without a station the text for the player's own fall is used, as it is when no friend was
    // lost.
    text_mission->SetTextId(station && station->HasLostFriend() ? "popup_lose_desc03" : "agent_down");
    text_score->SetText(run.GetScore(false));
    // Pairs each text field with the statistic it shows, so a new figure needs one more pair here
    // besides its field.
    for (const auto& [text, what] :
         {std::pair(&damage, Damage), std::pair(&kill, Kill), std::pair(&headshot, HeadKill),
          std::pair(&rocket, SpecialWeaponKill), std::pair(&revive, AgentStatisticsType::Revive),
          std::pair(&prop, PropKill)})
        (*text)->SetText(run.GetStatistics(what));
    offer->Turn(RunWays::RevivalsLeft() > 0 ? "revival" : "none");
    text_num->SetText(Texts::Say("event_fail", {std::to_string(RunWays::RevivalsLeft())}));
    ShowPrice(*text_diamond, ItemType::Diamond, RunWays::RevivalPrice());
    ShowRunRewards(list_reward);
    // Has to follow ShowRunRewards, since it counts the cells which that call has filled.
    lab_empty->SetVisible(list_reward->Count() == 0);
}

void AgentFailedWindow::PayDiamonds() {
    // Revive is handed over as the action to run on payment. When Cost returns false, the decision
    // is undone so that the player can choose again.
    if (!ItemManager::Instance()->Cost(ItemType::Diamond, RunWays::RevivalPrice(), RunWays::Revive, {},
                                       CostType::None, {.isOfAFight = true}))
        UndoDecision();
}

/// While he could still get up, another window asks first.
void AgentFailedWindow::Quit() {
    if (RunWays::RevivalsLeft() == 0)
        return RunWays::Leave();
    // This window stays beneath the question, so its buttons must be usable again if the player
    // closes that one.
    UndoDecision();
    ShowPanel(PanelName::ActivityWindow);
}
