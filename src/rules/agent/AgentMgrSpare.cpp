// Nothing in the game asks for these: what a run could still offer, and what developers do.
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "rules/agent/AgentMgr.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/progress/MissionsManager.h"

std::vector<AgentRewardEntity> AgentMgr::ReturnWinAndFailRewardList() const {
    // The most that one line shows: 25 diamonds become lines of 10, 10 and 5.
    constexpr std::array pieces{std::pair(ItemType::Diamond, 10), std::pair(ItemType::Token, 500),
                                std::pair(ItemType::Coin, 500)};
    std::vector<AgentRewardEntity> lines;
    for (const auto& [item, most] : pieces) {
        int left = 0;
        // Extra lines are included here, unlike in the sums of ReturnAllRewardList.
        for (const AgentRewardEntity& line : AgentRewardList)
            left += line.Item() == item ? line.Amount() : 0;
        for (; left > 0; left -= most)
            lines.emplace_back(item, std::min(left, most));
    }
    return lines;
}

RewardList AgentMgr::GetLoopAgentBoxReward() {
    constexpr int Draws = 3;
    const int worth = MissionsManager::Instance()->GetDynamicReward();
    const std::array candidates{
        GetRewardItem::Of(ItemType::Coin, worth / 2), GetRewardItem::Of(ItemType::Token, worth / 4),
        GetRewardItem::Of(ItemType::Diamond, 5), GetRewardItem::Of(ItemType::AirdropBox, 1),
        GetRewardItem::Of(ItemType::LuxuryBox, 1)};
    // The drawn index picks from `candidates`, so both arrays must keep the same order and length.
    // For a worth of 1000 the first two are 500 coins and 250 tokens.
    constexpr std::array weights{50, 20, 10, 10, 5};
    RewardList drawn;
    for (int i = 0; i < Draws; ++i)
        drawn.push_back(candidates[static_cast<std::size_t>(GameUtil::Odds(weights))]);
    return drawn;
}

// Goes past KeepBestScore, so the stored best score stays as it is.
void AgentMgr::UploadScoreEditor() const { UploadScore(testScore, Mode::LOOP); }

void AgentMgr::GetRankListEditor() {
    // Writes to members through `this` when the answer comes, hence the WhileAlive around it.
    // Until then both keep the board fetched before.
    const auto answered = [this](const std::shared_ptr<Player>& own, const RankMgr::Players& board) {
        self = own;
        agentRankList = board;
        DebugUtil::LogTrace("排行榜完成");
    };
    RankMgr::GetAgentRankList(WhileAlive(answered), Mode::LOOP);
}
