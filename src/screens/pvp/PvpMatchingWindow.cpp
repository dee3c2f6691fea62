/*
 * Counts the seconds of a search on screen and ends it from OnFrame. When the drawn wait runs out
 * timeAction_ is called, and at 30 seconds PvpMgr is told that the wait was in vain. btn_close
 * ends it earlier.
 */
#include "screens/pvp/PvpMatchingWindow.h"

#include "app/ui/TimeLeft.h"
#include "core/GameUtil.h"
#include "rules/pvp/PvpMgr.h"

FIELDS(PvpMatchingWindow, text_time, btn_close)

namespace {

constexpr float overtimeDuration = 30;

/// Mostly 5 to 10 s, once in five times longer.
float DrawWait() {
    const bool isLong = GameUtil::GetRandom(0, 100) >= 80;
    return static_cast<float>(isLong ? GameUtil::GetRandom(10, 15) : GameUtil::GetRandom(5, 11));
}

} // namespace

void PvpMatchingWindow::OnAddEvent() {
    OnClick(
        btn_close, [] { PvpMgr::Instance()->EndWait(); }, UISound::Cancel);
}

void PvpMatchingWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    timeAction_ = PayloadOrDefault<PvpMatchingWindowItem>().timeAction;
    matchingTime_ = 0;
    randomTime_ = DrawWait();
}

void PvpMatchingWindow::OnFrame() {
    const float passed = GetWorld().clock.delta;
    matchingTime_ += passed;
    randomTime_ -= passed;
    text_time->SetText("00 : " + TwoDigits(static_cast<int>(matchingTime_)));
    // Emptied before it is called, so it runs once although randomTime_ stays below zero on the
    // frames after.
    if (randomTime_ < 0 && timeAction_)
        std::exchange(timeAction_, nullptr)();
    else if (matchingTime_ >= overtimeDuration)
        PvpMgr::Instance()->EndWaitInVain();
}
