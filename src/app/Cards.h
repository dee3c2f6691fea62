#pragma once

#include <memory>
#include <string>

// Buff cards: an advantage for one mission, or for a run of the agent mode.

enum class CardQuality { Blue, Purple, Gold };

struct CardEntity {
    CardQuality quality = CardQuality::Blue;
    std::string url; ///< address of the icon
    int usedTimes = 0;

    virtual ~CardEntity() = default;
};
using Card = std::shared_ptr<CardEntity>; ///< lists and missions hold the same one

/// A weapon to play with.
struct WeaponTrial : CardEntity {
    int id = 0;    ///< in the table of weapons
    int level = 0; ///< of all its parts

    WeaponTrial() = default;
    WeaponTrial(int weapon, int partLevel) : id(weapon), level(partLevel) {}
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
    Type type{};
    float value = 0;

    FightAddition(Type kind, float amount) : type(kind), value(amount) {}
};

/// A better reward.
struct SettlementAddition : CardEntity {
    enum class Type { CoinBonus, GainDiamonds, GainPower, NoPowerCost };
    Type type{};
    float value = 0; ///< a percentage of the coins, or a count

    SettlementAddition(Type kind, float amount) : type(kind), value(amount) {}
};
