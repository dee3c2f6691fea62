/*
 * Compares what is owned before and after a deed and writes into the diary what the deed cannot
 * explain. Open has to come first: it notes possessions, open windows, films and the day, and
 * Close judges the change by them. Losses are checked first and on any day, rewards and
 * unexplained gains only when the day is still the same. Both of the latter rest on NewGain, which
 * leaves out what was won earlier.
 */
#include "life/Ledger.h"

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Messages.h"
#include "core/PanelName.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/HostService.h"
#include "life/Fingers.h"
#include "rules/economy/LateRewards.h"
#include "support/ScriptedPlayer.h"

#include <algorithm>

namespace {

using enum PanelName;

/// Where money is spent. A window that sells something belongs here.
constexpr std::array Shops{SugarSwitchWindow,
                           NewWeaponShow,
                           WeaponWindow,
                           ArsenalPanel,
                           PanelName::WuqikuPanel,
                           ShengjiPanel,
                           UpDiscountWindow,
                           EquipmentUpgradeWinow,
                           PvpTabWindow,
                           PvpShopBuyTipWindow,
                           PVPPanel,
                           NewChoosePanel,
                           ShopPanel,
                           SugarShopBuyTipWindow,
                           CommonBoxPanel,
                           SupplyBoxOpenPanel,
                           JackPotWindow,
                           NewSpinPanel,
                           PowerWindow,
                           TicketWindow,
                           GambleOutStartWindow,
                           GambleLoseWindow,
                           ActivityPanel,
                           RacingGaragePanel,
                           FailedWindow,
                           AgentFailedWindow,
                           PauseWindow};

/// A draw that was not awaited pays its prize later.
constexpr std::array Draws{JackPotWindow, NewSpinPanel};

// A name is money when ItemType has a member called so; "weapon 110", with its space, cannot be
// one.
bool IsMoney(const std::string& name) { return MemberOf<ItemType>(name).has_value(); }

bool Holds(const auto& windows, PanelName window) {
    return std::ranges::find(windows, window) != std::ranges::end(windows);
}

/// Something that pays is under way, or tells what it has paid.
bool IsPaying(const std::vector<PanelName>& windows) {
    return MissionCtrl::Current() || HostService::Current()->films.IsRunning() ||
           Holds(windows, GetRewardWindow) || Holds(windows, SupplyBoxOpenPanel) ||
           std::ranges::any_of(Draws, [&](PanelName draw) { return Holds(windows, draw); });
}

/// Won earlier, paid, and not told yet.
Possessions UntoldNow() {
    // Several rewards of one id are added up: 100 and 50 make 150.
    Possessions all;
    for (const GetRewardItem& reward : LateRewards::Instance()->Untold())
        all[reward.id] += reward.getCount;
    return all;
}

} // namespace

bool Sells(PanelName window) { return Holds(Shops, window); }

void Ledger::Open() {
    owned_ = OwnedNow();
    untold_ = UntoldNow();
    teller_ = LateRewards::Instance();
    windows_ = OpenWindows();
    // Needs windows_, so it comes after it. The state before the deed counts, because a payment
    // may end during it.
    wasPaying_ = IsPaying(windows_);
    films_ = HostService::Current()->films.Number();
    day_ = World::Current().clock.date.Midnight();
}

void Ledger::Close(int times, bool isTrade) {
    const Possessions now = OwnedNow();
    if (now == owned_)
        return;
    diary_.Did("[" + Changes(owned_, now) + "]");
    CheckLosses(now, isTrade);
    if (World::Current().clock.date.Midnight() != day_)
        return; // whatever was reached on the day before is granted with the new one
    CheckReward(now, times);
    CheckSource(now);
}

void Ledger::CheckLosses(const Possessions& now, bool isTrade) {
    // The windows from before the deed decide, since buying may close the shop. Even there only
    // money may go: a lost weapon is a fault in a trade, too.
    const bool maySpend =
        isTrade && std::ranges::any_of(windows_, [](PanelName window) { return Holds(Shops, window); });
    for (const auto& [name, count] : owned_)
        if (Gain(owned_, now, name) < 0 && !(maySpend && IsMoney(name)))
            diary_.Fault("lost: " + name);
}

int Ledger::NewGain(const Possessions& now, const std::string& name) const {
    // When coins rise by 500 and the untold ones by 300, 200 are new. If the untold ones shrink
    // because they were told, the 0 keeps that from adding to the gain. After a restart teller_ is
    // empty and all that is untold now counts as late.
    const int late = Gain(teller_ ? untold_ : Possessions(), UntoldNow(), name);
    return Gain(owned_, now, name) - std::max(late, 0);
}

void Ledger::CheckReward(const Possessions& now, int times) {
    // Only a reward window that came up during the deed is compared; one that was open before
    // tells of something earlier.
    if (Holds(windows_, GetRewardWindow) || !ScriptedPlayer::Sees(GetRewardWindow))
        return;
    const auto* reward =
        std::any_cast<GetRewardWindowItem>(&ScriptedPlayer::WindowOf(GetRewardWindow).actionItemBase);
    if (!reward)
        return;
    Possessions shown;
    // Lines of one id are summed and multiplied: 100 and 50 coins, taken 2 times, allow 300.
    // Getting less is no fault here.
    for (const GetRewardItem& line : reward->listGetRewardItems)
        shown[line.id] += line.getCount * times;
    for (const auto& [name, count] : shown)
        if (IsMoney(name) && !IsRefilled(name) && NewGain(now, name) > count)
            diary_.Fault("more than was shown: " + name);
}

void Ledger::CheckSource(const Possessions& now) {
    // A film that began and ended within the deed is running neither before nor after it; only the
    // changed number gives it away.
    if (wasPaying_ || films_ != HostService::Current()->films.Number() || IsPaying(OpenWindows()))
        return;
    for (const auto& [name, count] : now)
        if (IsMoney(name) && !IsRefilled(name) && NewGain(now, name) > 0)
            diary_.Fault("from nowhere: " + name);
}
