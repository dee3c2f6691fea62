#pragma once

#include "engine/physics/PhysicsWorld.h"

constexpr float LengthOfShot = 500; ///< metres

/// All that a bullet meets, nearest first. People and vehicles are simpler shapes to the physics than to the
/// eye: of who has to fall a hat, a coat and what he bears on his back count, too, and no vehicle stops a
/// bullet where nothing of it is drawn.
std::vector<physics::Hit> WayOfBullet(glm::vec3 from, glm::vec3 direction, std::uint32_t mask);
