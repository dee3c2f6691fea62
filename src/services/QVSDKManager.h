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

    /// A phone whose screen has a notch. There is none here.
    static bool CheckGreatIphoneX() { return false; }

    void HomeLog(int page, int maxLevel, bool need, int diamond, int coin, int energy) const;
    void ShowPageLog(PageType page) const;

    /// What a mail grants: entries of kind, id in the table of gifts, and count: "Level_501_1".
    void GiveReward(std::span<const std::string> rewards);

    void OnCreated() override;
    void OnFirstFrame() override;
    const FieldList& Fields() const override;

private:
    void GotPackageListData();
    void InitLogStatus() const;
};
