#pragma once

#include "gameplay/missions/MissionCtrl.h"

class CameraRacing;
class RacingCarCtrl;
class RacingRoad;
struct RacingEntity;

/// A race: a stage that ends at a gate, or the endless run, which lasts as long as the car does. Stands on
/// the root of the level, with the RacingRoad that lays the road. Without a car, a camera or a road it leads
/// back to the menus.
class RacingCtrl : public MissionCtrl {
public:
    static inline Ref<RacingCtrl> Instance;

    /// What the top speed gains, in metres a second, on entering the piece of road of that number.
    struct TrackSpeedElement {
        int trackIndex = 0;
        float speedAdd = 0;
        const FieldList& Fields() const;
    };

    // Authored.
    bool infinite = false;
    float speedLimit = 80; ///< up to which the steps count
    std::vector<TrackSpeedElement> trackSpeedElementList;

    const RacingEntity* racingEntity = nullptr;
    Ref<RacingCarCtrl> carCtrl; ///< from the briefing on
    Ref<CameraRacing> cameraRacing;
    int killZombiesNormal = 0, killZombiesChase = 0, killZombiesBomb = 0, killZombiesStrong = 0;
    int maxDis = 0;            ///< furthest place of the car along the road
    int KillHoldTime = 0;      ///< best run of hits, which pays
    int passTrack = 0;         ///< pieces of road whose end the car has reached
    bool isTriggerEnd = false; ///< won: the car only rolls out

    void Init(const RacingEntity& row) { racingEntity = &row; }
    static bool IsDriving();                    ///< the race runs
    static bool CheckCGPlay() { return false; } ///< no cutscene plays while one drives
    /// The first piece of road of a player who has never burnt nitro lies behind him. The nitro is full.
    static inline Event<> FirstTrackPassed;

    float CarZ() const;        ///< how far down the road the car is; 0 without one
    static float GetViewObj(); ///< metres ahead of the car in which the road is awake
    static float GetViewDis(); ///< metres that the camera sees
    void RegisterPassTrack();  ///< the car is about to leave a piece of road

    int GetCurScore() const;
    int GetTokenInfinite() const; ///< that the endless run pays
    int Racingreward() const;     ///< that the stage pays; less when it was won before

    std::string GetMissionID() const override;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

    Info GetInfo() const override;
    std::string ExplainLoss() override;
    void SetBaseReward(Settlement& settlement) const override;
    void AddRewardLines(Settlement& settlement) const override;
    void RegisterWin() const override;
    PanelName WaysOut() const override;

protected:
    void MissionStateChangedCallback(MissionState old, MissionState current) override;

private:
    void Build(bool endsLoading);
    bool LoadCar();
    bool LoadCamera();
    void Drive();
    void SetPaused(bool paused);
    void Settle(bool isWin);
    void ShowResult(bool isWin);
    void RecordRun();

    Ref<RacingRoad> road_;
};
