/*
 * Runs the HUD of a race: it turns touches and keys into steering and bursts for the car, and
 * shows health, energy, distance, score and kill streak. News of the car arrives through the
 * events bound in OnInit, while distance and score are also read each frame. Two guides stop the
 * clock, show a tip and then loop a hint until the player does what it asks; guide_ says which of
 * them is open. Car() is asked anew at each use, as the race can end while the panel remains.
 */
#include "screens/racing/RacingFightPanel.h"

#include "app/GameController.h"
#include "app/effects/bianyuanxueji.h"
#include "app/ui/FairyUIManager.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Racing.h"
#include "engine/input/Input.h"
#include "engine/ui/Arrows.h"
#include "engine/world/World.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "host/VXRSDK.h"
#include "rules/racing/RacingMgr.h"
#include "screens/fight/hud/FightKeys.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(ScoreTip, text_score, normal, mid, high)
FIELDS(RacingFightPanel, bar_hp, bar_dashplus, bar_2, hp_title, text_name, btn_leftarrow, btn_rightarrow,
       btn_pause, btn_dash, text_score, text_mile, ScoreAdd, TipShow, com_kill, text_killnumber,
       Ggraph_dasheffect, Ggraph_effect_blood, dashState, HpShake, arrowGuild, dashGuid)

namespace {

// Null when there is no race or it has no car, so callers test it before use.
RacingCarCtrl* Car() {
    const Ref<RacingCtrl>& race = RacingCtrl::Instance;
    return race ? race->carCtrl.Get() : nullptr;
}

// Each step begins at its round number: 9 hits give 1, 10 give 1.2, 99 give 1.45 and 100 give
// 1.74.
float ScaleOf(int streak) {
    return streak < 10 ? 1 : streak < 30 ? 1.2f : streak < 50 ? 1.32f : streak < 100 ? 1.45f : 1.74f;
}

} // namespace

void RacingFightPanel::OnInit() {
    blood_ = Hold("particles/Scene/bianyuanxueji", *Ggraph_effect_blood);
    flames_ = Hold("particles/UI/jiasuxiaoguo", *Ggraph_dasheffect);
    mainUI->Add<ui::Arrows>(); // they steer
    FightKeys::ShowKey("steerLeft", *btn_leftarrow);
    FightKeys::ShowKey("steerRight", *btn_rightarrow);
    FightKeys::ShowKey("nitro", *btn_dash);
    FightKeys::ShowKey("pause", *btn_pause);
    namespace Hub = EngineNotifications;
    Listen(Hub::RacingCarHpChanged, &RacingFightPanel::RacingHpCtrl);
    Listen(Hub::RacingCarEnergyed, &RacingFightPanel::CtrlTrudgeShow);
    Listen(Hub::RacingCarScoreShow, &RacingFightPanel::CtrlScoreShow);
    Listen(Hub::RacingZombieDead, &RacingFightPanel::CtrlZombieDeadBloodShow);
    Listen(RacingCtrl::FirstTrackPassed, &RacingFightPanel::CheckGuidDash);
}

// Clones a template into the holder and returns it, or null when the template isn't found. That is
// why blood_ and flames_ are tested wherever they are used.
Ref<SceneObject> RacingFightPanel::Hold(const char* effect, ui::Holder& holder) {
    World& world = World::Current();
    const SceneObject* original = world.templates.Find(effect);
    if (!original)
        return nullptr;
    SceneObject& held = world.Clone(*original);
    holder.Hold(held);
    return &held;
}

// The panel made these two clones itself and ends them with itself.
void RacingFightPanel::OnDestroyed() {
    for (const Ref<SceneObject>& held : {blood_, flames_})
        if (held)
            held->Destroy();
}

void RacingFightPanel::OnAddEvent() {
    const auto steer = [this](const Ref<ui::Button>& arrow, void (RacingFightPanel::*way)()) {
        ui::LongPressGesture& press = arrow->LongPress();
        // Without delay or interval the car answers at the first touch and is steered on for as
        // long as the finger stays.
        press.delay = press.interval = 0;
        press.pressed.Add({this, way});
        press.ended.Add({this, &RacingFightPanel::LetGo});
        arrow->clicked.Set({this, &RacingFightPanel::LearnSteering});
    };
    steer(btn_leftarrow, &RacingFightPanel::SteerLeft);
    steer(btn_rightarrow, &RacingFightPanel::SteerRight);
    OnClick(btn_pause, &MissionCtrl::Pause);
    OnClick(btn_dash, &RacingFightPanel::Dash); // for the key; a finger doesn't wait until it is lifted
    // A tap can reach Dash twice, at the touch and again at the click. CheckBurstReady decides
    // each time whether a burst starts.
    btn_dash->touchBegan.Set({this, [this](const ui::Touch&) { Dash(); }});
}

void RacingFightPanel::OnLanguageChange() {
    const RacingEntity* race = GameController::Instance()->CurRacingEntity();
    text_name->SetText(race ? TranslateText(race->title) : "");
}

void RacingFightPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    OnLanguageChange();
    // A guide still waiting from the last race would otherwise come up in this one.
    StopRoutines(); // of the race before
    guide_ = Guide::None;
    killnum_ = 0;
    steers_ = false;
    arrowGuild->Stop();
    dashGuid->Stop();
    TipShow->Stop();
    const RacingCarCtrl* car = Car();
    if (!car)
        return;
    // The health at the start sets the full length of both bars, so this has to come before any
    // hit is shown.
    RacingHpCtrl(static_cast<int>(car->curHp), true);
    bar_dashplus->SetFull(static_cast<float>(car->maxEnergy));
    bar_dashplus->SetValue(0);
    CtrlTrudgeShow(car->curEnergy);
    // ShowRun dereferences the race without a test; a car was found above, so there is one.
    ShowRun();
    Start(CheckGuidArrow());
}

// --- What the player does

void RacingFightPanel::SteerLeft() {
    if (RacingCarCtrl* car = Car())
        car->TurningLeft();
}
void RacingFightPanel::SteerRight() {
    if (RacingCarCtrl* car = Car())
        car->TurningRight();
}
void RacingFightPanel::LetGo() {
    if (RacingCarCtrl* car = Car())
        car->ChangeDir(RacingCarCtrl::Dir::Forward);
}

void RacingFightPanel::Dash() {
    if (RacingCarCtrl* car = Car(); car && car->CheckBurstReady())
        car->ChangeRunningMode(RacingCarCtrl::RunningMode::Burst);
    // Outside the test on purpose of the guide: trying to dash ends the hint, even if no burst
    // began.
    EndGuide(Guide::Dash, dashGuid);
}

void RacingFightPanel::ReadKeys() {
    const input::Input& input = input::Input::Current();
    const bool left = input.IsHeld("steerLeft"), right = input.IsHeld("steerRight");
    if (input.IsPressed("steerLeft") || input.IsPressed("steerRight"))
        LearnSteering();
    // Both keys held cancel each other out and count as none.
    if (left != right)
        left ? SteerLeft() : SteerRight();
    else if (steers_)
        LetGo();
    // Remembers whether the keys steered in this frame. LetGo then comes once, when they stop, and
    // not on every idle frame, where it would undo steering by touch.
    steers_ = left != right;
    // Goes through the button, so the key obeys the same enabled state as a finger and runs the
    // same handler.
    if (input.IsPressed("nitro") && btn_dash->IsEnabled())
        btn_dash->Click();
}

/// A van that has won rolls on straight, whatever is still held.
void RacingFightPanel::OnFrame() {
    if (!input::Input::Current().HasFocus())
        OnPaused(true);
    if (!RacingCtrl::IsDriving()) {
        // The exchange clears the flag as it reads it, so the wheel is let go once and not on
        // every frame after the race.
        if (std::exchange(steers_, false))
            LetGo();
        return;
    }
    ShowRun();
    FairyUIManager& windows = *FairyUIManager::Instance();
    // Stands before the keys are read, since ReadKeys is skipped while a window awaits an answer.
    if (guide_ == Guide::Dash && windows.PanelIsShow(PanelName::GameTipWindow) &&
        input::Input::Current().IsPressed("nitro"))
        windows.HidePanelNew(PanelName::GameTipWindow); // which asks for this key; it then counts as ever
    // A stopped clock means a pause or a guide, and keys mustn't steer then.
    if (GetWorld().clock.scale > 0 && !windows.AwaitsAnswer(this))
        ReadKeys();
}

void RacingFightPanel::OnPaused(bool paused) {
    // Without focus OnFrame calls this on every frame. A running video takes the focus without a
    // pause being wanted, and a window that already awaits an answer isn't covered by another.
    if (paused && !VXRSDK::isVideoRunning() && !FairyUIManager::Instance()->AwaitsAnswer(this))
        MissionCtrl::Pause();
}

// --- What shows

void RacingFightPanel::RacingHpCtrl(int hp, bool isFull) {
    constexpr float trailSeconds = 0.8f;
    // A hit may take more than is left; -5 is shown as 0.
    hp = std::max(hp, 0);
    if (isFull) {
        bar_hp->SetFull(static_cast<float>(hp));
        bar_2->SetFull(static_cast<float>(hp));
    } else if (hp != shownHp_ && !HpShake->IsPlaying()) {
        // A shake still running isn't started over by the next hit, nor does an unchanged value
        // start one.
        HpShake->Play();
    }
    shownHp_ = hp;
    bar_hp->SetValue(static_cast<float>(hp));
    // The front bar jumps to the new value while this one follows over 0.8 seconds, which leaves
    // the loss visible for a moment.
    bar_2->TweenTo(static_cast<float>(hp), trailSeconds);
    // The second number is the bar's full length: 85 left of 120 reads 85/120.
    hp_title->SetText(std::to_string(hp) + "/" + std::to_string(static_cast<int>(std::ceil(bar_hp->Full()))));
}

