// What the library shows of the chosen weapon.
#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/Texts.h"
#include "app/ui/TimeLeft.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Arsenal.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/library/WuqikuPanel.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/common/purse/Price.h"

#include <cstdio>

namespace {

constexpr float AutoSpeed = 0.1f; ///< degrees a frame

// The largest float takes 39 digits, a sign, a point and one decimal, so 48 characters hold any
// finite number with its end mark.
std::string WithOneDecimal(float number) {
    std::array<char, 48> text{};
    std::snprintf(text.data(), text.size(), "%.1f", static_cast<double>(number));
    return text.data();
}

// Ownership goes before price. For the rest, a price of 0 or less means that the weapon isn't sold
// for that currency: 600 coins and 0 diamonds give "coins", 0 and 50 give "diamonds", 600 and 50
// give "both".
std::string_view PageOfButtons(const WeaponData& weapon) {
    if (weapon.IsUnlock())
        return weapon.id == WeaponManager::Instance()->GetCurWeaponID() ? "equipped" : "owned";
    const auto [coin, diamond] = LibraryPrice(weapon);
    return coin <= 0 ? "diamonds" : diamond <= 0 ? "coins" : "both";
}

} // namespace

void WuqikuPanel::ShowCell(const WeaponItem& cell, const WeaponManager::Weapon& weapon, int index) {
    cell.Init(*weapon);
    // The index is the position in weaponDataList_, which is what Select expects.
    OnClick(cell.self, [this, index] { Select(index); });
}

void WuqikuPanel::OnLanguageChange() {
    // The language may change before the window was first shown, when there is no weapon to
    // describe.
    if (selected_)
        UpdateInfo();
}

void WuqikuPanel::WeaponChanged() {
    // WeaponUpdate can also arrive while the window is hidden or between the reset and the first
    // Focus in DoShowAnimation; there is nothing to draw then.
    if (!selected_ || !mainUI->IsVisible())
        return;
    // The tween has to stop before the two fields are reset, or its next step would write grown_
    // again and show the new weapon with half-grown figures.
    ui::Tween::StopAll(*list_atts);
    replaced_ = nullptr;
    grown_ = 1;
    UpdateModel();
    UpdateInfo();
    const WeaponEntity& row = *selected_->weaponEntity;
    // This window listens to the same event, so its own VipCallback sets the background and the
    // festival pages from here.
    EngineNotifications::RaiseVipColorFilterAction(row.vip, static_cast<Festival>(row.festival));
}

void WuqikuPanel::UpdateModel() {
    if (TestNeed::Instance()->loadModel)
        graph_weapon.Show(selected_->id);
}

// Redraws all that depends on ownership, on the weapon in hand or on a trial. It is called after
// each of these changes and needs a selected weapon.
void WuqikuPanel::UpdateInfo() {
    list_weapon->Refresh();
    text_name->SetText(selected_->weaponEntity->name);
    text_about->SetTextId("weapon_" + selected_->id + "_desc");
    tier.Show(*selected_->weaponEntity);
    ShowStats();
    c1->Turn(PageOfButtons(*selected_));
    ShowPrice(*coinPrice, ItemType::Coin, LibraryPrice(*selected_).coin);
    ShowPrice(*diamPrice, ItemType::Diamond, LibraryPrice(*selected_).diamond);
    btn_upgrade->SetVisible(selected_->IsUnlock() && Campaign::IsOpen(Campaign::Door::Upgrades));
    const bool isInHand = selected_->id == WeaponManager::Instance()->GetCurWeaponID();
    // The order of the cases matters. An owned weapon that can't be improved is "best" even when a
    // mission asks for it; "enough" is left for one that the mission wants, that is owned and only
    // has to be equipped.
    parts->Turn(!selected_->IsUnlock()       ? "better"
                : IsAtItsBest(*selected_)    ? "best"
                : !isInHand && IsSentForIt() ? "enough"
                                             : "better");
    TextLockShow();
    UpdateTrailBtnView();
}

void WuqikuPanel::ShowStats() {
    list_atts.Fill(WeaponStat::ShownOf(*selected_), {this, &WuqikuPanel::ShowStat});
}

/// The one that was replaced, or before that the one in hand, of which the buyer should know it. Rifles are
/// compared with no launcher.
WeaponManager::Weapon WuqikuPanel::Rival() const {
    const WeaponManager& weapons = *WeaponManager::Instance();
    const WeaponManager::Weapon rival = replaced_               ? replaced_
                                        : selected_->IsUnlock() ? nullptr
                                                                : weapons.GetCurWeaponData();
    // A comparison makes sense only with another weapon that the player owns and that is of the
    // same kind. Without one ShowStat leaves the difference out.
    const bool isFit =
        rival && rival->IsUnlock() && rival != selected_ &&
        WeaponManager::GetWeaponClassify(rival->id) == WeaponManager::GetWeaponClassify(selected_->id);
    return isFit ? rival : nullptr;
}

