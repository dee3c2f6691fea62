// The cards that a player has taken in his run.
#include "core/GameUtil.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"

namespace {

/// Of these the total is the share that is left.
bool Weakens(FightAddition::Type type) {
    // These totals are multiplied, the others added. GetFightBuffTotal also answers 0 when no such
    // card acts, so a caller has to tell that 0 from a share.
    return type == FightAddition::Type::EnemyDamageDown || type == FightAddition::Type::EnemyHpDown;
}

/// Fresh, and without relations, which only a draw asks for.
Card CopyOf(const Card& card) {
    if (const auto* buff = dynamic_cast<const FightAddition*>(card.get())) {
        auto copy = std::make_shared<FightAddition>(*buff);
        copy->relatesSet.clear();
        return copy;
    }
    if (const auto* trial = dynamic_cast<const WeaponTrial*>(card.get()))
        return std::make_shared<WeaponTrial>(*trial);
    // Null for any other kind of card; CollectCard then puts nothing into the bag.
    return nullptr;
}

} // namespace

bool AgentMgr::ActsOnce(FightAddition::Type type) {
    using enum FightAddition::Type;
    // SumFightBuffs skips these, so GetFightBuffTotal stays at 0 for them. A type not named here
    // falls to the default and is summed.
    switch (type) {
    case InstantHeal:
    case LowHpAutoHeal:
    case CashDrop:
    case DiamondDrop:
    case TokenDrop:
    case MysteryBox:
    case MaxShield:
    case ShieldRegen:
    case ReviveOnZeroHp:
    case DoubleEnemyDrops: return true;
    default: return false;
    }
}

void AgentMgr::CollectCard(const Card& card) {
    const bool isTrial = dynamic_cast<const WeaponTrial*>(card.get());
    // Counted before the bag is searched, so loading a lent weapon again counts as well.
    if (isTrial)
        SetWeaponTrialTimes(WeaponTrialTimes() + 1);
    // Pointers are compared, so only the bag's own card is found, not the drawn one that it was
    // copied from. A buff isn't looked for: taken twice, it lies there twice.
    if (isTrial && std::ranges::find(AgentCardList, card) != AgentCardList.end())
        return card->SetUsedTimes(0);
    if (const Card copy = CopyOf(card)) {
        AgentCardList.push_back(copy);
        copy->SetUsedTimes(0);
    }
}

// Also goes by the pointer. The totals keep the card's share until SumFightBuffs runs again.
void AgentMgr::RemoveCard(const Card& card) { std::erase(AgentCardList, card); }

std::shared_ptr<WeaponTrial> AgentMgr::GetWeaponTrial() const {
    for (auto card = AgentCardList.rbegin(); card != AgentCardList.rend(); ++card)
        if (auto trial = std::dynamic_pointer_cast<WeaponTrial>(*card))
            return trial;
    return nullptr;
}

std::shared_ptr<WeaponData> AgentMgr::WeaponOfNextFight() const {
    const auto trial = GetWeaponTrial();
    // With 0, 1 or 2 uses the lent weapon is in hand, from 3 on his own. Only the trial taken last
    // is asked: once it is used up, an earlier one doesn't come back.
    return trial && trial->UsedTimes() < FightsOfTrial
               ? WeaponManager::InitWeaponData(std::to_string(trial->id), trial->level)
               : weapon;
}

int AgentMgr::GetCardCollectedAmount(FightAddition::Type type, CardQuality quality) const {
    return static_cast<int>(std::ranges::count_if(AgentCardList, [&](const Card& card) {
        const auto* buff = dynamic_cast<const FightAddition*>(card.get());
        return buff && buff->type == type && buff->quality == quality;
    }));
}

bool AgentMgr::CheckCardInterval() const {
    const int interval = CardMgr::Instance()->agentPurpleInterval;
    if (!CurLevel() || interval == 0)
        return false;
    // -1 means each level and 0 none. An interval of 3 hits the ids 2, 5 and 8, since ids count
    // from 0.
    return interval == -1 || (CurLevel()->id + 1) % interval == 0;
}

CardMgr::Run AgentMgr::CardRun() const {
    CardMgr::Run run{CurLevel() ? CurLevel()->id : 0, CheckCardInterval(), AgentCardList};
    if (weapon)
        run.weapons = {WeaponManager::GetWeaponType(weapon->id)};
    // A lent weapon counts here even when its fights are used up, as long as its card is in the
    // bag.
    if (const auto lent = GetWeaponTrial())
        run.weapons.push_back(WeaponManager::GetWeaponType(std::to_string(lent->id)));
    return run;
}

std::vector<Card> AgentMgr::SortAgentCardList() const {
    std::vector<Card> sorted = AgentCardList;
    // Stable, so cards of one quality stay in the order taken.
    std::ranges::stable_sort(sorted, std::greater(), &CardEntity::quality);
    return sorted;
}

void AgentMgr::SumFightBuffs() {
    fightAddTotalDic_.clear();
    const int level = CurLevel() ? CurLevel()->id : 0;
    // The exchange stores the new level and hands back the old one. Sums within one level keep the
    // set, which lets a disposable card act again in each of them.
    if (std::exchange(summedLevel_, level) != level)
        ofThisLevel_.clear();
    for (const Card& card : AgentCardList) {
        const auto* buff = dynamic_cast<const FightAddition*>(card.get());
        if (!buff || ActsOnce(buff->type))
            continue;
        // The first sum finds no uses and notes the card. Later sums in this level find it in the
        // set; in the next level the set is empty and the use count is not 0, so it is passed
        // over.
        if (buff->disposable && buff->UsedTimes() == 0)
            ofThisLevel_.insert(card);
        else if (buff->disposable && !ofThisLevel_.contains(card))
            continue;
        // Values are per cent. Two weakening cards of 20 and 10 leave 0.8 * 0.9 = 0.72; two others
        // of 20 and 10 add up to 30.
        if (Weakens(buff->type))
            fightAddTotalDic_.try_emplace(buff->type, 1.f).first->second *= 1 - buff->value / 100;
        else
            fightAddTotalDic_[buff->type] += buff->value;
        // Counts sums, not fights, so it grows with each call.
        card->SetUsedTimes(card->UsedTimes() + 1);
    }
}

float AgentMgr::GetFightBuffTotal(FightAddition::Type type) const {
    const auto found = fightAddTotalDic_.find(type);
    return found == fightAddTotalDic_.end() ? 0 : found->second;
}

AgentRewardEntity AgentMgr::GetGoldboxReward() const {
    const int drawn = GameUtil::GetRandom(0, 3);
    // Until a MysteryBox card has a use, it is diamonds whatever was drawn; after that in one case
    // of three. SumFightBuffs passes that type over, so the use isn't counted there.
    if (drawn == 0 || !CheckGoldboxUsed())
        return {ItemType::Diamond, 50};
    return drawn == 1 ? AgentRewardEntity(ItemType::Coin, 5000) : AgentRewardEntity(ItemType::Token, 3000);
}

bool AgentMgr::CheckGoldboxUsed() const {
    return std::ranges::any_of(AgentCardList, [](const Card& card) {
        const auto* buff = dynamic_cast<const FightAddition*>(card.get());
        return buff && buff->type == FightAddition::Type::MysteryBox && buff->UsedTimes() != 0;
    });
}
