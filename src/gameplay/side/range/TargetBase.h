#pragma once

#include "app/IHitAble.h"
#include "engine/base/Ease.h"
#include "engine/world/SceneObject.h"

namespace animation {
class Tween;
}

/// The templates of the boards are named after them.
enum class TargetColour { Gray, Green, Red };
constexpr auto NamesOf(TargetColour) { return std::to_array<std::string_view>({"Gray", "Green", "Red"}); }

/// A board of the shooting range. It lies flat, rises, stands, and goes down the same way; struck while it
/// stands, it snaps over to the other side. Others than standing ones only stop a bullet.
class TargetBase : public Component, public IHitAble {
public:
    enum class State { None, Enter, Reveal, Hide, Hited, End };
    using Call = std::function<void(TargetBase&)>;

    TargetColour colour{};            ///< authored
    Ease slideEase = Ease::SineInOut; ///< authored

    /// With a duration it slides to and fro between here and the mirrored side of its parent, in so many
    /// seconds each way, as soon as it stands.
    void Init(float moveDuration, Call hited, Call ended);
    State CurState() const { return curState_; }
    void Hide(); ///< unless it is hit already

    void OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force, glm::vec3 direction,
               HitPos pos, HitType type) override;
    Place& CurTransform() override { return GetPlace(); }
    std::string GetName() const override { return Object().name; }
    physics::Collider* CurCollider() const override;

    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void ChangeState(State state);
    void Lean(float degrees, float speed);
    void Slide();
    void StopSliding();

    State curState_ = State::None;
    float timer_ = 0; ///< seconds in this state
    float moveDuration_ = 0;
    Ref<animation::Tween> sliding_;
    Call hited_, ended_;
};
