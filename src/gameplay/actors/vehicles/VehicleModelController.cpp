#include "gameplay/actors/vehicles/VehicleModelController.h"

#include "app/effects/EffectManager.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/models/ModelLibrary.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ModelColliders.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/vehicles/VehicleCollider.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleTriggers.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"

FIELDS(VehicleModelController, colliders, atkTriggers, unrelateTrigger, onPoint, offPoints, lightPoints,
       runClip_0, runClip_1, vitalPartCtrlList)

void VehicleModelController::Init(VehicleController& vehicle) {
    vehicleCtrl_ = &vehicle;
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Vehicle));
    for (const Ref<physics::Collider>& collider : colliders) {
        if (!collider)
            continue;
        GameObjectUtil::GetOrCreatComponent<VehicleCollider>(collider->Object()).Init(*this);
        // Whoever falls aboard lies on its deck. What rams is a car on the ice: its wreck needs the ground.
        if (vehicle.category == VehicleCategory::Boat && atkTriggers.empty())
            collider->Object().SetLayer(static_cast<int>(LayerType::Layer_Collider));
    }
    for (const Ref<VehicleAttackTrigger>& ram : atkTriggers)
        if (ram)
            ram->Init(vehicle);
    if (unrelateTrigger)
        unrelateTrigger->Init(vehicle);
    // The iron van rams nobody, and is a solid block: who stands in it has to sink.
    if (vehicle.category == VehicleCategory::Train || (vehicle.IsCar() && !atkTriggers.empty()))
        LayDecks();
    CreateLights();
}

/// Whoever falls aboard lies on what he stood on, and who falls beside it stays outside. Nothing but the
/// fallen touches that: what rams people and what its wreck falls on are the other colliders' business.
void VehicleModelController::LayDecks() {
    for (const picture::ModelRenderer* part : Object().GetAll<picture::ModelRenderer>()) {
        if (part->model.empty() || part->Object().GetAbove<VitalPartCtrl>())
            continue;
        if (SceneObject* deck = physics::AddDrawn(
                part->Object(), models::ModelLibrary::Packed().Get(part->model, part->settings), "",
                static_cast<int>(LayerType::Layer_Scene))) {
            deck->Get<physics::Collider>()->NoticeScenery(false); // rails and roads are many triangles
            auto& body = deck->Add<physics::Body>();
            body.SetKinematic(true);
            body.Freeze(); // the fallen are carried on with it, and would slide
        }
    }
}

void VehicleModelController::CreateLights() {
    constexpr std::string_view lampEffect = "124";
    for (const Ref<SceneObject>& point : lightPoints) {
        const Ref<EffectController> lamp = point ? EffectManager::Instance()->CreateEffectCtrl(
                                                       lampEffect, point.Get(), glm::vec3(0), glm::vec3(0), 1)
                                                 : nullptr;
        if (lamp)
            lstEffectCtrl_.push_back(lamp);
    }
}

void VehicleModelController::OnFirstFrame() {
    Listen(EngineNotifications::VitalPartHited, &VehicleModelController::VitalPartHitedCallback);
}

/// Effects follow their parent without being its children, and a dark one would never notice that it is gone.
void VehicleModelController::OnDestroyed() {
    for (const Ref<EffectController>& lamp : lstEffectCtrl_)
        if (lamp)
            lamp->Hide(true);
}

VehicleController* VehicleModelController::Vehicle() const { return vehicleCtrl_.Get(); }

SceneObject* VehicleModelController::GetOffPoint(int index) const {
    if (index < -1 || index >= std::ssize(offPoints))
        return nullptr;
    SceneObject* point = index < 0 ? nullptr : offPoints[static_cast<std::size_t>(index)].Get();
    return point ? point : &Object();
}

void VehicleModelController::HandleLights(bool open) {
    for (const Ref<EffectController>& lamp : lstEffectCtrl_)
        if (lamp && lamp->Object().IsActiveItself() != open)
            open ? lamp->Play() : lamp->Hide();
}

void VehicleModelController::DestroyRigidbodys() {
    for (const Ref<VehicleAttackTrigger>& ram : atkTriggers)
        if (ram)
            ram->Object().SetActive(false);
}

bool VehicleModelController::CheckVitalPart(VitalPartCtrl* part) const {
    return part && std::ranges::count(vitalPartCtrlList, Ref(part)) > 0;
}

void VehicleModelController::VitalPartHitedCallback(VitalPartCtrl* part, float damage) {
    if (!vehicleCtrl_ || !CheckVitalPart(part))
        return;
    if (const float most = vehicleCtrl_->mostOfVitalPart; most > 0)
        damage = std::min(damage, most);
    const float before = vehicleCtrl_->curHp;
    vehicleCtrl_->OnHit(damage, glm::vec3(0), nullptr, 0, glm::vec3(0), HitPos::Body, HitType::Bullet);
    if (vehicleCtrl_->IsAlive() && vehicleCtrl_->curHp < before)
        vehicleCtrl_->ShowWound(part->Object());
}
