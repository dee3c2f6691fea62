#pragma once

#include "core/TSingleton.h"
#include "data/records/ModeRecords.h"
#include "data/rows/Racing.h"
#include "data/saves/ISaveAble.h"

/// The figures on the road. The members' names are the ids of their rows.
enum class RacingZombiesType { Normal, Chase, Bomb, Strong };
constexpr auto NamesOf(RacingZombiesType) {
    return std::to_array<std::string_view>({"Normal", "Chase", "Bomb", "Strong"});
}

/// What stands on the road. The members' names are the ids of their rows, and part of their objects' names.
enum class RacingObstacleType {
    None,
    Pass,
    JZX,
    Car01,
    Car02,
    Car03,
    Car04,
    Car05,
    Car06,
    Car07,
    Car08,
    Car09,
    Car10,
    Car11,
    Car12,
    ShangPo,
    LJX01,
    LJX02,
    LuZhui01,
    LZ01,
    LZ02,
    LZ03,
    DiCi,
    JiaSuDai,
    TieWang,
    TieZhaLan
};
constexpr auto NamesOf(RacingObstacleType) {
    return std::to_array<std::string_view>(
        {"None",     "Pass",  "JZX",   "Car01", "Car02", "Car03",    "Car04",   "Car05",    "Car06",
         "Car07",    "Car08", "Car09", "Car10", "Car11", "Car12",    "ShangPo", "LJX01",    "LJX02",
         "LuZhui01", "LZ01",  "LZ02",  "LZ03",  "DiCi",  "JiaSuDai", "TieWang", "TieZhaLan"});
}

/// How far the player has come in the races: the stages won, and the best endless run.
class RacingMgr : public TSingleton<RacingMgr>, public ISaveAble<RacingDatas> {
public:
    using Id = std::string_view;

    int bestDis = 0;   ///< of the endless run, in metres
    int bestScore = 0; ///< of the endless run, as the board has confirmed it
    int testScore = 0; ///< that a developer uploads

    static std::string Miles(float metres); ///< "3.00", with a point in every language

    const std::vector<RacingData>& GetRacingDataList() const { return races_; }
    static std::vector<std::string> GetScenesName(); ///< where races are driven, each once
    bool CheckPass(Id mission) const;
    void RegisterPass(Id mission); ///< nothing for a race that no table ever opened
    void UpdateBestDis(int distance);
    void UpdateBestScore(int score); ///< whatever it was
    /// Of an endless run. `confirmed` runs when the board has taken it, so never without the internet.
    static void UploadScore(int score, const std::function<void()>& confirmed = {});

    /// Null for a kind without a row.
    const RacingZombieEntity* GetZombieEntity(RacingZombiesType kind) const;
    const RacingObstacleEntity* GetObstacleEntity(RacingObstacleType kind) const;
    static SceneObject* GetCameraPrefab(); ///< null when there is none

    RacingDatas Save() const override;
    void Load(const RacingDatas* stored) override;
    const FieldList& Fields() const override;

private:
    const RacingData* Find(Id mission) const;

    std::vector<RacingData> races_;
};
