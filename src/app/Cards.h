#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

class FieldList;

// Buff cards: an advantage for one mission, or for a run of the agent mode.

enum class CardQuality { Blue, Purple, Gold };
constexpr auto NamesOf(CardQuality) { return std::to_array<std::string_view>({"Blue", "Purple", "Gold"}); }

struct CardEntity {
    CardQuality quality = CardQuality::Blue;
    std::string url; ///< address of the icon

    int UsedTimes() const { return usedTimes_; } ///< in this run
    void SetUsedTimes(int times);                ///< raises BuffShowRefresh

    virtual ~CardEntity() = default;

private:
    int usedTimes_ = 0;
};
using Card = std::shared_ptr<CardEntity>; ///< lists and missions hold the same one

/// A weapon to play with.
struct WeaponTrial : CardEntity {
    int id = 0;    ///< in the table of weapons
    int level = 0; ///< of all its parts

    WeaponTrial() = default;
    WeaponTrial(int weapon, int partLevel) : id(weapon), level(partLevel) {}
    const FieldList& Fields() const;
};

/// A better fight. Values are percentages where not told otherwise.
struct FightAddition : CardEntity {
    enum class Type {
        DamageUp,
        MaxHpUp,
        EnemyDamageDown,
        InfiniteBullets,
        BulletSplash,
        InstantHeal,
        LowHpAutoHeal,
        HealBoost,
        SniperDamageUp,
        RocketDamageUp,
        EnemyHpDown,
        HeadshotDamageUp,
        ReloadSpeedUp,
        CashDropUp,
        CashDrop,
        DiamondDrop,
        TokenDrop,
        MysteryBox,
        MaxShield,
        ShieldRegen,
        HpToShield,
        ShieldOnLevelStart,
        ClipSizeUp,
        Bloodthirst,
        FullHpDamageUp,
        ReviveOnZeroHp,
        LowHpDamageUp,
        InvincibleTime,
        SniperSplashChance,
        RocketRadiusUp, ///< metres
        AlwaysCritical,
        DoubleEnemyDrops
    };
    /// Holding that card lets this one be dealt, and makes it likelier.
    struct RelateSet {
        int id = 0; ///< position among the cards of agent runs
        int oddsAdd = 0;
        const FieldList& Fields() const;
    };
    Type type{};
    float value = 0;
    int odds = 0;            ///< weight in a draw
    bool disposable = false; ///< gone after its first use
    std::vector<RelateSet> relatesSet;
    int cardType = 0;     ///< how a run writes the value: see CardTexts
    std::string cardDesc; ///< text id
    bool showOn = false;  ///< stands in the bar of the fight

    FightAddition() = default;
    FightAddition(Type kind, float amount) : type(kind), value(amount) {}
    const FieldList& Fields() const;
};
constexpr auto NamesOf(FightAddition::Type) {
    return std::to_array<std::string_view>({"DamageUp",           "MaxHpUp",
                                            "EnemyDamageDown",    "InfiniteBullets",
                                            "BulletSplash",       "InstantHeal",
                                            "LowHpAutoHeal",      "HealBoost",
                                            "SniperDamageUp",     "RocketDamageUp",
                                            "EnemyHpDown",        "HeadshotDamageUp",
                                            "ReloadSpeedUp",      "CashDropUp",
                                            "CashDrop",           "DiamondDrop",
                                            "TokenDrop",          "MysteryBox",
                                            "MaxShield",          "ShieldRegen",
                                            "HpToShield",         "ShieldOnLevelStart",
                                            "ClipSizeUp",         "Bloodthirst",
                                            "FullHpDamageUp",     "ReviveOnZeroHp",
                                            "LowHpDamageUp",      "InvincibleTime",
                                            "SniperSplashChance", "RocketRadiusUp",
                                            "AlwaysCritical",     "DoubleEnemyDrops"});
}

/// A better reward.
struct SettlementAddition : CardEntity {
    enum class Type { CoinBonus, GainDiamonds, GainPower, NoPowerCost };
    Type type{};
    float value = 0; ///< a percentage of the coins, or a count
    int odds = 0;    ///< weight in a draw

    SettlementAddition() = default;
    SettlementAddition(Type kind, float amount) : type(kind), value(amount) {}
    const FieldList& Fields() const;
};
constexpr auto NamesOf(SettlementAddition::Type) {
    return std::to_array<std::string_view>({"CoinBonus", "GainDiamonds", "GainPower", "NoPowerCost"});
}
