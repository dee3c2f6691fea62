#pragma once

#include "core/Sounds.h"
#include "core/Types.h"
#include "engine/world/SceneObject.h"

class EffectController;
class HighlightingCtrl;
class ScenePropCollider;
struct ScenePropEntity;
namespace animation {
class Animator;
}
namespace physics {
class Collider;
}

enum class PropTipsType {
    Normal, ///< from the beginning: no kind of thing shows anything then
    Gps
};

/// A thing of a level that can be shot. Gets its model with its first frame, and gives way once, when its hit
/// points are gone: then it throws `TargetDead`. What else happens then, and how the hint marks it, is up to
/// its kind.
class ScenePropController : public Component {
public:
    // Authored.
    std::string id, propEntityName; ///< notes for authors
    std::string propEntityId;       ///< its row of SceneProp; empty: it takes part in nothing
    int modelIndex = 0;             ///< among the models of that row
    float maxHp = 1;
    bool invincible2Player = false; ///< against bullets and rockets, not against a splash
    PanicLevel panicLevel = PanicLevel::None;
    float panicRadius = 0;
    Ref<SceneObject> arrowTips; ///< a marker of the level's own, hidden when it gives way
    bool showTips = true, useGps = true;

    // How it is.
    float curHp = 1;
    bool isActive = false; ///< has given way
    Ref<SceneObject> model;
    Ref<ScenePropCollider> propCollider; ///< empty: no bullet can reach it
    Ref<HighlightingCtrl> hlCtrl;

    virtual void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force,
                       glm::vec3 direction, HitPos pos, HitType type);
    /// A hit that takes all it has left.
    void Break(HitType type);
    virtual void ShowTips(PropTipsType) {}
    void HideTips();
    void RegisterTips(Ref<EffectController> marker);
    void TryDestroyModel();

    void OnCreated() override;
    void OnFirstFrame() override;
    const FieldList& Fields() const override;

protected:
    ScenePropController() = default;
    virtual void Init();    ///< also without a row
    virtual void DoLogic(); ///< gives way; overrides call this first

    /// The kind that the id stands for, where `first` is that of `firstId` and the others follow up to
    /// `last`.
    template <class Type> Type TypeOfId(int firstId, Type first, Type last, Type other = Type{}) const {
        for (int kind = static_cast<int>(first); kind <= static_cast<int>(last); ++kind, ++firstId)
            if (propEntityId == std::to_string(firstId))
                return static_cast<Type>(kind);
        return other;
    }
    /// Of its model, when this marking is to be seen; else none.
    std::vector<SceneObject*> PiecesToMark(PropTipsType kind) const;
    void ShowOutline();
    void Animate(std::string_view parameter, int value);
    void SpreadPanic();
    /// From where it stands while the player aims; for a camera that flies about, from everywhere.
    void PlayLoudly(GameSound sound) const;

private:
    void LoadModel(const ScenePropEntity& row);
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void GpsUsedCallback();

    const ScenePropEntity* scenePropEntity_ = nullptr;
    Ref<animation::Animator> animator_;
    std::vector<Ref<EffectController>> tipsList_;
    bool gpsEffectd_ = false;
};

/// Can be shot and says so, and that is all.
class SceneDecoratePropController : public ScenePropController {};
