/*
 * Destroys the extra scenery at Low or Mid picture quality; other settings keep it, and baseObjs
 * is not touched.
 */
#include "gameplay/actors/props/ScenePerformanceController.h"

#include "app/GameManager.h"

FIELDS(ScenePerformanceController, baseObjs, extralObjs)

void ScenePerformanceController::Init() {
    const PictureQualityType quality = GameManager::Instance()->PictureQuality();
    if (extralObjs && (quality == PictureQualityType::Low || quality == PictureQualityType::Mid))
        extralObjs->Destroy();
}
