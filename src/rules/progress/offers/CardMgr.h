#pragma once

#include "app/Cards.h"
#include "core/TSingleton.h"
#include "core/Types.h"

class MissionCtrlBase;
struct WeaponData;

enum class CardCategory { WeaponTrialCard, FightAdditionCard, SettlementAdditionCard };
constexpr auto NamesOf(CardCategory) {
    return std::to_array<std::string_view>(
        {"WeaponTrialCard", "FightAdditionCard", "SettlementAdditionCard"});
}

/// Cards stand in content as plain records.
template <std::derived_from<CardEntity> T> void VisitValue(FieldVisitor& visitor, std::shared_ptr<T>& card) {
    if (!card)
        card = std::make_shared<T>();
    VisitValue(visitor, *card);
}

/// Deals cards and hands the chosen one to the mission. A hand holds the very cards of the lists, none twice,
/// and is shorter than `cardNum` when they run out. Only the counts of choices are saved. CardTexts says what
/// stands on a card.
class CardMgr : public TSingleton<CardMgr> {
public:
    using Cards = std::vector<Card>;
    using Trials = std::vector<std::shared_ptr<WeaponTrial>>;
    using FightCards = std::vector<std::shared_ptr<FightAddition>>;

    /// A hand that is not left to chance.
    struct CardPlan {
        struct CardConf {
            CardCategory category{};
            int index = 0; ///< in the list of that category
            const FieldList& Fields() const;
        };
        int index = 0; ///< 1: for the first choice that is ever made in its mode
        std::vector<CardConf> cards;
        const FieldList& Fields() const;
    };
    struct AgentQuality {
        struct QualityOdds {
            CardQuality quality{}; ///< a note for authors: the position counts
            int odds = 0;
            const FieldList& Fields() const;
        };
        int time = 0; ///< 1: the first level of a run. The last row holds for levels without one
        std::vector<QualityOdds> oddsList;
        const FieldList& Fields() const;
    };

    // Authored.
    int cardNum = 3;
    Trials weaponTrialList, agentWeaponList;
    FightCards fightAddList;
    std::vector<std::shared_ptr<SettlementAddition>> settlementAddList;
    std::vector<int> cardsOdds;                        ///< by CardCategory, for all but a hand's first card
    std::vector<CardPlan> cardPlanList, cardPlanList2; ///< of special missions, and of the range
    std::vector<AgentQuality> agentQualityList;
    int agentPurpleByAD = 2;     ///< so many cards of a hand for a film are purple at least
    int agentPurpleInterval = 3; ///< levels of a run from one sure purple card to the next

    // Before a mission.
    Card CardSelected;
    Cards GetCards(MissionType mode) const; ///< only special missions and the range have any
    const CardPlan* GetCardPlan() const;    ///< that is due in the current mode, or null
    Cards ParseCardPlan(const CardPlan& plan) const;
    Trials GetWeaponTrialListAble() const;
    static bool CheckWeaponTrialAble(const WeaponTrial& trial); ///< of the last open chapter or the next
    static bool CheckWeaponTrial() { return true; }
    void SelectCard(Card card);
    static void RegisterCardSelectedTimes(MissionType mode); ///< where a hand is dealt
    static int GetCardSelectedTimes(MissionType mode);
    /// The mission gets a bare copy of the selection, which ends. In a mode without cards it stays.
    void EquipCard(MissionCtrlBase* mission);
    void Use(Card card); ///< selects it, equips the running mission and raises CardUsed

    // In a run of the agent mode.
    struct Run {
        int level = 0;            ///< from 0
        bool isPurpleDue = false; ///< by `agentPurpleInterval`
        Cards held{};
        std::vector<WeaponType> weapons{WeaponType::Sniper, WeaponType::Special}; ///< that he fights with
    };
    FightCards agentFightList; ///< the rows of their table, from the first frame on
    void InitAgentCards();
    FightCards AgentCardsOf(CardQuality quality) const;
    std::shared_ptr<WeaponTrial> GetAgentCardWeapon(std::string_view id) const;
    /// Any that hits harder than this one; null when none does.
    std::shared_ptr<WeaponTrial> DrawAgentWeapon(const WeaponData& held) const;
    /// A quality that has run out gives way to the next better one, and then to the next lesser.
    Cards GetAgentCardsFight(bool byAd, const Run& run) const;
    /// Without relations. With 10000 refreshes it holds the golden chest, and they become 0.
    Cards GetAgentCardsFight_Old(bool byAd, const Run& run, int& cardRefreshTimes) const;
    int GetAgentCardQuality(const Run& run) const;
    FightCards InitAgentFaPoolByRelation(FightCards cards, const Run& run) const;
    /// He fights with the weapon that it makes better, and holds a card that lets it be dealt, and none that
    /// makes it useless.
    bool CheckFaRequirement(const FightAddition& card, const Run& run) const;
    int GetRealOdds(const FightAddition& card, const Run& run) const;
    static Cards GetBuffEntity(const Cards& cards); ///< for the bar of the fight: one of each type

    void OnFirstFrame() override { InitAgentCards(); }
    const FieldList& Fields() const override;

private:
    Cards DrawForRange() const;
    Cards DrawForSpecial() const;
    int HeldOf(const FightAddition::RelateSet& relation, const Run& run) const;
};
