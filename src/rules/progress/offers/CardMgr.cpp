/*
 * Deals the cards offered before a mission and carries the chosen one into it. GetCards takes the
 * plan that is due or else draws from copies of the authored lists, and shuffles either.
 * SelectCard keeps the choice and raises the saved count of the mode, which in turn decides what
 * plan is due next. EquipCard moves the choice on to the mission and clears it, so it has to
 * follow SelectCard; Use does both in that order.
 */
#include "rules/progress/offers/CardMgr.h"

#include "app/GameController.h"
#include "app/MissionCtrlBase.h"
#include "app/ModeRules.h"
#include "core/FightNews.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "host/UPlayerUtils.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/CardDraws.h"

FIELDS(CardMgr, cardNum, weaponTrialList, fightAddList, settlementAddList, cardsOdds, cardPlanList,
       cardPlanList2, agentWeaponList, agentQualityList, agentPurpleByAD, agentPurpleInterval)
FIELDS(CardMgr::CardPlan, index, cards)
FIELDS(CardMgr::CardPlan::CardConf, category, index)
FIELDS(CardMgr::AgentQuality, time, oddsList)
FIELDS(CardMgr::AgentQuality::QualityOdds, quality, odds)

namespace {

constexpr std::string_view CARD_SELECT_TIMES = "Card_Select_Times_";

std::string KeyOf(MissionType mode) { return std::string(CARD_SELECT_TIMES) + std::string(NameOf(mode)); }
MissionType CurrentMode() { return GameController::Instance()->missionType; }

// Makes a new object from the two values that count in a mission, so that the mission does not
// share the authored card. A null card fails every cast and gives null.
Card BareCopy(const CardEntity* card) {
    if (const auto* trial = dynamic_cast<const WeaponTrial*>(card))
        return std::make_shared<WeaponTrial>(trial->id, trial->level);
    if (const auto* fight = dynamic_cast<const FightAddition*>(card))
        return std::make_shared<FightAddition>(fight->type, fight->value);
    if (const auto* reward = dynamic_cast<const SettlementAddition*>(card))
        return std::make_shared<SettlementAddition>(reward->type, reward->value);
    return nullptr;
}

} // namespace

CardMgr::Cards CardMgr::GetCards(MissionType mode) const {
    // The plan goes by the current mode and the draw below by `mode`; the two agree when the
    // caller passes the current one.
    if (const CardPlan* plan = GetCardPlan())
        return GameUtil::Shuffle(ParseCardPlan(*plan));
    const CardHand hand = ModeRules::Of(mode).hand;
    return GameUtil::Shuffle(hand == CardHand::Weapons ? DrawForRange()
                             : hand == CardHand::Mixed ? DrawForSpecial()
                                                       : Cards());
}

const CardMgr::CardPlan* CardMgr::GetCardPlan() const {
    const CardHand hand = ModeRules::Current().hand;
    if (hand == CardHand::None)
        return nullptr;
    const auto& plans = hand == CardHand::Mixed ? cardPlanList : cardPlanList2;
    // Searches from the back, so of two plans with the same index the later one wins. After four
    // choices in this mode the plan with index 5 is due.
    const auto due = std::ranges::find(plans.rbegin(), plans.rend(), GetCardSelectedTimes(CurrentMode()) + 1,
                                       &CardPlan::index);
    return due == plans.rend() ? nullptr : &*due;
}

CardMgr::Cards CardMgr::ParseCardPlan(const CardPlan& plan) const {
    Cards hand;
    for (const auto& [category, position] : plan.cards) {
        // A negative position becomes a huge one here, so at() throws for it just as for one past
        // the end.
        const auto index = static_cast<std::size_t>(position);
        switch (category) {
        case CardCategory::WeaponTrialCard: hand.push_back(weaponTrialList.at(index)); break;
        case CardCategory::FightAdditionCard: hand.push_back(fightAddList.at(index)); break;
        case CardCategory::SettlementAdditionCard: hand.push_back(settlementAddList.at(index)); break;
        }
    }
    return hand;
}

/// Rockets do nothing to its boards.
CardMgr::Cards CardMgr::DrawForRange() const {
    // Copies the pointers only: drawing empties this pool and leaves the authored list whole,
    // while the hand still gets the very cards of the list.
    Trials trials = weaponTrialList;
    std::erase_if(trials, [](const auto& trial) {
        return WeaponManager::GetWeaponClassify(std::to_string(trial->id)) == WeaponClassify::Rpg;
    });
    Cards hand;
    while (std::ssize(hand) < cardNum)
        if (!CardDraws::Any(trials, hand))
            break;
    return hand;
}

CardMgr::Cards CardMgr::DrawForSpecial() const {
    Trials trials = GetWeaponTrialListAble();
    auto fights = fightAddList;
    auto rewards = settlementAddList;
    Cards hand;
    const auto draw = [&](CardCategory category) {
        switch (category) {
        case CardCategory::WeaponTrialCard: return CardDraws::Any(trials, hand);
        case CardCategory::FightAdditionCard: return CardDraws::ByOdds(fights, hand);
        default: return CardDraws::ByOdds(rewards, hand);
        }
    };
    // The first card is a weapon trial; for the others the position drawn from `cardsOdds` is the
    // category, so 1 means a fight card. The hand ends as soon as the chosen pool is empty, even
    // if another has cards left. Without a fitting trial it is empty.
    while (std::ssize(hand) < cardNum)
        if (!draw(hand.empty() ? CardCategory::WeaponTrialCard
                               : static_cast<CardCategory>(GameUtil::Odds(cardsOdds))))
            break;
    return hand;
}

CardMgr::Trials CardMgr::GetWeaponTrialListAble() const {
    Trials able = weaponTrialList;
    std::erase_if(able, [](const auto& trial) { return !CheckWeaponTrialAble(*trial); });
    return able;
}

bool CardMgr::CheckWeaponTrialAble(const WeaponTrial& trial) {
    const WeaponEntity* weapon = ConfigManager::Instance()->GetWeaponEntity(std::to_string(trial.id));
    const int chapter = MissionsManager::Instance()->GetPassMaxChapter();
    // With chapter 3 as the last open one, weapons of level 3 and 4 qualify. A trial whose weapon
    // has no row does not.
    return weapon && (weapon->level == chapter || weapon->level == chapter + 1);
}

void CardMgr::SelectCard(Card card) {
    CardSelected = std::move(card);
    RegisterCardSelectedTimes(CurrentMode());
}

void CardMgr::RegisterCardSelectedTimes(MissionType mode) {
    // Modes that deal no hand keep no count.
    if (ModeRules::Of(mode).hand != CardHand::None)
        UPlayerUtils::Save(KeyOf(mode), GetCardSelectedTimes(mode) + 1);
}

int CardMgr::GetCardSelectedTimes(MissionType mode) { return UPlayerUtils::GetInt(KeyOf(mode)); }

void CardMgr::EquipCard(MissionCtrlBase* mission) {
    if (!ModeRules::Current().takesCard)
        return;
    // Without a selection the mission keeps the card it has. Without a mission the copy is
    // dropped, yet the selection still ends below.
    if (Card copy = BareCopy(CardSelected.get()); copy && mission)
        mission->CardEquiped = std::move(copy);
    CardSelected = nullptr;
}

void CardMgr::Use(Card card) {
    SelectCard(std::move(card));
    EquipCard(GameController::Instance()->missionCtrl.Get());
    // Raised last, so that listeners find the card already with the mission.
    EngineNotifications::RaiseCardUsed();
}