/// Beside its number stands what it can become, and how far it is ahead of its rival. The first rifle of all
/// is praised for what it does better.
void WuqikuPanel::ShowStat(const StatBar& bar, const WeaponStat& stat) const {
    const auto write = [&stat](float number) {
        return (stat.IsLessBetter() ? WithOneDecimal(number) : StatText(number)) + stat.unit;
    };
    const float own = stat.Of(*selected_), best = stat.BestOf(*selected_);
    // The growth starts from the replaced weapon's figure. With none, it starts from the worst
    // end: 0, or the cap where less is better.
    const float before = replaced_ ? stat.Of(*replaced_) : stat.IsLessBetter() ? stat.cap : 0;
    // While growing, the number is rounded to a whole one: from 40 to 100 at grown_ 0.5 it shows
    // 70. At 1 the exact figure is used, decimals included.
    const float now = grown_ < 1 ? std::round(std::lerp(before, own, grown_)) : own;
    const WeaponManager::Weapon rival = Rival();
    const float ahead = rival ? own - stat.Of(*rival) : 0;
    // Where less is better the sign turns round: 2.5 against 3.0 gives -0.5, which is an advantage
    // and appears in green.
    const bool isWorse = stat.IsLessBetter() ? ahead > 0 : ahead < 0;
    std::string text = stat.value == &WeaponProperty::damage ? "[size=40]" : "[size=24]";
    text += write(now) + "[/size] /[color=#A4E4FD]" + write(best) + "[/color]";
    // Compares the texts and not the numbers, so whatever would be written as zero is left out:
    // 0.04 with one decimal reads "0.0".
    const bool isShown = write(std::abs(ahead)) != write(0); // or it would say "+0.0s"
    if (isShown && !(isWorse && selected_->id == Campaign::FirstRifle))
        text += (isWorse ? " [color=#F85555]" : " [color=#8FE08A]") + std::string(ahead < 0 ? "" : "+") +
                write(ahead) + "[/color]";
    bar.Show(stat, now, best, text);
}

/// These only inform: whoever has the money may buy. The one that a mission sends him for isn't too early.
void WuqikuPanel::TextLockShow() {
    const WeaponEntity& row = *selected_->weaponEntity;
    // Shown while the passed chapter lies below the weapon's level: with chapter 2 passed, level 3
    // shows the lock and level 2 doesn't.
    com_lock->SetVisible(!selected_->IsUnlock() &&
                         MissionsManager::Instance()->GetPassMaxChapter() < row.level && !IsSentForIt());
    text_lock->SetText(Texts::Say("weapon_lock", {Texts::Say("newcity_" + std::to_string(row.level))}));
    // Any other festival value gets the Halloween text, ordinary weapons included; VipCallback
    // decides whether the festival pages are turned on.
    const bool isOfChristmas = static_cast<Festival>(row.festival) == Festival::Christmas;
    text_lockfestival->SetTextId(isOfChristmas ? "weapon_lockchristmas" : "weapon_lockhalloween");
}

void WuqikuPanel::UpdateTrailBtnView() {
    const int left = GameManager::Instance()->WeaponTrialTimes.Get();
    const bool isTried = WeaponTrials::IsTried(selected_->id);
    // Ownership is asked first, so an owned weapon never shows the state of the trials that are
    // left.
    trial->Turn(selected_->IsUnlock() ? "owned" : left <= 0 ? "spent" : "open");
    // During a trial the button only brings up a tip, so it doesn't promise a film.
    trialFilm->SetVisible(!isTried);
    const std::string count = std::to_string(left) + "/" + std::to_string(GameManager::totalWeaponTrialTimes);
    btn_adstrial->SetText(isTried ? Texts::Say("on_trial") : Texts::Say("card_0_0_desc", {count}));
    ShowTimeToMidnight();
}

void WuqikuPanel::VipCallback(bool vip, Festival kind) {
    // The event may come before a weapon is selected, hence the null check. Owned weapons get no
    // festival page.
    const bool isAwaited = kind != Festival::Normal && selected_ && !selected_->IsUnlock();
    rarity->Turn(isAwaited ? 1 : 0);
    festival->Turn(isAwaited && kind == Festival::Christmas &&
                           FestivalManager::Instance()->GetChristmasEndTime() > 0
                       ? 2
                       : 0);
    // The festival outranks the vip flag: a Christmas weapon that is also vip gets 4, not 1.
    TintBackground(kind == Festival::Christmas ? 4 : kind == Festival::Halloween ? 2 : vip ? 1 : 0);
}

void WuqikuPanel::OnFrame() {
    graph_weapon.HasArrived();
    // Counted by frames and not by time: at 60 frames a second it makes 6 degrees a second.
    if (!isTouch_)
        graph_weapon.Turn(-AutoSpeed);
    // Spares the writing of the text in frames where nobody could see it.
    if (text_timer->IsOnScreen())
        ShowTimeToMidnight();
}

void WuqikuPanel::ShowTimeToMidnight() const {
    text_timer->SetText(HoursToSeconds(static_cast<int>(TimeMgr::Instance()->UntilMidnight())));
}
