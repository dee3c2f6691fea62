#pragma once

#include "data/records/RecordFields.h"

/// Plays at the shooting range today.
struct TargetSaveData {
    int targetCount = 0; ///< free
    int targetCount_VIP = 0;
    int targetCount_AD = 0; ///< for a film
    Daily firstLoginTimeForDay;

    const FieldList& Fields() const;
};

/// How a gamble was entered. Kept in saves by number: new ones go to the end.
enum class GambleType { None, FREE, ADS, GEM };

struct GambleSaveData {
    bool firstJoin = false;
    bool watchAdTime = false;
    int costGemTime = 0;
    Daily lastJoinTime;
    bool InGame = false;
    int curGambleLevel = 0;
    std::vector<std::string> rewardCodeList; ///< won in this run
    int RestartTime = 0;
    int RestartCostDiamond = 0;
    int WinningTime = 0;
    bool NeedReplay = false;
    bool FailRestart = false;
    bool FirstWin = false;
    GambleType curType = GambleType::None;

    const FieldList& Fields() const;
};

struct AgentSaveData {
    int agentFreeCount = 0; ///< runs today
    int agentADCount = 0;
    Daily firstLoginTimeForDay;
    int ShowPanelTime = 0;

    const FieldList& Fields() const;
};

/// The candy defence.
struct TowerData {
    int playTimes = 0;
    std::string prevPlayDate; ///< "yyyy-MM-dd"
    int todayCandyNum = 0;
    int todayMoneyNum = 0;
    bool firstTimeDay = false; ///< today's first win is noted
    int showAdsTime = 0;

    const FieldList& Fields() const;
};

struct RacingData {
    std::string missionId;
    bool pass = false;

    const FieldList& Fields() const;
};

struct RacingDatas {
    int bestDis = 0;
    int bestScore = 0;
    std::vector<RacingData> lstRacingData;

    const FieldList& Fields() const;
};

struct RacingCarData {
    std::string id;
    bool unlock = false;
    int level = 0;

    const FieldList& Fields() const;
};

struct RacingCarDatas {
    std::string curId;
    std::vector<RacingCarData> lstRacingCarData;

    const FieldList& Fields() const;
};
