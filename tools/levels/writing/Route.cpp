#include "levels/writing/Route.h"

#include "levels/places/Spots.h"

namespace levels {

namespace {
constexpr float StopsShort = 0.5f; ///< NpcController::keepDistance
constexpr float TurningStep = 0.14f, TurningPace = 0.2f;
} // namespace

double Rounded(float number) { return std::round(static_cast<double>(number) * 100) / 100 + 0.0; }

Json ToJson(glm::vec3 point) { return {Rounded(point.x), Rounded(point.y), Rounded(point.z)}; }

Json Solid() {
    return {{"type", "ModelColliders"},
            {"layer", "Layer_Building"},
            {"drawn", "Tag_Building"},
            {"drawnLayer", "Layer_Collider"}};
}

Json SolidOf(const std::string& model, glm::vec3 at, float yaw) {
    const Json renderer{{"type", "ModelRenderer"}, {"model", model}};
    return {{"name", model},
            {"layer", "Layer_Scene"},
            {"position", ToJson(at)},
            {"angles", ToJson({0, yaw, 0})},
            {"components", Json::array({renderer, Solid()})}};
}

Json EventOf(const std::string& type, const std::string& sender) {
    Json event{{"eventType", type}};
    if (!sender.empty())
        event["sender"] = "@" + sender;
    return event;
}

Json LinkOf(const char* type, const std::string& thing, bool on) {
    Json event = EventOf(type, thing);
    event["parameters"] = Json::array({on ? "1" : "0"});
    return event;
}

Json CallOf(const std::string& caller, const std::string& word) {
    Json event = EventOf("PlayAnimation", caller);
    event["parameters"] = Json::array({word});
    return event;
}

void Route::Add(Json point, const std::string& animation) {
    waypoints_.push_back({{"point", std::move(point)}, {"moveAnimId", animation}});
    if (!thing_.empty())
        waypoints_.back()["thing"] = "@" + thing_;
    animation_ = animation;
    stay_ = 0;
}

void Route::BeginAt(glm::vec3 point, const std::string& gait) { Add(ToJson(at_ = point), gait); }

void Route::Go(const Way& way, const std::string& gait, double speed) {
    at_ = way.front();
    heading_ = glm::vec3(0);
    for (const glm::vec3 corner : way) {
        const float length = glm::length(Flat(corner - at_));
        if (length < 0.1f)
            continue;
        heading_ = (corner - at_) / length;
        Add(Pinned((at_ = corner) + heading_ * StopsShort), gait);
        if (speed != 1)
            waypoints_.back()["speedMul"] = speed;
    }
}

void Route::Turn(float yaw) {
    const glm::vec3 ahead = Ahead(yaw);
    if (heading_ == glm::vec3(0) || glm::dot(heading_, ahead) > 0.97f)
        return;
    waypoints_.back()["point"] = Pinned(at_ - ahead * TurningStep + heading_ * StopsShort);
    Add(Pinned(at_ + ahead * StopsShort), std::string(animation_));
    waypoints_.back()["speedMul"] = Rounded(animation_.starts_with('8') ? TurningPace / 2 : TurningPace);
    heading_ = ahead;
}

void Route::TurnAbout(glm::vec3 at, float yaw, const std::string& gait) {
    constexpr float far = 5; // metres, since he may stand a little beside his spot
    Add(Pinned(at + Ahead(yaw) * far), gait);
    waypoints_.back()["isFaced"] = true;
}

Json& Route::Actions(const std::string& animation) {
    if (waypoints_.empty() || stay_ > 0)
        Add(self_, animation);
    return waypoints_.back()["onArrive"]["Actions"];
}

void Route::Stay(const std::string& animation, float seconds) {
    const Json element{{"time", Rounded(seconds)}, {"animParams", Json::array({{{"id", animation}}})}};
    Actions(animation).push_back({{"Type", "PlayAnim"}, {"animElement", element}});
    animation_ = animation;
    stay_ = seconds;
}

void Route::Throw(const Json& event, double delay) {
    Json action{{"Type", "ThrowEvent"}, {"Event", event}};
    if (delay > 0)
        action["delay"] = delay;
    Actions(std::string(animation_)).push_back(std::move(action));
}

Json Route::Order(const Json& triggers, const char* mode) const {
    Json all = triggers;
    for (const Json& event : after_)
        all.push_back(event);
    return {{"triggerEvents", all}, {"waypoints", waypoints_}, {"mode", mode}, {"keepHorizontal", false}};
}

} // namespace levels
