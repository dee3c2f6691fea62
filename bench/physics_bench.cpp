// 60 people who walk among 200 houses: rays beside those of bare Bullet, a physics step, and people who fall.
#include "engine/physics/Doll.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/falls/Faller.h"

#include <btBulletDynamicsCommon.h>

#include <cstdio>
#include <ctime>
#include <fstream>
#include <numeric>
#include <sstream>

using namespace physics;

namespace {

constexpr int peopleCount = 60, houseCount = 200, rayCount = 2000;

btVector3 To(glm::vec3 v) { return {v.x, v.y, v.z}; }

/// Of this thread: other programs on the machine do not count.
double Now() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// Work that `call` hands to other threads is missing from the result, since the clock is that of
// the calling thread.
template <class Call> double Milliseconds(const Call& call) {
    const double start = Now();
    call();
    return Now() - start;
}

// Takes a copy, because nth_element reorders what it searches. With 15 values it gives the eighth
// smallest, with an even number the upper of the middle two. The list must not be empty.
double Median(std::vector<double> all) {
    std::ranges::nth_element(all, all.begin() + static_cast<std::ptrdiff_t>(all.size() / 2));
    return all[all.size() / 2];
}

struct Level {
    World world;
    // After the world, so that the dolls go before the world in which their people stand.
    Dolls dolls;
    std::vector<Ragdoll*> people;
    float walked = 0; ///< seconds

    Level() {
        std::ostringstream rules;
        rules << std::ifstream(CONTENT "/layers.txt").rdbuf();
        ReadLayerRules(rules.str(), "layers.txt");
        // Sizes are whole edges, not halves: 2 m high around y = -1 puts the top of the ground at
        // 0.
        AddBox("Layer_Ground", {0, -1, 0}, {1000, 2, 1000});
        // Ten rows of twenty: 20 m from house to house along x, 24 m from row to row along z.
        // House 45 is the sixth of the third row, at x = -90, z = -72.
        for (int i = 0; i < houseCount; ++i)
            AddBox("Layer_Building", {i % 20 * 20 - 190, 4, i / 20 * 24 - 120}, {9, 8, 9});
        for (int i = 0; i < peopleCount; ++i) {
            SceneObject& person = world.Create("person");
            person.SetLayer(layers::Find("Layer_Npc"));
            // The lanes lie 12 m beyond the rows of houses, z = -108 next to the row at -120,
            // which leaves 7.5 m to the walls. Turned by 90 or 270 degrees, people walk along x
            // and not into a house; those who share a lane have the same parity of `i` and so the
            // same direction.
            person.place.SetLocalPosition({world.random.Range(-190.f, 190.f), 0, i % 10 * 24 - 108});
            person.place.SetLocalAngles({0, i % 2 ? 90 : 270, 0});
            people.push_back(&dolls.Add(person, "stroll"));
            person.Add<Faller>();
        }
    }
    void AddBox(const char* layer, glm::vec3 middle, glm::vec3 size) {
        SceneObject& box = world.Create("box");
        box.SetLayer(layers::Find(layer));
        box.place.SetPosition(middle);
        box.Add<BoxCollider>().SetSize(size);
    }
    /// On by one physics step.
    void Walk() {
        // 0.025 m in 0.02 s is a walk of 1.25 m/s. One clock serves all, so everybody is at the
        // same moment of the clip.
        walked += 0.02f;
        for (Ragdoll* person : people) {
            // Whoever has fallen is left to the physics; moving and posing him would fight the
            // simulation.
            if (person->IsLimp())
                continue;
            person->GetPlace().Move({0, 0, 0.025f});
            dolls.Pose(person->Object(), "stroll", walked);
        }
    }
};

/// The same bodies in a plain collision world, and rays with the usual corrections.
struct Bare {
    // Bullet would compare the groups and masks of ray and body first. Here each body in the way
    // counts, whatever its group.
    struct AllHits : btCollisionWorld::AllHitsRayResultCallback {
        using AllHitsRayResultCallback::AllHitsRayResultCallback;
        bool needsCollision(btBroadphaseProxy*) const override { return true; }
    };

