/*
 * Prepares the agent managers for the bag and for the random window, and hands over empty
 * payloads.
 */
#include "Opening.h"

#include "core/PanelName.h"
#include "rules/agent/AgentMgr.h"

namespace {

const Opening full(PanelName::BagWindow, "full", [] {
    AgentMgr& run = *AgentMgr::Instance();
    // A card is passed over when the last one in the run has its type. The cast throws if that
    // last card is no FightAddition.
    for (const auto& card : CardMgr::Instance()->agentFightList)
        if (run.AgentCardList.empty() ||
            dynamic_cast<const FightAddition&>(*run.AgentCardList.back()).type != card->type)
            run.CollectCard(card);
    run.AgentRewardList.emplace_back(ItemType::Coin, 50);
    run.AgentRewardList.emplace_back(ItemType::Token, 20);
    return std::any();
});

/// A hand of gold.
const Opening goldCards(PanelName::ActivityRandomWindow, "gold", [] {
    // Odds of 0, 0 and 1 leave a draw by them only the third entry.
    CardMgr::Instance()->agentQualityList = {{.oddsList = {{.odds = 0}, {.odds = 0}, {.odds = 1}}}};
    return std::any();
});

/// In a run that has lent a launcher.
const Opening launcher(PanelName::ActivityRandomWindow, "launcher", [] {
    AgentMgr::Instance()->InitAgentMission(AgentMgr::Mode::NORMAL, 1);
    AgentMgr::Instance()->CollectCard(std::make_shared<WeaponTrial>(202, 5));
    return std::any();
});

} // namespace
