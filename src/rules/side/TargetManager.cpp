/*
 * Keeps the day's count of won shooting-range rounds and pays for them. SettleWin adds the coins,
 * then lets CountWin charge the round to one of three counters and save. Setting the clock starts
 * a fresh record if the stored day is not today.
 */
#include "rules/side/TargetManager.h"

#include "core/HouseNews.h"
#include "data/saves/SaveManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"

void TargetManager::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &TargetManager::GotServerTimeCallback);
}

void TargetManager::Load(const TargetSaveData* stored) {
    if (stored)
        data_ = *stored;
    else
        BeginDay();
}

void TargetManager::GotServerTimeCallback() {
    if (!data_.firstLoginTimeForDay.IsToday())
        BeginDay();
}

void TargetManager::BeginDay() {
    // Counters not named here fall back to their defaults, so the whole day is wiped in one
    // assignment.
    data_ = {.firstLoginTimeForDay = Daily::Today()};
    isPaidByFilm_ = false;
    SaveManager::Instance()->Save(*this);
}

/// The host may lower the number in the middle of a day.
int TargetManager::UnusedFree() const {
    return std::max(QVSDKManager::Instance()->targetFreeTime - data_.targetCount, 0);
}

// With 3 free rounds, 1 of them used, the VIP round unused and no film paid, this gives 2 + 1 + 0
// = 3.
int TargetManager::FreeRounds() const {
    return UnusedFree() + (data_.targetCount_VIP > 0 ? 0 : 1) + (isPaidByFilm_ ? 1 : 0);
}

int TargetManager::FilmRounds() const { return data_.targetCount_AD > 0 || isPaidByFilm_ ? 0 : 1; }

TargetManager::Pay TargetManager::GetPay() {
    constexpr int ofAnyRound = 2000, ofEachChapter = 3000;
    // With 4 as the highest passed chapter the base is 2000 + 4 * 3000 = 14000, the bonus 7000,
    // and the total 21000.
    const int base = ofAnyRound + MissionsManager::Instance()->GetPassMaxChapter() * ofEachChapter;
    return {base, base / 2};
}

void TargetManager::SettleWin() {
    const Preferences::OneFlush together;
    ItemManager::Instance()->AddItem(ItemType::Coin, GetPay().Total());
    CountWin();
    TaskMgr::Instance()->RegisterTask(TaskType::TargetShooting, 1);
}

void TargetManager::CountWin() {
    if (!HasRound())
        return;
    // Must be worked out before the increment below, which can change what UnusedFree returns.
    const bool isByFilm = UnusedFree() == 0 && data_.targetCount_VIP > 0;
    ++(UnusedFree() > 0 ? data_.targetCount : isByFilm ? data_.targetCount_AD : data_.targetCount_VIP);
    isPaidByFilm_ &= !isByFilm;
    SaveManager::Instance()->Save(*this);
}
