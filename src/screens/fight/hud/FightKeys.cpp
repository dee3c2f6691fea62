#include "screens/fight/hud/FightKeys.h"

#include "engine/input/Input.h"
#include "gameplay/missions/MissionCtrl.h"
#include "screens/fight/hud/FightingPanel.h"

namespace {

constexpr float ZoomStep = 10, LeastOpened = 25; // of 100

void Click(ui::Button& button) {
    if (button.IsOnScreen())
        button.Click();
}

} // namespace

void FightKeys::OnCreated() {
    panel_ = Object().Get<FightingPanel>();
    const input::Actions& actions = input::Input::Current().GetActions();
    const auto name = [&](const char* cap, std::string_view action) {
        auto& shown = panel_->mainUI->Get<ui::Group>(cap);
        shown.SetText(std::string(input::KeyCap(actions.Keys(action).front())));
        shown.SetVisible(true);
    };
    name("btn_shoot.key", "fire");
    name("btn_reload.key", "reload");
    name("btn_pause.key", "pause");
    name("slider_gun.wheel", "zoomIn");
    name("slider_gun.open", "scope");
}

void FightKeys::OnDisabled() { input::Input::Current().HoldMouse(false); }

/// The press that lets the fight begin or go on is not one of the fight.
void FightKeys::OnFrame() {
    input::Input& input = input::Input::Current();
    const bool runs = MissionCtrl::IsSniping();
    input.HoldMouse(runs);
    if (!std::exchange(ran_, runs) || !runs)
        return;
    if (input.IsPressed("pause"))
        return panel_->Pause();
    if (input.IsPressed("fire"))
        Click(*panel_->btn_shoot);
    if (input.IsPressed("reload"))
        Click(*panel_->btn_reload);
    const float zoom = panel_->slider_gun->Value();
    if (input.IsPressed("scope"))
        Turn(zoom > 0 ? 0 : std::max(opened_, LeastOpened));
    else if (input.IsPressed("zoomIn"))
        Turn(zoom + ZoomStep);
    else if (input.IsPressed("zoomOut"))
        Turn(zoom - ZoomStep);
}

void FightKeys::Turn(float zoom) {
    ui::Slider& slider = *panel_->slider_gun;
    zoom = std::clamp(zoom, 0.f, slider.Full());
    if (!slider.IsOnScreen() || !slider.IsEnabled() || !panel_->slider_grip->IsTouchable() ||
        zoom == slider.Value())
        return;
    if (zoom > 0)
        opened_ = zoom;
    slider.SetValue(zoom);
    slider.moved.Raise(zoom);
}
