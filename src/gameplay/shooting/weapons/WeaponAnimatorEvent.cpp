/*
 * Turns a clip's "ReloadAudio" message, whose value is the sound's index, into a call on the
 * weapon's controller.
 */
#include "gameplay/shooting/weapons/WeaponAnimatorEvent.h"

#include "core/GameUtil.h"

void WeaponAnimatorEvent::ReloadAudio(int index) {
    if (weaponCtrl_)
        weaponCtrl_->PlayReloadAudio(index);
}

bool WeaponAnimatorEvent::OnMessage(std::string_view name, std::string_view value) {
    if (name != "ReloadAudio")
        return false;
    ReloadAudio(GameUtil::ToInt(value));
    return true;
}
