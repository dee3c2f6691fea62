#include "screens/fight/hud/FightKeys.h"

#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "engine/input/Input.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/ui/files/Kit.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "host/VXRSDK.h"

namespace {

/// In degrees. Somebody who stands where the player looks is a twelfth of the picture high, and is told from
/// others.
float FittingView() {
    constexpr float tall = 12 * 1.8f, farthest = 150, acrossASquare = 60;
    constexpr std::uint32_t sights = 1u << static_cast<int>(LayerType::Layer_Scene);
    const Place& eye = MissionCtrl::Player()->playerCamera->GetPlace();
    const auto seen = picture::FirstSeen(eye.Position(), eye.Forward(), farthest, sights);
    return glm::degrees(2 * std::atan(tall / 2 / (seen ? seen->distance : acrossASquare)));
}

} // namespace

/// The first fight makes this when it begins; later ones find it.
void FightKeys::OnCreated() {
    FightBegins();
    Listen(EngineNotifications::MissionStateChanged, &FightKeys::MissionStateChangedCallback);
}

void FightKeys::MissionStateChangedCallback(MissionState old, MissionState) {
    if (old == MissionState::Briefing)
        FightBegins();
}

void FightKeys::FightBegins() { RestTrigger(std::exchange(beginsByItself, false) ? 1.5 : 0.5); }

void FightKeys::RestTrigger(double seconds) {
    firesFrom_ = std::max(firesFrom_, GetWorld().clock.realNow + seconds);
}

void FightKeys::Bind(std::string_view action, const Ref<ui::Button>& button) {
    buttons_.emplace_back(action, button);
    ShowKey(action, *button);
}

void FightKeys::BindZoom(const Ref<ui::Slider>& slider) {
    slider_ = slider;
    ShowKey("zoomIn", *slider, "wheel");
    ShowKey("scope", *slider, "open");
}

void FightKeys::ShowKey(std::string_view action, const ui::Group& control, std::string_view cap) {
    ui::Object* shown = control.Find(cap);
    if (!shown)
        return;
    const std::string name(input::KeyCap(input::Input::Current().GetActions().Keys(action).front()));
    const std::string word = "key_" + name; // what has no letter on it is called otherwise in each language
    if (ui::Kit::Current().HasText(word))
        shown->SetTextId(word);
    else
        shown->SetText(name);
    shown->SetVisible(true);
}

/// The pointer comes back where no window that comes over a fight has a button, so that whoever goes on
/// firing presses nothing.
void FightKeys::Hold(bool hold) {
    constexpr glm::vec2 free{1 / 2.f, 23 / 24.f}; // of the screen, from the lower left
    if (std::exchange(holds_, hold) == hold)
        return;
    input::Input& input = input::Input::Current();
    input.HoldMouse(hold);
    if (!hold)
        input.MovePointer(free * glm::vec2(picture::ScreenSize()));
}

/// Another window is no reason to miss the target. Beneath a film the time stands still already.
void FightKeys::OnPaused(bool paused) {
    if (!paused || VXRSDK::isVideoRunning())
        return;
    isPauseDue_ = isSuspended_;
    if (!isPauseDue_)
        MissionCtrl::Pause();
}

void FightKeys::Suspend(bool suspend) {
    isSuspended_ = suspend;
    if (!suspend && std::exchange(isPauseDue_, false))
        MissionCtrl::Pause();
}

/// The press that lets the fight begin or go on is not one of the fight. What is locked for fingers, since
/// hands work at the weapon, takes keys: the weapon obeys them when it can.
void FightKeys::OnFrame() {
    if (!input::Input::Current().HasFocus())
        OnPaused(true);
    const bool held = holds_;
    Hold(MissionCtrl::IsSniping() && !VXRSDK::isVideoRunning() &&
         !FairyUIManager::Instance()->AwaitsAnswer(Object().Get<FairyUIBase>()));
    const input::Input& input = input::Input::Current();
    if (!holds_ && !input.Touches().empty())
        RestTrigger(0.5);
    if (!held || !holds_)
        return;
    if (slider_ && MissionCtrl::IsSniping())
        ReadZoom();
    if (isSuspended_)
        return;
    if (input.IsPressed("pause"))
        MissionCtrl::Pause();
    for (const auto& [action, button] : buttons_)
        if (input.IsPressed(action) && MissionCtrl::IsSniping() && button->IsOnScreen() &&
            (action != "fire" || GetWorld().clock.realNow >= firesFrom_))
            button->clicked.Raise(*button);
}

void FightKeys::ReadZoom() {
    constexpr float step = 10; // of 100
    const input::Input& input = input::Input::Current();
    const float zoom = slider_->Value();
    if (input.IsPressed("scope"))
        Turn(zoom > 0 ? 0 : ZoomToOpen());
    else if (const bool isIn = input.IsPressed("zoomIn"); isIn || input.IsPressed("zoomOut")) {
        Turn(isIn ? zoom + step : zoom - step);
        if (slider_->Value() != zoom)
            chosen_ = slider_->Value();
    }
}

float FightKeys::ZoomToOpen() const {
    constexpr float least = 25;
    const CameraPlayer& view = *MissionCtrl::Player()->playerCameraCtrl();
    const float fitting =
        fitsView ? 100 * (view.maxFOV - FittingView()) / (view.maxFOV - view.minFOV) : least;
    return std::max(chosen_ > 0 ? chosen_ : fitting, least);
}

void FightKeys::Turn(float zoom) {
    ui::Slider& slider = *slider_;
    zoom = std::clamp(zoom, 0.f, slider.Full());
    if (!slider.IsOnScreen() || zoom == slider.Value())
        return;
    slider.SetValue(zoom);
    slider.moved.Raise(zoom);
}
