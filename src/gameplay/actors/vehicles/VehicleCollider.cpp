/*
 * Stands for one part of a hull and passes what befalls it on to the vehicle behind the model.
 * Init links the part to its model and turns the authored tag into the object's tag and the
 * collider's trigger state. Hits and contacts go through Vehicle(), and do nothing while that is
 * null.
 */
#include "gameplay/actors/vehicles/VehicleCollider.h"

#include "core/Layers.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"

FIELDS(VehicleCollider, curTag)

void VehicleCollider::Init(VehicleModelController& model) {
    // The first link stays: a further Init sets only the trigger and the tag again.
    if (!vehicleModelCtrl_)
        vehicleModelCtrl_ = &model;
    const bool isOff = curTag == NameOf(TagType::Tag_VehicleOff);
    if (physics::Collider* collider = CurCollider())
        collider->SetTrigger(isOff);
    Object().tag = isOff || curTag == NameOf(TagType::Tag_Glass) ? curTag : NameOf(TagType::Tag_Vehicle);
}

VehicleController* VehicleCollider::Vehicle() const {
    return vehicleModelCtrl_ ? vehicleModelCtrl_->Vehicle() : nullptr;
}

std::string VehicleCollider::GetName() const { return Vehicle() ? Vehicle()->Name() : ""; }

physics::Collider* VehicleCollider::CurCollider() const { return Object().Get<physics::Collider>(); }

void VehicleCollider::OnHit(float damage, glm::vec3 point, physics::Collider* collider, float force,
                            glm::vec3 direction, HitPos pos, HitType type) {
    if (VehicleController* vehicle = Vehicle())
        vehicle->OnHit(damage, point, collider, force, direction, pos, type);
}

void VehicleCollider::OnContact(const Contact& contact) {
    VehicleController* vehicle = Vehicle();
    // Triggers, other categories and living helicopters drop out here. Several parts may report
    // the same impact; OnCrash acts on the first.
    if (!contact.solid || !vehicle || vehicle->category != VehicleCategory::Helicopter || vehicle->IsAlive())
        return;
    const std::string& tag = contact.collider.Object().tag;
    if (tag == NameOf(TagType::Tag_Ground) || tag == NameOf(TagType::Tag_Building))
        vehicle->OnCrash();
}
