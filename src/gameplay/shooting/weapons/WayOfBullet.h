#pragma once

#include "engine/physics/PhysicsWorld.h"

constexpr float LengthOfShot = 500; ///< metres

/// All that a bullet meets, nearest first. People and vehicles are simpler shapes to the physics than to the
/// eye: of who is to be shot a hat, a coat and what he bears on his back count, too, also between the bars of
/// a railing, and no vehicle stops a bullet where nothing of it is drawn.
std::vector<physics::Hit> WayOfBullet(glm::vec3 from, glm::vec3 direction, std::uint32_t mask);