    // Copies the colliders as they stand at this moment. The level must not move between this and
    // the last ray, or the two worlds would be asked different questions.
    explicit Bare(const World& from) {
        for (const Collider* collider : from.FindAll<Collider>()) {
            // Bullet wants half the edges of a box, and for a capsule the distance between the
            // centres of its two round ends: radius 0.1 and height 0.5 give 0.3.
            if (const auto* box = dynamic_cast<const BoxCollider*>(collider))
                shapes.push_back(std::make_unique<btBoxShape>(To(box->Size() / 2.f)));
            else if (const auto* capsule = dynamic_cast<const CapsuleCollider*>(collider))
                shapes.push_back(std::make_unique<btCapsuleShape>(capsule->Radius(),
                                                                  capsule->Height() - 2 * capsule->Radius()));
            const Transform& place = collider->GetPlace().World();
            const glm::quat turn = place.rotation;
            objects.push_back(std::make_unique<btCollisionObject>());
            objects.back()->setCollisionShape(shapes.back().get());
            objects.back()->setWorldTransform(btTransform(btQuaternion(turn.x, turn.y, turn.z, turn.w),
                                                          To(place.ToWorld(collider->Centre()))));
            world.addCollisionObject(objects.back().get());
        }
    }
    // The members go in reverse order, the bodies before the world. It knows them by plain
    // pointers and would touch them in its own destructor, so they are taken out first.
    ~Bare() {
        for (const auto& object : objects)
            world.removeCollisionObject(object.get());
    }

    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    // Keeps pointers to the three above and has to stay below them.
    btCollisionWorld world{&dispatcher, &broadphase, &configuration};
    std::vector<std::unique_ptr<btCollisionShape>> shapes;
    std::vector<std::unique_ptr<btCollisionObject>> objects;
};

void MeasureSteps(Level& level) {
    std::vector<double> steps;
    for (int i = 0; i < 500; ++i) {
        level.Walk();
        // Walking and posing stay outside the clock. Raising `simulate` alone leaves out the rest
        // of `World::Step`.
        steps.push_back(Milliseconds([&] { level.world.simulate.Raise(); }));
    }
    // The median alone would hide the steps in which many leave their room in the search tree.
    const double mean = std::accumulate(steps.begin(), steps.end(), 0.0) / static_cast<double>(steps.size());
    // The median is not printed; sorting serves the two values at the end. Of 500 steps the one at
    // index 495 is shown, with four above it.
    std::ranges::sort(steps);
    std::printf("physics step             %6.3f ms on average, 99%% below %.3f, longest %.3f (budget 0.3)\n",
                mean, steps[steps.size() * 99 / 100], steps.back());
}

void MeasureRays(Level& level) {
    Bare bare(level.world);
    std::vector<std::pair<glm::vec3, glm::vec3>> rays;
    for (int i = 0; i < rayCount; ++i) {
        // Starts 16 m up and well outside the first row of houses, and aims at the spine of
        // somebody picked at random. The ray is 500 m long whatever his distance, so it does not
        // end at him.
        const glm::vec3 from(level.world.random.Range(-190.f, 190.f), 16, -250);
        const auto target = static_cast<std::size_t>(level.world.random.Range(0, peopleCount));
        const glm::vec3 way =
            Normal(level.people[target]->Bone(animation::Limb::Spine)->GetPlace().Position() - from);
        rays.emplace_back(from, from + way * 500.f);
    }
    std::vector<double> ours, theirs;
    std::size_t ourHits = 0, theirHits = 0;
    // The two worlds take turns, so a slow spell of the machine falls on both, and the medians
    // drop single outliers. The hits add up over all 15 rounds; counts far apart would mean that
    // the two did not do the same work. A round of 10 ms would be printed as 5 us a ray.
    for (int round = 0; round < 15; ++round) {
        ours.push_back(Milliseconds([&] {
            for (const auto& [from, to] : rays)
                ourHits += PhysicsWorld::Current().Between(from, to).size();
        }));
        theirs.push_back(Milliseconds([&] {
            for (const auto& [from, to] : rays) {
                Bare::AllHits hits(To(from), To(to));
                bare.world.rayTest(To(from), To(to), hits);
                theirHits += static_cast<std::size_t>(hits.m_collisionObjects.size());
            }
        }));
    }
    std::printf("all-hits ray of 500 m    %6.2f us, %.2f x bare Bullet (budget 1.2), %zu hits and %zu\n",
                Median(ours) * 1e3 / rayCount, Median(ours) / Median(theirs), ourHits, theirHits);
}

/// Most places where he could lie are refused there.
void PutAmongCrates(Level& level, const Ragdoll& person) {
    // Eight directions, 45 degrees apart, with two crates each, their middles 0.6 m and 1.3 m
    // away. A crate is 0.3 m wide and 0.7 m high, and is lifted by half its height to stand level
    // with his feet.
    constexpr float near = 0.6f, high = 0.7f; // metres
    for (int side = 0; side < 8; ++side) {
        const glm::vec3 way =
            Transform::FromAngles({0, static_cast<float>(side) * 45, 0}) * glm::vec3(0, 0, 1);
        for (const float away : {near, 2 * near + 0.1f})
            level.AddBox("Layer_Building",
                         person.GetPlace().Position() + away * way + glm::vec3(0, high / 2, 0),
                         {near / 2, high, near / 2});
    }
}

/// Budget: no frame above 16 ms.
void MeasureFalls(Level& level, std::size_t first, std::size_t last, const char* where) {
    // `last` is not included. Walk is not timed, but the falls are, since they happen inside the
    // first frame.
    std::vector<double> frames;
    for (int i = 0; i < 200; ++i) {
        level.Walk();
        frames.push_back(Milliseconds([&] {
            // The test of `i` makes this loop run in the first frame alone; the other 199 show how
            // the bodies come to rest, 4 s in all.
            for (std::size_t person = first; i == 0 && person < last; ++person) {
                level.people[person]->Object().Get<Faller>()->Fall();
                level.people[person]->Bone(animation::Limb::Spine)->Strike({0, 0, 40});
            }
            level.world.Step(0.02);
        }));
    }
    std::printf("%2zu fall %s %6.2f ms for the first frame, longest %.2f, %.2f after 4 s (budget 16)\n",
                last - first, where, frames[0], std::ranges::max(frames), frames.back());
}

} // namespace

// The order matters: the rays need people who still stand, and the crates come after the falls in
// the open. The groups 0, 1 to 10 and 11 to 20 do not overlap, so nobody falls twice.
int main() {
    Level level;
    level.world.Step(0.02);
    MeasureSteps(level);
    MeasureRays(level);
    MeasureFalls(level, 0, 1, "in the open     ");
    MeasureFalls(level, 1, 11, "in the open     ");
    for (std::size_t person = 11; person < 21; ++person)
        PutAmongCrates(level, *level.people[person]);
    // Takes in the 160 new crates before the clock runs, so the first frame of the fall does not
    // pay for them.
    level.world.Step(0.02);
    MeasureFalls(level, 11, 21, "among crates    ");
}
