#pragma once

#include "data/rows/Cells.h"

/// An arena. "Night" at the end of its scene makes a match at night.
struct PvpEntity {
    std::string id;
    int region = 0;
    std::string prefab;
    int mode = 0; ///< PvpMode
    std::string scene;

    const FieldList& Fields() const;
};

/// How a player that the computer plays behaves, by mode, side and level. Times in seconds.
struct PvpAIEntity {
    std::string id;
    int mode = 0; ///< PvpMode
    int camp = 0; ///< PvpCamp
    int level = 0;
    float damage = 0;
    float hp = 0;
    float seekDurationMin = 0, seekDurationMax = 0;
    float reSeekDurationMin = 0, reSeekDurationMax = 0;
    float atkInterval = 0;
    int strikeBackOdds = 0; ///< percent
    float strikeBackInterval = 0;
    Numbers<','> weapons;       ///< one of these weapons
    Numbers<',', 4, '|'> equip; ///< one of these suits

    const FieldList& Fields() const;
};

/// A step of the duels' ladder. Lists of results go by place, those of teams hold wins,losses.
struct PvpRankEntity {
    std::string id;
    int level = 0;
    int category = 0;
    std::string name; ///< a note for authors
    std::string iconUrl;
    Range score; ///< the upper end belongs to the next step
    float playerHp = 0;
    Numbers<',', 2, '|'> aiSolo, aiMulti; ///< level,weight of opponents
    Numbers<'|'> resultSolo;
    Numbers<'|', 0, ','> resultMulti;
    RewardCode updradeReward; ///< for reaching this step
    std::string updradeRewardIcon, updradeRewardBg;
    RewardCode seasonReward;
    int soloBasicReward = 0, multiBasicReward = 0;
    Numbers<'|'> soloRankReward;
    Numbers<'|', 0, ','> multiRankReward;

    const FieldList& Fields() const;
};

struct PvpShopEntity {
    std::string id;
    std::string tip, category; ///< notes for authors
    int exchangeTimes = 0;     ///< in a season
    Numbers<'|'> price;        ///< tokens, one for each purchase
    RewardCode code;
    TextId name;
    std::string desc; ///< a note for authors
    std::string icon;
    std::string bgUrl;

    const FieldList& Fields() const;
};

/// What a season pays by place on the leaderboards.
struct RankEntity {
    std::string id;
    Range ranking; ///< both ends included
    RewardCode pvpReward;
    RewardCode agentReward;
    RewardCode racingReward;

    const FieldList& Fields() const;
};
