// The cards of a run of the agent mode.
#include "data/rows/Modes.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/offers/CardDraws.h"
#include "rules/progress/offers/CardMgr.h"

namespace {

constexpr int Blue = 0, Purple = 1, Gold = 2;
// GetAgentCardsFight_Old compares its counter with this for equality, so a counter that has passed
// the number brings no chest.
constexpr int RefreshesForChest = 10000;
// The row is the quality that was drawn, and its entries are the pools to try in turn. A purple
// place without a fitting purple card looks among the gold ones before it falls back to blue.
constexpr std::size_t GivesWayTo[3][3]{{Blue, Purple, Gold}, {Purple, Gold, Blue}, {Gold, Purple, Blue}};

/// None for a card that is good for any weapon.
std::optional<WeaponType> WeaponOf(FightAddition::Type type) {
    using enum FightAddition::Type;
    // A type that is missing here counts as good for any weapon, so CheckFaRequirement offers it
    // whatever the run carries.
    switch (type) {
    case SniperDamageUp:
    case SniperSplashChance: return WeaponType::Sniper;
    case RocketDamageUp:
    case RocketRadiusUp: return WeaponType::Special;
    default: return std::nullopt;
    }
}

/// Whoever holds that one has no use for this: it does wholly what this does in part, or once more.
bool IsCoveredBy(FightAddition::Type held, FightAddition::Type type) {
    using enum FightAddition::Type;
    // This works one way only: BulletSplash shuts out SniperSplashChance, but who holds
    // SniperSplashChance can still be offered BulletSplash. Types not named here may be held
    // several times.
    return (held == BulletSplash && type == SniperSplashChance) ||
           (held == type && (type == BulletSplash || type == HpToShield || type == AlwaysCritical));
}

std::shared_ptr<FightAddition> CardOf(const AgentCardEntity& row) {
    auto card = std::make_shared<FightAddition>(static_cast<FightAddition::Type>(row.type), row.value);
    card->quality = static_cast<CardQuality>(row.quality);
    card->url = row.url;
    card->odds = row.odds;
    card->disposable = row.disposable;
    card->cardDesc = row.cardDesc;
    card->cardType = row.cardType;
    card->showOn = row.showOn;
    card->SetUsedTimes(0);
    // Relations are parted by '|', and each needs two numbers: the index of a card in
    // agentFightList and what one held copy adds to the odds. With fewer than two, at() throws,
    // which InitAgentCards catches.
    if (!row.relateSet.empty())
        for (const std::string& relation : GameUtil::ToListString(row.relateSet, '|')) {
            const auto numbers = GameUtil::ToListString(relation);
            card->relatesSet.push_back({GameUtil::ToInt(numbers.at(0)), GameUtil::ToInt(numbers.at(1))});
        }
    return card;
}

} // namespace

// The order of the table must be kept, because relations name cards by their index in
// agentFightList. The try stands around the whole loop: a row that throws ends the loading, and
// the cards before it stay, with their indices intact.
void CardMgr::InitAgentCards() {
    agentFightList.clear();
    try {
        for (const AgentCardEntity& row : ConfigManager::Instance()->lstAgentCardEntity)
            agentFightList.push_back(CardOf(row));
    } catch (const std::exception& problem) {
        Log::Error(std::string("Init AgentCards Ex:") + problem.what());
    }
}

// The list is copied before the others are erased, so agentFightList keeps its length and order.
// The cards themselves are shared with it.
CardMgr::FightCards CardMgr::AgentCardsOf(CardQuality quality) const {
    FightCards cards = agentFightList;
    std::erase_if(cards, [&](const auto& card) { return card->quality != quality; });
    return cards;
}

std::shared_ptr<WeaponTrial> CardMgr::GetAgentCardWeapon(std::string_view id) const {
    const auto found = std::ranges::find(agentWeaponList, GameUtil::ToInt(id), &WeaponTrial::id);
    return found == agentWeaponList.end() ? nullptr : *found;
}

// A trial is measured by the damage of its weapon at the trial's own level, and one that merely
// equals the held weapon drops out. Null when none is better.
std::shared_ptr<WeaponTrial> CardMgr::DrawAgentWeapon(const WeaponData& held) const {
    Trials better = agentWeaponList;
    std::erase_if(better, [&held](const auto& trial) {
        const auto lent = WeaponManager::InitWeaponData(std::to_string(trial->id), trial->level);
        return lent->weaponProperty.damage <= held.weaponProperty.damage;
    });
    return better.empty()
               ? nullptr
               : better[static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(better.size())))];
}

// Each place draws a quality first, then a card of it by its weight in this run. A place stays
// empty when the quality lies above Gold or when no pool yields a card, so the hand can be shorter
// than cardNum.
CardMgr::Cards CardMgr::GetAgentCardsFight(bool byAd, const Run& run) const {
    std::vector<FightCards> pools;
    // The order must match Blue, Purple and Gold, which serve as indices into the pools.
    for (const CardQuality quality : {CardQuality::Blue, CardQuality::Purple, CardQuality::Gold})
        pools.push_back(InitAgentFaPoolByRelation(AgentCardsOf(quality), run));
    const int surePurples = byAd ? agentPurpleByAD : run.isPurpleDue ? 1 : 0;
    const auto weigh = [&](const FightAddition& card) { return GetRealOdds(card, run); };
    Cards hand;
    for (int i = 0; i < cardNum; ++i) {
        // The first places are raised to purple at least: with one sure purple, a drawn Blue (0)
        // becomes Purple (1) at place 0, while Gold (2) stays. It is still GivesWayTo that decides
        // which pool has a card.
        const int quality = std::max(GetAgentCardQuality(run), i < surePurples ? Purple : Blue);
        if (quality > Gold)
            continue;
        for (const std::size_t pool : GivesWayTo[quality])
            if (CardDraws::ByWeight(pools[pool], hand, weigh))
                break;
    }
    // Without this the raised places would stand first in every hand.
    return GameUtil::ShuffleNew(hand);
}

