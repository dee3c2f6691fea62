#pragma once

#include "gameplay/actors/NpcController.h"

/// A boss who waits, conjures, and stands somewhere else, until he dies. The mission does not list him, so
/// blasts and frights miss him.
class BossTeleport : public NpcController {
public:
    // Authored.
    Ref<SceneObject> startPoint;
    std::vector<Ref<SceneObject>> allPointList;
    float idleDuration = 3, skillDuration = 3; ///< seconds

    void OnIdle() override;
    void DoIdle(float seconds) override;
    void OnSkill() override;
    void DoSkill(float seconds) override;

    void OnCreated() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    void Init() override;
    void InitAction() override;
    void OnDead(const HitInfo& hit) override;

private:
    void UpdatePos(const SceneObject* point);
    SceneObject* GetNextPoint(); ///< any but the last one; null when there has never been one

    Ref<SceneObject> curPoint_;
    float timer_ = 0;
};
