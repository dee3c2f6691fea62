#pragma once

#include "engine/physics/Collider.h"

namespace physics {

class BoxCollider : public Collider {
public:
    const FieldList& Fields() const override;
    glm::vec3 Size() const { return size; }
    void SetSize(glm::vec3 widthHeightDepth);

private:
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale, bool falls) const override;
    glm::vec3 size{1};
};

/// Grows with the largest scale of its place.
class SphereCollider : public Collider {
public:
    const FieldList& Fields() const override;
    float Radius() const { return radius; }
    void SetRadius(float metres);

private:
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale, bool falls) const override;
    float radius = 0.5f;
};

enum class Axis { X, Y, Z };
constexpr auto NamesOf(Axis) { return std::to_array<std::string_view>({"X", "Y", "Z"}); }

/// A cylinder with round ends. Less high than wide, it is a ball.
class CapsuleCollider : public Collider {
public:
    const FieldList& Fields() const override;
    float Radius() const { return radius; }
    float Height() const { return height; } ///< with both ends
    void SetSize(float newRadius, float newHeight, Axis along = Axis::Y);

private:
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale, bool falls) const override;
    float radius = 0.5f;
    float height = 2;
    Axis axis = Axis::Y;
};

/// A surface of triangles, hit from both sides. Moved by forces it becomes the smallest body without dents
/// around them. Two surfaces never touch each other.
class MeshCollider : public Collider {
public:
    /// Three vertices for each triangle. May be shared by many colliders.
    using Triangles = std::shared_ptr<const std::vector<glm::vec3>>;
    void SetTriangles(Triangles triangles);
    /// How far from it others are kept once forces move it. With little, what is thin and fast falls through
    /// a floor; with much, it comes to lie above it.
    void SetMargin(float metres);

private:
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec3 scale, bool falls) const override;
    Triangles triangles_;
    float margin_ = 0.04f;
};

} // namespace physics
