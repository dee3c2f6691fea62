#include "rules/economy/LateRewards.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/Texts.h"
#include "app/ui/payloads/Messages.h"
#include "rules/economy/ItemManager.h"

void LateRewards::Grant(const RewardList& rewards, bool isThere, PanelAction close) {
    const RewardList came = ItemManager::Instance()->AddAllReward(rewards, isThere, std::move(close));
    if (isThere)
        return;
    RewardList& paid = Instance()->paid_;
    for (const GetRewardItem& reward : came) {
        const auto same = std::ranges::find_if(paid, [&](const GetRewardItem& other) {
            return reward.getRewardType == GetRewardType::Item && other.id == reward.id;
        });
        if (same == paid.end())
            paid.push_back(reward);
        else
            same->getCount += reward.getCount;
    }
}

bool LateRewards::Tell() {
    if (paid_.empty())
        return false;
    FairyUIManager::Instance()->ShowGetRewardWindow(
        {.listGetRewardItems = std::exchange(paid_, {}), .descString = Texts::Say("reward_late")});
    return true;
}
