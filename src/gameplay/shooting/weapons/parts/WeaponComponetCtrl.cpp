/*
 * Tells from the object's layer whether the part is on display, and plays the upgrade feedback
 * once after equipping if playFeedback_ was set before.
 */
#include "gameplay/shooting/weapons/parts/WeaponComponetCtrl.h"

#include "core/Layers.h"
#include "rules/arsenal/WeaponManager.h"

#include <utility>

FIELDS(WeaponComponetCtrl, baseRender, feedback)

void WeaponComponetCtrl::EquipedComplete() {
    // The flag is cleared before feedback is tested, so a request made without a feedback model is
    // used up too.
    if (!std::exchange(playFeedback_, false) || !feedback)
        return;
    WeaponManager::Instance()->PlayUpgradeFeedback(*feedback, {});
    feedback->SetActive(false); // its effects begin again
    feedback->SetActive(true);
}

bool WeaponComponetCtrl::IsOnDisplay() const {
    const auto layer = static_cast<LayerType>(Object().Layer());
    return layer == LayerType::Layer_Display || layer == LayerType::UI;
}
