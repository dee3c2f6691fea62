// What a run brings in.
#include "core/GameUtil.h"
#include "engine/files/Preferences.h"
#include "rules/agent/AgentMgr.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"

namespace {

/// In the order of all lists.
constexpr std::array Currencies{ItemType::Diamond, ItemType::Token, ItemType::Coin};

// Draws 1 to 100: ten give 5, forty give 3 and fifty give 2.
int DiamondsOfLuck() {
    const int drawn = GameUtil::GetRandom(1, 101);
    return drawn <= 10 ? 5 : drawn <= 50 ? 3 : 2;
}

} // namespace

/// A tenth of what the story pays by now, spread over the first kills.
void AgentMgr::RefreshPool() {
    // For a worth of 2000, `rest` is (200 - 80) / 4 = 30 and `sure` is 90 / 8 + 10 = 21. Eight
    // kills then bring 8 * 21 + 30 = 198, about the tenth. With a worth of 800 or less nothing is
    // left to spread, and each kill brings 10.
    const int worth = MissionsManager::Instance()->GetDynamicReward() * (IsEndless() ? 1 : curRegion);
    int rest = std::max(0, (worth / 10 - 80) / 4);
    const int sure = 3 * rest / 8 + 10;
    RewardPool.clear();
    for (int i = 1; i < rewardCount; ++i) {
        const int more = rest > 0 ? GameUtil::GetRandom(0, rest) : 0;
        RewardPool.push_back(sure + more);
        rest -= more;
    }
    // The last place takes what the draws left, so the sum doesn't depend on luck.
    RewardPool.push_back(sure + rest);
}

GetRewardItem AgentMgr::AgentDropCount(bool isBoss) const {
    constexpr int Late = 10; ///< for kills beyond the pool
    const AgentLevel* level = CurLevel();
    const int times = level && level->doubleDrop ? 2 : 1;
    const auto drop = [times](ItemType item, int amount) { return GetRewardItem::Of(item, times * amount); };
    if (isBoss)
        return drop(ItemType::Diamond, 5);
    if (GameUtil::GetRandom(0, 100) >= 98)
        return drop(ItemType::Diamond, DiamondsOfLuck());
    // The kills counted so far are the index into the pool, so this has to be asked before the new
    // kill is counted.
    const auto kill = static_cast<std::size_t>(level ? level->kill : 0);
    const int amount = kill < RewardPool.size() ? RewardPool[kill] : Late;
    // The draw runs from 0 to 99, so tokens come in 80 of 100 cases in an endless run and in 60 in
    // a region, once diamonds have missed.
    if (GameUtil::GetRandom(0, 100) <= (IsEndless() ? 79 : 59))
        return drop(ItemType::Token, amount);
    // Drop odds of 20 turn 21 coins into 25, cut to a whole number before any doubling.
    return drop(ItemType::Coin, amount * (100 + ItemManager::GetDropOdds(ItemType::Coin)) / 100);
}

void AgentMgr::EnemyDropGet(const GetRewardItem& drop, glm::vec3) { AgentRewardList.emplace_back(drop); }

std::vector<AgentRewardEntity> AgentMgr::ReturnAllRewardList() const {
    std::vector<AgentRewardEntity> lines;
    for (const ItemType item : Currencies) {
        int sum = 0;
        for (const AgentRewardEntity& line : AgentRewardList)
            sum += !line.extra && line.Item() == item ? line.Amount() : 0;
        if (sum != 0)
            lines.emplace_back(item, sum);
    }
    std::ranges::copy_if(AgentRewardList, std::back_inserter(lines), &AgentRewardEntity::extra);
    return lines;
}

void AgentMgr::CollectReward() {
    rewardCode.clear();
    // Has to come before the lists are emptied. A second call would find nothing and leave
    // `rewardCode` empty.
    for (const AgentRewardEntity& line : ReturnAllRewardList())
        rewardCode.push_back(line.reward);
    AgentRewardList.clear();
    AgentCardList.clear();
}

std::vector<AgentRewardEntity> AgentMgr::SortRewardList(std::vector<AgentRewardEntity> list) {
    const auto rank = [](const AgentRewardEntity& line) {
        return std::ranges::find(Currencies, line.Item());
    };
    // Items outside `Currencies` have no rank and are dropped.
    std::erase_if(list, [&](const AgentRewardEntity& line) { return rank(line) == Currencies.end(); });
    std::ranges::stable_sort(list, [&](const AgentRewardEntity& one, const AgentRewardEntity& other) {
        // The negative amount puts the larger one first within a currency.
        return std::pair(rank(one), -one.Amount()) < std::pair(rank(other), -other.Amount());
    });
    return list;
}

void AgentMgr::FinishRun() {
    // Named, so that it lives to the end of the function and spans both steps.
    const Preferences::OneFlush together;
    RegisterRegionPass(curRegion);
    GetBoxTreasureReward();
}

RewardList AgentMgr::GetBoxTreasureReward() {
    RewardList box("Item_Diamond_12,Item_Token_300,Item_Coin_500");
    // Set before the grant. A later call in the same run still gets the contents to show, but adds
    // nothing; InitDatas clears the flag for the next run.
    if (std::exchange(isBoxGranted_, true))
        return box;
    ItemManager::Instance()->AddAllReward(box);
    // Marked as extra, so ReturnAllRewardList shows the box apart from the drops.
    for (const GetRewardItem& reward : box)
        AgentRewardList.emplace_back(reward, true);
    return box;
}
