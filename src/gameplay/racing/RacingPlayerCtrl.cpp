/*
 * Dresses the figure in the equipment worn at present, then passes the number of a State to its
 * animator; without an animator the change has no effect.
 */
#include "gameplay/racing/RacingPlayerCtrl.h"

#include "engine/animation/Animator.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"

void RacingPlayerCtrl::OnCreated() {
    GearLooks::CreateSuitPlay(EquipmentManager::Instance()->GetCurEquipmentEntityList(), &Object());
    ChangeState(State::DriveNormal);
}

void RacingPlayerCtrl::ChangeState(State state) {
    if (auto* animator = Object().Get<animation::Animator>())
        animator->Set("state", static_cast<float>(state));
}
