#pragma once

#include "engine/models/text/Placement.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace models {

enum class Surface : std::uint8_t {
    Matt,
    Glowing, ///< Keeps its colour in the shade and at night.
    Wet,     ///< Snow melts on it.
    Flowing, ///< Wet, and drifts to and fro.
    Burning, ///< Keeps its colour at any hour: fire, sparks, signs of the game.
};

/// What a thing is made of, as far as a bullet is concerned.
enum class Matter : std::uint8_t { Stone, Earth, Wood, Metal, Water };

struct Face {
    glm::vec3 vertices[3];
    glm::vec3 normal;
    glm::u8vec3 colour;
    Surface surface = Surface::Matt;
    Matter matter = Matter::Stone;
    bool shadow = true;                    ///< Casts one; what lies flat on a wall or on the ground does not.
    std::array<std::uint8_t, 3> bones{};   ///< Of each vertex: a bone, or bones.size() + b for the joint of
                                           ///< bone b, which turns half as far.
    std::array<std::uint32_t, 3> points{}; ///< The same vertices in `Model::points`.
};

/// A place that several faces share, so that it is moved once.
struct Point {
    glm::vec3 place;
    std::uint32_t bone = 0;
};

/// Stands at a point and looks like a face: its colour, its light. Triangles share vertices, because a
/// triangle takes its look from its last vertex alone.
struct Vertex {
    std::uint32_t point = 0, face = 0;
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

    bool operator==(const Lamp&) const = default;
};

/// A place where people do something: on a bench, at a table, behind a stall.
struct Spot {
    std::string clip; ///< What they do there.
    Placement where;
};

/// A body that the physics shall know.
struct Collider {
    enum class Kind { Box, Ball, Capsule, Mesh };
    Kind kind = Kind::Box;
    glm::vec3 size{1}; ///< Width, height and depth; round ones take their width from x.
    Placement where;   ///< Of its middle.
    std::string tag;
};

/// A model at rest: metres, y up, looking along +z, standing on the origin.
struct Model {
    std::vector<Face> faces;
    std::vector<Bone> bones;
    std::vector<Lamp> lamps;
    std::vector<Spot> spots;
    std::vector<Collider> colliders;
    std::vector<Point> points;
    std::vector<Vertex> vertices;
    std::vector<std::array<std::uint32_t, 3>> triangles; ///< One for each face, as places in `vertices`.
    glm::vec3 middle{0};
    float radius = 0;
    /// The same with fewer faces, if its file or one it uses has a parameter `far`. That one may have
    /// another.
    const Model* far = nullptr;
};

} // namespace models
