/*
 * Hangs the backdrop under the given root and sets the layers of backdrop and fog; either of the
 * two may be absent.
 */
#include "gameplay/racing/RacingSceneCtrl.h"

#include "core/scene/GameObjectUtil.h"

FIELDS(RacingSceneCtrl, sceneObj, fogObj)

void RacingSceneCtrl::Init(SceneObject& root) {
    if (sceneObj) {
        sceneObj->SetParent(&root);
        sceneObj->SetActive(true);
        GameObjectUtil::SetLayer(*sceneObj, "Layer_Sky");
    }
    if (fogObj)
        GameObjectUtil::SetLayer(*fogObj, "Layer_Scene");
}
