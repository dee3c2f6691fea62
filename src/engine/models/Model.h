#pragma once

#include "engine/models/Placement.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace models {

struct Face {
    glm::vec3 corners[3];
    glm::vec3 normal;
    glm::u8vec3 colour;
    bool glows = false;                  ///< Keeps its colour in the shade and at night.
    bool shadow = true;                  ///< Casts one; what lies flat on a wall or on the ground does not.
    std::array<std::uint8_t, 3> bones{}; ///< Of each corner: a bone, or bones.size() + b for the joint of
                                         ///< bone b, which turns half as far.
};

struct Bone {
    std::string name;
    int parent = -1;
    glm::vec3 joint; ///< Where it turns, in the model at rest.
};

/// A lamp that lights its surroundings at night.
struct Lamp {
    glm::vec3 at;
    float reach = 8; ///< Metres on the ground.
};

/// A place where people do something: on a bench, at a table, behind a stall.
struct Spot {
    std::string clip; ///< What they do there.
    Placement where;
};

/// A model at rest: metres, y up, looking along +z, standing on the origin.
struct Model {
    std::vector<Face> faces;
    std::vector<Bone> bones;
    std::vector<Lamp> lamps;
    std::vector<Spot> spots;
    glm::vec3 middle{0};
    float radius = 0;
    const Model* far = nullptr; ///< The same with fewer faces, if its file has a parameter `far`.
};

} // namespace models
