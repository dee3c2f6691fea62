/*
 * Builds what one cell of the pass shows, and pays it out. Of takes a snapshot from the table;
 * Claim asks PermitManager afresh, so an old snapshot cannot be paid again once its row is marked.
 */
#include "rules/liveops/pass/PassReward.h"

#include "engine/files/Preferences.h"
#include "rules/economy/Exchange.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/Refusal.h"

PassReward PassReward::Of(int row, PermitType type) {
    // The index is not checked here: the row must exist in the table.
    const PermitEntity& entity = PermitManager::GetPassRewardList()[static_cast<std::size_t>(row)];
    const bool isSpecial = type == PermitType::Special;
    PassReward reward{row, type, isSpecial ? entity.specialIcon : entity.normalIcon, "", {}};
    reward.rewards = isSpecial ? entity.specialReward : entity.normalReward;
    // Only a single reward gets a count or a replacement; an empty cell or a bundle keeps the
    // table's icon.
    if (reward.rewards.size() != 1)
        return reward;
    const GetRewardItem& promised = reward.rewards.front();
    // A collected cell goes on showing what the table promised, even if the player owns it by now.
    // The rewards list keeps the promised item in either case.
    const auto instead =
        PermitManager::Instance()->IsCollected(row, type) ? std::nullopt : Exchange::InPlaceOf(promised);
    if (instead)
        reward.icon = ItemManager::GetItemURL(instead->id);
    reward.count = std::to_string(instead.value_or(promised).getCount);
    return reward;
}

bool PassReward::Claim() const {
    PermitManager& pass = *PermitManager::Instance();
    if (!pass.CanCollect(row, type) || RefusesGoods(rewards))
        return false;
    const Preferences::OneFlush together;
    if (IsAdsFree())
        pass.GamePassFreeAdsCollect();
    ItemManager::Instance()->AddAllReward(rewards, true);
    pass.RewardCollect(std::to_string(row), type);
    return true;
}
