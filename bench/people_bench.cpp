// Sixty people who walk, talk and shoot: what a frame of theirs costs. Budget: 0.6 ms.
#include "engine/animation/Animator.h"
#include "engine/animation/Body.h"
#include "engine/animation/Register.h"
#include "engine/files/Resources.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/Register.h"
#include "engine/picture/Register.h"
#include "engine/world/World.h"

#include <benchmark/benchmark.h>

namespace {

// Answers true to each message and does nothing with it, so the price of an event here is that of
// its delivery.
class Ears : public Component {
public:
    bool OnMessage(std::string_view, std::string_view) override { return true; }
};

struct Street {
    // Declared before the world, whose template reader uses it, and therefore destroyed after it.
    // The reader also holds `this`, so a Street must stay where it was built.
    Resources packed{CONTENT};
    World world;
    std::vector<animation::Animator*> people;

    explicit Street(int count) {
        animation::Register();
        physics::Register();
        picture::Register();
        physics::ReadLayerRules(*packed.Read("layers"), "layers.txt");
        // The packed files are asked for without their ending: "people/name.ext" becomes
        // "people/name". A name without a dot passes unchanged, because `rfind` then gives npos.
        world.templates.readFile = [this](const std::string& file) {
            return packed.Read(file.substr(0, file.rfind('.')));
        };
        const char* const names[] = {"Courier", "Docker", "Dancer", "Tourist", "Reader"};
        for (int i = 0; i < count; ++i) {
            // Rows of ten, 3 m apart both ways: person 37 stands at x = 21, z = 9.
            SceneObject& person = world.Clone(
                world.templates.Get("people/" + std::string(names[i % 5])), nullptr,
                {.position = {static_cast<float>(i % 10) * 3, 0, static_cast<float>(i / 10) * 3}});
            person.Add<Ears>();
            people.push_back(person.Get<animation::Animator>());
            // Five names, three states and eight idle actions share no factor, so their
            // combination repeats after 120 people; among sixty no two are alike.
            people.back()->Set("StateID", static_cast<float>(1 + i % 3));
            people.back()->Set("IdleAction", static_cast<float>(1 + i % 8));
        }
        world.Run(10); // every clip is worked out
    }
};

/// Poses, bones and events, without the physics that follows them.
void PosesAndEvents(benchmark::State& state) {
    Street street(static_cast<int>(state.range(0)));
    // Set by hand, because this loop raises `animate` itself and does not go through
    // `World::Step`.
    street.world.clock.delta = 1 / 60.f;
    for (auto _ : state) {
        // 0.02 m a frame is 1.2 m/s at 60 frames a second.
        for (animation::Animator* person : street.people)
            person->GetPlace().Move({0, 0, 0.02f});
        street.world.animate.Raise();
    }
}
BENCHMARK(PosesAndEvents)->Arg(60)->Unit(benchmark::kMillisecond);

/// The same when everybody is seen.
void SeenBones(benchmark::State& state) {
    Street street(static_cast<int>(state.range(0)));
    street.world.clock.delta = 1 / 60.f;
    for (auto _ : state) {
        street.world.animate.Raise();
        // Asks for the matrices in each frame, as drawing would; DoNotOptimize counts the pointer
        // as used, so the compiler cannot drop the request.
        for (animation::Animator* person : street.people)
            benchmark::DoNotOptimize(person->Object().Get<animation::Body>()->Matrices().data());
    }
}
BENCHMARK(SeenBones)->Arg(60)->Unit(benchmark::kMillisecond);

/// A whole frame with a physics step in most of them.
void WholeFrame(benchmark::State& state) {
    Street street(static_cast<int>(state.range(0)));
    for (auto _ : state)
        street.world.Step(1 / 60.);
}
BENCHMARK(WholeFrame)->Arg(60)->Unit(benchmark::kMillisecond);

} // namespace
