/*
 * Grants rewards at once in either case, but for an absent player it also collects what was paid,
 * with the notes of the exchange, until Tell shows it in one window and starts afresh.
 */
#include "rules/economy/LateRewards.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/Texts.h"
#include "app/ui/payloads/Messages.h"
#include "rules/economy/Exchange.h"
#include "rules/economy/ItemManager.h"

void LateRewards::Grant(const RewardList& rewards, bool isThere, PanelAction close) {
    ItemManager& items = *ItemManager::Instance();
    if (isThere) {
        items.AddAllReward(rewards, true, std::move(close));
        return;
    }
    // The exchange is made here too because AddAllReward returns the rewards without their
    // description.
    const Exchange came = Exchange::Of(rewards);
    std::string& notes = Instance()->notes_;
    // An empty description is found in any text, so it adds no blank line.
    if (notes.find(came.description) == notes.npos)
        notes += "\n" + came.description;
    RewardList& paid = Instance()->paid_;
    for (const GetRewardItem& reward : items.AddAllReward(came.rewards)) {
        // Items add up, 50 and 30 to 80; rewards of other kinds get an entry each.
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
        {.listGetRewardItems = std::exchange(paid_, {}),
         .descString = Texts::Say("reward_late") + std::exchange(notes_, "")});
    return true;
}
