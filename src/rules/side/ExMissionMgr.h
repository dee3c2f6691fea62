#pragma once

#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/rows/Progress.h"
#include "data/saves/ISaveAble.h"

struct MissionEntity;
struct RacingEntity;

/// The extra missions: a chain of races and shots beside the campaign. Each link is played in the order of
/// the table, and is passed once the races or the campaign say so. The first race opens the garage, and a
/// late link pays a car.
class ExMissionMgr : public TSingleton<ExMissionMgr>, public ISaveAble<ExMissionDatas> {
public:
    using Link = ExMissionEntity;
    using Links = std::vector<const Link*>;

    static Links GetExChapterList(int chapter);
    static int GetNowChapterLevel(const Links& links); ///< the place of the first not passed, or of the last
    static bool CheckLevelPass(const Link& link);
    static bool CheckLevelPassLast(const Link& link); ///< the one before it; false for the first
    static bool CheckTheFirstExIsPass();              ///< the races are open
    static bool CheckTheNineCarGet();                 ///< the link that pays the car is passed
    static bool PaysCar(const Link& link);            ///< and is not passed yet
    /// Whether this level of the story belongs to the chain, and says nothing about the campaign.
    static bool CheckMissionIsEXmission(int chapter, int level);

    bool CheckLevlAniShow(const Link& link) const; ///< the map has shown that it is open
    void SetLevelAniPass(const Link& link);

    // One of the two is null.
    static const MissionEntity* MissionOf(const Link& link);
    static const RacingEntity* RaceOf(const Link& link);

    static constexpr int Energy = 1;                        ///< that each of them costs
    static std::string PlaceOf(const Link& link);           ///< "3/10"
    static std::string GetEXmissionTitle(const Link& link); ///< id of a text
    static std::string GetEntityIcon(const Link& link);     ///< of the currency that it pays
    static int GetEntityReward(const Link& link);           ///< the first time
    static int RewardNow(const Link& link);                 ///< less when it was won before

    static void StartGame(const Link& link); ///< once it is paid

    bool FreeCarGet() const { return data_.FreeCarGet; }
    /// Once, when its link is passed; shows the window of rewards.
    void GiveFreeCar();

    ExMissionDatas Save() const override { return data_; }
    void Load(const ExMissionDatas* stored) override;

private:
    const ExMissionData* Find(std::string_view id) const;

    ExMissionDatas data_;
};
