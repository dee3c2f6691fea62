/*
 * Builds the Bullet shape of a lump and keeps its bounds and settings. MakeShape asks the
 * colliders for their shapes and joins several around a common middle; inAnchor remembers where
 * that middle lies, so that Wanted can place the body from the anchor. FindBounds and
 * ApplySettings work on the rigid body and need it to have its shape already.
 */
#include "engine/physics/BulletWorld.h"

namespace physics {

namespace {

// Takes the volume of the box around the shape, which is only a rough weight for finding the
// middle.
float RoomOf(const btCollisionShape& shape) {
    btVector3 low, high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    const btVector3 size = high - low;
    return size.x() * size.y() * size.z();
}

/// Around their common middle, which `places` are moved to.
std::unique_ptr<btCompoundShape> Join(const std::vector<Lump::Part>& parts, std::vector<btTransform>& places,
                                      btVector3& middle) {
    // Starts just above zero so that the division holds when no part has any volume.
    float room = 1e-9f;
    middle.setZero();
    for (std::size_t i = 0; i < parts.size(); ++i) {
        // A mean weighted by volume: parts at 0 and 3 with volumes 2 and 1 have their middle at 1,
        // and are then moved to -1 and 2.
        middle += places[i].getOrigin() * RoomOf(*parts[i].shape);
        room += RoomOf(*parts[i].shape);
    }
    middle /= room;
    auto joined = std::make_unique<btCompoundShape>();
    for (std::size_t i = 0; i < parts.size(); ++i) {
        places[i].setOrigin(places[i].getOrigin() - middle);
        // The compound only points to its children; the parts own them and must outlive it.
        joined->addChildShape(places[i], parts[i].shape.get());
    }
    return joined;
}

} // namespace

btCollisionShape* Lump::MakeShape(const std::vector<Collider*>& colliders) {
    const btTransform fromAnchor = RigidOf(anchor->place.World()).inverse();
    std::vector<btTransform> places;
    parts.clear();
    joined = nullptr;
    for (Collider* collider : colliders) {
        const Transform& place = collider->GetPlace().World();
        std::unique_ptr<btCollisionShape> shape = collider->MakeShape(glm::abs(place.scale), falls);
        // A scale of zero on some axis gives no shape either, but is not reported.
        if (!shape && place.scale.x * place.scale.y * place.scale.z != 0)
            collider->GetWorld().report(collider->Describe() + ": a collider without a proper size");
        // A lone collider keeps its lump even without a shape, so the lump still has a first part.
        // Among several, one without a shape is left out.
        collider->lump_ = shape || colliders.size() == 1 ? this : nullptr;
        if (!collider->lump_)
            continue;
        // The shape got the absolute scale, but the centre keeps the sign, so in a mirrored place
        // it lies on the other side.
        places.push_back(fromAnchor * RigidOf(place) *
                         btTransform(btQuaternion::getIdentity(), To(place.scale * collider->centre)));
        parts.push_back({collider, std::move(shape)});
    }
    if (parts.empty())
        return nullptr;
    // A single shape is used as it is, and its own turn goes into inAnchor. A joined one keeps the
    // axes of the anchor and is only shifted.
    inAnchor = places.front();
    if (parts.size() == 1)
        return parts.front().shape.get();
    btVector3 middle;
    joined = Join(parts, places, middle);
    inAnchor = btTransform(btQuaternion::getIdentity(), middle);
    return joined.get();
}

bool Lump::IsPlace(const btTransform& where) const {
    // Anything infinite or not a number in the position or the turn spoils the sum, so one test
    // covers them all.
    const bool isPlace = std::isfinite(where.getOrigin().length2() + where.getBasis().determinant());
    if (!isPlace)
        First().GetWorld().report(First().Describe() + " was moved to no place");
    return isPlace;
}

/// Bullet would take the box around a capsule and turn that: a slanted shin would reach into the ground.
void Lump::FindBounds() {
    const btCollisionShape& shape = *rigid->getCollisionShape();
    const btTransform& where = rigid->getWorldTransform();
    if (shape.getShapeType() != CAPSULE_SHAPE_PROXYTYPE)
        return shape.getAabb(where, bounds.low, bounds.high);
    const auto& capsule = static_cast<const btCapsuleShape&>(shape);
    // The column is the capsule's axis in the world, and its length covers the straight part only.
    // Half a height of 0.2 at 45 degrees reaches 0.14 along two axes; a radius of 0.1 makes that
    // 0.24.
    const btVector3 half =
        where.getBasis().getColumn(capsule.getUpAxis()).absolute() * capsule.getHalfHeight();
    bounds = Bounds{where.getOrigin() - half, where.getOrigin() + half}.Wider(capsule.getRadius());
}

void Lump::ApplySettings(btVector3 worldGravity) {
    btVector3 inertia(0, 0, 0);
    rigid->getCollisionShape()->calculateLocalInertia(body->mass, inertia);
    // Thin limbs tremble in their joints unless they turn a little heavier than they are.
    const float most = std::max({inertia.x(), inertia.y(), inertia.z()});
    // Lifts each axis to at least 0.6 of the greatest: (1, 0.1, 1) becomes (1, 0.6, 1).
    inertia.setMax(btVector3(most, most, most) * 0.6f);
    rigid->setMassProps(body->mass, inertia);
    rigid->updateInertiaTensor();
    rigid->setLinearFactor(To(body->moves));
    rigid->setAngularFactor(To(body->turns));
    rigid->setDamping(body->drag, body->spinDrag);
    rigid->setFriction(body->friction);
    rigid->setFlags(BT_DISABLE_WORLD_GRAVITY);
    // Must follow setMassProps, since Bullet turns this acceleration into a force by the mass.
    rigid->setGravity(body->gravity ? worldGravity : btVector3(0, 0, 0));
}

} // namespace physics
