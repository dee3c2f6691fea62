/*
 * Makes a living person flinch and turn his head when another NPC dies near him, or when he finds
 * the body later. Hear takes the death events and either starts him at once or keeps the fallen in
 * unseen_, which ComeUponBodies searches while he is calm. Start stamps the time in since_, and
 * OnFrame derives the movement from it until it sets it back below 0.
 */
#include "gameplay/actors/Startled.h"

#include "engine/animation/Body.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"

#include <optional>

FIELDS(Startled, answered)

void Startled::OnCreated() { Listen(EventsManager::Instance()->NotifEvent, &Startled::Hear); }

void Startled::Hear(const EventsManager::Thrown& event) {
    SceneObject* fallen =
        event->eventType == EventsManager::EventType::TargetDead ? event->sender.Get() : nullptr;
    const auto* self = Object().Get<NpcController>();
    if (!fallen || fallen == &Object() || !fallen->Get<NpcController>() || !self || !self->IsAlive() ||
        std::ranges::count(answered, Ref(fallen)) > 0)
        return;
    if (Sees(fallen->place.Position(), Reach))
        Start(fallen->place.Position());
    else
        unseen_.push_back(fallen);
}

void Startled::ComeUponBodies() {
    if (!Object().Get<NpcController>()->IsAlive())
        return;
    std::optional<glm::vec3> seen; // of a heap, one
    // Bodies that are gone or now seen leave the list, so none startles him twice from here; of
    // several seen together, the last in the list is looked at.
    std::erase_if(unseen_, [&](const Ref<SceneObject>& body) {
        if (body && !Sees(body->place.Position(), ReachOfBody))
            return false;
        if (body)
            seen = body->place.Position();
        return true;
    });
    if (seen)
        Start(*seen);
}

void Startled::Start(glm::vec3 fallen) {
    fallen_ = fallen;
    since_ = GetWorld().clock.now;
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::PlayAnimation, nullptr, &Object(),
                                          {"is startled"});
}

bool Startled::Sees(glm::vec3 place, float reach) const {
    return glm::distance(place, GetPlace().Position()) < reach && std::abs(TurnTo(place)) < FieldOfView / 2;
}

float Startled::TurnTo(glm::vec3 place) const {
    const glm::vec3 way = place - GetPlace().Position(), ahead = GetPlace().Forward();
    // Wrapped to the shorter way round: 170 minus -170 is 340, which becomes -20.
    return std::remainder(glm::degrees(std::atan2(way.x, way.z) - std::atan2(ahead.x, ahead.z)), 360.f);
}

void Startled::OnFrame() {
    constexpr float farthest = 65, jolt = 16; // degrees
    constexpr double up = 0.08, down = 0.6, turning = 0.3;
    if (!IsStartled())
        ComeUponBodies();
    if (!IsStartled())
        return;
    const double seconds = GetWorld().clock.now - since_;
    const auto share = [](double part) { return static_cast<float>(std::clamp(part, 0., 1.)); };
    // Both shares rise from 0 to 1 and fall back. The jolt peaks at 0.08 seconds and is down to
    // half, 8 degrees, at 0.34; the look fades in and out over 0.3 seconds.
    const float start = share(seconds / up) * share((down - seconds) / (down - up)),
                look = share(seconds / turning) * share((SecondsOfLook - seconds) / turning);
    Show(jolt * start, look * std::clamp(TurnTo(fallen_), -farthest, farthest));
    // Both shares are 0 by now, so the Show above has already cleared aim and glance.
    if (seconds > SecondsOfLook)
        since_ = -1;
}

void Startled::Show(float start, float look) {
    const NpcModelController* model = Object().Get<NpcController>()->Model();
    if (auto* body = model ? model->Object().Get<animation::Body>() : nullptr)
        body->aim = start, body->glance = look;
}
