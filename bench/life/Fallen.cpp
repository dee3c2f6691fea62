#include "life/Fallen.h"

#include "engine/animation/Animator.h"
#include "engine/picture/things/FirstSeen.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/Lookout.h"

#include <cstdio>

using animation::BodyPoints;

namespace {

constexpr float Farthest = 3; ///< metres down to what may bear him

/// Empty when he has gone.
std::optional<BodyPoints> BodyOf(const NpcController& who) {
    return who.GetAnimator() ? BodyPoints::Of(who.GetAnimator()->Object()) : std::nullopt;
}

/// Metres above what is drawn there. Water bears him, also when he is a little below its face.
float HeightOf(glm::vec3 point) {
    constexpr float inside = 0.15f, deep = 0.8f;
    constexpr glm::vec3 up(0, 1, 0);
    const auto over = picture::FirstSeen(point + deep * up, -up, deep, Lookout::Walls);
    if (over && over->matter == models::Matter::Water)
        return 0;
    const auto floor = picture::FirstSeen(point + inside * up, -up, Farthest, Lookout::Walls);
    return floor ? floor->distance - inside : Farthest;
}

std::string Told(const char* what, float number) {
    char text[80];
    std::snprintf(text, sizeof text, what, static_cast<double>(number));
    return text;
}

} // namespace

Fallen::Fallen(const NpcController& who) : who_(&who), last_(Now()) {}

Fallen::Moment Fallen::Now() const {
    Moment now{who_ ? BodyOf(*who_) : std::nullopt, {}};
    for (const Ref<VehicleController>& vehicle : MissionCtrl::Current()->AllVehicleList)
        if (vehicle)
            now.carriers.push_back({vehicle, vehicle->GetPlace().Position()});
    return now;
}

void Fallen::Watch() {
    constexpr float flat = 0.45f; // metres from his lowest point up to the highest
    last_ = Now();
    if (!lay_.body && last_.body && Subject(*last_.body).Height() < flat)
        lay_ = last_;
}

/// Of his trunk, over the ground or over what carries him on.
float Fallen::WaySince(const Moment& then, const BodyPoints& now) {
    constexpr float near = 60; // metres from the middle of a vehicle: a train is long
    const auto wayOver = [&](glm::vec3 drift) {
        float most = 0;
        for (const auto point : {&BodyPoints::hips, &BodyPoints::spine, &BodyPoints::neck})
            most = std::max(most, glm::distance(now.*point, (*then.body).*point + drift));
        return most;
    };
    float way = wayOver(glm::vec3(0));
    for (const Carrier& carrier : then.carriers)
        if (carrier.vehicle && glm::distance(carrier.was, then.body->hips) < near)
            way = std::min(way, wayOver(carrier.vehicle->GetPlace().Position() - carrier.was));
    return way;
}

std::string Fallen::Fault(float seconds) const {
    constexpr float fast = 0.8f;      // metres a second
    constexpr float farthest = 1.2f;  // metres that he slides after he lay; off a bench it is one
    constexpr float touching = 0.4f;  // metres from a bone to what bears it
    constexpr float raised = 0.42f;   // metres up: not even an arm under him does that
    constexpr float shortest = 1.05f; // metres from his neck to his ankles; 1.4 is straight
    const std::optional<BodyPoints> body = who_ ? BodyOf(*who_) : std::nullopt;
    if (!last_.body || !body)
        return "has gone";
    if (who_->CurVehicle() && who_->Model() && who_->Model()->State() == RagdollState::Animated)
        return ""; // the driver sinks over the wheel
    struct Part {
        const char* name;
        float height;
    };
    std::vector<Part> trunkAndLegs; // an arm may hang
    for (const auto& [name, point] : {std::pair("hips", body->hips),
                                      {"spine", body->spine},
                                      {"head", body->neck},
                                      {"knee", body->knees[0]},
                                      {"knee", body->knees[1]},
                                      {"foot", body->ankles[0]},
                                      {"foot", body->ankles[1]}})
        trunkAndLegs.push_back({name, HeightOf(point)});
    const auto [lowest, highest] = std::ranges::minmax(trunkAndLegs, {}, &Part::height);
    const float least = std::min({lowest.height, HeightOf(body->elbows[0]), HeightOf(body->elbows[1])});
    std::string fault;
    const auto add = [&](const std::string& more) { fault += (fault.empty() ? "" : ", ") + more; };
    if (const float speed = WaySince(last_, *body) / seconds; speed > fast)
        add(Told("still moves at %.1f m/s", speed));
    if (const float way = lay_.body ? WaySince(lay_, *body) : 0; way > farthest)
        add(Told("lay, and slid %.1f m", way));
    if (least > touching)
        add(Told("rests on nothing, %.1f m up", least));
    if (highest.height > raised)
        add("sits or hangs, his " + std::string(highest.name) + Told(" %.1f m up", highest.height));
    const auto bentTo = [&](glm::vec3 ankle) { return std::abs(body->neck.y + ankle.y - 2 * body->hips.y); };
    if (glm::distance(body->neck, (body->ankles[0] + body->ankles[1]) / 2.f) < shortest ||
        std::max(bentTo(body->ankles[0]), bentTo(body->ankles[1])) > raised)
        add("is bent double");
    return fault;
}
