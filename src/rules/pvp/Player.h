#pragma once

#include "core/Types.h"
#include "engine/base/Fields.h"

struct EquipmentEntity;

/// A person on a leaderboard or in a match. Lists, matches and windows share it; it is never saved.
struct Player {
    std::string uid{}; ///< "123456789" for one without an account
    std::string nickname{};
    std::string country{}; ///< an id of the country table
    std::string weapon{};  ///< with which he fights in a match
    RankMode rankMode = RankMode::NONE;
    int winnum = 0;
    int playnum = 0;
    int score = 0;
    int level = 0;      ///< of the rank table
    int rank = 0;       ///< his place on the board, from 1
    std::string info{}; ///< his profile, as he uploaded it

    // What the profile says.
    std::string equips{}; ///< worn gear: "3*104*205"
    int fightPower = 0;
    int agentMaxScore = 0;
    int agentMaxRound = 0;
    std::string realWeapon{}; ///< the one that he really carries
    int pvpRepeatWin = 0;     ///< in a row
    int pvpEnterPeriod = 0;   ///< matches of this season, in the board's mode
    int pvpWinPeriod = 0;
    bool weeklyCard = false;
    float racingBestDis = 0; ///< metres
    std::string racingCarID{};

    std::vector<const EquipmentEntity*> equipEntityList{}; ///< what he wears in a match

    int GetRateOfWin() const; ///< whole percent of this season's matches

    const FieldList& Fields() const; ///< all but the rows of his gear
};
