// Floors are often a sheet of triangles right above another floor, and Bullet pushes away from either side of
// it: who sank into one would be pressed down on the other, and slide about between them.
#include "engine/physics/BulletWorld.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>

namespace physics {

namespace {

using Wrap = btCollisionObjectWrapper;

btVector3 UpOf(const btTriangleShape& triangle, const btTransform& place) {
    const btVector3* corners = triangle.m_vertices1;
    return place.getBasis() * (corners[2] - corners[0]).cross(corners[1] - corners[0]).normalized();
}

/// Has it push upwards, while most of the thing is still above it.
void BearFromAbove(btManifoldPoint& touch, const Wrap& floor, const Wrap& thing, bool isFloorFirst) {
    constexpr float level = 0.7f;    // of a normal that looks up
    constexpr float deepest = 0.03f; // metres from the sheet down to its middle: deeper, and it is below
    const auto& triangle = static_cast<const btTriangleShape&>(*floor.getCollisionShape());
    const btVector3 up = UpOf(triangle, floor.getWorldTransform()),
                    push = isFloorFirst ? -touch.m_normalWorldOnB : touch.m_normalWorldOnB;
    if (up.y() < level || push.dot(up) > 0 || !thing.getCollisionShape()->isConvex())
        return;
    const btTransform& place = thing.getWorldTransform();
    const auto& shape = static_cast<const btConvexShape&>(*thing.getCollisionShape());
    const auto farthest = [&](const btVector3& way) {
        return place * shape.localGetSupportingVertex(way * place.getBasis());
    };
    const auto over = [&, corner = floor.getWorldTransform() * triangle.m_vertices1[0]](
                          const btVector3& point) { return (point - corner).dot(up); };
    const btVector3 lowest = farthest(-up);
    const float height = over(lowest);
    if (height + over(farthest(up)) < -2 * deepest)
        return;
    const btVector3 face = lowest - up * height;
    const btTransform &ofFloor = floor.getCollisionObject()->getWorldTransform(),
                      &ofThing = thing.getCollisionObject()->getWorldTransform();
    touch.m_distance1 = height;
    touch.m_normalWorldOnB = isFloorFirst ? -up : up;
    touch.m_positionWorldOnA = isFloorFirst ? face : lowest;
    touch.m_positionWorldOnB = isFloorFirst ? lowest : face;
    touch.m_localPointA = (isFloorFirst ? ofFloor : ofThing).invXform(touch.m_positionWorldOnA);
    touch.m_localPointB = (isFloorFirst ? ofThing : ofFloor).invXform(touch.m_positionWorldOnB);
}

bool IsTriangle(const Wrap& side) {
    return side.getCollisionShape()->getShapeType() == TRIANGLE_SHAPE_PROXYTYPE;
}

} // namespace

bool BearOnSheets(btManifoldPoint& touch, const Wrap* first, int, int, const Wrap* second, int, int) {
    if (IsTriangle(*first))
        BearFromAbove(touch, *first, *second, true);
    else if (IsTriangle(*second))
        BearFromAbove(touch, *second, *first, false);
    return true;
}

} // namespace physics
