/*
 * Plays the opening of a reward box and leads on to the success window. Open starts the animation
 * and two timers, ShowReward hands the box's contents to the reward window, and closing that one
 * brings up the result and destroys this panel.
 */
#include "screens/agent/AirDropWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"
#include "core/PanelName.h"
#include "rules/agent/AgentMgr.h"
#include "screens/arsenal/showing/WeaponView.h"

FIELDS(AirDropWindow, btn_open, Ggraph_effect, AirDrop)

namespace {
constexpr const char* Box = "ui://UISpine/AirDropBox";
constexpr double SecondsToBurst = 1, SecondsToReward = 0.5;
} // namespace

void AirDropWindow::OnAddEvent() {
    HoldEffect(*Ggraph_effect, "particles/UI/Baoxiang01");
    OnDecision(btn_open, &AirDropWindow::Open);
}

void AirDropWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    Ggraph_effect->SetVisible(false);
    AirDrop->Animate(Box, "still", true);
}

void AirDropWindow::Open() {
    AudioManager::Instance()->PlaySound(UISound::BoxOpen);
    // Counts from the click, whereas the reward's half second starts when the opening transition
    // ends. The two do not wait for each other.
    AfterRealSeconds(SecondsToBurst, [this] { Ggraph_effect->SetVisible(true); });
    // The looping idle has to stop first, or both transitions would run on the same content.
    AirDrop->Content().Get<ui::Transition>("still").Stop();
    AirDrop->Content().Get<ui::Transition>("open").Play(
        {this, [this] { AfterRealSeconds(SecondsToReward, &AirDropWindow::ShowReward); }});
}

void AirDropWindow::ShowReward() {
    // Runs when the reward window closes, so this panel must last until then. The result is shown
    // before the panel goes.
    const auto goOn = WhileAlive([this] {
        ShowPanel(PanelName::AgentSuccessWindow);
        DestoryCurPanel();
    });
    FairyUIManager::Instance()->ShowGetRewardWindow(
        {.listGetRewardItems = AgentMgr::Instance()->GetBoxTreasureReward(), .closeAction = goOn});
}

void AirDropWindow::OnDestroyed() {
    // Both the holder and its effect may be absent by now, so each is checked.
    if (SceneObject* effect = Ggraph_effect ? Ggraph_effect->Held() : nullptr)
        effect->Destroy();
}
