#include "gameplay/actors/Flock.h"

#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"

FIELDS(Flock, count)

namespace {

constexpr float SecondsInSight = 5;

SceneObject& Show(SceneObject& parent, const std::string& part, int bird) {
    SceneObject& object = parent.GetWorld().Create(part, &parent);
    object.SetLayer(parent.Layer());
    object.Add<picture::ModelRenderer>().SetModel(
        "street/pigeon",
        "part=" + part + " shade=" + std::to_string(1.3f + static_cast<float>(bird % 3) * 0.25f));
    return object;
}

} // namespace

void Flock::OnCreated() {
    for (int i = 0; i < count; ++i) {
        const auto bird = static_cast<float>(i);
        SceneObject& body = Show(Object(), "body", i);
        body.place.SetLocalPosition(
            {std::fmod(bird * bird * 0.13f, 2.6f) - 1.3f, 0, std::fmod(bird * 0.71f, 2.2f) - 1.1f});
        body.place.SetLocalAngles({0, bird * 77, 0});
        birds_.push_back({.body = &body});
    }
}

void Flock::Startle(glm::vec3 place, float radius) {
    for (Flock* flock : World::Current().FindAll<Flock>())
        if (flock->rose_ < 0 && glm::distance(flock->GetPlace().Position(), place) <= radius)
            flock->Rise(place);
}

void Flock::Rise(glm::vec3 from) {
    rose_ = GetWorld().clock.now;
    for (std::size_t i = 0; i < birds_.size(); ++i) {
        Bird& bird = birds_[i];
        bird.stood = bird.body->place.Position();
        glm::vec3 away = bird.stood - from;
        away.y = 0;
        const float aside = static_cast<float>(i * 5 % 7) * 14 - 42;
        bird.away =
            Transform::FromAngles({0, aside, 0}) * (away == glm::vec3(0) ? glm::vec3(0, 0, 1) : Normal(away));
        bird.left = &Show(*bird.body, "left", static_cast<int>(i));
        bird.right = &Show(*bird.body, "right", static_cast<int>(i));
        for (const Ref<SceneObject>& wing : {bird.left, bird.right})
            wing->place.SetLocalPosition({0, 0.15f, 0});
    }
}

void Flock::OnFrame() {
    if (rose_ < 0)
        return;
    const auto seconds = static_cast<float>(GetWorld().clock.now - rose_);
    for (std::size_t i = 0; i < birds_.size(); ++i)
        Fly(birds_[i], std::max(0.f, seconds - static_cast<float>(i * 3 % 7) * 0.05f));
    if (seconds > SecondsInSight)
        Object().SetActive(false);
}

/// Steep at first, then along the roofs.
void Flock::Fly(Bird& bird, float seconds) const {
    const auto placeAt = [&](float time) {
        return bird.stood + bird.away * (1.2f * time + 1.3f * time * time) +
               glm::vec3(0, 3.4f * time - 0.22f * time * time, 0);
    };
    const float beat = std::sin(seconds * 42 + bird.stood.x * 5) * 52 + 8;
    bird.body->place.SetPosition(placeAt(seconds));
    bird.body->place.LookAlong(placeAt(seconds + 0.1f) - placeAt(seconds));
    bird.left->place.SetLocalAngles({0, 0, -beat});
    bird.right->place.SetLocalAngles({0, 0, beat});
}
