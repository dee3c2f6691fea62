#include "engine/physics/Ragdoll.h"

#include "engine/animation/Body.h"
#include "engine/animation/figures/BodyParts.h"
#include "engine/models/Model.h"
#include "engine/physics/BulletWorld.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/Limits.h"
#include "engine/physics/ModelColliders.h"
#include "engine/picture/things/ModelRenderer.h"

namespace physics {

namespace {

using Springs = btGeneric6DofSpring2Constraint;

bool IsArm(std::size_t bone) { return bone >= 6 && bone <= 9; }

/// Heels slide, or people would stay sitting at walls.
float FrictionOf(std::size_t bone) { return bone == 3 || bone == 4 ? 0.3f : 0.8f; }

void SetRange(Springs& joint, const Limits& limit, int axis) {
    const float low = glm::radians(-limit.high[axis]),
                high = glm::radians(-limit.low[axis]); // counts backwards
    // Who is hit with the arm behind the back keeps it there, instead of being torn into the limits.
    const float now = joint.getAngle(axis);
    joint.setLimit(axis + 3, std::min(low, now), std::max(high, now));
    joint.enableSpring(axis + 3, true);
    joint.setStiffness(axis + 3, limit.spring);
    joint.setDamping(axis + 3, limit.spring * 0.1f);
    joint.setEquilibriumPoint(axis + 3, glm::clamp(glm::radians(-limit.rest[axis]), low, high));
}

/// Turns where the bone object of `child` stands.
std::shared_ptr<Springs> MakeJoint(const Lump& parent, const Lump& child, const Limits& limit) {
    const btTransform bone = RigidOf(child.anchor->place.World());
    const btTransform seat(RigidOf(parent.anchor->place.World()).getBasis(), bone.getOrigin());
    auto joint = std::make_shared<Springs>(*parent.rigid, *child.rigid, parent.Wanted().inverse() * seat,
                                           child.inAnchor.inverse(), RO_XYZ);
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
    constexpr float pressed = 0.08f; // metres into his seat, which would throw him out or swallow him
    if (state_ == State::Falling)
        return;
    state_ = State::Falling;
    calm_ = 0;
    hurtled_ = false;
    lasted_ = 0;
    waterline_ = -std::numeric_limits<float>::infinity();
    auto* figure = Object().Get<animation::Body>();
    if (figure)
        figure->LetGo();
    slump_.Remember(bones_);
    for (std::size_t i = 0; i < bones_.size(); ++i) {
        if (bones_[i])
            Loosen(i);
    }
    StepClear();
    StepOut();
    place_.reset();
    sunk_.fill(false);
    searched_ = drawn_ = 0;
    const bool sits = Sits();
    if (sits)
        Shift({0, pressed, 0});
    const bool rides = Object().GetAbove<Body>(); // and is carried on
    for (std::size_t i = 0; i < bones_.size(); ++i) {
        if (bones_[i] && figure && !rides)
            bones_[i]->SetSpeed(figure->Velocity(i));
    }
    Join();
    if (figure)
        Drop(*figure);
    EnterWater(sits);
    if (sits) { // gives way slowly
        hurtled_ = true;
        lasted_ = FallsFreely / 2;
    }
}

/// What he held falls to the ground. It doesn't touch him, or it would keep him awake.
void Ragdoll::Drop(animation::Body& figure) {
    constexpr float longest = 1.2f; // metres to its ends; a rod with its line would stand like a tent
    constexpr float kilograms = 2, tumble = 3; // newton metres
    SceneObject* thing = figure.Held();
    const auto* renderer = thing ? thing->Get<picture::ModelRenderer>() : nullptr;
    const models::Model* model = renderer ? renderer->Shown() : nullptr;
    if (!model || model->radius > longest)
        return;
    thing->SetParent(&Object());
    AddDrawn(*thing, *model, "", Object().Layer());
    auto& body = thing->Add<Body>();
    body.friction = 0.1f; // nor lean on anything
    body.SetMass(kilograms);
    body.SetDrag(0.6f, 0.3f);
    body.SetSpeed(figure.Velocity(0));
    body.PushTurn({tumble, 0, tumble}); // or it would stand on its edge
}

/// The layers on which he lies.
std::uint32_t Ragdoll::Solid() const {
    std::uint32_t solid = 0;
    for (int layer = 0; layer < 32; ++layer)
        solid |= LayersTouch(Object().Layer(), layer) ? 1u << layer : 0;
    return solid;
}

/// Who gives way halfway through a closed door would hang in it, so he falls on the nearer side.
void Ragdoll::StepClear() {
    constexpr float inside = 0.07f, girth = 0.2f, steps[]{0.15f, 0.3f, 0.45f, 0.6f, 0.75f, 0.9f, 1.05f};
    const Ref<Body>&hips = bones_[0], &spine = bones_[5], &head = bones_[10];
    if (!hips || !spine || !head || Object().GetAbove<Body>()) // who rides passes through tunnels
        return;
    const std::uint32_t solid = Solid();
    const auto touches = [&](const Ref<Body>& bone, glm::vec3 aside, float radius) {
        return PhysicsWorld::Current().TouchesSphere(bone->GetPlace().Position() + aside, radius, solid);
    };
    if (!touches(spine, {}, inside) && !touches(head, {}, inside))
        return;
    const glm::vec3 ahead = Object().place.Forward(), right = Object().place.Right();
    for (const float step : steps)
        for (const glm::vec3 way : {ahead, -ahead, right, -right}) {
            const glm::vec3 aside = way * step;
            if (touches(hips, aside, girth) || touches(spine, aside, girth) || touches(head, aside, girth))
                continue;
            return Shift(aside);
        }
}

/// Who rides in coal or in a bench up to his knees would be held by it, so he falls from its top.
void Ragdoll::StepOut() {
    constexpr float shin = 0.42f, over = 0.15f, sole = 0.1f, thigh = 0.25f; // metres
    constexpr float level = 0.7f;                                           // share of a normal that looks up
    float depth = 0;
    if (!Object().GetAbove<Body>())
        return;
    for (const Ref<Body>& knee : {bones_[3], bones_[4]}) {
        if (!knee || !bones_[0])
            return;
        const Transform& place = knee->GetPlace().World();
        if (bones_[0]->GetPlace().Position().y - place.position.y < thigh) // sits
            return;
        const glm::vec3 foot = place.position + place.rotation * glm::vec3(0, -shin, 0);
        float sunk = 0;
        for (const Hit& hit :
             PhysicsWorld::Current().Between(place.position + glm::vec3(0, over, 0), foot, Solid()))
            if (hit.normal.y > level && hit.collider->Object().name != ModelColliders::Water)
                sunk = std::max(sunk, hit.point.y - foot.y);
        depth = std::max(depth, sunk);
    }
    if (depth > sole)
        Shift({0, depth, 0});
}

void Ragdoll::Shift(glm::vec3 way) {
    for (const Ref<Body>& bone : bones_)
        if (bone)
            bone->GetPlace().SetPosition(bone->GetPlace().Position() + way);
}

void Ragdoll::Loosen(std::size_t bone) {
    Body& body = *bones_[bone];
    body.mass = animation::BodyPartOf(bone).mass;
    body.gravity = true;
    body.friction = FrictionOf(bone);
    body.drag = 0.05f;
    body.spinDrag = 0.3f;
    body.SetKinematic(false);
    for (Collider* collider : body.Object().GetAll<Collider>())
        collider->SetTrigger(false);
}

void Ragdoll::Join() {
    PhysicsWorld::Bullet& bullet = *PhysicsWorld::Current().bullet_;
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
        bullet.addConstraint(joint.get(), true);
        bullet.joints.push_back(joint);
        joints_[i] = joint;
    }
}

/// Others fall onto the water. Who stands in it, or in a hole in the ice, would hang in its face, so that
/// lets him through, and he rises.
void Ragdoll::EnterWater(bool sits) {
    constexpr float above = 2, floating = 0.17f, shin = 0.42f, deep = 0.6f, chest = 0.2f; // metres
    if (!bones_[0] || !bones_[3])
        return;
    const float foot = bones_[3]->GetPlace().Position().y - shin;
    const glm::vec3 sky = bones_[0]->GetPlace().Position() + glm::vec3(0, above, 0);
    PhysicsWorld& world = PhysicsWorld::Current();
    for (const Hit& hit : world.CastRay(sky, {0, -1, 0}, sky.y - foot)) {
        const bool isHole = !sits && !hit.collider->GetBody() && !Object().GetAbove<Body>() &&
                            hit.point.y > foot + deep && hit.point.y < sky.y - above + chest;
        if (hit.collider->Object().name != ModelColliders::Water && !isHole)
            continue;
        waterline_ = hit.point.y + floating;
        hurtled_ = true; // though he falls slowly
        for (const auto& lump : world.bullet_->lumps)
            for (const Ref<Body>& body : bones_)
                if (const Lump* bone = body ? body->Moving() : nullptr;
                    bone && lump->rigid && !lump->falls && &lump->First() == hit.collider.Get())
                    bone->rigid->setIgnoreCollisionCheck(lump->rigid.get(), true);
    }
}

/// The water bears what is in it, and lets it move slowly.
void Ragdoll::Float() {
    constexpr float soft = 0.1f, haste = 4, fastest = 1; // metres; shares of the depth and metres, a second
    constexpr glm::vec3 thick{2, 10, 2};                 // shares of speed, a second
    const glm::vec3 weight = PhysicsWorld::Current().Gravity();
    for (const Ref<Body>& bone : bones_) {
        const float depth = bone ? waterline_ - bone->GetPlace().Position().y : -soft;
        if (depth <= -soft)
            continue;
        const glm::vec3 rise(0, glm::clamp(haste * depth, 0.f, fastest), 0);
        bone->Push(bone->Mass() * std::min(1 + depth / soft, 1.f) *
                   (thick * (rise - bone->Speed()) - weight));
    }
}

void Ragdoll::Stand() {
    if (std::exchange(state_, State::Standing) == State::Standing)
        return;
    for (const Ref<Body>& body : bones_) {
        if (!body)
            continue;
        body->SetKinematic(true);
        body->SetGravity(false);
        for (Collider* collider : body->Object().GetAll<Collider>())
            collider->SetTrigger(true);
    }
    if (HasTrunk())
        slump_.Begin(bones_);
}

void Ragdoll::OnPhysicsStep() {
    if (state_ == State::Standing)
        slump_.Step(bones_);
    if (state_ == State::Resting && Fastest() > 0) // something has woken it
        state_ = State::Falling;
    if (state_ != State::Falling)
        return;
    Float();
    Settle();
}

float Ragdoll::Fastest() const {
    float most = 0;
    for (const Ref<Body>& body : bones_) {
        const Lump* lump = body ? body->Moving() : nullptr;
        if (lump && lump->rigid->isActive())
            most = std::max(most, lump->rigid->getLinearVelocity().length() +
                                      lump->rigid->getAngularVelocity().length() * lump->radius);
    }
    return most;
}

void Ragdoll::Settle() {
    const float speed = Fastest();
    hurtled_ |= speed > 2.5f || (HasTrunk() && Lies()); // others may have held him up while he sank
    if (!hurtled_)
        return; // still on its feet
    constexpr auto step = static_cast<float>(Clock::PhysicsStep);
    lasted_ += step;
    const bool isSlow = speed < 2 + lasted_;
    calm_ = isSlow ? calm_ + step : std::max(0.f, calm_ - step);
    LieDown();
    if (drawn_ == 0)
        Surface();
    Calm(speed);
}

/// Drag that waits for its time: too early, people sink as in honey.
void Ragdoll::Calm(float speed) {
    for (std::size_t i = 0; i < bones_.size(); ++i) {
        if (bones_[i]) {
            const bool slides = drawn_ > 0 || (IsArm(i) && calm_ > 0); // an arm off his chest
            bones_[i]->friction = slides ? 0.02f : FrictionOf(i);
            bones_[i]->SetDrag(std::min(0.3f, 0.05f + calm_ * 0.3f), std::min(0.95f, 0.3f + calm_));
        }
        const auto joint = joints_[i].lock();
        for (int axis = 3; axis < 6 && joint && IsArm(i) && calm_ > 0.2f; ++axis)
            static_cast<Springs&>(*joint).enableSpring(axis, false);
    }
    const float late = std::max(0.f, lasted_ - 1.5f); // who slides on and on is held fast
    if (drawn_ > 0 || lasted_ < FallsFreely || calm_ < 0.25f || speed > 0.15f + 0.15f * calm_ + 0.5f * late)
        return;
    state_ = State::Resting;
    for (const Ref<Body>& body : bones_) {
        if (body)
            body->Sleep();
    }
}

float Ragdoll::Stretch() const {
    float most = 0;
    for (const auto& each : joints_) {
        const auto joint = each.lock();
        if (!joint)
            continue;
        const auto& springs = static_cast<const Springs&>(*joint);
        const btVector3 seat =
            joint->getRigidBodyA().getWorldTransform() * springs.getFrameOffsetA().getOrigin();
        const btVector3 bone =
            joint->getRigidBodyB().getWorldTransform() * springs.getFrameOffsetB().getOrigin();
        most = std::max(most, seat.distance(bone));
    }
    return most;
}

} // namespace physics
