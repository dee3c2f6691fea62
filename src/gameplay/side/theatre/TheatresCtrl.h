#pragma once

#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/side/theatre/TheatreSpawn.h"

/// A wall of windows against the clock. Some open for a while and close, and when the last one has closed
/// the next ones open. Nothing leads here but its scene, and nothing counts hits yet, so it is lost when the
/// time is over, and leads back to the menus.
class TheatresCtrl : public MissionCtrl {
public:
    static inline Ref<TheatresCtrl> Instance;

    // Authored.
    float totalTime = 120;                            ///< seconds that are left
    int waveTheatreMin = 1, waveTheatreMax = 3;       ///< windows at a time: no more than there are
    float waveDurationMin = 10, waveDurationMax = 15; ///< seconds for which they stay open
    int targetNum = 10;                               ///< hits that win

    int validNum = 0; ///< hits that count

    int WaveIndex() const { return waveIndex_; }
    const std::vector<Ref<TheatreSpawn>>& OpenWindows() const { return usedSpawnList_; }

    std::string GetMissionID() const override { return "Theatres_01_01"; }
    Info GetInfo() const override {
        return {"theatre_title", "theatre_desc", "model://photo/Prefabs/Theatre_1"};
    }
    void MissionStateChangedCallback(MissionState old, MissionState current) override;
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void BeginFight();
    void CreateWave();
    void CloseWave();
    void TheatreClosed(const Ref<TheatreSpawn>& place);
    void End();

    std::vector<Ref<TheatreSpawn>> unusedSpawnList_, usedSpawnList_;
    int waveIndex_ = 0;
    float duration_ = 0; ///< seconds until the open ones close; 0: they have been told to
    bool isEnd_ = false;
};
