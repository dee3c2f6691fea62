#include "engine/physics/BulletWorld.h"

namespace physics {

namespace {

/// How far something that moves may go before the search tree hears of it: telling it is what costs.
constexpr float searchSlack = 0.5f;
/// While something falls, a step is worked out in parts: joints stay closed and nothing sinks into the
/// ground.
constexpr int partsWhenFalling = 4;
constexpr float stepSeconds = static_cast<float>(Clock::PhysicsStep);

/// Whether nothing was hung elsewhere. Asks no object for its components as long as that is so.
bool StillBelongsTo(const Collider& collider, const Ref<Body>& body) {
    const SceneObject* object = &collider.Object();
    if (!body)
        return !object->GetAbove<Body>();
    while (object && object != &body->Object())
        object = object->Parent();
    return object;
}

int DepthOf(const SceneObject& object) { return object.Parent() ? 1 + DepthOf(*object.Parent()) : 0; }

} // namespace

void PhysicsWorld::Bullet::FollowMoved() {
    for (const auto& lump : lumps) {
        const Collider* first = lump->parts.empty() ? nullptr : lump->parts.front().collider.Get();
        if (!first || first->GetPlace().Changes() == lump->seen)
            continue;
        first->GetPlace().World(); // only what was read counts its next change
        lump->seen = first->GetPlace().Changes();
        const bool wasNowhere = !lump->rigid && lump->parts.front().shape;
        if (wasNowhere || !StillBelongsTo(*first, lump->body) ||
            lump->scale != lump->anchor->place.World().scale)
            Want(*lump->parts.front().collider);
        else if (lump->rigid)
            Follow(*lump);
    }
    seen_ = Place::AllChanges();
}

void PhysicsWorld::Bullet::Follow(Lump& lump) {
    btRigidBody& rigid = *lump.rigid;
    if (const int layer = lump.First().Object().Layer(); layer != lump.layer) {
        TakeOut(lump); // its old neighbours are forgotten
        lump.layer = layer;
        PutIn(lump);
    }
    const btTransform where = lump.Wanted();
    if (where == rigid.getWorldTransform() || !lump.IsPlace(where))
        return;
    rigid.setWorldTransform(where);
    if (lump.falls)
        rigid.activate();
    const bool isCarried =
        lump.body && !lump.falls && lump.body->moves == glm::vec3(0) && lump.body->turns == glm::vec3(0);
    if (lump.falls || !lump.body || isCarried) // else it pushes and rubs with its speed
        rigid.setInterpolationWorldTransform(where);
    Refresh(lump);
}

/// Tells the search tree of a lump that has left the room it had there.
void PhysicsWorld::Bullet::Refresh(Lump& lump) {
    lump.FindBounds();
    if (lump.known.Holds(lump.bounds))
        return;
    lump.known = lump.bounds.Wider(searchSlack);
    broadphase.setAabb(lump.rigid->getBroadphaseProxy(), lump.known.low, lump.known.high, &dispatcher);
}

void PhysicsWorld::Bullet::updateAabbs() {
    for (const auto& lump : lumps) {
        if (lump->falls && lump->rigid && lump->rigid->isActive())
            Refresh(*lump);
    }
}

/// The speed of what scripts move is that of the whole step, and only solid things push with it.
void PhysicsWorld::Bullet::saveKinematicState(btScalar) {
    for (const auto& lump : lumps) {
        if (dispatcher.isFirstPart && lump->rigid && lump->body && !lump->falls && !lump->isTrigger)
            lump->rigid->saveKinematicState(stepSeconds);
    }
}

std::vector<Touching> PhysicsWorld::Bullet::Step() {
    CatchUp();
    const bool anyFalls = std::ranges::any_of(
        lumps, [](const auto& lump) { return lump->falls && lump->rigid && lump->rigid->isActive(); });
    const int parts = anyFalls ? partsWhenFalling : 1;
    for (int i = 0; i < parts; ++i) {
        dispatcher.isFirstPart = i == 0;
        stepSimulation(stepSeconds / static_cast<float>(parts), 0);
    }
    if (anyFalls)
        WriteBack();
    std::vector<Touching> now = FindTouches(), entered;
    std::ranges::set_difference(now, touching, std::back_inserter(entered), {}, &Touching::Key,
                                &Touching::Key);
    touching = std::move(now);
    return entered;
}

/// Parents first: a place is written as the world sees it.
void PhysicsWorld::Bullet::WriteBack() {
    std::vector<std::pair<int, Lump*>> moved;
    for (const auto& lump : lumps) {
        if (lump->falls && lump->rigid && lump->rigid->isActive())
            moved.emplace_back(DepthOf(*lump->anchor), lump.get());
    }
    std::ranges::stable_sort(moved, {}, [](const auto& each) { return each.first; });
    for (const auto& [depth, lump] : moved) {
        const btTransform where = lump->rigid->getWorldTransform() * lump->inAnchor.inverse();
        lump->anchor->place.SetWorld(From(where.getOrigin()), From(where.getRotation()));
        const Place& first = lump->First().GetPlace();
        first.World();
        lump->seen = first.Changes();
        Refresh(*lump); // it has moved on since Bullet asked
    }
}

/// A touch begins at no distance and ends at two centimetres: what rolls or rests would begin it again and
/// again.
std::vector<Touching> PhysicsWorld::Bullet::FindTouches() const {
    std::vector<Touching> now;
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& met = *const_cast<Dispatcher&>(dispatcher).getManifoldByIndexInternal(i);
        const Lump &a = LumpOf(met.getBody0()), &b = LumpOf(met.getBody1());
        for (int j = 0; j < met.getNumContacts(); ++j) {
            const btManifoldPoint& point = met.getContactPoint(j);
            Touching touch{{},
                           !a.isTrigger && !b.isTrigger,
                           {a.PartOf(point.m_index0).collider, b.PartOf(point.m_index1).collider},
                           From(point.getPositionWorldOnB())};
            touch.numbers = {touch.sides[0]->number_, touch.sides[1]->number_};
            if (touch.numbers[0] > touch.numbers[1]) {
                std::swap(touch.numbers[0], touch.numbers[1]);
                std::swap(touch.sides[0], touch.sides[1]);
            }
            if (point.getDistance() <= 0 ||
                std::ranges::binary_search(touching, touch.Key(), {}, &Touching::Key))
                now.push_back(touch);
        }
    }
    std::ranges::stable_sort(now, {}, &Touching::Key);
    const auto isSame = [](const Touching& a, const Touching& b) { return a.Key() == b.Key(); };
    now.erase(std::unique(now.begin(), now.end(), isSame), now.end());
    return now;
}

} // namespace physics
