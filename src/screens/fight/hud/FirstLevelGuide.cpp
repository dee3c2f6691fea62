/*
 * Leads a beginner through zoom and trigger with timed bubbles. Begin starts Lead, which hides the
 * controls and returns the zoom after 5 + 3 seconds. The panel then reports slider moves to
 * ZoomStep, and the first one that goes far enough starts HandOver, which returns fire and reload.
 */
#include "screens/fight/hud/FirstLevelGuide.h"

#include "app/GameManager.h"
#include "core/settings/VariousTimesManager.h"
#include "screens/fight/hud/FightingPanel.h"

FIELDS(FirstLevelGuide, Com_guide1, Com_guide2, Com_guide3, Com_guide4, Com_guide5, Com_guide6)
FIELDS(FirstLevelGuide::Bubble, Text_tip1)

void FirstLevelGuide::OnCreated() {
    panel_ = Object().Get<FightingPanel>();
    ui::Bind(*panel_->mainUI, *this);
}

void FirstLevelGuide::Begin() {
    // Stops the routines of an earlier show first, so that an old wait cannot change the controls
    // in the new one.
    End();
    // True while the level has not been won yet. End does not reset it, so IsLeading holds on
    // after the bubbles are gone.
    levelPass_1 = VariousTimesManager::Instance()->GetMissionSuccessTimes("Main_01_01") == 0;
    step = 0;
    if (levelPass_1)
        Start(Lead());
}

void FirstLevelGuide::End() {
    StopRoutines();
    Say(0, "");
}

Routine FirstLevelGuide::Lead() {
    ShowTrigger(false);
    panel_->slider_gun->SetVisible(false);
    panel_->ShowStatus(false);
    Say(1, "Program_01");
    co_await Seconds(5);
    Say(2, "Program_02");
    panel_->ShowStatus(false);
    co_await Seconds(3);
    panel_->slider_gun->SetVisible(true);
    Say(3, "Program_03");
    panel_->ShowStatus(false);
}

bool FirstLevelGuide::ZoomStep(float value) {
    constexpr float farEnough = 25;
    if (value < farEnough)
        return true;
    // Counts only turns to 25 or more: the first makes step 1 and starts HandOver, later ones
    // return false, so HandOver runs once per show.
    if (++step > 1)
        return false;
    Start(HandOver());
    return true;
}

Routine FirstLevelGuide::HandOver() {
    Say(4, "Program_04");
    co_await Seconds(2);
    ShowTrigger(true);
    panel_->ShowStatus(true);
    Say(GameManager::Instance()->GameLayout() != 0 ? 6 : 5, "Program_05");
}

void FirstLevelGuide::ShowTrigger(bool show) {
    panel_->btn_shoot->SetVisible(show);
    panel_->btn_reload->SetVisible(show);
}

void FirstLevelGuide::Say(int bubble, const char* textId) {
    const std::array bubbles{Com_guide1, Com_guide2, Com_guide3, Com_guide4, Com_guide5, Com_guide6};
    for (const Bubble& each : bubbles)
        each.self->SetVisible(false);
    if (bubble == 0)
        return;
    // Bubbles are numbered from 1 and the array from 0; a number above 6 makes at() throw.
    const Bubble& shown = bubbles.at(static_cast<std::size_t>(bubble - 1));
    shown.Text_tip1->SetTextId(textId);
    shown.self->SetVisible(true);
}
