#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"

/// The game's door to its host: values that can be tuned from outside, logs, gifts that come by mail. Stands
/// in the start scene, because its values are authored there until the host's list replaces them.
class QVSDKManager : public TSingleton<QVSDKManager> {
public:
    bool gradingControl = true;
    bool commentcontrol = true; ///< the player may be asked to rate the game
    bool logDebug = false;      ///< the game's own log goes on once the host's list is here
    bool jackpotCostAd = true;
    bool spinCostAd = true; ///< the special spin costs a video instead of diamonds
    int pushInterval = 4;   ///< levels begun until one is followed by an advertisement
    int rewardReduce = 10;  ///< percentage that a story level pays when it is won again

    int maxPowerVip = 12; ///< up to which energy comes back by itself

    /// A phone whose screen has a notch. There is none here.
    static bool CheckGreatIphoneX() { return false; }

    void HomeLog(int page, int maxLevel, bool need, int diamond, int coin, int energy) const;
    void ShowPageLog(PageType page) const;
    /// Only of diamonds and coins; `total` is what the player has then.
    void GainLog(ItemType type, int amount, int page, int total) const;
    void UseLog(ItemType type, int amount, CostType costType, int page, int total) const;
    void LevelLog(int level, bool win, const std::string& weapon) const;
    /// Of the story: also whether the weapon met the level's demands, and whether the hint was used.
    void LevelLog(int level, bool win, const std::string& weapon, bool need, bool GPS) const;

    /// What a mail grants: entries of kind, id in the table of gifts, and count: "Level_501_1".
    void GiveReward(std::span<const std::string> rewards);

    void OnCreated() override;
    void OnFirstFrame() override;
    const FieldList& Fields() const override;

private:
    void GotPackageListData();
    void InitLogStatus() const;
};