// Unlike GetAgentCardsFight, this asks neither for weapons nor for relations, and an empty pool
// does not give way to another.
CardMgr::Cards CardMgr::GetAgentCardsFight_Old(bool byAd, const Run& run, int& cardRefreshTimes) const {
    std::array pools{AgentCardsOf(CardQuality::Blue), AgentCardsOf(CardQuality::Purple),
                     AgentCardsOf(CardQuality::Gold)};
    Cards hand;
    // The count starts anew even if no MysteryBox is found among the gold cards. A chest that is
    // found leaves the pool, so it cannot be drawn a second time.
    if (cardRefreshTimes == RefreshesForChest) {
        cardRefreshTimes = 0;
        const auto chest =
            std::ranges::find(pools[Gold], FightAddition::Type::MysteryBox, &FightAddition::type);
        if (chest != pools[Gold].end()) {
            hand.push_back(*chest);
            pools[Gold].erase(chest);
        }
    }
    // With a chest in the hand this starts at 1. The purple place for the ad is the second one, so
    // the chest does not take it away.
    for (auto i = std::ssize(hand); i < cardNum; ++i)
        if (const int quality = byAd && i == 1 ? Purple : GetAgentCardQuality(run); quality <= Gold)
            CardDraws::ByOdds(pools[static_cast<std::size_t>(quality)], hand);
    return GameUtil::ShuffleNew(hand);
}

// Rows are sought by level + 1, so level 0 uses the row with time 1. A level without a row of its
// own takes the last one. The callers use the drawn index as the quality.
int CardMgr::GetAgentCardQuality(const Run& run) const {
    if (agentQualityList.empty())
        return Blue;
    const auto row = std::ranges::find(agentQualityList, run.level + 1, &AgentQuality::time);
    std::vector<int> weights;
    for (const auto& entry : (row == agentQualityList.end() ? agentQualityList.back() : *row).oddsList)
        weights.push_back(entry.odds);
    return GameUtil::Odds(weights);
}

CardMgr::FightCards CardMgr::InitAgentFaPoolByRelation(FightCards cards, const Run& run) const {
    std::erase_if(cards, [&](const auto& card) { return !CheckFaRequirement(*card, run); });
    return cards;
}

// A card must pass three tests: its weapon is carried, no held card covers it, and at least one of
// its relations is held. One is enough, however many it names.
bool CardMgr::CheckFaRequirement(const FightAddition& card, const Run& run) const {
    const auto weapon = WeaponOf(card.type);
    if (weapon && std::ranges::find(run.weapons, *weapon) == run.weapons.end())
        return false;
    for (const Card& each : run.held)
        if (const auto* held = dynamic_cast<const FightAddition*>(each.get());
            held && IsCoveredBy(held->type, card.type))
            return false;
    return card.relatesSet.empty() || std::ranges::any_of(card.relatesSet, [&](const auto& relation) {
               return HeldOf(relation, run) > 0;
           });
}

// Each held copy counts: odds of 10 with an oddsAdd of 5 and two copies held make 20. Odds of 0
// stay 0, so relations cannot bring such a card into play.
int CardMgr::GetRealOdds(const FightAddition& card, const Run& run) const {
    int odds = card.odds;
    if (odds != 0)
        for (const auto& relation : card.relatesSet)
            odds += HeldOf(relation, run) * relation.oddsAdd;
    return odds;
}

/// Cards of the same type and quality count as that one.
int CardMgr::HeldOf(const FightAddition::RelateSet& relation, const Run& run) const {
    // The id is an index from 0, so a list of 12 cards knows 0 to 11. Any other counts as not
    // held.
    if (relation.id < 0 || relation.id >= std::ssize(agentFightList))
        return 0;
    const FightAddition& related = *agentFightList[static_cast<std::size_t>(relation.id)];
    return static_cast<int>(std::ranges::count_if(run.held, [&](const Card& card) {
        const auto* held = dynamic_cast<const FightAddition*>(card.get());
        return held && held->type == related.type && held->quality == related.quality;
    }));
}

// Shows one card for each type, the first that qualifies. A type is noted only when its card is
// shown, so a used-up disposable card does not hide a later fresh one.
CardMgr::Cards CardMgr::GetBuffEntity(const Cards& cards) {
    Cards shown;
    std::vector<FightAddition::Type> types;
    for (const Card& card : cards) {
        const auto* buff = dynamic_cast<const FightAddition*>(card.get());
        if (!buff || !buff->showOn || (buff->disposable && buff->UsedTimes() > 0) ||
            std::ranges::count(types, buff->type) > 0)
            continue;
        types.push_back(buff->type);
        shown.push_back(card);
    }
    return shown;
}
