/*
 * Presents a won turn, a finished run or the end of a race in one window. The current mode rules
 * pick the page: ShowRun fills in the agent's statistics and rewards, ShowRace the distance, the
 * tokens and a 3D model of the car. Next then loads another turn, or collects the run's reward and
 * returns to the activity panel. The car belongs to this window and is freed before a new one is
 * built and when the window is destroyed.
 */
#include "screens/agent/AgentSuccessWindow.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "core/scene/GameObjectUtil.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/racing/RacingCtrl.h"
#include "rules/agent/AgentMgr.h"
#include "rules/economy/ItemManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"

FIELDS(AgentSuccessWindow, EventType, run, SuccessLihua, text_score, text_miles, Ggraph_mode_car, damage,
       kill, headshot, rocket, revive, prop, list_reward, btn_bag, btn_next, btn_quit)

namespace {

bool IsRun() { return ModeRules::Current().isRun; }
AgentMgr& Agent() { return *AgentMgr::Instance(); }
// A run without a current mission counts as over, so Next collects the reward and does not load
// another turn.
bool IsRunOver() { return !Agent().CurAgentMission || Agent().CurAgentMission->CheckComplete(); }

} // namespace

void AgentSuccessWindow::OnAddEvent() {
    SuccessLihua->Animate("ui://UISpine/SuccessLihua", "yanhua", true);
    OnClick(btn_bag, [] { ShowPanel(PanelName::BagWindow); });
    OnClick(btn_quit, &AgentSuccessWindow::Quit, UISound::Cancel);
    OnDecision(btn_next, &AgentSuccessWindow::Next);
}

void AgentSuccessWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    AudioManager::Instance()->StopMusic();
    AudioManager::Instance()->PlaySound(UISound::Win);
    EventType->Turn(IsRun() ? "agent" : "racing");
    // A race whose controller is already gone turns the page but leaves its fields unfilled.
    if (IsRun())
        ShowRun();
    else if (RacingCtrl::Instance)
        ShowRace(*RacingCtrl::Instance);
}

void AgentSuccessWindow::ShowRun() {
    using enum AgentStatisticsType;
    EngineNotifications::RaiseBagShow();
    // ActivityWindow reads this state: on Victory its continue button loads the next scene and
    // does not resume a paused fight.
    Agent().PlayerState = AgentState::Victory;
    text_score->SetText(Agent().GetScore(true));
    const auto show = [](const ui::Child<ui::Text>& text, AgentStatisticsType what) {
        text->SetText(Agent().GetStatistics(what));
    };
    show(damage, Damage);
    show(kill, Kill);
    show(headshot, HeadKill);
    show(rocket, SpecialWeaponKill);
    show(revive, Revive);
    show(prop, PropKill);
    // The same test decides in Next, so page and button agree on whether turns are left.
    run->Turn(IsRunOver() ? "whole" : "open");
    ShowRunRewards(list_reward);
}

// --- A race

void AgentSuccessWindow::ShowRace(const RacingCtrl& race) {
    // Asked once and copied into the cell's lambda, which therefore holds no reference to the
    // race.
    const int tokens = race.GetTokenInfinite();
    ShowCar();
    text_score->SetText(race.GetCurScore());
    text_miles->SetText(RacingMgr::Miles(static_cast<float>(race.maxDis)));
    list_reward.Fill(1, [tokens](const RunReward& cell, int) {
        cell.gloader_di->SetIcon(ItemManager::GetItemBGUrl("Token"));
        cell.icon->SetIcon(ItemManager::GetItemURL("Token"));
        cell.title->SetText("×" + std::to_string(tokens));
        // The cell is shared with the run's rewards, and these parts have no use for a plain token
        // count.
        for (const Ref<ui::Object>& part : {cell.img_ex, Ref<ui::Object>(cell.text_desc), cell.di})
            part->SetVisible(false);
        // An empty handler replaces whatever a click on the cell did before.
        cell.btn_1->clicked.Set([] {});
        cell.self->SetVisible(true);
    });
}

void AgentSuccessWindow::ShowCar() {
    constexpr glm::vec3 turned{-8, 218, 0};
    constexpr float middle = 1.25f; ///< metres above the ground
    // Drops the car of an earlier showing, or it would stay behind when car_ is set anew.
    FreeCar();
    const RacingCarEntity* row =
        ConfigManager::Instance()->GetRacingCarEntity(RacingCarMgr::Instance()->curCarID);
    const SceneObject* model =
        row ? GetWorld().templates.Find("Prefabs/Racing/CarModel/UI/" + row->carUIPath) : nullptr;
    // An unknown car or a missing prefab leaves the holder without a model, and the rest of the
    // page still works.
    if (!model)
        return;
    car_ = &GetWorld().Create("Car", &Ggraph_mode_car->Scene());
    car_->place.SetLocalAngles(turned);
    // The model hangs 1.25 below its parent, so the parent's origin, around which it is turned,
    // lies at the middle of the car and not at its wheels.
    GetWorld().Clone(*model, car_.Get(), {.position = {0, -middle, 0}});
    // Follows the cloning, so that the model is already under the car when the layer is set.
    GameObjectUtil::SetLayer(*car_, "UI");
    Ggraph_mode_car->height = 3.4f;
    Ggraph_mode_car->Hold(*car_);
}

void AgentSuccessWindow::FreeCar() {
    if (car_)
        car_->DestroyNow();
}

// --- The way on

void AgentSuccessWindow::Next() {
    if (IsRun() && !IsRunOver()) {
        // Hiding waits one frame, while the scene load is started right away.
        AfterFrames(1, &AgentSuccessWindow::HideCurPanel);
        LoadingSceneManager::LoadScene();
        // Clears Victory, so the next turn does not begin with the state of the last.
        Agent().PlayerState = AgentState::Idle;
        return;
    }
    // Reached by a run that is over. The reward is collected before the load leads away from this
    // window, and a race skips this step.
    if (IsRun())
        Agent().CollectReward();
    LoadingSceneManager::LoadUI(PanelName::ActivityPanel);
}

/// The way out of a run asks first.
void AgentSuccessWindow::Quit() {
    if (IsRun())
        ShowPanel(PanelName::ActivityWindow);
    else
        LoadingSceneManager::LoadUI(PanelName::ActivityPanel);
}
