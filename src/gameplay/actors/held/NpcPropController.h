#pragma once

#include "engine/world/SceneObject.h"
#include "gameplay/actors/shots/NpcBullet.h"

class NpcController;
class NpcModelController;
struct MissileParam;
struct NpcPropEntity;

/// What somebody holds: a weapon, a parcel, a folder. His body makes, shows and hides it as his animations
/// change. Its fire is only seen and heard: whom it hurts, and when, is up to whoever makes him attack.
class NpcPropController : public Component {
public:
    float destroyInterval = 3; ///< seconds that it lies about in modes with endless enemies

    /// Becomes the thing of that row, in place of what it was.
    void Init(const NpcPropEntity& row, NpcModelController& holder);
    const NpcPropEntity* Row() const { return npcPropEntity_; }
    SceneObject* PropModel() const { return propModel_.Get(); } ///< null when its template is missing

    /// Flash, sound, and a tracer to the holder's `killTarget`, with which `hitCallback` arrives. Like a
    /// rocket it needs a child "muzzle" in the model.
    void DoShoot(const std::function<void()>& hitCallback);
    void RPGShoot(float damage, SceneObject* target, const MissileParam& param);
    /// Falls, and is the holder's no longer. It needs a collider and a body for that, and the living let go
    /// only of what their row abandons.
    void UnloadPorp(bool alive);

    static NpcBulletType GetBulletType(std::string_view propId);

    void OnFirstFrame() override;
    const FieldList& Fields() const override;

private:
    void MakeModel(const SceneObject& original);
    void SetLoose(bool loose);
    SceneObject* Muzzle() const;
    void ShowShot(const Place& muzzle) const;
    void SendTracer(glm::vec3 from, const std::function<void()>& hitCallback) const;
    void ClearUnloadedProp(NpcController* npc);

    const NpcPropEntity* npcPropEntity_ = nullptr;
    Ref<SceneObject> propModel_;
    Ref<NpcModelController> parent_; ///< empty once it is dropped
    Ref<NpcController> lastNpcCtrl_; ///< who dropped it
    std::string shootClip_;          ///< only weapons of the arsenal bring one
};
