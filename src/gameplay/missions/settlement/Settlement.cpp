#include "gameplay/missions/settlement/Settlement.h"

#include "core/DebugUtil.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "gameplay/missions/story/MainController.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"

#include <numeric>

using CardType = SettlementAddition::Type;

namespace {

constexpr int HeadShotPays = 30, CleverWayPays = 10;

ItemType CurrencyOf(const MissionEntity& mission) {
    const std::string name = mission.rewards.substr(0, mission.rewards.find(','));
    const std::optional<ItemType> type = MemberOf<ItemType>(name);
    if (!type || *type == ItemType::None)
        Log::Error("mission " + mission.id + " pays in " + name + ", which is no item");
    return type.value_or(ItemType::None);
}

int PercentOf(int amount, float percent) {
    return static_cast<int>(percent * static_cast<float>(amount) * 0.01f);
}

void PayCard(const MissionCtrl& mission, CardType type, ItemType item, const std::string& words) {
    const SettlementAddition* card = mission.GetSettlementAdd(type);
    if (!card)
        return;
    ItemManager::Instance()->AddItem(item, static_cast<int>(card->value), true);
    DebugUtil::LogTrace(words + std::to_string(static_cast<int>(card->value)));
}

} // namespace

int Settlement::Total() const {
    return std::accumulate(lines.begin(), lines.end(), base,
                           [](int sum, const Line& line) { return sum + line.amount; });
}

Settlement Settlement::Of(const MissionCtrl& mission) {
    Settlement settlement;
    if (const auto* story = dynamic_cast<const MainController*>(&mission); story && story->missionEntity) {
        settlement.currency = CurrencyOf(*story->missionEntity);
        settlement.base = story->MissionReward();
    }
    if (const SettlementAddition* card = mission.GetSettlementAdd(CardType::CoinBonus)) {
        settlement.base += PercentOf(settlement.base, card->value);
        DebugUtil::LogTrace("金币加成" + std::to_string(static_cast<int>(card->value)) + "%");
    }
    settlement.lines = {{nullptr, settlement.base / 2},
                        {"Headshoot_kill", HeadShotPays * mission.HeadKillNum},
                        {"props_kill", CleverWayPays * mission.PropKillNum}};
    return settlement;
}

void Settlement::Pay(const MissionCtrl& mission) const {
    PayCard(mission, CardType::GainDiamonds, ItemType::Diamond, "获得钻石");
    PayCard(mission, CardType::GainPower, ItemType::Power, "获得体力");
    if (currency != ItemType::None)
        ItemManager::Instance()->AddItem(currency, Total());
    if (mission.missionType == MissionType::Main || mission.missionType == MissionType::Special)
        MissionsManager::Instance()->RegisterMainPass(mission.GetMissionID());
    VariousTimesManager::Instance()->canCheckUpDiacount = true;
}

/// In double precision: a row of 10 and a base of 200 give 8, not 7.
int Settlement::RacingBonus(int killHoldTime, int base) {
    return static_cast<int>(killHoldTime * 0.02 * base * 0.2);
}
