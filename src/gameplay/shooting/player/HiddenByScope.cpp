/*
 * Switches the object's model renderer off while the fighting panel reports a nonzero scope state,
 * and on at zero.
 */
#include "gameplay/shooting/player/HiddenByScope.h"

#include "core/FightNews.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/SceneObject.h"

void HiddenByScope::OnCreated() {
    Listen(EngineNotifications::FightingPanelState, &HiddenByScope::ScopeMoved);
}

void HiddenByScope::ScopeMoved(int isScope) {
    Object().Get<picture::ModelRenderer>()->SetEnabled(isScope == 0);
}
