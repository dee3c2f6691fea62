/*
 * Gives one free turn and one turn for a film at each show. Once the free prize is taken the
 * buttons come back for the film, and after the prize of the second wheel the window fades out.
 * Both turns go through Turn, which locks the buttons, moves the disc to the place that BoxManager
 * has drawn and calls grant a moment after it stands. The callbacks of the prizes decide what can
 * be pressed next.
 */
#include "screens/economy/wheels/SpinWindow.h"

#include "app/audio/AudioManager.h"
#include "core/DebugUtil.h"
#include "core/settings/VariousTimesManager.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(SpinWindow, com_spine, com_spine_ads, btn_start, btn_ads, btn_return, bg, Ggraph_Mode, c1)

namespace {

// Where a field fills the 45 degrees between two pegs, this leaves at least 22.5 - 13 = 9.5 to the
// nearest peg, beyond the 7 within which a peg pushes the pointer.
constexpr float StopsWithin = 13; ///< degrees from the middle of a field
constexpr float SecondsUntilPrize = 0.5f, SecondsOfFade = 0.3f;
constexpr std::string_view WheelTip = "tip031";

} // namespace

void SpinWindow::OnAddEvent() {
    OnClick(btn_return, &SpinWindow::HideCurPanel, UISound::Cancel);
    OnClick(btn_start, [this] { NormalTime > 0 ? TurnFree() : ShowTip(TranslateText("spin_notround")); });
    mainUI->clicked.Set({this, [this] {
                             com_spine.Finish();
                             com_spine_ads.Finish();
                         }});
    OnClick(btn_ads, [this] {
        if (SpecialTime > 0)
            QVSDKManager::Instance()->ShowAdAndVideo(SpinFilm, WhileAlive([this] { TurnForFilm(); }));
        else
            ShowTip(TranslateText("spin_notround"));
    });
}

void SpinWindow::DoShowAnimation() {
    const BoxManager& prizes = *BoxManager::Instance();
    ShowPrizes(com_spine, prizes.SpinNormalRewardList);
    ShowPrizes(com_spine_ads, prizes.SpinSpecialRewardList);
    // Turns don't add up: whatever was used or left before, a show starts with one of each.
    NormalTime = SpecialTime = 1;
    c1->Turn("free");
    bg->SetAlpha(1);
    SetButtonsLive(true);
    if (!ctrl)
        ctrl = StandSpectator(*Ggraph_Mode);
    ShowFirstTip();
}

void SpinWindow::OnDisabled() {
    if (ctrl)
        std::exchange(ctrl, nullptr)->Object().Destroy();
}

void SpinWindow::ShowPrizes(const PrizeWheel& wheel, const std::vector<ItemSnatch>& prizes) {
    // The index in the list is the place on the disc, from lab0 on. TurnFree relies on this when
    // it pays out the prize at the drawn place.
    for (int place = 0; const ItemSnatch& prize : prizes) {
        ui::Group& label = wheel.Label("lab", place++);
        label.SetText("×" + std::to_string(BoxManager::GetUncertainReward(prize)));
        label.SetIcon(LotteryManager::GetURL(prize));
    }
    wheel.SetTurn(wheel.disc->Turn());
}

void SpinWindow::ShowFirstTip() {
    // The count is set in the callback of the tip, so a tip that never gets that far comes again
    // at the next show.
    if (VariousTimesManager::Instance()->GetGameTipTimes(WheelTip) == 0)
        GuidManager::Instance()->ShowGameTipWindow(
            WheelTip, [] { VariousTimesManager::Instance()->SetGameTipTimes(WheelTip); });
}

void SpinWindow::SetButtonsLive(bool live) const {
    for (const Ref<ui::Object>& button : {btn_start, btn_ads, btn_return})
        button->SetTouchable(live);
}

void SpinWindow::Turn(const PrizeWheel& wheel, int place, const std::function<void()>& grant) {
    SetButtonsLive(false);
    ctrl->ChangeState(EqimentPlayerCtrl::State::SPECAIL);
    AudioManager::Instance()->PlaySound(UISound::SpinLoop, true);
    // Here the label itself marks the middle of the field. A label at 90 with a shift of -5 gives
    // 85, and four rounds then end at 4 * 360 - 85 = 1355.
    const float angle = wheel.Label("lab", place).Turn() + GetWorld().random.Range(-StopsWithin, StopsWithin);
    const auto stands = [this, grant] {
        AudioManager::Instance()->StopAllSound();
        AfterRealSeconds(SecondsUntilPrize, [grant] {
            AudioManager::Instance()->PlaySound(UISound::SpinStop);
            grant();
        });
    };
    wheel.TurnTo(angle, BoxManager::Instance()->SpinAnimationCurve, false, WhileAlive(stands));
}

void SpinWindow::TurnFree() {
    NormalTime = 0;
    const int place = BoxManager::Instance()->GetSpinNormal();
    DebugUtil::LogTrace(std::to_string(place));
    const PanelAction taken = WhileAlive([this] {
        SetButtonsLive(true);
        c1->Turn("film");
        ctrl->ChangeState(EqimentPlayerCtrl::State::SPIN);
    });
    Turn(com_spine, place, [place, taken] {
        BoxManager& prizes = *BoxManager::Instance();
        prizes.CollectReward({prizes.SpinNormalRewardList.at(static_cast<std::size_t>(place))}, true, taken);
    });
}

void SpinWindow::TurnForFilm() {
    SpecialTime = 0;
    const PanelAction taken = WhileAlive([this] { Fade(); });
    // PaySpecialSpin gets no place, so BeginSpecialSpin has to come first.
    Turn(com_spine_ads, BoxManager::Instance()->BeginSpecialSpin(),
         [taken] { BoxManager::Instance()->PaySpecialSpin(true, taken); });
}

void SpinWindow::Fade() {
    // The other two buttons stay locked until the next show.
    btn_return->SetTouchable(true);
    c1->Turn("over");
    bg->FadeTo(0, SecondsOfFade).OnEnd({this, &SpinWindow::HideCurPanel});
}
