/*
 * Keeps Bullet's bodies in step with the scene's colliders. Want only queues a collider; CatchUp
 * has BuildWanted turn the queue into lumps, one for the solid colliders of a body that forces
 * move and one for each other collider, and Build and Enter put them into Bullet's world. Remove
 * works at once and queues what is left of a shared lump. Filter and Compare then decide which
 * pairs get contacts. Colliders, bodies and Bullet's objects point to lumps by raw pointers, so a
 * lump gives up its joints and leaves the world before it is destroyed.
 */
#include "engine/physics/BulletWorld.h"

#include "engine/physics/LayerRules.h"

namespace physics {

namespace {

/// The nearest one that is active.
Body* BodyOf(const Collider& collider) {
    // An inactive body is passed over, so the collider then belongs to an active one further up.
    for (const SceneObject* object = &collider.Object(); object; object = object->Parent()) {
        if (Body* body = object->Get<Body>(); body && body->IsActive())
            return body;
    }
    return nullptr;
}

/// Bullet keeps a contact until the gap has grown beyond a share of the smaller shape.
bool AreApart(const Lump& a, const Lump& b) {
    // Widening one box by the whole gap is enough. With radii of 0.5 and 2, the gap is the
    // threshold times 0.5.
    return !a.bounds.Wider(gContactBreakingThreshold * std::min(a.radius, b.radius)).Meets(b.bounds);
}

bool Ignores(const Lump& mover, const Lump& other) {
    // What falls goes by passesScenery, anything else by noticesScenery. Scenery here means solid
    // and without a body.
    const bool ignoresScenery = mover.falls ? mover.passesScenery : !mover.noticesScenery;
    return ignoresScenery && !other.body && !other.isTrigger;
}

/// Bullet would go on pushing them apart, by the contacts that they had before.
bool PassThroughEachOther(const Lump& a, const Lump& b) {
    return !a.rigid->checkCollideWith(b.rigid.get()) || !b.rigid->checkCollideWith(a.rigid.get());
}

void Compare(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& step) {
    const Lump &a = LumpOf(pair.m_pProxy0), &b = LumpOf(pair.m_pProxy1);
    // Pairs in which nothing falls are compared in the first part of a step only; later parts
    // leave their contacts as they are.
    if (!a.falls && !b.falls && !static_cast<Dispatcher&>(dispatcher).isFirstPart)
        return;
    if (!Ignores(a, b) && !Ignores(b, a) && !PassThroughEachOther(a, b) && !AreApart(a, b)) {
        btCollisionDispatcher::defaultNearCallback(pair, dispatcher, step);
    } else if (btCollisionAlgorithm* old = std::exchange(pair.m_algorithm, nullptr)) {
        std::destroy_at(old); // and with it the contacts that it kept
        dispatcher.freeCollisionAlgorithm(old);
    }
}

} // namespace

Dispatcher::Dispatcher(btCollisionConfiguration* configuration) : btCollisionDispatcher(configuration) {
    setNearCallback(Compare);
}

bool Filter::needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const {
    const Lump &first = LumpOf(a), &second = LumpOf(b);
    if (first.body == second.body) // also when neither has one
        return false;
    // Family 0 stands for none. Within one family, only two lumps that both fall go on to the
    // layer rules' exemption here and meet.
    if (first.family != 0 && first.family == second.family)
        return first.falls && second.falls;
    return LayersTouch(first.layer, second.layer);
}

PhysicsWorld::Bullet::Bullet() : btDiscreteDynamicsWorld(&dispatcher, &broadphase, &solver, &configuration) {
    getPairCache()->setOverlapFilterCallback(&filter);
    // The callback is global to Bullet, which calls it only for objects flagged
    // CF_CUSTOM_MATERIAL_CALLBACK; Enter flags the concave shapes.
    gContactAddedCallback = BearOnSheets;
    setGravity({0, -10, 0});
    getSolverInfo().m_numIterations = 15;
    getSolverInfo().m_splitImpulsePenetrationThreshold = 0; // what sank in is lifted out, not thrown
}

PhysicsWorld::Bullet::~Bullet() {
    // Taken from the back, where Remove has nothing to move into the gap, and while the Bullet
    // world still exists to give up its bodies and joints.
    while (!lumps.empty())
        Remove(*lumps.back());
}

void PhysicsWorld::Bullet::Want(Collider& collider) {
    // The flag keeps a collider in the list once, however often it is wanted, until BuildWanted
    // clears it.
    if (!std::exchange(collider.isWanted_, true))
        wanted_.emplace_back(&collider);
}

void PhysicsWorld::Bullet::WantBelow(SceneObject& object) {
    for (Collider* collider : object.GetAll<Collider>())
        Want(*collider);
}

void PhysicsWorld::Bullet::CatchUp() {
    if (Place::AllChanges() != seen_)
        FollowMoved();
    // One pass can queue more, since Remove wants what is left of a lump, so this repeats until
    // nothing is waiting.
    while (!wanted_.empty())
        BuildWanted();
}

Lump* PhysicsWorld::Bullet::Falling(const Body& body) {
    if (!wanted_.empty())
        CatchUp();
    return body.lump_ && body.lump_->rigid ? body.lump_ : nullptr;
}

void PhysicsWorld::Bullet::BuildWanted() {
    std::vector<Body*> falling;
    // The list is swapped out first, because Remove may append to wanted_ while this loop runs.
    for (const Ref<Collider>& each : std::exchange(wanted_, {})) {
        Collider* collider = each.Get();
        // The flag is cleared before IsActive is asked, so a collider that is off now can be
        // queued again later.
        if (!collider || !std::exchange(collider->isWanted_, false) || !collider->IsActive())
            continue;
        Body* body = BodyOf(*collider);
        collider->body_ = body;
        const bool falls = body && body->MovesByForces() && !collider->trigger;
        // A collider that stays in its body's falling lump is not removed: Build reuses that lump,
        // and with it the speed and joints.
        if (collider->lump_ && !(falls && collider->lump_ == body->lump_))
            Remove(*collider);
        if (!falls)
            Build(collider->Object(), body, {collider}, false);
        else if (std::ranges::find(falling, body) == falling.end())
            falling.push_back(body);
    }
    for (Body* body : falling) {
        // The lump is made from all solid colliders of the body, not just the wanted ones; those
        // under a nearer active body are left to that one. Build reads the first of them, so the
        // list must not be empty.
        std::vector<Collider*> solid = body->Object().GetAll<Collider>();
        std::erase_if(solid, [body](const Collider* each) {
            return !each->IsActive() || each->trigger || BodyOf(*each) != body;
        });
        Build(body->Object(), body, solid, true);
    }
}

void PhysicsWorld::Bullet::Build(SceneObject& anchor, Body* body, const std::vector<Collider*>& colliders,
                                 bool falls) {
    Lump* lump = falls ? body->lump_ : nullptr;
    if (!lump) {
        lump = lumps.emplace_back(std::make_unique<Lump>()).get();
        lump->index = lumps.size() - 1;
    }
    // Must come before MakeShape, which frees the old shapes that Bullet's object still points to.
    if (lump->rigid)
        TakeOut(*lump);
    lump->anchor = &anchor;
    lump->body = body;
    lump->family = body ? body->family_ : 0;
    lump->falls = falls;
    lump->isTrigger = colliders.front()->trigger;
    lump->noticesScenery = colliders.front()->noticesScenery_;
    lump->scale = anchor.place.World().scale;
    lump->layer = colliders.front()->Object().Layer();
    lump->seen = colliders.front()->GetPlace().Changes();
    if (falls)
        body->lump_ = lump;
    if (btCollisionShape* shape = lump->MakeShape(colliders))
        Enter(*lump, *shape);
}

/// What was there before keeps its speed and its joints.
void PhysicsWorld::Bullet::Enter(Lump& lump, btCollisionShape& shape) {
    const btTransform where = lump.Wanted();
    if (!lump.IsPlace(where)) {
        // Joints refer to the rigid body, so they go before it is freed.
        RemoveJointsOf(lump);
        lump.rigid = nullptr;
        return;
    }
    if (!lump.rigid) {
        // Mass 0 is only a start: ApplySettings gives what falls its real mass.
        btRigidBody::btRigidBodyConstructionInfo how(0, nullptr, &shape);
        how.m_rollingFriction = how.m_spinningFriction = 0.03f;
        lump.rigid = std::make_unique<btRigidBody>(how);
        lump.rigid->setUserPointer(&lump);
    }
    btRigidBody& rigid = *lump.rigid;
    rigid.setCollisionShape(&shape);
    rigid.setWorldTransform(where);
    rigid.setInterpolationWorldTransform(where);
    int flags = lump.isTrigger ? btCollisionObject::CF_NO_CONTACT_RESPONSE : 0;
    if (shape.isConcave())
        flags |= btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
    // Without a body it is static; with one that does not move it by forces, kinematic. A trigger
    // on a falling body is thus a kinematic lump of its own without contact response.
    if (!lump.falls)
        flags |= lump.body ? btCollisionObject::CF_KINEMATIC_OBJECT : btCollisionObject::CF_STATIC_OBJECT;
    rigid.setCollisionFlags(flags);
    // Kinematic lumps never go to sleep, the others may. It is forced because setActivationState
    // would leave DISABLE_DEACTIVATION in place.
    rigid.forceActivationState(lump.falls || !lump.body ? ACTIVE_TAG : DISABLE_DEACTIVATION);
    rigid.setDeactivationTime(0);
    // Must precede PutIn: addRigidBody overwrites the gravity of a body that does not yet carry
    // BT_DISABLE_WORLD_GRAVITY.
    if (lump.falls)
        lump.ApplySettings(getGravity());
    PutIn(lump);
    btVector3 middle;
    shape.getBoundingSphere(middle, lump.radius);
    // The sphere may sit off the origin: one of radius 1 with its middle 0.2 away needs a ball of
    // 1.2 around the origin.
    lump.radius += middle.length();
}

/// Only what falls needs to be known as a body with forces: the others cost less without.
void PhysicsWorld::Bullet::PutIn(Lump& lump) {
    lump.FindBounds();
    lump.known = lump.bounds;
    // Group and mask are mere fillers, since the overlap filter callback takes their place.
    if (lump.falls)
        addRigidBody(lump.rigid.get(), 1, 1);
    else
        btCollisionWorld::addCollisionObject(lump.rigid.get(), 1, 1);
}

// Mirrors PutIn, so falls must not change while the lump is in the world. The qualified call
// matters: the dynamics world's own removeCollisionObject would pass a rigid body on to
// removeRigidBody.
void PhysicsWorld::Bullet::TakeOut(Lump& lump) {
    if (lump.falls)
        removeRigidBody(lump.rigid.get());
    else
        btCollisionWorld::removeCollisionObject(lump.rigid.get());
}

void PhysicsWorld::Bullet::Remove(Collider& collider) {
    Lump* lump = std::exchange(collider.lump_, nullptr);
    if (!lump)
        return;
    WakeWhatTouches(collider);
    Collider* rest = nullptr;
    // Clears the collider's part and finds one that is left, if any. Wanting that one is enough to
    // have the whole lump built again.
    for (Lump::Part& part : lump->parts) {
        if (part.collider.Get() == &collider)
            part.collider = nullptr;
        else if (part.collider)
            rest = part.collider.Get();
    }
    rest ? Want(*rest) : Remove(*lump);
}

void PhysicsWorld::Bullet::Remove(Lump& lump) {
    if (lump.rigid) {
        RemoveJointsOf(lump);
        TakeOut(lump);
    }
    if (lump.falls && lump.body)
        lump.body->lump_ = nullptr;
    // The last lump takes over the free slot and its index. Of five lumps, removing number 1 puts
    // number 4 in its place, and no other index changes.
    lumps.back()->index = lump.index;
    std::swap(lumps[lump.index], lumps.back());
    lumps.pop_back();
}

void PhysicsWorld::Bullet::RemoveJointsOf(const Lump& lump) {
    std::erase_if(joints, [&](const auto& joint) {
        const bool holds =
            &joint->getRigidBodyA() == lump.rigid.get() || &joint->getRigidBodyB() == lump.rigid.get();
        // The world must let go of the joint before the list drops its share, which may be the
        // last.
        if (holds)
            removeConstraint(joint.get());
        return holds;
    });
}

/// What lay on it would go on sleeping in the air.
void PhysicsWorld::Bullet::WakeWhatTouches(const Collider& collider) {
    for (const Touching& touch : touching) {
        if (touch.numbers[0] != collider.number_ && touch.numbers[1] != collider.number_)
            continue;
        // With numbers {3, 8}, collider 3 finds its partner on side 1 and collider 8 on side 0.
        const Collider* other = touch.sides[touch.numbers[0] == collider.number_ ? 1 : 0].Get();
        if (other && other->lump_ && other->lump_->falls && other->lump_->rigid)
            other->lump_->rigid->activate();
    }
}

} // namespace physics
