#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"

/// How often a player has seen or done something, and what was shown once. Each getter marked "guide" answers
/// -1 while there is no guide (TestNeed::noGuid), so what asks for 0 shows nothing.
class VariousTimesManager : public TSingleton<VariousTimesManager> {
public:
    using Id = std::string_view;

    bool canUseFreeGPS = false;      ///< a lost mission was begun again, and no other chosen since
    bool canCheckUpDiacount = false; ///< a mission was won, and no cheaper part was offered since

    static std::string GetMissionId(int chapter, int level); ///< "Main_01_07"

    // Kept in the open preferences and flushed with whatever is flushed next.
    int GetMissionSuccessUpDiscountTimes(Id mission) const; ///< wins, and offers of a cheaper part
    void SetMissionSuccessUpDiscountTimes(Id mission);      ///< one more, like all setters without a number
    int GetFailCpuntByMissionId(Id mission) const;
    void SetFailCpuntByMissionId(Id mission);
    int GetLevelFreeGPSCpuntByMissionId(Id mission) const; ///< free hints in this mission
    void SetLevelFreeGPSCpuntByMissionId(Id mission);
    int GetALLFreeGPSCpunt() const;
    void SetALLFreeGPSCpunt();
    void CountFreeUpClip(Id mission); ///< a clip's level given after a loss: in this mission, and in all
    bool IsFreeUpClipLeft(Id mission) const; ///< one for a mission, two in all
    bool TakeUpgradeTip(Id mission);         ///< true once for a mission
    /// Whether the briefing tells of the hint, after a loss of this mission; `freeGPS` is that of its row.
    bool CheckShowFailFreeGpsTip(Id mission, bool freeGPS) const;

    // Kept in code and flushed at once.
    int GetMissionSuccessTimes(Id mission) const; ///< guide
    void SetMissionSuccessTimes(Id mission);
    int GetGameTipTimes(Id tip) const; ///< guide
    void SetGameTipTimes(Id tip);

    // The same; 1 once it has happened.
    int GetinActivityTime() const; ///< guide: the event hub was visited
    void SetActivityTime();
    int GetinAgentTime() const; ///< guide
    void SetAgentTime();
    int GetPvpTime() const; ///< guide
    void SetPvpTime();
    int GetActivityAnimationTime(ActivityType type) const; ///< guide: a mode was shown to be open
    void SaveActivityAnimationShow(ActivityType type);
    int GetActivityBtn_Garage() const; ///< the way to the garage was shown
    void SaveGarageBtnShow();
    int GetGamePassData() const; ///< the pass was set up
    void SetGamePassData();
    int GetGamePassVersion() const; ///< the number that was set
    void SetGamePassVerison(int version);

    // The same; a step of the guide was shown. Setting it again writes nothing.
    int GetGuidShowMeiriTime() const; ///< guide, like all below
    void SetGuidShowMeiriTime();
    int GetGambleShowTime() const;
    void SetGambleShowTime();
    int GetGuidShowShootTime() const;
    void SetGuidShowShootRangeTime();
    int GetGuidShowAgentTime() const;
    void SetGuidShowAgentTime();
    int GetGuidShowPVPTime() const;
    void SetGuidShowPVPTime();
    int GetGuidShowEXTime() const;
    void SetGuidShowEXMissionTime();
};
