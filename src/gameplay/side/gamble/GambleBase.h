#pragma once

#include "app/IHitAble.h"
#include "engine/world/Component.h"

namespace picture {
class ModelRenderer;
}
class GambleSpawn;
class PaintedNumber;

/// A board of the gamble. It swings up, waits for a shot, turns to show the prize on its back, folds away and
/// makes room for the next one.
class GambleBase : public Component, public IHitAble {
public:
    enum class State { None, Enter, Hit, Reveal, End, Fail, Revert }; ///< Reveal waits for the shot

    // Authored.
    Ref<picture::ModelRenderer> RewardIcon;
    Ref<PaintedNumber> text;

    Ref<GambleSpawn> spawn; ///< its place

    void Init(GambleSpawn& place);
    void HitAction(); ///< the round is decided: it shows what it holds, and soon folds away
    State CurState() const { return curState_; }

    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type) override;
    Place& CurTransform() override { return GetPlace(); }
    std::string GetName() const override;
    physics::Collider* CurCollider() const override;

    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void DoEnter();
    void DoHited();
    void DoRevert();
    void Turn(glm::vec3 towards, float speed);
    bool HasLasted(float seconds); ///< in this state; then the count begins anew
    void ShowPrize();

    State curState_ = State::None;
    float timer_ = 0;
    bool isShoot_ = false;  ///< it is the one that was shot
    bool isTurned_ = false; ///< and has told so
};
