#include "engine/people/PeopleFixture.h"

#include "engine/base/Log.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/falls/Faller.h"

namespace {

TEST_F(PeopleTest, TwoHundredShotsIntoACrowdLeaveEverybodyAtRest) {
    LogWatch log;
    SceneObject& ground = world.Create("Ground");
    ground.SetLayer(layers::Find("Layer_Ground"));
    ground.place.SetPosition({0, -0.5f, 0});
    ground.Add<physics::BoxCollider>().SetSize({80, 1, 80});
    std::vector<Faller*> people;
    const char* const names[] = {"Courier", "Docker", "Dancer", "Boss", "Reader"};
    for (int i = 0; i < 30; ++i) {
        SceneObject& person = Clone(names[i % 5]);
        person.place.SetPosition({i % 6 * 1.5f - 4, 0, i / 6 * 1.5f - 4});
        person.Get<animation::Animator>()->Set("IdleAction", static_cast<float>(1 + i % 10));
        people.push_back(&person.Add<Faller>());
    }
    world.Run(1);
    for (int shot = 0; shot < 200; ++shot) {
        const glm::vec3 from(world.random.Range(-30.f, 30.f), 12, -40);
        const glm::vec3 to(world.random.Range(-5.f, 5.f), world.random.Range(0.f, 1.8f),
                           world.random.Range(-5.f, 4.f));
        const std::vector<physics::Hit> hits = physics::PhysicsWorld::Current().Between(from, to);
        if (!hits.empty() && hits[0].collider->GetBody()) {
            hits[0].collider->Object().GetAbove<Faller>()->Fall();
            hits[0].collider->GetBody()->Strike(glm::normalize(to - from) * 40.f, hits[0].point);
        }
        world.Run(0.05);
    }
    world.Run(4);
    int fallen = 0;
    for (const Faller* person : people) {
        fallen += person->Rests();
        EXPECT_TRUE(person->Rests() || person->Now() == Faller::Phase::Stands) << person->Object().name;
        EXPECT_GT(person->Object().Child("hips")->place.Position().y, 0) << person->Object().name;
    }
    EXPECT_GT(fallen, 10);
    EXPECT_EQ(log.Errors(), std::vector<std::string>{});
}

} // namespace
