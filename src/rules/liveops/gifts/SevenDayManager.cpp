/*
 * Lays out the gift of the current sign-in day and grants it by button, after a film, or as the
 * Christmas window closes. LayOut sets sevenDayEntity_, and the claims work on that pointer, so
 * nothing can be taken before it has run. Take is the shared end of both button paths: it grants,
 * sets today's flags in GameManager, moves the day on and saves.
 */
#include "rules/liveops/gifts/SevenDayManager.h"

#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "data/rows/Progress.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/Refusal.h"
#include "rules/services/QVSDKManager.h"

namespace {

constexpr int SignInFilm = -26;

/// Of what has no count there are two, and the second one comes as its worth.
std::string Doubled(const std::string& code) {
    // A counted item is folded into one code: a count of 3 gives "Item_", the id and "_6". The
    // product is a long long, so a large count does not overflow. Other codes are listed twice
    // with a comma between.
    const auto gift = ItemManager::AnalysisCode(code);
    return gift && gift->getRewardType == GetRewardType::Item
               ? "Item_" + gift->id + '_' + std::to_string(2LL * gift->getCount)
               : code + ',' + code;
}

} // namespace

void SevenDayManager::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &SevenDayManager::GotServerTimeCallback);
}

void SevenDayManager::Load(const SevenDayData* stored) {
    data_ = stored ? *stored : SevenDayData{1, {}, false};
    if (!stored)
        SaveManager::Instance()->Save(*this);
}

void SevenDayManager::SetReset() {
    // The flag is set together with the reset and saved, so later calls leave the progress alone.
    if (data_.IsReset)
        return;
    data_ = {1, {}, true};
    SaveManager::Instance()->Save(*this);
}

bool SevenDayManager::NeedSignIn() const { return !data_.signInTime.IsToday(); }

bool SevenDayManager::IsNormalSignIn() { return GameManager::Instance()->IsNormalSignIn.Get() != 0; }
bool SevenDayManager::IsDoubleSignIn() { return GameManager::Instance()->IsDoubleSignIn.Get() != 0; }

/// One that was laid out and left there still waits.
bool SevenDayManager::RedPointShow() const {
    return (IsGiftDue() || sevenDayEntity_) && !IsNormalSignIn() && !IsDoubleSignIn();
}

/// The moment is saved with a claim only: who takes nothing finds the gift again after a restart.
void SevenDayManager::LayOut() {
    // On day 1 a gift is due even if one was laid out today, so the window can be opened again
    // before the first claim.
    if (!IsGiftDue())
        return;
    data_.signInTime = Daily::Today();
    sevenDayEntity_ = ConfigManager::Instance()->GetSevenDayEntityById(std::to_string(data_.signInDay));
}

void SevenDayManager::BtnClickAction() {
    LayOut();
    FairyUIManager::Instance()->ShowPanelNew(PanelName::DaySevenPanel);
}

void SevenDayManager::GotServerTimeCallback() {
    // Server time can move the clock to another day while a gift lies out; the day is then stamped
    // anew and the gift looked up again.
    if (sevenDayEntity_ && NeedSignIn())
        LayOut();
}

void SevenDayManager::OnClickSignInNew() {
    if (CanSignIn() && !RefusesGoods(sevenDayEntity_->code))
        Take(sevenDayEntity_->code);
}

void SevenDayManager::OnClickDoubleSinginNew(std::function<void()> granted) {
    if (!CanDouble() || RefusesGoods(CodeForFilm()))
        return;
    const auto watched = [this, granted = std::move(granted)] {
        const Preferences::OneFlush together;
        // The code is worked out again after the film and before Take sets IsNormalSignIn, because
        // that flag decides between single and double.
        Take(CodeForFilm());
        GameManager::Instance()->IsDoubleSignIn.Set(1);
        if (granted)
            granted();
    };
    QVSDKManager::Instance()->ShowAdAndVideo(SignInFilm, WhileAlive(watched));
}

std::string SevenDayManager::CodeForFilm() const {
    const std::string& code = sevenDayEntity_->code;
    // Both ways end at twice the gift: one more after a normal claim, or two at once without one.
    return IsNormalSignIn() ? code : Doubled(code);
}

void SevenDayManager::Take(const std::string& code) {
    const Preferences::OneFlush together;
    GameManager& today = *GameManager::Instance();
    ItemManager::Instance()->AddAllReward(code, true);
    // Set after a film too, so the plain button cannot grant the same gift afterwards.
    today.IsNormalSignIn.Set(1);
    // The day moves on once for both claims: a normal claim on day 3 makes it 4, and a film after
    // it leaves it at 4.
    if (today.SignInDayIsAdd.Get() == 0) {
        ++data_.signInDay;
        today.SignInDayIsAdd.Set(1);
    }
    SaveManager::Instance()->Save(*this);
}

void SevenDayManager::HideSevenDayPanel() {
    // The pointer is cleared as it is read, so closing again grants nothing and merely hides the
    // window.
    if (const SevenDayEntity* gift = std::exchange(sevenDayEntity_, nullptr)) {
        const Preferences::OneFlush together;
        ItemManager::Instance()->AddAllReward(gift->code, true);
        ++data_.signInDay;
        SaveManager::Instance()->Save(*this);
    }
    FairyUIManager::Instance()->HidePanelNew(PanelName::ChrisDaySevenPanel);
}
