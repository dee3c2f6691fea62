/*
 * Hands a figure over from animation to physics and back. OnCreated finds the bones, Fall makes
 * them dynamic and ends in Join, which ties each to its parent with a sprung joint, and Stiffen
 * makes them kinematic triggers again. The joints are owned by the list in the physics world and
 * joints_ only watches them, so each use has to lock and test. A bone may be missing: the loops
 * pass over it, but JointOf and MiddleOf need it to be there.
 */
#include "engine/physics/Ragdoll.h"

#include "engine/animation/Body.h"
#include "engine/animation/figures/BodyParts.h"
#include "engine/physics/BulletWorld.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/Limits.h"

namespace physics {

namespace {

using Springs = btGeneric6DofSpring2Constraint;

// The limits count against Bullet's angles, so both ends change sign and place: -20 to 90 degrees
// becomes -90 to 20.
void SetRange(Springs& joint, const Limits& limit, int axis) {
    constexpr float calming = 0.1f; // newton metres for a radian a second, for each of its spring
    const float low = glm::radians(-limit.high[axis]),
                high = glm::radians(-limit.low[axis]); // counts backwards
    // Who is hit with the arm behind the back keeps it there, instead of being torn into the limits.
    const float now = joint.getAngle(axis);
    joint.setLimit(axis + 3, std::min(low, now), std::max(high, now));
    joint.enableSpring(axis + 3, true);
    joint.setStiffness(axis + 3, limit.spring);
    joint.setDamping(axis + 3, limit.spring * calming);
    // Clamped to the range as it was before widening: a joint that starts at -100 where -90 is the
    // end may be there, but its spring draws it back inside.
    joint.setEquilibriumPoint(axis + 3, glm::clamp(glm::radians(-limit.rest[axis]), low, high));
}

/// Turns where the bone object of `child` stands.
std::shared_ptr<Springs> MakeJoint(const Lump& parent, const Lump& child, const Limits& limit) {
    const btTransform bone = RigidOf(child.anchor->place.World());
    // The parent's axes at the child's bone: the angles are then those of the child against its
    // parent, and both halves of the joint begin at one point, without a gap.
    const btTransform seat(RigidOf(parent.anchor->place.World()).getBasis(), bone.getOrigin());
    auto joint = std::make_shared<Springs>(*parent.rigid, *child.rigid, parent.Wanted().inverse() * seat,
                                           child.inAnchor.inverse(), RO_XYZ);
    // Has to come before SetRange, which reads the angles that this works out.
    joint->calculateTransforms();
    for (int axis = 0; axis < 3; ++axis) {
        joint->setLimit(axis, 0, 0);
        SetRange(*joint, limit, axis);
    }
    return joint;
}

} // namespace

void Ragdoll::OnCreated() {
    const std::uint32_t family = ++PhysicsWorld::Current().bullet_->lastFamily;
    for (Body* body : Object().GetAll<Body>(true))
        body->family_ = family;
    for (std::size_t i = 0; i < bones_.size(); ++i) {
        const SceneObject* bone = Object().Child(animation::Body::BoneNames[i]);
        bones_[i] = bone ? bone->Get<Body>() : nullptr;
    }
}

void Ragdoll::Fall() {
    // A second call would add a second set of joints.
    if (std::exchange(isLimp_, true))
        return;
    passesHimself_ = false;
    auto* figure = Object().Get<animation::Body>();
    if (figure)
        figure->LetGo();
    const bool rides = Object().GetAbove<Body>(); // and is carried on
    for (std::size_t i = 0; i < bones_.size(); ++i)
        if (bones_[i])
            Loosen(*bones_[i], animation::BodyPartOf(i).mass);
    for (std::size_t i = 0; i < bones_.size(); ++i)
        if (bones_[i] && figure && !rides)
            bones_[i]->SetSpeed(figure->Velocity(i));
    // Last, since the joints are built on the loosened bodies and from the pose in which these
    // stand.
    Join();
}

void Ragdoll::Loosen(Body& body, float mass) const {
    body.mass = mass;
    body.gravity = true;
    body.drag = 0.05f;
    body.spinDrag = 0.3f;
    body.SetKinematic(false);
    for (Collider* collider : body.Object().GetAll<Collider>())
        collider->SetTrigger(false);
}

void Ragdoll::Join() {
    PhysicsWorld::Bullet& bullet = *PhysicsWorld::Current().bullet_;
    // Bone 0 is where the tree of parents starts, so it gets no joint and joints_[0] stays empty.
    for (std::size_t i = 1; i < bones_.size(); ++i) {
        const Body *parent = bones_[static_cast<std::size_t>(limits[i].parent)].Get(),
                   *child = bones_[i].Get();
        const Lump *first = parent ? parent->Moving() : nullptr, *second = child ? child->Moving() : nullptr;
        if (!first || !second) {
            GetWorld().report(Describe() + ": a joint without a body at " +
                              std::string(animation::Body::BoneNames[i]));
            continue;
        }
        const auto joint = MakeJoint(*first, *second, LimitsOf(i));
        // With true, the two linked bodies don't collide with each other. Bullet keeps a bare
        // pointer, so the shared one in the list must live as long as the constraint is in the
        // world.
        bullet.addConstraint(joint.get(), true);
        bullet.joints.push_back(joint);
        joints_[i] = joint;
    }
}

void Ragdoll::Stiffen() {
    if (!std::exchange(isLimp_, false))
        return;
    for (const Ref<Body>& body : bones_) {
        if (!body)
            continue;
        body->SetKinematic(true);
        body->SetGravity(false);
        for (Collider* collider : body->Object().GetAll<Collider>())
            collider->SetTrigger(true);
    }
}

bool Ragdoll::HasTrunkAndLegs() const {
    using enum animation::Limb;
    return std::ranges::all_of(
        std::array{Hips, UpperLegLeft, UpperLegRight, LowerLegLeft, LowerLegRight, Spine, Head},
        [this](Limb limb) { return Bone(limb) != nullptr; });
}

glm::vec3 Ragdoll::JointOf(Limb limb) const { return Bone(limb)->GetPlace().Position(); }

glm::vec3 Ragdoll::MiddleOf(Limb limb) const {
    const Body& bone = *Bone(limb);
    // Without a simulated body the collider's centre stands in, and without a collider the origin
    // of the bone.
    if (const Lump* lump = bone.Moving())
        return From(lump->rigid->getWorldTransform().getOrigin());
    const auto* collider = bone.Object().Get<Collider>();
    return bone.GetPlace().World().ToWorld(collider ? collider->Centre() : glm::vec3(0));
}

Sought Ragdoll::Solid() const {
    std::uint32_t solid = 0;
    // One bit for each layer that the person's own layer touches: layers 0 and 3 give 1 + 8 = 9.
    for (int layer = 0; layer < 32; ++layer)
        solid |= LayersTouch(Object().Layer(), layer) ? 1u << layer : 0;
    return {solid, false};
}

void Ragdoll::Resist(Limb limb, const Resistance& resistance) {
    Body* body = Bone(limb);
    if (!body || Resistance{body->friction, body->drag, body->spinDrag} == resistance)
        return;
    body->friction = resistance.friction;
    body->SetDrag(resistance.drag, resistance.spinDrag);
}

void Ragdoll::Relax(Limb limb) {
    const auto joint = joints_[Index(limb)].lock();
    // Axes 3 to 5 are the turning ones. Only their springs go and the limits stay, so the limb
    // dangles within its range. A joint that is gone ends the loop at once.
    for (int axis = 3; axis < 6 && joint; ++axis)
        static_cast<Springs&>(*joint).enableSpring(axis, false);
}

void Ragdoll::SetTouching(Limb limb, bool isIt) {
    constexpr int passes = btCollisionObject::CF_NO_CONTACT_RESPONSE;
    const Lump* lump = Bone(limb) ? Bone(limb)->Moving() : nullptr;
    if (!lump)
        return;
    const int flags = lump->rigid->getCollisionFlags();
    lump->rigid->setCollisionFlags(isIt ? flags & ~passes : flags | passes);
}

void Ragdoll::PassThrough(const Collider& thing) {
    // The thing is found only as the first collider of its lump, and only if that doesn't fall.
    // Pairs that are ignored already fail checkCollideWith, so a repeated call neither lists them
    // twice nor wakes the bone.
    for (const auto& lump : PhysicsWorld::Current().bullet_->lumps)
        for (const Ref<Body>& body : bones_)
            if (const Lump* bone = body ? body->Moving() : nullptr;
                bone && lump->rigid && !lump->falls && &lump->First() == &thing &&
                bone->rigid->checkCollideWith(lump->rigid.get())) {
                bone->rigid->setIgnoreCollisionCheck(lump->rigid.get(), true);
                // A bone asleep on the thing would otherwise stay hanging where it lay.
                bone->rigid->activate();
            }
}

void Ragdoll::PassThroughScenery(bool passes) {
    for (const Ref<Body>& body : bones_)
        if (Lump* bone = body ? body->Moving() : nullptr)
            bone->passesScenery = passes;
}

void Ragdoll::PassThroughHimself() {
    if (std::exchange(passesHimself_, true))
        return;
    // Each pair comes up in both orders, so each bone lists the other.
    for (const Ref<Body>& one : bones_)
        for (const Ref<Body>& other : bones_)
            if (const Lump* first = one ? one->Moving() : nullptr,
                *second = other ? other->Moving() : nullptr;
                first && second && first != second)
                first->rigid->setIgnoreCollisionCheck(second->rigid.get(), true);
}

void Ragdoll::Shift(glm::vec3 way) {
    for (const Ref<Body>& bone : bones_)
        if (bone)
            bone->GetPlace().SetPosition(bone->GetPlace().Position() + way);
}

void Ragdoll::Sleep() {
    for (const Ref<Body>& body : bones_)
        if (body)
            body->Sleep();
}

float Ragdoll::Fastest() const {
    float most = 0;
    for (const Ref<Body>& body : bones_) {
        const Lump* lump = body ? body->Moving() : nullptr;
        // Travel and turning are added as if they pointed the same way: 1 metre a second with 4
        // radians a second at a radius of 0.25 gives 2.
        if (lump && lump->rigid->isActive())
            most = std::max(most, lump->rigid->getLinearVelocity().length() +
                                      lump->rigid->getAngularVelocity().length() * lump->radius);
    }
    return most;
}

float Ragdoll::Stretch() const {
    float most = 0;
    for (const auto& each : joints_) {
        const auto joint = each.lock();
        if (!joint)
            continue;
        const auto& springs = static_cast<const Springs&>(*joint);
        // Both frames mark the same point while the joint is closed, so their distance in the
        // world is the gap.
        const btVector3 seat =
            joint->getRigidBodyA().getWorldTransform() * springs.getFrameOffsetA().getOrigin();
        const btVector3 bone =
            joint->getRigidBodyB().getWorldTransform() * springs.getFrameOffsetB().getOrigin();
        most = std::max(most, seat.distance(bone));
    }
    return most;
}

} // namespace physics
