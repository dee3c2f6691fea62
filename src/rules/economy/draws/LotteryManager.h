#pragma once

#include "app/ItemSnatch.h"
#include "app/Reward.h"
#include "core/TSingleton.h"
#include "data/records/EconomyRecords.h"
#include "data/saves/ISaveAble.h"
#include "engine/base/Curve.h"

/// The jackpot: a lamp that runs round twelve prizes nine times a day, the first time for nothing, and a gift
/// after every third run. PotPlay tells of each prize and each new day. Nothing here takes a payment. Its
/// values stand in content/templates/managers/.
class LotteryManager : public TSingleton<LotteryManager>, public ISaveAble<LotteryDatas> {
public:
    static constexpr int LampCells = 12, DrawsADay = 9;
    enum class Milestone { Three = 3, Six = 6, Nine = 9 }; ///< the draws that each asks for

    // --- The day
    int GetTimes() const { return data_.GetTimes; } ///< draws today
    int DrawsLeft() const { return DrawsADay - data_.GetTimes; }
    bool firstGet() const { return data_.firstGet; } ///< today's free draw is used
    bool HasFreeDraw() const { return !data_.firstGet && DrawsLeft() > 0; }
    void SetEverDayFirstWatch();
    /// Begins a new day, if one has come since the last draw or gift. What was left unclaimed is granted
    /// first.
    void GotServerTimeCallback();

    // --- The lamp
    int BeginDraw();                    ///< draws a cell and owes its prize. Call it in the step that pays.
    void GetReward() { PayOwed(true); } ///< grants and shows what is owed, and counts the draw

    // --- The gifts
    bool IsClaimed(Milestone milestone) const;
    bool CanClaim(Milestone milestone) const;
    bool RedPointShow() const;       ///< one of them can be claimed
    void Claim(Milestone milestone); ///< grants and shows it, if it can be claimed

    // --- The grand prize: a weapon, then a piece of gear, then always boxes. What is owned is passed over
    int NineGetTime() const { return data_.NineGetTime; } ///< how many were claimed or passed over, ever
    ItemSnatch GetNineItemSnatch() const;                 ///< the next one; empty after the third
    // These three tell of the one that was claimed today, and else of the next.
    std::string GetNineRewardUrl() const;
    std::string GetRewardName() const;
    bool IsBirdGet() const { return ShownGrandPrize() == 0; } ///< it is the weapon
    bool IsNowDay() const;                                    ///< one was claimed today

    // --- Of any prize
    static GetRewardItem GetCode(const ItemSnatch& prize);
    static std::string GetURL(const ItemSnatch& prize);
    static std::string GetJackURL(const ItemSnatch& prize); ///< its picture on the lamp
    static std::string GetItemName(const ItemSnatch& prize);

    // Authored.
    std::vector<ItemSnatch> HorseLempList;
    Curve HorseLempCurve;                                   ///< from 0 to 1 in both directions
    std::vector<ItemSnatch> threeRewardlist, sixRewardlist; ///< their weights play no part
    const FieldList& Fields() const override;

    void Init(); ///< when all records are loaded
    LotteryDatas Save() const override { return data_; }
    void Load(const LotteryDatas* stored) override;

private:
    void PayOwed(bool show);
    void Grant(Milestone milestone, bool show);
    void GetTimesReward(std::vector<ItemSnatch>& pool, const std::vector<ItemSnatch>& list, bool show);
    void GetNineReward(bool show);
    std::size_t NextGrandPrize() const;
    std::size_t ShownGrandPrize() const;
    void Store();

    LotteryDatas data_;
    std::vector<ItemSnatch> threePool_, sixPool_; ///< what is left of the lists until the game ends
};
