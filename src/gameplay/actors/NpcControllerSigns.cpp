// What the player is shown about people: outlines, bars, where they look.
#include "app/GameController.h"
#include "app/effects/EffectManager.h"
#include "app/outlines/HighlightingMgr.h"
#include "core/EngineNotifications.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"

void NpcController::AddViewEffect() {
    if (const SceneObject* sign = GetWorld().templates.Find("signs/View"))
        viewEffect_ = &GameObjectUtil::Clone(*sign, &Object(), viewElement.pos, viewElement.scale,
                                             viewElement.eulerAngle);
}

void NpcController::SetViewEffectVisable(bool visible) {
    if (viewEffect_)
        viewEffect_->SetActive(visible);
}

void NpcController::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (autoGps && old == MissionState::Briefing && current == MissionState::Sniping)
        GpsUsedCallback();
}

void NpcController::GpsUsedCallback() {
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
    if (target == this && !rpgLockEffect_)
        rpgLockEffect_ = EffectManager::Instance()->PlayLockEffect(&Object(), chest, glm::vec3(0), 1);
    else if (target != this && rpgLockEffect_)
        std::exchange(rpgLockEffect_, nullptr)->Hide(); // others may play it next
}

void NpcController::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType) {
    const auto* npc = dynamic_cast<NpcController*>(actor);
    if (GameController::Instance()->missionType == MissionType::Agent && npc && npc != this &&
        npc->npcType == NpcType::Boss)
        DieOf(HitType::Npc, animation::Limb::Spine);
}

bool NpcController::HasHpBar() const {
    const MissionType mode = GameController::Instance()->missionType;
    return npcType == NpcType::Teammate || (npcType == NpcType::Boss && !toolMan &&
                                            (mode == MissionType::Agent || mode == MissionType::Main));
}

void NpcController::ShowAction() {
    const NpcCollider* head =
        npcModelCtrl_ ? npcModelCtrl_->GetBodyColliderByBone(animation::Limb::Head) : nullptr;
    if (!head)
        return;
    using enum FightSigns::Bar;
    hurtItem_ = FightSigns::showBar(npcType == NpcType::Boss       ? Boss
                                    : npcType == NpcType::Teammate ? Partner
                                                                   : Enemy,
                                    maxHp, head->Object());
}

void NpcController::UpdateHpBar(float old) {
    const MissionType mode = GameController::Instance()->missionType;
    if (toolMan || !(mode == MissionType::Agent || (mode == MissionType::Main && HasHpBar())))
        return;
    if (!hurtItem_)
        ShowAction();
    if (hurtItem_)
        hurtItem_->Hurt(maxHp, old, curHp);
}
