/*
 * Counts hits, sounds at the point of impact and, given a body, pushes the drum; damage is
 * ignored.
 */
#include "gameplay/shooting/range/Drum.h"

#include "app/audio/AudioManager.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

void Drum::OnHit(float, glm::vec3 point, physics::Collider*, float force, glm::vec3 direction, HitPos,
                 HitType) {
    ++hits_;
    AudioManager::Instance()->PlaySound3D(GameSound::HitItem, point);
    // A level direction (1, 0, 0) with force 10 strikes with (10, 6, 0).
    if (auto* body = Object().Get<physics::Body>())
        body->Strike((direction + glm::vec3(0, 0.6f, 0)) * force, point);
}

std::string Drum::GetName() const { return Object().name; }

physics::Collider* Drum::CurCollider() const { return Object().Get<physics::Collider>(); }
