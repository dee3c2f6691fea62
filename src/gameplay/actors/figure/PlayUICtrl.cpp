/*
 * Plays a decorative figure's states and keeps its weapon in step with the equipped one. Ready and
 * both dances end in an idle state, reported through OnAnimEnd.
 */
#include "gameplay/actors/figure/PlayUICtrl.h"

#include "gameplay/actors/figure/HomeWeapon.h"
#include "rules/arsenal/WeaponManager.h"

FIELDS(PlayUICtrl, playerAnim, weaponContainer)

void PlayUICtrl::OnFirstFrame() {
    if (playerAnim)
        playerAnim->Listen(this);
}

void PlayUICtrl::ChangeState(State next) {
    // A repeated state is not sent again.
    if (std::exchange(state, next) != next && playerAnim)
        playerAnim->Set("state", static_cast<float>(next));
}

void PlayUICtrl::OnAnimEnd(int ended) {
    if (State(ended) == State::Ready || State(ended) == State::Dance)
        ChangeState(State::Idle);
    else if (State(ended) == State::TembrixDance)
        ChangeState(State::TembrixIdle);
}

void PlayUICtrl::UpdateWeapon() {
    const std::string& id = WeaponManager::Instance()->GetCurWeaponID();
    // Stays empty if no model could be put there; WeaponEquipedCallback then does nothing until
    // UpdateWeapon succeeds.
    shownWeapon_ = weaponContainer && PutHomeWeapon(*weaponContainer, id) ? id : "";
}

void PlayUICtrl::WeaponEquipedCallback(std::string_view id) {
    if (!shownWeapon_.empty() && shownWeapon_ != id)
        UpdateWeapon();
}
