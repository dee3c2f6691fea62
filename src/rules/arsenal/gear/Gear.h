#pragma once

/// The kind of a piece is its id divided by 100.
enum class EquimentType { None = -1, Head, Top, Gloves, Pants, Modifier };

/// The suits. The column `Series` numbers them otherwise: 3, 5, 4, 7 and 6, in this order.
enum class SeriesType { None, Tembrix, Grelmor, Youngster, SantaClaus, Snowman };

/// What a piece improves. `HpUp` and `DefenseUp` are amounts, the others percentages.
enum class AttributeprimeType {
    None = -1,
    HpPercentUp,
    HpUp,
    AttackPercentUp,
    DefensePercentUp,
    DefenseUp,
    CritDamagePercent,
    TokenDropPercentUp
};

/// Health counts in every fight, all the rest in duels and runs.
constexpr bool CountsEverywhere(AttributeprimeType type) {
    return type == AttributeprimeType::HpPercentUp || type == AttributeprimeType::HpUp;
}

/// One attribute of a piece.
struct propertyStr {
    AttributeprimeType type = AttributeprimeType::None;
    float nowPrime = 0;
    float Nextperme = 0; ///< at the next level; 0 when there is none
    bool isMain = false;
};

/// An attribute that a piece gains at a level.
struct ExtraPrime {
    int level = 0;
    AttributeprimeType type = AttributeprimeType::None;
    float value = 0;
};

/// The sum of one attribute over all that is worn.
struct EquipBonus {
    AttributeprimeType type = AttributeprimeType::None;
    float Addvalue = 0;
};

struct GearPrice {
    int diamond = 0, token = 0;
    bool isFirstInDiamonds = false; ///< the level before took none
};
