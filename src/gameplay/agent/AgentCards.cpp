#include "gameplay/agent/AgentCards.h"

#include "app/audio/AudioManager.h"
#include "engine/files/Preferences.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "rules/agent/AgentMgr.h"
#include "rules/economy/ItemManager.h"

using enum FightAddition::Type;

namespace {

void Earn(AgentRewardEntity reward) {
    ItemManager::Instance()->AddItem(reward.Item(), reward.Amount());
    AgentMgr::Instance()->AgentRewardList.push_back(std::move(reward));
}

/// False when its moment has not come, or for a card that lasts.
bool Act(const FightAddition& card, PlayerController& player) {
    AgentMgr& run = *AgentMgr::Instance();
    const int amount = static_cast<int>(card.value);
    switch (card.type) {
    case LowHpAutoHeal:
        if (!player.CheckHpWarn())
            return false;
        [[fallthrough]];
    case InstantHeal: player.AddHp(card.value / 100 * AgentMgr::FullHp()); return true;
    case CashDrop: Earn({ItemType::Coin, amount}); return true;
    case DiamondDrop: Earn({ItemType::Diamond, amount}); return true;
    case TokenDrop: Earn({ItemType::Token, amount}); return true;
    case MysteryBox: Earn(run.GetGoldboxReward()); return true;
    case MaxShield:
        player.AddMaxShield(card.value);
        AudioManager::Instance()->PlaySound(UISound::SelectAmrorSound);
        return true;
    case ShieldRegen:
        AudioManager::Instance()->PlaySound(UISound::SelectAmrorSound);
        player.AddCurShield(card.value);
        return true;
    case ReviveOnZeroHp:
        if (player.IsAlive())
            return false;
        player.AddHpAll();
        return true;
    case DoubleEnemyDrops:
        if (AgentLevel* level = run.CurLevel())
            level->doubleDrop = true;
        return true;
    default: return false;
    }
}

/// Lets cards that have not acted yet do so; true when one did.
bool Try(auto isMeant) {
    PlayerController* player = MissionCtrl::Player();
    bool acted = false;
    for (const Card& card : std::vector(AgentMgr::Instance()->AgentCardList)) {
        const auto* buff = dynamic_cast<const FightAddition*>(card.get());
        if (!player || !buff || !AgentMgr::ActsOnce(buff->type) || buff->UsedTimes() != 0 ||
            !isMeant(*buff) || !Act(*buff, *player))
            continue;
        card->SetUsedTimes(1);
        acted = true;
    }
    return acted;
}

} // namespace

void AgentCards::HandleCard2Bag() {
    const Preferences::OneFlush together;
    AgentMgr::Instance()->SumFightBuffs();
    Try([](const FightAddition&) { return true; });
}

void AgentCards::TryRestoreHpHurt() {
    Try([](const FightAddition& card) { return card.type == LowHpAutoHeal; });
}

bool AgentCards::TryRestoreHpDie() {
    bool first = true;
    return Try([&first](const FightAddition& card) {
        return card.type == ReviveOnZeroHp && std::exchange(first, false);
    });
}
