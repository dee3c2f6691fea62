#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"

template <class T> class DailyValue;

/// Three gifts, each for a film: coins, diamonds, and what the balloon carries. The day's first film for
/// coins pays double, and so does its first for diamonds. The values stand in content/templates/managers/.
class RewardManager : public TSingleton<RewardManager> {
public:
    int coinRewardNum = 0, diamondRewardNum = 0;
    ItemType itemType = ItemType::Power; ///< of the balloon
    int ballonGiftRewardNum = 0;
    int ballonGiftIntervalTime = 0; ///< the least seconds between two balloons

    // They return at once. `paid` runs after the grant, for a button to draw itself anew; a window hands in
    // `WhileAlive(..)`. A film that is closed early pays and calls nothing.
    void CoinRewardByVideo(std::function<void()> paid = {});
    void DiamondRewardByVideo(std::function<void()> paid = {});
    void BallonGiftReward();        ///< the only one that shows the window of rewards
    bool RefusesBallonGift() const; ///< and says so: it would not fit

    /// Of the next film for `ItemType::Coin` or `ItemType::Diamond`.
    static bool PaysDouble(ItemType currency);
    int NextAmount(ItemType currency) const;

    const FieldList& Fields() const override;

private:
    static DailyValue<int>& Watched(ItemType currency);
    void RewardByVideo(ItemType currency, int placement, std::function<void()> paid);
};
