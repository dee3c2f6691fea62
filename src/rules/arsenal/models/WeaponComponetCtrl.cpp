/*
 * Lets a weapon part slide into place on its first frame and then plays the upgrade effect if one
 * is due. This happens only on a display layer and on two of the pages; otherwise the part stays
 * where it is, and this code does not call EquipedComplete.
 */
#include "rules/arsenal/models/WeaponComponetCtrl.h"

#include "app/ui/FairyUIManager.h"
#include "core/Layers.h"
#include "core/PanelName.h"
#include "engine/animation/tweens/Tweens.h"
#include "rules/arsenal/WeaponManager.h"

#include <utility>

FIELDS(WeaponComponetCtrl::Entrance, from, seconds)
FIELDS(WeaponComponetCtrl, baseRender, feedback, tweenAnim)

void WeaponComponetCtrl::OnFirstFrame() {
    if (tweenAnim.seconds <= 0 || !IsOnDisplay())
        return;
    const PanelName page = FairyUIManager::Instance()->curPage;
    if (page != PanelName::ShengjiPanel && page != PanelName::WeaponWindow)
        return;
    // The start has to be set before the tween, which carries the part from there to the local
    // origin.
    Object().place.SetLocalPosition(tweenAnim.from);
    animation::Tweens::Move(Object(), glm::vec3(0), {.seconds = tweenAnim.seconds, .ease = Ease::BackOut},
                            WhileAlive([this] { EquipedComplete(); }));
}

void WeaponComponetCtrl::EquipedComplete() {
    // Reading the flag also clears it, so a second call does nothing until it is set again.
    if (!std::exchange(playFeedback_, false))
        return;
    WeaponManager::Instance()->PlayUpgradeFeedback(feedback ? *feedback : Object(), {});
    if (!feedback)
        return;
    feedback->SetActive(false); // its effects begin again
    feedback->SetActive(true);
}

bool WeaponComponetCtrl::IsOnDisplay() const {
    const auto layer = static_cast<LayerType>(Object().Layer());
    return layer == LayerType::Layer_Display || layer == LayerType::UI;
}
