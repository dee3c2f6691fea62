/*
 * Decides when the gift balloon drifts in and what a press on it does. Join wires the press once;
 * Show hides the balloon, asks whether a film is ready, and only in that answer checks the time,
 * notes the showing and starts the drift. The presses and the last showing are stored in
 * GameManager, so hub and map share them.
 */
#include "screens/frontend/home/Balloon.h"

#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"
#include "host/VXRSDK.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/RewardManager.h"

FIELDS(Balloon, icon, count, drift)

namespace {

Ref<ui::Group> lastCome;

/// A stored time that cannot be read counts as long ago.
bool IsBalloonDue(Date now) {
    const GameManager& today = *GameManager::Instance();
    if (today.IsClickBallonGift.Get() != 0)
        return false;
    const std::optional<Date> last = ReadDate(today.LastShowBallonTime.Get());
    // With an interval of 600, a balloon shown 599 seconds ago holds the next one back, and one
    // shown 600 seconds ago lets it come.
    return today.IsShowBalloon.Get() == 0 || !last ||
           now.SecondsSince(*last) >= RewardManager::Instance()->ballonGiftIntervalTime;
}

void NoteBalloonShown(Date now) {
    const Preferences::OneFlush together;
    GameManager::Instance()->IsShowBalloon.Set(1);
    GameManager::Instance()->LastShowBallonTime.Set(WriteDate(now));
}

} // namespace

void Balloon::Join(FairyUIBase& window) const {
    self->clicked.Set({&window, [balloon = self] {
                           // A refusal leaves before the press is counted, so the balloon stays
                           // and can be pressed again.
                           if (!balloon->IsVisible() || RewardManager::Instance()->RefusesBallonGift())
                               return;
                           AudioManager::Instance()->PlaySound(UISound::Click);
                           DailyValue<int>& presses = GameManager::Instance()->IsClickBallonGift;
                           presses.Set(presses.Get() + 1);
                           balloon->SetVisible(false);
                           RewardManager::Instance()->BallonGiftReward();
                       }});
}

void Balloon::Show() const {
    const RewardManager& gifts = *RewardManager::Instance();
    icon->SetIcon(ItemManager::GetItemAniURL(NameOf(gifts.itemType)));
    count->SetText(gifts.ballonGiftRewardNum);
    // Hidden before the question, since the answer may come later or be no.
    self->SetVisible(false);
    VXRSDK::checkIsVideoReady([this](bool isReady) {
        const Date now = TimeMgr::Instance()->NowTime();
        if (!isReady || !IsBalloonDue(now))
            return;
        NoteBalloonShown(now);
        self->SetVisible(true);
        drift->Play();
        lastCome = self;
    });
}

bool Balloon::IsAround() {
    return (lastCome && lastCome->IsOnScreen()) || IsBalloonDue(TimeMgr::Instance()->NowTime());
}
