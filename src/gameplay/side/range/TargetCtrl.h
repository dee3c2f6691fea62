#pragma once

#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/side/range/TargetSpawn.h"

/// A round at the shooting range. Boards of three colours rise in waves; one colour, drawn at the beginning,
/// has to be hit ten times before the clock runs out, and each board of another colour costs time.
class TargetCtrl : public MissionCtrl {
public:
    static inline Ref<TargetCtrl> Instance;

    // Authored.
    std::vector<Ref<TargetSpawn>> allSpawnList;
    float totalTime = 90;   ///< seconds that are left
    float hitErrorTime = 5; ///< what a wrong hit costs
    int targetNum = 10;     ///< hits that win
    int waveTargetMin = 3, waveTargetMax = 6;
    float waveDurationMin = 3, waveDurationMax = 6; ///< seconds until those that still stand go down

    TargetColour targetType{}; ///< the one to hit
    int validHitNum = 0;
    bool weaponWindowClosed = false; ///< the gun that was lent has been offered

    std::string GetMissionID() const override { return "Target_01_01"; }
    Info GetInfo() const override;
    void MissionStateChangedCallback(MissionState old, MissionState current) override;
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;

private:
    void BeginRound();
    void SettleWin();
    void ShowResult(bool won);
    void CreateWave();
    void HideWave();
    void TargetHited(const TargetBase& target);
    void TargetEnded(TargetSpawn& spawn);
    TargetColour AnyColour() const;
    void EndRound();

    std::vector<Ref<TargetSpawn>> wave_;
    float waveDuration_ = 0; ///< seconds that are left of it; 0: its boards have been told to go down
    bool isEnd_ = false;
};
