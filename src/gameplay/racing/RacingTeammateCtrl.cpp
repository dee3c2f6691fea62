/*
 * Puts the figure on the player's layer after the inherited first frame.
 */
#include "gameplay/racing/RacingTeammateCtrl.h"

#include "core/scene/GameObjectUtil.h"

void RacingTeammateCtrl::OnFirstFrame() {
    NpcController::OnFirstFrame();
    GameObjectUtil::SetLayer(Object(), "Layer_Player");
}
