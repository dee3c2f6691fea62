/*
 * Works out the number a currency shows from three sources: what is owned, what is held back in
 * the preferences under StoreKey, and what running tweens have yet to count. RollUp moves the held
 * amount out of the preferences into rolling_, and each tween step calls Show again until nothing
 * is left.
 */
#include "screens/frontend/status/PurseCounter.h"

#include "app/ui/TweenAnimationManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"

#include <numeric>

FIELDS(PurseCounter, btn_info, btn_shop, icon, title, shop, bump)

std::string PurseCounter::StoreKey() const { return "STOREITEM" + std::string(NameOf(type_)); }

/// More may be held back than has come: energy beyond its limit is lost.
void PurseCounter::Show() {
    const int owned = std::max(0, ItemManager::Instance()->GetItem(type_));
    // With 500 owned and 100 held the counter shows 400. If 5 energy was seen and 3 more is held
    // but was lost to the limit, 5 - 3 would give 2; the last seen number, less what was spent
    // since, keeps it at 5.
    const int held =
        std::accumulate(rolling_.begin(), rolling_.end(), Preferences::Current().GetInt(StoreKey()));
    const int spent = std::max(0, seen_.owned - owned);
    now_ = {owned, std::clamp(std::max(owned - held, seen_.shown - spent), 0, owned)};
    const std::string most =
        type_ == ItemType::Power ? "/" + std::to_string(QVSDKManager::Instance()->maxPowerVip) : "";
    title->SetText(std::to_string(now_.shown) + most);
}

void PurseCounter::MarkSeen() { seen_ = now_; }

void PurseCounter::ShowAll() {
    // The tweens stop before the list is cleared, because each one writes to its own index in it.
    ui::Tween::StopAll(*this);
    rolling_.clear();
    seen_ = {};
    Preferences::Current().SetInt(StoreKey(), 0);
    Show();
}

void PurseCounter::RollUp(float wait) {
    const int amount = Preferences::Current().GetInt(StoreKey());
    if (amount == 0)
        return;
    Preferences::Current().SetInt(StoreKey(), 0);
    rolling_.push_back(amount);
    const auto step = [this, amount, roll = rolling_.size() - 1](ui::Tween& left) {
        rolling_[roll] = static_cast<int>(std::lround(static_cast<double>(left.Value()) * amount));
        Show();
    };
    const TweenAnimationManager& feel = *TweenAnimationManager::Instance();
    ui::Tween::Run(1.f, 0.f, feel.RewardTextTrunTime)
        .For(*this)
        .After(wait)
        .With(feel.Reward_text_firstFly)
        .OnStep({this, step});
}
