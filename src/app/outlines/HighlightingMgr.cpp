/*
 * Sets up both sides of an outline: the view on a camera that draws it and the controller on the
 * object that has it. Both are taken if present and created if not, so repeated calls change the
 * same component. The end of a mission switches the views off.
 */
#include "app/outlines/HighlightingMgr.h"

#include "app/ModeRules.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/scene/GameObjectUtil.h"

FIELDS(HighlightingMgr, apply, enemyColor, alliedColor, scenePropColor)

void HighlightingMgr::OnCreated() {
    Listen(EngineNotifications::MissionStateChanged, &HighlightingMgr::MissionStateChangedCallback);
}

void HighlightingMgr::MissionStateChangedCallback(MissionState, MissionState current) {
    // A mode without hasLevel keeps its views when it ends.
    if (ModeRules::Current().hasLevel && (current == MissionState::Fail || current == MissionState::Pass))
        for (picture::OutlineView* view : GetWorld().FindAll<picture::OutlineView>())
            view->SetEnabled(false);
}

void HighlightingMgr::InitHighlightingEffect(SceneObject& camera, int downSampling, int iterations,
                                             float minSpread, float spread, float intensity) const {
    // Returns before a view is created, so a camera in a mode without outlines gets none.
    if (!apply || !ModeRules::Current().hasOutlines)
        return;
    auto& view = GameObjectUtil::GetOrCreatComponent<picture::OutlineView>(camera);
    view.downSampling = downSampling;
    view.iterations = iterations;
    view.minSpread = minSpread;
    view.spread = spread;
    view.intensity = intensity;
    // A view that the end of a mission has switched off is switched on again here.
    view.SetEnabled(true);
}

HighlightingCtrl& HighlightingMgr::InitHighlightingCtrl(SceneObject& object,
                                                        std::optional<glm::vec3> colour) {
    auto& ctrl = GameObjectUtil::GetOrCreatComponent<HighlightingCtrl>(object);
    // Without a colour the outline keeps the one it has.
    ctrl.Init(colour);
    return ctrl;
}
