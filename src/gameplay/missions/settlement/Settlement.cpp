/*
 * Draws up what a victory pays, grants it and keeps the record for whoever shows it. PaidFor is
 * the way in: its first call for a mission builds the settlement with Of, stores it in a Receipt
 * on the mission's scene object and has it paid; later calls return that record. Of reads the
 * player's progress, so it has to run before Pay registers the win.
 */
#include "gameplay/missions/settlement/Settlement.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "core/DebugUtil.h"
#include "core/settings/VariousTimesManager.h"
#include "engine/files/Preferences.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/GameEvents.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/UpgradeOffers.h"

#include <numeric>

using CardType = SettlementAddition::Type;

namespace {

// Cuts toward zero: 15 percent of 50 is 7.5 and gives 7.
int PercentOf(int amount, float percent) {
    return static_cast<int>(percent * static_cast<float>(amount) * 0.01f);
}

void AddCard(Settlement& settlement, const MissionCtrl& mission, CardType type, ItemType item,
             const std::string& words) {
    const SettlementAddition* card = mission.GetSettlementAdd(type);
    if (!card)
        return;
    const int count = static_cast<int>(card->value);
    settlement.gifts.push_back(GetRewardItem::Of(item, count));
    DebugUtil::LogTrace(words + std::to_string(count));
}

/// Lies with the mission, and ends with it.
struct Receipt : Component {
    Settlement paid;
};

} // namespace

const Settlement& Settlement::PaidFor(const MissionCtrl& mission) {
    if (const Receipt* receipt = mission.Object().Get<Receipt>())
        return receipt->paid;
    // Added before Pay runs, so that a PaidFor asked from inside the payment finds it and does not
    // pay again.
    Receipt& receipt = mission.Object().Add<Receipt>();
    receipt.paid = Of(mission);
    receipt.paid.Pay(mission);
    // Of drew the offers before the payment, so they are tested again after it; the stored list is
    // the one that shrinks.
    std::erase_if(receipt.paid.offers, std::not_fn(UpgradeOffers::CanGrow)); // the victory may bring them all
    return receipt.paid;
}

int Settlement::Total() const {
    // Hidden lines count as well. A base of 200 with a bonus line of 100 gives 300, or 100 where
    // isBasePaid is false.
    return std::accumulate(lines.begin(), lines.end(), isBasePaid ? base : 0,
                           [](int sum, const Line& line) { return sum + line.amount; });
}

Settlement Settlement::Of(const MissionCtrl& mission) {
    Settlement settlement;
    mission.SetBaseReward(settlement);
    if (const SettlementAddition* card = mission.GetSettlementAdd(CardType::CoinBonus)) {
        // Raised before the bonus is taken from it: a base of 50 with a card of 15 percent becomes
        // 57, and the bonus 28.
        settlement.base += PercentOf(settlement.base, card->value);
        DebugUtil::LogTrace("金币加成" + std::to_string(static_cast<int>(card->value)) + "%");
    }
    AddCard(settlement, mission, CardType::GainDiamonds, ItemType::Diamond, "获得钻石");
    AddCard(settlement, mission, CardType::GainPower, ItemType::Power, "获得体力");
    const bool isPractised = MissionsManager::Instance()->CheckMissionPass(1, 3);
    const bool isShown = ModeRules::Current().isGunLevel || isPractised;
    settlement.canDouble = isPractised && !ModeRules::Current().paysCandy;
    settlement.offers = UpgradeOffers::Draw();
    // Replaces the whole list, which puts the bonus first; AddRewardLines has to come after it, or
    // its lines would be lost.
    settlement.lines = {{.text = "success_bonus", .amount = BonusOf(settlement.base), .isShown = isShown}};
    mission.AddRewardLines(settlement);
    return settlement;
}

void Settlement::Pay(const MissionCtrl& mission) const {
    // Lives until the function returns, so the gifts, the total and the victory all fall within
    // it.
    const Preferences::OneFlush together;
    if (!gifts.empty())
        ItemManager::Instance()->AddAllReward(gifts);
    GrantTotal();
    mission.RegisterWin();
    if (GameController::SendsAnalytics())
        GameEvents::sendGameResult(GameController::Instance()->GetMissionLevel(), true);
    VariousTimesManager::Instance()->canCheckUpDiacount = true;
}

void Settlement::GrantTotal() const {
    if (currency != ItemType::None)
        ItemManager::Instance()->AddItem(currency, Total());
}

/// In double precision: a row of 10 and a base of 200 give 8, not 7.
int Settlement::RacingBonus(int killHoldTime, int base) {
    return static_cast<int>(killHoldTime * 0.02 * base * 0.2);
}
