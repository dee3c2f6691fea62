/*
 * Turns the authored sizes of colliders into Bullet shapes. Setters store a size and call Rebuild;
 * MakeShape runs later, with the scale of the place, and answers null for sizes that are not
 * positive, too large or not numbers. Scale goes into the shape itself. Only surfaces that forces
 * do not move share data, through Surface::Of.
 */
#include "engine/physics/Colliders.h"

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <btBulletCollisionCommon.h>

namespace physics {

FIELDS_AFTER(Collider, BoxCollider, size)
FIELDS_AFTER(Collider, SphereCollider, radius)
FIELDS_AFTER(Collider, CapsuleCollider, radius, height, axis)

namespace {

constexpr float largest = 1e5f; ///< metres

/// Also false for what is not a number.
bool IsSize(float metres) { return metres > 0 && metres < largest; }

/// With the tree in which Bullet looks for triangles. It takes a while to grow, so all colliders of the same
/// triangles share it.
struct Surface : btBvhTriangleMeshShape {
    // Bullet's base keeps a bare pointer to the mesh, so this object owns it. The base is built
    // first, before the mesh is moved into the member.
    explicit Surface(std::unique_ptr<btTriangleMesh> mesh)
        : btBvhTriangleMeshShape(mesh.get(), true), triangles(std::move(mesh)) {}
    std::unique_ptr<btTriangleMesh> triangles;

    static std::shared_ptr<Surface> Of(const MeshCollider::Triangles& corners) {
        // Keyed by who owns the triangles, not by their values: two equal arrays get a tree each.
        // The weak key does not keep the triangles alive.
        static std::map<std::weak_ptr<const std::vector<glm::vec3>>, std::shared_ptr<Surface>,
                        std::owner_less<>>
            known;
        // Drops the trees whose triangles are gone; one still in use lives on through the share in
        // its ScaledSurface.
        std::erase_if(known, [](const auto& one) { return one.first.expired(); });
        std::shared_ptr<Surface>& found = known[corners];
        if (!found) {
            auto mesh = std::make_unique<btTriangleMesh>();
            const auto at = [&](std::size_t i) {
                return btVector3((*corners)[i].x, (*corners)[i].y, (*corners)[i].z);
            };
            // Reads three corners at a time, so the count must be a multiple of three, which
            // MakeShape checks.
            for (std::size_t i = 0; i < corners->size(); i += 3)
                mesh->addTriangle(at(i), at(i + 1), at(i + 2));
            found = std::make_shared<Surface>(std::move(mesh));
        }
        return found;
    }
};

struct ScaledSurface : btScaledBvhTriangleMeshShape {
    // Holds a share of the surface, because Bullet's scaled shape only points to it.
    ScaledSurface(std::shared_ptr<Surface> whole, const btVector3& scale)
        : btScaledBvhTriangleMeshShape(whole.get(), scale), surface(std::move(whole)) {}
    std::shared_ptr<Surface> surface;
};

} // namespace

void BoxCollider::SetSize(glm::vec3 widthHeightDepth) {
    size = widthHeightDepth;
    Rebuild();
}

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(glm::vec3 scale, bool) const {
    const glm::vec3 all = size * scale;
    if (!IsSize(all.x) || !IsSize(all.y) || !IsSize(all.z))
        return nullptr;
    // Bullet takes half sizes. The margin lies inside the box and is at most a quarter of the
    // thinnest side: a side of 0.1 has a half size of 0.05 and a margin of 0.025, which leaves a
    // core of 0.025.
    auto box = std::make_unique<btBoxShape>(btVector3(all.x, all.y, all.z) / 2);
    box->setMargin(std::min({0.04f, all.x / 4, all.y / 4, all.z / 4}));
    return box;
}

void SphereCollider::SetRadius(float metres) {
    radius = metres;
    Rebuild();
}

std::unique_ptr<btCollisionShape> SphereCollider::MakeShape(glm::vec3 scale, bool) const {
    const float scaled = radius * std::max({scale.x, scale.y, scale.z});
    return IsSize(scaled) ? std::make_unique<btSphereShape>(scaled) : nullptr;
}

void CapsuleCollider::SetSize(float newRadius, float newHeight, Axis along) {
    radius = newRadius;
    height = newHeight;
    axis = along;
    Rebuild();
}

std::unique_ptr<btCollisionShape> CapsuleCollider::MakeShape(glm::vec3 scale, bool) const {
    const int along = static_cast<int>(axis);
    // The radius follows the larger scale across the axis, the height the scale along it. For Y,
    // these are the scales of Z and X, and of Y.
    const float scaled = radius * std::max(scale[(along + 1) % 3], scale[(along + 2) % 3]);
    const float whole = height * scale[along];
    if (!IsSize(scaled) || !IsSize(whole))
        return nullptr;
    // Bullet wants the distance between the centres of the two ends. Radius 0.5 and height 2 give
    // 1; height 0.8 would give -0.2, and becomes 0.001, nearly a ball.
    const float between = std::max(0.001f, whole - 2 * scaled);
    if (axis == Axis::X)
        return std::make_unique<btCapsuleShapeX>(scaled, between);
    if (axis == Axis::Z)
        return std::make_unique<btCapsuleShapeZ>(scaled, between);
    return std::make_unique<btCapsuleShape>(scaled, between);
}

void MeshCollider::SetTriangles(Triangles triangles) {
    triangles_ = std::move(triangles);
    Rebuild();
}

void MeshCollider::SetMargin(float metres) {
    margin_ = metres;
    Rebuild();
}

std::unique_ptr<btCollisionShape> MeshCollider::MakeShape(glm::vec3 scale, bool falls) const {
    if (!triangles_ || triangles_->empty() || triangles_->size() % 3)
        return nullptr;
    std::vector<btVector3> vertices;
    for (const glm::vec3& vertex : *triangles_) {
        const glm::vec3 scaled = vertex * scale;
        // Written as a negation so that a length that is not a number is refused, too.
        if (!(glm::length(scaled) < largest))
            return nullptr;
        vertices.emplace_back(scaled.x, scaled.y, scaled.z);
    }
    if (falls) {
        auto hull = std::make_unique<btConvexHullShape>();
        // False puts off the bounds until recalcLocalAabb, which must follow setMargin because the
        // bounds include the margin.
        for (const btVector3& vertex : vertices)
            hull->addPoint(vertex, false);
        hull->setMargin(margin_);
        hull->recalcLocalAabb();
        hull->optimizeConvexHull();
        return hull;
    }
    // The shared tree is built from unscaled triangles, and the scale is laid over it, so
    // colliders of different scales can use the same one.
    return std::make_unique<ScaledSurface>(Surface::Of(triangles_), btVector3(scale.x, scale.y, scale.z));
}

} // namespace physics
