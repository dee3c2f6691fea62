#include "engine/animation/tweens/Tweens.h"

#include "engine/world/World.h"

namespace animation {

/// Lives in the world as long as that does.
class Tweens::List : public Component {
public:
    static List& OfWorld() {
        static Ref<List> current;
        if (!current) {
            SceneObject& object = World::Current().Create("Tweens");
            object.LiveAcrossScenes();
            current = &object.Add<List>();
        }
        return *current;
    }

    void OnCreated() override { GetWorld().animate.Add({this, &List::OnAnimate}); }

    void OnAnimate() {
        // What is started meanwhile waits for the next frame.
        for (std::size_t i = 0, count = all.size(); i < count; ++i) {
            Tween& tween = *all[i];
            if (!tween.target_) {
                tween.Stop();
                continue;
            }
            bool goesOn = false;
            GetWorld().Try(*tween.target_, [&] { goesOn = tween.Advance(); });
            if (!goesOn)
                tween.Stop();
        }
        std::erase_if(all, [](const auto& tween) { return tween->ended_; });
    }

    std::vector<std::unique_ptr<Tween>> all;
};

Ref<Tween> Tweens::Start(Referable& target, const Pace& pace, std::function<Tween::Set()> begin, Call done) {
    List& list = List::OfWorld();
    std::unique_ptr<Tween> tween(new Tween(World::Current().clock, target, pace));
    tween->begin_ = std::move(begin);
    tween->done_ = std::move(done);
    return list.all.emplace_back(std::move(tween)).get();
}

Ref<Tween> Tweens::Run(Referable& target, const Pace& pace, std::function<void(float)> set, Call done) {
    return Start(
        target, pace, [set = std::move(set)] { return set; }, std::move(done));
}

Ref<Tween> Tweens::Number(Referable& target, float from, float to, const Pace& pace,
                          std::function<void(float)> set, Call done) {
    return Run(
        target, pace, [from, to, set = std::move(set)](float share) { set(from + (to - from) * share); },
        std::move(done));
}

Ref<Tween> Tweens::Move(SceneObject& object, glm::vec3 to, const Pace& pace, Call done) {
    return Start(
        object, pace,
        [&object, to]() -> Tween::Set {
            const glm::vec3 from = object.place.Local().position;
            return [&object, from, to](float share) {
                object.place.SetLocalPosition(from + (to - from) * share);
            };
        },
        std::move(done));
}

Ref<Tween> Tweens::Turn(SceneObject& object, glm::vec3 toDegrees, const Pace& pace, Call done) {
    return Start(
        object, pace,
        [&object, to = Transform::FromAngles(toDegrees)]() -> Tween::Set {
            const glm::quat from = object.place.Local().rotation;
            return [&object, from, to](float share) {
                object.place.SetLocalRotation(glm::slerp(from, to, share));
            };
        },
        std::move(done));
}

Ref<Tween> Tweens::Resize(SceneObject& object, glm::vec3 to, const Pace& pace, Call done) {
    return Start(
        object, pace,
        [&object, to]() -> Tween::Set {
            const glm::vec3 from = object.place.Local().scale;
            return
                [&object, from, to](float share) { object.place.SetLocalScale(from + (to - from) * share); };
        },
        std::move(done));
}

namespace {

/// Each axis swings at its own rate, so the way is no straight line to and fro.
glm::vec3 Swing(glm::vec3 strength, int swings, float share) {
    const glm::vec3 rates(1, 0.83f, 1.27f);
    return strength * glm::sin(rates * (glm::pi<float>() * static_cast<float>(swings) * share)) * (1 - share);
}

} // namespace

Ref<Tween> Tweens::Shake(SceneObject& object, glm::vec3 metres, int swings, float seconds, Call done) {
    return Start(
        object, {.seconds = seconds, .ease = Ease::Linear},
        [&object, metres, swings]() -> Tween::Set {
            const glm::vec3 rest = object.place.Local().position;
            return [&object, rest, metres, swings](float share) {
                object.place.SetLocalPosition(rest + Swing(metres, swings, share));
            };
        },
        std::move(done));
}

Ref<Tween> Tweens::ShakeAngles(SceneObject& object, glm::vec3 degrees, int swings, float seconds, Call done) {
    return Start(
        object, {.seconds = seconds, .ease = Ease::Linear},
        [&object, degrees, swings]() -> Tween::Set {
            const glm::quat rest = object.place.Local().rotation;
            return [&object, rest, degrees, swings](float share) {
                object.place.SetLocalRotation(rest * Transform::FromAngles(Swing(degrees, swings, share)));
            };
        },
        std::move(done));
}

Ref<Tween> Tweens::After(float gameSeconds, Referable& target, Call call) {
    return Start(target, {.seconds = 0, .wait = gameSeconds}, {}, std::move(call));
}

Ref<Tween> Tweens::AfterRealSeconds(float seconds, Referable& target, Call call) {
    return Start(target, {.seconds = 0, .wait = seconds, .realTime = true}, {}, std::move(call));
}

void Tweens::StopAll(const Referable& target) {
    for (const auto& tween : List::OfWorld().all)
        if (tween->target_.Get() == &target)
            tween->Stop();
}

} // namespace animation
