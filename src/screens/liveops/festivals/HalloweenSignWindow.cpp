/*
 * Runs the gift week: one cell for each day, a claim with its animation, and a dressed figure.
 * Showing brings FestivalManager up to date and then raises HalloweenRefresh, which this window
 * also listens to, so Refresh draws the cells from there and again after each granted reward. A
 * tap goes through Claim, which locks the buttons until the animation ends. The figure is built
 * apart from the gifts and only if its bundle is already there.
 */
#include "screens/liveops/festivals/HalloweenSignWindow.h"

#include "app/audio/AudioManager.h"
#include "app/bundles/BundlesManager.h"
#include "app/ui/Texts.h"
#include "core/HouseNews.h"
#include "core/settings/TestNeed.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "screens/frontend/map/ChoosePanel.h"

FIELDS(HalloweenSignWindow, text_taskdesc_0, btn_close, btn_play, list_giftgroup, Ggraph_mode, show, close,
       owned, UIstate, download)
FIELDS(HalloweenSignWindow::Gift, gloader_reward, gloader_rewardbg, text_daynumber, state, get)

namespace {

constexpr const char *Wrapped = "ui://dbglzfg7h43x1si4p3d", *Taken = "ui://dbglzfg7h43x1si4p3e",
                     *Great = "ui://dbglzfg7cqtj1si4pk5";

FestivalManager& Week() { return *FestivalManager::Instance(); }

} // namespace

void HalloweenSignWindow::OnAddEvent() {
    OnClick(
        btn_close, [this] { HideAfter(close, &HalloweenSignWindow::DestoryCurPanel); }, UISound::Cancel);
    OnClick(btn_play, [this] {
        DestoryCurPanel();
        ChoosePanel::OpenFor(MissionType::Photo);
    });
    Listen(EngineNotifications::HalloweenRefresh, &HalloweenSignWindow::Refresh);
}

void HalloweenSignWindow::DoShowAnimation() {
    // These come before the notification below, since Refresh reads the day and the tasks from the
    // same manager.
    Week().CheckRefresh();
    Week().CheckJoinHallTime();
    Week().SaveTodayJoinHall();
    // Unlocks the buttons in case an earlier claim was cut off before its animation could do it.
    SetClaiming(false);
    show->Play();
    EngineNotifications::RaiseHalloweenRefresh(); // the hub's mark goes, too
    ShowFigure();
}

// --- The gifts

void HalloweenSignWindow::Refresh() {
    UIstate->Turn(Week().CurrentDay());
    // The day's task is a single step, so the line reads 0 of 1 or 1 of 1.
    text_taskdesc_0->SetText(
        Texts::Say("halloween_taskdesc", {Week().GetNowDayTaskComplete() ? "1" : "0", "1"}));
    list_giftgroup.Fill(Week().Days(), {this, &HalloweenSignWindow::ShowGift});
}

/// The great one of the last day can always be seen.
void HalloweenSignWindow::ShowGift(const Gift& cell, int day) {
    const FestivalManager& week = Week();
    const bool isTaken = week.IsRewardGot(day), isDone = week.IsTaskComplete(day);
    const bool isPast = day < week.CurrentDay(), isNow = day == week.CurrentDay();
    // A later day gives 0 and today without its task 1; the rest give 3 when taken and 2 when not.
    // With CurrentDay at 3, day 4 gives 0, day 3 gives 1 until its task is done, and day 2 gives 2
    // or 3.
    cell.state->Turn(!isPast && !isNow ? 0 : isNow && !isDone ? 1 : isTaken ? 3 : 2);
    cell.text_daynumber->SetText(Texts::Say("halloween_daynumber", {std::to_string(day + 1)}));
    // Days count from 0, so with seven of them the last is 6. It is tested first and keeps its
    // picture even when taken.
    const char* picture = day == week.Days() - 1 ? Great : (isPast || isDone) && isTaken ? Taken : Wrapped;
    cell.gloader_reward->SetIcon(picture);
    cell.gloader_rewardbg->SetIcon(picture);
    // The animation calls for attention while a gift is won but not taken. It has to be stopped
    // otherwise, as the same cell is filled again after the claim.
    if (isDone && !isTaken)
        cell.get->PlayAgain(-1);
    else
        cell.get->Stop();
    // Every cell gets the handler, also locked ones; Claim itself turns away days that are not
    // due.
    cell.self->clicked.Set({this, [this, day] { Claim(day); }});
}

/// Until it is granted nothing else can be pressed: another claim would take the place of this one.
void HalloweenSignWindow::Claim(int day) {
    if (Week().IsRewardGot(day) || !Week().IsTaskComplete(day))
        return;
    AudioManager::Instance()->PlaySound(UISound::Click);
    SetClaiming(true);
    // The reward is asked for only when the animation has ended. The buttons are freed first, and
    // the cells change once the grant calls back and raises the refresh.
    owned->Play([this, day] {
        SetClaiming(false);
        Week().GetHallReward(day, [] { EngineNotifications::RaiseHalloweenRefresh(); });
    });
}

void HalloweenSignWindow::SetClaiming(bool claiming) {
    btn_close->SetTouchable(!claiming);
    btn_play->SetTouchable(!claiming);
    list_giftgroup->SetTouchable(!claiming);
}

// --- The figure

void HalloweenSignWindow::ShowFigure() {
    const bool isHere = BundlesManager::Instance()->IsReady(BundledContent::AllEquip);
    download->Turn(isHere ? 0 : 1);
    // A figure that already stands is kept, so showing the window again does not make a second one
    // over it.
    if (!isHere || player_ || !TestNeed::Instance()->loadModel)
        return;
    const FestivalManager& week = Week();
    player_ = &GearLooks::GetPlayerSuitPlayer(week.HalloweenEquipmentPath);
    player_->place.SetLocalScale(week.halloweenScale);
    Ggraph_mode->height = EqimentPlayerCtrl::Room;
    Ggraph_mode->Hold(*player_);
    auto& figure = *player_->Get<EqimentPlayerCtrl>();
    // The extra turn is added to the angles the figure has once it is in the holder, not set in
    // their place.
    figure.InitRot(player_->place.Local().Angles() + week.halloweenRotate);
    figure.Stand(SeriesType::None);
}

void HalloweenSignWindow::OnDisabled() {
    // Clearing the pointer also lets the next ShowFigure build a new figure, since it leaves early
    // while player_ is set.
    if (player_)
        std::exchange(player_, nullptr)->Destroy();
}
