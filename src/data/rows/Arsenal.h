#pragma once

#include "core/Types.h"
#include "data/rows/Cells.h"

struct WeaponEntity {
    std::string id;   ///< a number
    std::string name; ///< shown as it stands; parts and what people carry are found by it
    std::string icon;
    bool vip = false; ///< never a gift of a chapter, no offer of the day while locked
    int level = 0;    ///< the chapter that allows it
    int sort = 0;
    std::string numberUrl;        ///< picture of the tier; no window shows it
    Numbers<'|'> excludeProperty; ///< stats 0 to 4 that never count as too low
    NameOrNone<WeaponClassify> weaponType;
    Numbers<'/', 2> price; ///< coins/diamonds
    float damage = 0;
    float range = 0;
    float stability = 0;
    float zoomLevels = 0; ///< so many times larger is what its scope shows; 0: it has none
    float clipSize = 0;
    float reloadTime = 0;
    bool use = false; ///< exists in the game
    int scopeid = 0;
    std::string scopeIcon;
    std::string getrewardIcon;
    std::string rewardIcon; ///< behind the weapon in the reward window
    float displayScale = 0;
    std::string shootClip; ///< empty: the usual shot
    std::string bundleName;
    int festival = 0; ///< Festival

    const FieldList& Fields() const;
};

/// Where the parts of a weapon sit. The id is the weapon's name.
struct WeaponPartsEntity {
    std::string id;
    std::string muzzlePrefab;
    VectorText muzzlePosition;
    std::string mufflerPrefab;
    VectorText mufflerPosition;
    VectorsText scopeUIPosition; ///< one for each level of the scope
    VectorText scopeGamePosition;

    const FieldList& Fields() const;
};

/// What the five steps of one part add and cost; empty counts as five zeros.
struct WeaponUpgradeEntity {
    using Steps = Numbers<'/', 5>;

    std::string id;
    RowId<WeaponEntity> gunID;
    NameOrNone<ComponentCategory> category;
    Steps damage, range, stability, zoomLevels, clipSize, reloadTime;
    Steps coinCost, diamondCost, tokenCost;
    Steps waitTime; ///< minutes
    Steps accCost;  ///< diamonds that end the wait

    const FieldList& Fields() const;
};

/// A piece of gear. The lists hold one value for each of its levels.
struct EquipmentEntity {
    using Levels = Numbers<'/'>;

    std::string id;
    std::string tip;      ///< a note for authors
    std::string quality;  ///< EquipmentQuality as a number
    int capacity = 0;     ///< fight power
    int everCapacity = 0; ///< more of it for each level
    std::string url;
    TextId equipName;
    TextId equipTitle;
    Levels cost_token; ///< as many as the piece has levels to gain
    Levels cost_Diamond;
    int mainPermit = 0; ///< the main one of the six attributes below, counted from 0
    Levels up_hp_percent, up_hp, up_attack, up_defense_percent, up_defense, up_CriDamage;
    std::string Path;           ///< of its model on the player
    int Series = 0;             ///< of the suit
    Numbers<'/', 3, ','> Extra; ///< bonuses
    std::string RewardCode;     ///< a note for authors
    std::string bundle;
    int Festival = 0;

    const FieldList& Fields() const;
};
