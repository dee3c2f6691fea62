#pragma once

#include "data/rows/Pvp.h"

/// How often a player of the computer is better than his row of PvpAI, and what he can then be like.
struct AIEvolution {
    /// In place of the row's values of the same names.
    struct Attribute {
        float seekDurationMin = 0, seekDurationMax = 0;
        float reSeekDurationMin = 0, reSeekDurationMax = 0;
        float atkInterval = 0;
        int strikeBackOdds = 0;
        float strikeBackInterval = 0;
        const FieldList& Fields() const;
    };

    int alliedOdds = 0, enemyOdds = 0; ///< percent
    std::vector<Attribute> attributeList{};
    const FieldList& Fields() const;
};
