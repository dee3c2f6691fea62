#pragma once

#include "data/rows/Cells.h"

struct CGEntity;

struct RacingEntity {
    std::string id;
    int region = 0; ///< a note for authors
    std::string prefab;
    std::string scene;
    TextId name;
    TextId desc;
    TextId title; ///< while driving
    TextId tip;   ///< after a failure
    RewardCode rewardCode;
    bool open = false;
    std::string icon, passIcon;
    RowIdOrNone<CGEntity> cgStart, cgEnd;

    const FieldList& Fields() const;
};

/// The lists hold one value for each level of the car.
struct RacingCarEntity {
    std::string id;
    std::string name; ///< of its templates
    TextId nameKey;
    RewardCode price;
    Numbers<'|'> hp;
    Numbers<'|'> nitrogen;
    Numbers<'|'> froce;
    Numbers<'|'> oil;
    std::string upgradeCost, bundleName; ///< notes for authors
    std::string carUIPath;               ///< below "Prefabs/Racing/CarModel/UI/"
    std::string modeIcon;
    std::string icon;
    RewardCode rewardCode; ///< given to whoever buys it
    std::string rewardBgIcon;

    const FieldList& Fields() const;
};

struct RacingObstacleEntity {
    std::string id;
    std::string name; ///< a note for authors
    float damage = 0;
    float slowDown = 0; ///< a note for authors
    int hitSound = 0;   ///< GameSound

    const FieldList& Fields() const;
};

struct RacingZombieEntity {
    std::string id;
    std::string name; ///< a note for authors
    float damage = 0;
    float atkInterval = 0; ///< seconds

    const FieldList& Fields() const;
};
