/*
 * Projects a point above the target into the interface and moves the marker there; the target's
 * death hides the marker and switches its scene object off.
 */
#include "gameplay/missions/story/GPSItem.h"

#include "app/IBehaviorAble.h"
#include "core/FightNews.h"
#include "core/scene/PositionMgr.h"
#include "engine/ui/Root.h"
#include "engine/ui/objects/Shown.h"

FIELDS(GPSItem, targetObj)

void GPSItem::OnFirstFrame() {
    Listen(EngineNotifications::BehaviorAbleDie, &GPSItem::BehaviorAbleDieCallback);
}

void GPSItem::OnAfterFrame() {
    constexpr glm::vec3 aboveTheHead{0, 2.5f, 0};
    constexpr glm::vec2 least{100, 50}, most{1200, 600}; // points
    const auto* shown = Object().Get<ui::Shown>();
    if (!targetObj || !shown || !PositionMgr::playerCamera())
        return;
    ui::Object& marker = *shown->object;
    const glm::vec2 pixel =
        PositionMgr::Instance()->GetLocalPosHited(targetObj->place.Position() + aboveTheHead);
    const glm::vec2 size{marker.ActualSize().x, marker.Size().y};
    // The clamp holds the corner, not the middle: a marker of 80 by 40 around (60, 300) would
    // start at (20, 280) and is put at (100, 280).
    marker.SetPosition(glm::clamp(ui::Root::Current().FromScreen(pixel) - size * 0.5f, least, most));
}

void GPSItem::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType) {
    // The transform's address tells whether the dead actor is this target.
    if (!targetObj || !actor || &actor->CurTransform() != &targetObj->place)
        return;
    if (const auto* shown = Object().Get<ui::Shown>())
        shown->object->SetVisible(false);
    Object().SetActive(false);
}
