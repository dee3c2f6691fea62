#pragma once

namespace physics {

/// Names the components of this room for content: BoxCollider, SphereCollider, CapsuleCollider, MeshCollider,
/// ModelColliders, PhysicsBody, Ragdoll.
void Register();

} // namespace physics
