// What the player is shown about people: outlines, bars, where they look.
#include "app/ModeRules.h"
#include "app/effects/EffectManager.h"
#include "app/outlines/HighlightingMgr.h"
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/world/World.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"

// Shows and hides what marks a person for the player: the fan of view, the outline, the lock of
// the launcher and the life bar. The fan is a child of the person's object and is tilted by
// LayViewEffect. The outline depends on gpsEffect_, which remembers the hint even while a car
// hides the person. Bars come through ShowAction, either from its notification or from UpdateHpBar
// at a wound. It also lets the others fall when the boss of a run dies.
void NpcController::AddViewEffect() {
    if (const SceneObject* sign = GetWorld().templates.Find("signs/View"))
        viewEffect_ = &GameObjectUtil::Clone(*sign, &Object(), viewElement.pos, viewElement.scale,
                                             viewElement.eulerAngle);
}

void NpcController::LayViewEffect() {
    constexpr float ahead = 6, reach = 2; // metres
    const Transform feet = GetPlace().World();
    // Noted even if no ground is found below, so it tells for which place the slope was last
    // looked for.
    viewLaidAt_ = GetPlace().Changes();
    const glm::vec3 before = feet.position + feet.Forward() * ahead;
    // Looks for ground from 2 metres above to 2 metres below a point 6 metres ahead. A rise of 1
    // metre tilts the fan by about 9.5 degrees; without ground it keeps its angles. viewEffect_
    // must exist.
    for (const physics::Hit& hit : physics::PhysicsWorld::Current().Between(before + glm::vec3(0, reach, 0),
                                                                            before - glm::vec3(0, reach, 0)))
        if (hit.collider && hit.collider->Object().tag == NameOf(TagType::Tag_Ground)) {
            const float rise = hit.point.y - feet.position.y;
            return viewEffect_->place.SetLocalAngles(viewElement.eulerAngle -
                                                     glm::vec3(glm::degrees(std::atan2(rise, ahead)), 0, 0));
        }
}

void NpcController::SetViewEffectVisable(bool visible) {
    if (viewEffect_)
        viewEffect_->SetActive(visible);
}

void NpcController::MissionStateChangedCallback(MissionState old, MissionState current) {
    // Only the step from Briefing to Sniping counts, so a later return to Sniping does not set it
    // off again.
    if (autoGps && old == MissionState::Briefing && current == MissionState::Sniping)
        GpsUsedCallback();
}

void NpcController::GpsUsedCallback() {
    // Set before the test for a car, so that HandleVehicleRelation can show the outline once the
    // person is out.
    gpsEffect_ = true;
    if (const VehicleController* vehicle = CurVehicle(); !vehicle || !vehicle->IsCar())
        ShowGpsEffect();
}

void NpcController::ShowGpsEffect() {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!hlCtrl_ || !mission)
        return;
    if (mission->CheckKillTarget(*this))
        hlCtrl_->Show(HighlightingMgr::Instance()->enemyColor);
    else if (mission->CheckProtectTarget(*this))
        hlCtrl_->Show(HighlightingMgr::Instance()->alliedColor);
}

void NpcController::HandleVehicleRelation(bool off) {
    if (!hlCtrl_ || !gpsEffect_)
        return;
    if (off)
        ShowGpsEffect();
    else
        hlCtrl_->Hide();
}

void NpcController::RPGLockTarget(NpcController* target) {
    constexpr glm::vec3 chest{0, 1.2f, 0};
    // Both branches look at rpgLockEffect_, so repeated calls with the same target neither start a
    // second effect nor hide one twice.
    if (target == this && !rpgLockEffect_)
        rpgLockEffect_ = EffectManager::Instance()->PlayLockEffect(&Object(), chest, glm::vec3(0), 1);
    else if (target != this && rpgLockEffect_)
        std::exchange(rpgLockEffect_, nullptr)->Hide(); // others may play it next
}

void NpcController::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType) {
    const auto* npc = dynamic_cast<NpcController*>(actor);
    // HitType::Npc is not the player's, so invincible2Player does not save them. The deaths of
    // ordinary people that follow set off nothing more, because only a boss passes this test.
    if (ModeRules::Current().isRun && npc && npc != this && npc->npcType == NpcType::Boss)
        DieOf(HitType::Npc, animation::Limb::Spine);
}

bool NpcController::HasHpBar() const {
    return npcType == NpcType::Teammate ||
           (npcType == NpcType::Boss && !toolMan && ModeRules::Current().healthBars != HealthBars::None);
}

void NpcController::ShowAction() {
    const NpcCollider* head =
        npcModelCtrl_ ? npcModelCtrl_->GetBodyColliderByBone(animation::Limb::Head) : nullptr;
    // The bar hangs on the head, so without a body or a head collider there is none.
    if (!head)
        return;
    using enum FightSigns::Bar;
    hurtItem_ = FightSigns::showBar(npcType == NpcType::Boss       ? Boss
                                    : npcType == NpcType::Teammate ? Partner
                                                                   : Enemy,
                                    maxHp, head->Object());
}

void NpcController::UpdateHpBar(float old) {
    const HealthBars bars = ModeRules::Current().healthBars;
    // With Few, only teammates and bosses that are not scenery have a bar.
    if (toolMan || !(bars == HealthBars::All || (bars == HealthBars::Few && HasHpBar())))
        return;
    if (!hurtItem_)
        ShowAction();
    // Asked again because ShowAction may have found no head.
    if (hurtItem_)
        hurtItem_->Hurt(maxHp, old, curHp);
}
