#pragma once

#include "gameplay/missions/MissionCtrl.h"

/// The developers' shooting range: a fight without windows, in which weapons and cameras are tuned. It reads
/// the keys, drives the zoom and shows the scope by itself. The last of its targets is seen through the kill
/// camera; then everything stands up again.
class RangeCtrl : public MissionCtrl {
public:
    std::vector<Ref<SceneObject>> targets; ///< authored

    int Kills() const { return static_cast<int>(DieNpcList.size()); }
    float Zoom() const { return zoom_; } ///< 0 to 1
    void SetZoom(float zoom);

    std::string GetMissionID() const override { return "Range"; }
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;
    bool CheckKillTarget(const NpcController& npc) const override;
    bool CheckTarget(const NpcController& npc) const override { return CheckKillTarget(npc); }
    void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType type) override;
    void MissionStateChangedCallback(MissionState old, MissionState current) override;

private:
    void BringManagers();
    void FightingPanelStateCallback(int isScope);
    bool AreTargetsDead() const;

    float zoom_ = 0;
    float lastZoom_ = 0.3f; ///< to which the scope opens
};
