#include "life/Fallen.h"

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/things/FirstSeen.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/falls/Faller.h"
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

/// Metres above others who lie there.
float HeightOverOthers(glm::vec3 point, const NpcController& him) {
    constexpr std::uint32_t fallen = 1u << static_cast<int>(LayerType::Layer_Dead);
    for (const physics::Hit& hit :
         physics::PhysicsWorld::Current().CastRay(point, {0, -1, 0}, Farthest, fallen))
        if (hit.collider->Object().GetAbove<NpcController>() != &him)
            return hit.distance;
    return Farthest;
}

/// Metres above what is drawn there. Water bears him, also when he is a little below its face. A limb is as
/// wide to either side, and bridges the gaps between planks.
float HeightOf(glm::vec3 point, float wide = 0.1f) {
    constexpr float inside = 0.15f, deep = 0.8f;
    constexpr glm::vec3 up(0, 1, 0);
    const auto over = picture::FirstSeen(point + deep * up, -up, deep, Lookout::Walls);
    if (over && over->matter == models::Matter::Water)
        return 0;
    float least = Farthest;
    for (const glm::vec3 aside : {glm::vec3(0), {wide, 0, 0}, {-wide, 0, 0}, {0, 0, wide}, {0, 0, -wide}})
        if (const auto floor =
                picture::FirstSeen(point + aside + inside * up, -up, least + inside, Lookout::Walls))
            least = floor->distance - inside;
    return least;
}

/// A foot may hang over an edge, and a leg from a bench, but not stand up.
float HeightOfLeg(glm::vec3 end, glm::vec3 joint) {
    return std::min(HeightOf(end), HeightOf(joint) + std::max(0.f, end.y - joint.y));
}

std::string Told(const char* what, float number) {
    char text[80];
    std::snprintf(text, sizeof text, what, static_cast<double>(number));
    return text;
}

} // namespace

Fallen::Fallen(const NpcController& who) : who_(&who), last_(Now()) {}

Fallen::Moment Fallen::Now() const {
    const MissionCtrl& mission = *MissionCtrl::Current();
    Moment now{who_ ? BodyOf(*who_) : std::nullopt, {}, mission.GetWorld().clock.now};
    for (const Ref<VehicleController>& vehicle : mission.AllVehicleList)
        if (vehicle)
            now.carriers.push_back({vehicle, vehicle->GetPlace().World()});
    return now;
}

void Fallen::Watch() {
    constexpr float flat = 0.45f; // metres from his lowest point up to the highest
    constexpr float slow = 1;     // metres a second: who ran skids first
    constexpr float far = 0.2f;   // metres; who trembles is still
    const Moment before = std::exchange(last_, Now());
    if (!last_.body || !before.body)
        return;
    const float skid = slow * static_cast<float>(last_.at - before.at);
    if (!lay_.body && Subject(*last_.body).Height() < flat && WaySince(before, *last_.body) < skid)
        lay_ = last_;
    if (!stood_.body || WaySince(stood_, *last_.body) > far)
        stood_ = last_;
}

bool Fallen::LiesStill() const {
    constexpr double least = 0.5; // seconds
    const auto* faller = who_ ? who_->Object().GetBelow<Faller>() : nullptr;
    const bool isDrawn = faller && faller->Now() == Faller::Phase::IsDrawn; // something may hold him up
    return !last_.body || (!isDrawn && last_.at > stood_.at + least);
}

/// Of his trunk, over the ground or over what carries him on.
float Fallen::WaySince(const Moment& then, const BodyPoints& now) {
    constexpr float near = 60; // metres from the middle of a vehicle: a train is long
    const auto wayOver = [&](const Transform& was, const Transform& is) {
        float most = 0;
        for (const auto point : {&BodyPoints::hips, &BodyPoints::spine, &BodyPoints::neck})
            most = std::max(
                most, glm::distance(now.*point,
                                    is.position + is.rotation * (glm::conjugate(was.rotation) *
                                                                 ((*then.body).*point - was.position))));
        return most;
    };
    float way = wayOver({}, {});
    for (const Carrier& carrier : then.carriers)
        if (carrier.vehicle && glm::distance(carrier.was.position, then.body->hips) < near)
            way = std::min(way, wayOver(carrier.was, carrier.vehicle->GetPlace().World()));
    return way;
}

std::string Fallen::Fault(float seconds) const {
    constexpr float fast = 0.8f;      // metres a second
    constexpr float farthest = 1.2f;  // metres that he slides after he lay; off a bench it is one
    constexpr float steep = 0.2f;     // metres down for each of them: there he may
    constexpr float touching = 0.4f;  // metres from a bone to what bears it
    constexpr float girth = 0.2f;     // metres from the middle of his trunk to his side
    constexpr float raised = 0.42f;   // metres up: not even an arm under him does that
    constexpr float shortest = 1.05f; // metres from his neck to the farther ankle, when he is 1.8 m tall:
                                      // 1.4 is straight, and one leg may be drawn up
    const std::optional<BodyPoints> body = who_ ? BodyOf(*who_) : std::nullopt;
    if (!last_.body || !body)
        return "has gone";
    if (who_->CurVehicle() && who_->Model() && who_->Model()->State() == RagdollState::Seated)
        return ""; // the driver sinks over the wheel
    struct Part {
        const char* name;
        float height;
    };
    std::vector<Part> trunkAndLegs; // an arm may hang
    for (const auto& [name, point] :
         {std::pair("hips", body->hips), {"spine", body->spine}, {"head", body->neck}})
        trunkAndLegs.push_back({name, std::min(HeightOf(point, girth), HeightOverOthers(point, *who_))});
    for (const std::size_t side : {0, 1}) {
        trunkAndLegs.push_back({"knee", HeightOfLeg(body->knees[side], body->hips)});
        trunkAndLegs.push_back({"foot", HeightOfLeg(body->ankles[side], body->knees[side])});
    }
    const auto [lowest, highest] = std::ranges::minmax(trunkAndLegs, {}, &Part::height);
    const float least = std::min({lowest.height, HeightOf(body->elbows[0]), HeightOf(body->elbows[1])});
    std::string fault;
    const auto add = [&](const std::string& more) { fault += (fault.empty() ? "" : ", ") + more; };
    if (const float speed = WaySince(last_, *body) / seconds; speed > fast)
        add(Told("still moves at %.1f m/s", speed));
    const float down = lay_.body ? lay_.body->hips.y - body->hips.y : 0; // the stairs
    if (const float way = lay_.body ? WaySince(lay_, *body) : 0; way > farthest && down < steep * way)
        add(Told("lay, and slid %.1f m", way));
    if (least > touching)
        add(Told("rests on nothing, %.1f m up", least));
    if (highest.height > raised)
        add("sits or hangs, his " + std::string(highest.name) + Told(" %.1f m up", highest.height));
    const float bent = body->neck.y + std::max(body->ankles[0].y, body->ankles[1].y) - 2 * body->hips.y;
    const float size = who_->GetAnimator()->Object().place.World().scale.y;
    const float length =
        std::max(glm::distance(body->neck, body->ankles[0]), glm::distance(body->neck, body->ankles[1]));
    if (length < shortest * size || std::abs(bent) > raised)
        add("is bent double");
    return fault;
}
