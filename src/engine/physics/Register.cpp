/*
 * Ties each component type to the name by which content asks for it; Body alone goes by another
 * name than its own, and content relies on these exact spellings.
 */
#include "engine/physics/Register.h"

#include "engine/physics/Body.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/ModelColliders.h"
#include "engine/physics/Ragdoll.h"

namespace physics {

void Register() {
    RegisterComponent<BoxCollider>("BoxCollider");
    RegisterComponent<SphereCollider>("SphereCollider");
    RegisterComponent<CapsuleCollider>("CapsuleCollider");
    RegisterComponent<MeshCollider>("MeshCollider");
    RegisterComponent<ModelColliders>("ModelColliders");
    RegisterComponent<Body>("PhysicsBody");
    RegisterComponent<Ragdoll>("Ragdoll");
}

} // namespace physics