void RacingFightPanel::CtrlTrudgeShow(int energy) {
    constexpr float seconds = 0.2f;
    const RacingCarCtrl* car = Car();
    if (!car)
        return;
    const bool burns = car->runningMode == RacingCarCtrl::RunningMode::Burst;
    // With a maximum of 100, 99 isn't ready and 100 is. While a burst runs, no amount of energy
    // counts as ready.
    const bool isReady = !burns && energy >= car->maxEnergy;
    bar_dashplus->TweenTo(static_cast<float>(energy), seconds);
    // Page 1 serves both a full bar and a running burst, but the button is enabled for the full
    // bar alone.
    dashState->Turn(burns || isReady ? 1 : 0);
    btn_dash->SetEnabled(isReady);
    Ggraph_dasheffect->SetVisible(burns);
    if (flames_)
        flames_->SetActive(burns);
}

void RacingFightPanel::ShowRun() {
    // Needs a race: OnFrame comes here only while driving, DoShowAnimation only after it has found
    // a car.
    const RacingCtrl& race = *RacingCtrl::Instance;
    text_mile->SetText(RacingMgr::Miles(static_cast<float>(race.maxDis)));
    CtrlScoreShow(race.GetCurScore());
}

void RacingFightPanel::CtrlScoreShow(int score) { text_score->SetText(score); }

// Puts a flying score where the zombie fell, and counts the hit toward the streak. Level 1 takes
// the normal flight, 2 the middle one, and any other the high one.
void RacingFightPanel::CtrlZombieDeadBloodShow(int level, glm::vec3 place, int score) {
    const auto tip = ui::AddView<ScoreTip>(*mainUI);
    tip.text_score->SetText("+" + std::to_string(score));
    // Half the size is taken off to centre the tip: a point at 300, 200 and a tip of 80 by 40 give
    // 260, 180.
    tip.self->SetPosition(mainUI->FromScreen(place) - tip.self->Size() / 2.f);
    const Ref<ui::Transition>& flight = level == 1 ? tip.normal : level == 2 ? tip.mid : tip.high;
    // Each tip is a view of its own and frees itself when its flight ends, so several can be in
    // the air at once.
    flight->Play({tip.self.Get(), &ui::Object::Free});
    if (auto* blood = blood_ ? blood_->Get<bianyuanxueji>() : nullptr)
        blood->ShowBlood();
    ScoreAdd->Play();
    ShowStreak();
}

/// Lasts as long as one hit follows the other while the counter still shows.
void RacingFightPanel::ShowStreak() {
    ++killnum_;
    // The race keeps the longest streak, so a shorter one after it changes nothing.
    if (const Ref<RacingCtrl> race = RacingCtrl::Instance;
        race && race->KillHoldTime < killnum_ && race->KillHoldTime <= ConstsHelper::RACING_KillMaxCount)
        race->KillHoldTime = killnum_;
    com_kill->SetScale(glm::vec2(ScaleOf(killnum_)));
    text_killnumber->SetText(killnum_);
    TipShow->Play({this, [this] { killnum_ = 0; }});
}

// --- The two guides

/// One that comes due while the race does not run waits for the next race.
Routine RacingFightPanel::CheckGuidArrow() {
    co_await RealSeconds(2);
    ShowGuide(Guide::Steering, "tip037", arrowGuild);
}

Routine RacingFightPanel::GuideDash() {
    co_await RealSeconds(0.3);
    ShowGuide(Guide::Dash, "tip038", dashGuid);
}

void RacingFightPanel::ShowGuide(Guide guide, const char* tip, const Ref<ui::Transition>& hint) {
    // A tip is shown once: the callback below records it, and only a tip with no record passes.
    if (!RacingCtrl::IsDriving() || VariousTimesManager::Instance()->GetGameTipTimes(tip) != 0)
        return;
    // The world stands still while the tip is read. The car is let go as well, or a key or finger
    // lifted meanwhile could leave it turning.
    GetWorld().clock.scale = 0;
    LetGo();
    // Set before the tip opens, as OnFrame uses it to let the nitro key close the dash tip.
    guide_ = guide;
    // The rest waits for the tip's closing: the tip is recorded, the clock runs again, and the
    // hint loops until EndGuide stops it.
    GuidManager::Instance()->ShowGameTipWindow(tip, WhileAlive([this, tip, hint] {
                                                   VariousTimesManager::Instance()->SetGameTipTimes(tip);
                                                   GetWorld().clock.scale = 1; // nothing pauses below it
                                                   // The steering hint may still be looping when the
                                                   // dash guide comes, and guide_ no longer names it.
                                                   arrowGuild->Stop();
                                                   hint->PlayAgain(-1);
                                               }));
}

void RacingFightPanel::LearnSteering() { EndGuide(Guide::Steering, arrowGuild); }

// Only the open guide can be ended, so steering doesn't stop the hint for the dash, nor the other
// way round.
void RacingFightPanel::EndGuide(Guide guide, const Ref<ui::Transition>& hint) {
    if (guide_ != guide)
        return;
    guide_ = Guide::None;
    hint->Stop();
}
