/*
 * Ties component types to the names by which content asks for them. It must have run before
 * content that uses these names is loaded.
 */
#include "gameplay/actors/props/Register.h"

#include "gameplay/actors/props/PropGroup.h"
#include "gameplay/actors/props/ScenePerformanceController.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/actors/props/kinds/SceneDropPropController.h"
#include "gameplay/actors/props/kinds/SceneRangePropController.h"
#include "gameplay/actors/props/kinds/SceneSwitchPropController.h"
#include "gameplay/actors/props/kinds/SceneTrapPropController.h"
#include "gameplay/actors/props/kinds/SceneTriggerPropController.h"

// The string is what content knows: a class may be renamed freely, its string may not.
// LinkedPropController is absent because it is abstract and can't be made by itself.
void RegisterProps() {
    RegisterComponent<PropGroup>("PropGroup");
    RegisterComponent<SceneDecoratePropController>("SceneDecoratePropController");
    RegisterComponent<SceneDropPropController>("SceneDropPropController");
    RegisterComponent<SceneRangePropController>("SceneRangePropController");
    RegisterComponent<SceneSwitchPropController>("SceneSwitchPropController");
    RegisterComponent<SceneTrapPropController>("SceneTrapPropController");
    RegisterComponent<SceneTriggerPropController>("SceneTriggerPropController");
    RegisterComponent<ScenePropCollider>("ScenePropCollider");
    RegisterComponent<ScenePerformanceController>("ScenePerformanceController");
    // Has no behaviour; registering it keeps its name known to content.
    RegisterComponent<StaticOccluderController>("StaticOccluderController");
}
