#pragma once

#include "levels/places/Ground.h"

#include <nlohmann/json.hpp>

namespace levels {

using Json = nlohmann::json;

/// To the centimetre, so that all machines write the same.
double Rounded(float number);
Json ToJson(glm::vec3 point);
/// What makes a model solid: what it draws stops bullets, and its boxes stop feet and bodies alone.
Json Solid();
/// An object with that model, which stops bullets.
Json SolidOf(const std::string& model, glm::vec3 at = glm::vec3(0), float yaw = 0);
/// An event of the mission; without a sender it is one's own.
Json EventOf(const std::string& type, const std::string& sender = "");
Json CallOf(const std::string& caller, const std::string& word);
/// Ties whoever throws it to a thing, or unties him.
Json LinkOf(const char* type, const std::string& thing, bool on);

/// The waypoints of one order. People stop half a metre short of a waypoint, so each lies that far beyond
/// where they shall be. What is done on the spot has their own object as its waypoint.
class Route {
public:
    static constexpr float Forever = 9999; ///< seconds

    Route(std::string person, std::string animation)
        : self_("@" + std::move(person)), animation_(animation) {}

    void Go(const Way& way, const std::string& gait, double speed = 1);
    /// The last step of a way, when it has led another way.
    void Turn(float yaw);
    /// Where he stands.
    void TurnAbout(glm::vec3 at, float yaw, const std::string& gait);
    void Stay(const std::string& animation, float seconds);
    void Throw(const Json& event, double delay = 0);
    /// What follows can only be begun by a flight, which joins at the nearest waypoint.
    void BeginAt(glm::vec3 point, const std::string& gait);
    /// The next points are seen from something that moves, and `pin` puts them there; null: they are not.
    void GoOn(std::function<Json(glm::vec3)> pin) { pin_ = std::move(pin); }
    /// The next points are reached by this thing alone: when it has fallen he stops before them. Empty: no
    /// more.
    void LeadOver(const std::string& thing) { thing_ = thing; }
    /// What ends a stay for good.
    void GoOnAfter(const Json& event) { after_.push_back(event); }
    bool StaysForever() const { return stay_ == Forever; }

    /// `mode` as Movement has it.
    Json Order(const Json& triggers, const char* mode) const;

private:
    void Add(Json point, const std::string& animation);
    Json& Actions(const std::string& animation); ///< of a waypoint here at which he does not stay yet

    Json Pinned(glm::vec3 point) const { return pin_ ? pin_(point) : ToJson(point); }

    std::string self_, animation_, thing_;
    std::function<Json(glm::vec3)> pin_;
    std::vector<Json> after_;
    Json waypoints_ = Json::array();
    glm::vec3 at_{0}, heading_{0};
    float stay_ = 0; ///< at the last waypoint
};

} // namespace levels
