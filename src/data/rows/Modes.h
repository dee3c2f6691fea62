#pragma once

#include "data/rows/Cells.h"

/// A level of the agent's runs.
struct AgentEntity {
    std::string id;
    int region = 0; ///< a note for authors
    std::string prefab;
    std::string scene;
    std::string title, desc, rewardCode; ///< notes for authors
    std::string point;                   ///< runs draw among the levels of one point

    const FieldList& Fields() const;
};

struct AgentCardEntity {
    std::string id;
    std::string name; ///< a note for authors
    int type = 0;     ///< what it makes better
    int quality = 0;  ///< 0 blue, 1 purple, 2 gold
    std::string url;
    float value = 0;
    int odds = 0; ///< weight in a draw
    bool disposable = false;
    Numbers<',', 2, '|'> relateSet; ///< cards that become likelier: id,weight
    TextId cardDesc;
    int cardType = 0; ///< how the value is shown
    bool showOn = false;

    const FieldList& Fields() const;
};

/// The id is an NpcType as a number.
struct AgentNpcEntity {
    std::string id;
    std::string desc; ///< a note for authors
    float basicHp = 0;
    float basicDamage = 0;

    const FieldList& Fields() const;
};

struct GambleEntity {
    std::string id;
    int region = 0; ///< a note for authors
    std::string prefab;
    std::string scene;
    std::string title, desc, rewardCode; ///< notes for authors

    const FieldList& Fields() const;
};

/// A prize on a target of the gamble. Without a code it is the one that loses.
struct GambleRewardEntity {
    std::string id;
    RewardCode rewardCode;
    int rewardStage = 0, weight = 0; ///< notes for authors

    const FieldList& Fields() const;
};

/// A stage of the candy defence.
struct TowerDefenseEntity {
    std::string id;
    int region = 0; ///< a note for authors
    std::string prefab;
    std::string scene;
    std::string title, desc, rewardCode; ///< notes for authors
    bool open = false;
    std::string cg; ///< a note for authors

    const FieldList& Fields() const;
};

/// Loaded, and read by nobody yet.
struct TheatresEntity {
    std::string id;
    int region = 0;
    std::string prefab, scene;

    const FieldList& Fields() const;
};
