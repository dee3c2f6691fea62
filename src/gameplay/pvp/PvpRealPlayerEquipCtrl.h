#pragma once

#include "engine/world/Component.h"

#include <vector>

struct EquipmentEntity;
namespace animation {
class Animator;
}
namespace picture {
class Camera;
}

/// The player's own body in his gear, as others see him. He sees it himself when he has died, and when he
/// looks over his shoulder.
class PvpRealPlayerEquipCtrl : public Component {
public:
    enum class State { None, Idle, Die };

    // Authored.
    Ref<animation::Animator> animator;
    Ref<picture::Camera> m_Camera; ///< shows the body once it lies there

    void Init(const std::vector<const EquipmentEntity*>& gear);
    void OnDie();
    void OnRevive();
    void SetWalking(bool walks);
    State CurState() const { return curState_; }

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void ChangeState(State state);

    State curState_ = State::None;
};
