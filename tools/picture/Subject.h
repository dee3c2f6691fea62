#pragma once

#include "Order.h"

class SceneObject;
class World;

/// What is to be seen, as the ball around it.
struct Subject {
    glm::vec3 middle{0};
    float radius = 24; ///< places are built around their origin

    static Subject Around(const SceneObject& object);

    /// Above all others, where the order wants it; without a word, where it sees all of this.
    void AddCamera(World& world, const Order& order) const;
};
