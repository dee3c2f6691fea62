/*
 * Passes the first hit that counts on to the listeners, with its damage, and keeps no health of
 * its own.
 */
#include "gameplay/shooting/weapons/VitalPartCtrl.h"

#include "core/FightNews.h"
#include "core/Layers.h"
#include "engine/physics/Collider.h"

FIELDS(VitalPartCtrl, invincible)

void VitalPartCtrl::OnFirstFrame() { Object().tag = NameOf(TagType::Tag_VitalPart); }

std::string VitalPartCtrl::GetName() const { return Object().name; }

physics::Collider* VitalPartCtrl::CurCollider() const { return Object().Get<physics::Collider>(); }

void VitalPartCtrl::OnHit(float damage, glm::vec3, physics::Collider*, float, glm::vec3, HitPos, HitType) {
    if (invincible)
        return;
    // Switched off before the news goes out, so later shots no longer find this part. While
    // invincible it stays on and can still be hit later.
    if (physics::Collider* collider = CurCollider())
        collider->SetEnabled(false);
    EngineNotifications::RaiseVitalPartHited(this, damage);
}
