/*
 * Pays gifts in a callback handed to the film call, so nothing is granted when a request is made.
 * Coins and diamonds share one path, which reads a daily mark for each currency to double the
 * first amount. The balloon adds its item directly and leaves those marks alone.
 */
#include "rules/economy/shop/RewardManager.h"

#include "app/GameManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/Refusal.h"
#include "rules/services/QVSDKManager.h"

FIELDS(RewardManager, coinRewardNum, diamondRewardNum, itemType, ballonGiftRewardNum, ballonGiftIntervalTime)

void RewardManager::CoinRewardByVideo(std::function<void()> paid) {
    RewardByVideo(ItemType::Coin, -2, std::move(paid));
}

void RewardManager::DiamondRewardByVideo(std::function<void()> paid) {
    RewardByVideo(ItemType::Diamond, -1, std::move(paid));
}

void RewardManager::BallonGiftReward() {
    QVSDKManager::Instance()->ShowAdAndVideo(
        -1, WhileAlive([this] { ItemManager::Instance()->AddItem(itemType, ballonGiftRewardNum, true); }));
}

bool RewardManager::RefusesBallonGift() const {
    return RefusesGoods({GetRewardItem::Of(itemType, ballonGiftRewardNum)});
}

DailyValue<int>& RewardManager::Watched(ItemType currency) {
    GameManager& game = *GameManager::Instance();
    return currency == ItemType::Coin ? game.IsWatchVideoGetCoin : game.IsWatchVideoGetDiamond;
}

bool RewardManager::PaysDouble(ItemType currency) { return Watched(currency).Get() == 0; }

int RewardManager::NextAmount(ItemType currency) const {
    // With 100 coins authored, the day's first film gives 200 and later ones 100.
    return (currency == ItemType::Coin ? coinRewardNum : diamondRewardNum) * (PaysDouble(currency) ? 2 : 1);
}

void RewardManager::RewardByVideo(ItemType currency, int placement, std::function<void()> paid) {
    const auto pay = [this, currency, paid = std::move(paid)] {
        const Preferences::OneFlush together;
        // The amount is worked out when the callback runs, not when the film is asked for. It must
        // come before Set(1), or the doubling would be lost.
        ItemManager::Instance()->AddItem(currency, NextAmount(currency));
        Watched(currency).Set(1);
        if (paid)
            paid();
    };
    QVSDKManager::Instance()->ShowAdAndVideo(placement, WhileAlive(pay));
}
