#pragma once

#include "gameplay/missions/MissionCtrl.h"

class GambleBase;
class GambleSpawn;

/// A run of the gamble as a mission: four boards stand in a row, a shot turns one of them, then the others
/// show what they held, and new ones come. `GambleManager` has the rules; the pause is opened by whoever asks
/// for it.
class GambleCtrl : public MissionCtrl {
public:
    static inline Ref<GambleCtrl> Instance; ///< the one that was made last

    std::vector<Ref<GambleSpawn>> GambleMarkTransformList; ///< authored

    bool RoundOver = false; ///< a board of this round was shot: no other one counts

    void CreateBazi(); ///< new boards in all places

    // What the boards tell.
    void HitCalllback(const GambleBase& board);
    void DoHitEndCallback(); ///< the board that was shot shows what it holds
    void EndCallback();      ///< it stands still

    std::string GetMissionID() const override { return "Gamble_01_01"; }
    Info GetInfo() const override;
    void OnCreated() override;
    void OnFirstFrame() override;
    const FieldList& Fields() const override;
    void MissionStateChangedCallback(MissionState old, MissionState current) override;
};
