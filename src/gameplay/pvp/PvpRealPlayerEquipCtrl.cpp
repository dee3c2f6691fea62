#include "gameplay/pvp/PvpRealPlayerEquipCtrl.h"

#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/animation/Animator.h"
#include "engine/picture/Camera.h"
#include "rules/arsenal/gear/GearLooks.h"

FIELDS(PvpRealPlayerEquipCtrl, animator, m_Camera)

void PvpRealPlayerEquipCtrl::OnCreated() {
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Player));
    if (m_Camera)
        m_Camera->SetEnabled(false);
    ChangeState(State::Idle);
}

void PvpRealPlayerEquipCtrl::Init(const std::vector<const EquipmentEntity*>& gear) {
    GearLooks::CreateSuitPlay(gear, &Object());
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Player));
}

void PvpRealPlayerEquipCtrl::OnDie() {
    if (m_Camera)
        m_Camera->SetEnabled(true);
    ChangeState(State::Die);
}

void PvpRealPlayerEquipCtrl::OnRevive() {
    if (m_Camera)
        m_Camera->SetEnabled(false);
    ChangeState(State::Idle);
}

void PvpRealPlayerEquipCtrl::SetWalking(bool walks) {
    if (animator)
        animator->Set("walks", walks);
}

void PvpRealPlayerEquipCtrl::ChangeState(State state) {
    curState_ = state;
    if (animator)
        animator->Set("state", static_cast<float>(state));
}
