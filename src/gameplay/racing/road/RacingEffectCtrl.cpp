/*
 * Puts the effect on the scene layer and destroys it once it lies more than 100 m behind the car
 * of a running race.
 */
#include "gameplay/racing/road/RacingEffectCtrl.h"

#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "gameplay/racing/road/RacingObstacleCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"

FIELDS(RacingEffectCtrl, apply, parentObstacle)

void RacingEffectCtrl::OnCreated() { GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Scene)); }

void RacingEffectCtrl::OnPhysicsStep() {
    if (RacingRoad::IsBehind(*this))
        Object().Destroy();
}
