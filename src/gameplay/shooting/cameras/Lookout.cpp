#include "gameplay/shooting/cameras/Lookout.h"

#include "engine/world/Transform.h"

namespace {

constexpr float nearest = 0.5f, farthest = 1.5f; ///< times as far away as wished
constexpr float elbowRoom = 0.3f;                ///< metres about the eye
constexpr float limb = 0.1f;                     ///< metres from its skin to its bone
constexpr float ofOther = 0.5f;                  ///< cost of each who has to be left out, or stands nearer

} // namespace

Lookout::Lookout(const View& view, Subject him, std::vector<Bystander> others)
    : view_(view), him_(std::move(him)), others_(std::move(others)), spots_(him_.Spots()),
      middle_(him_.Middle()), floor_(std::ranges::min(him_.Points(), {}, &glm::vec3::y).y - limb),
      around_(middle_, view.away * farthest + elbowRoom, Walls) {
    for (const Subject::Spot& spot : spots_)
        reach_ = std::max(reach_, glm::distance(spot.place, middle_));
}

float Lookout::HiddenFrom(glm::vec3 place) const {
    const picture::Surroundings before = around_.Before(middle_, reach_, place);
    const glm::quat turn = Transform::Looking(middle_ - place).value_or(glm::quat(1, 0, 0, 0));
    const bool isHeadless = IsBehindShoulders(place);
    float hidden = 0, all = 0;
    for (const Subject::Spot& spot : spots_) {
        all += spot.worth;
        if (!IsInPicture(glm::conjugate(turn) * (spot.place - place)) || (spot.isHead && isHeadless) ||
            !before.IsFree(place, spot.place))
            hidden += spot.worth;
    }
    return hidden / all;
}

/// His head, for an eye that looks along his back or chest.
bool Lookout::IsBehindShoulders(glm::vec3 eye) const {
    constexpr float along = 0.45f; // cosine: from here on the nearer shoulder covers a part of it
    const std::optional<animation::BodyPoints>& body = him_.Body();
    return body && glm::dot(Normal(body->crown - body->spine), Normal(body->crown - eye)) > along;
}

bool Lookout::IsNear(glm::vec3 place) const {
    const float away = glm::distance(place, middle_) / view_.away;
    return away > nearest && away < farthest;
}

bool Lookout::IsSpoilt(glm::vec3 place) const {
    constexpr float far = 1.25f; // times as far away as wished
    return glm::distance(place, middle_) > far * view_.away ||
           std::ranges::any_of(others_,
                               [&](const Bystander& one) { return one.Lies() && one.IsNearer(place, him_); });
}

/// Right of, above and before the eye.
bool Lookout::IsInPicture(glm::vec3 at) const {
    constexpr float used = 0.85f; // the rest is margin
    const float most = at.z * std::tan(glm::radians(view_.fieldOfView) / 2) * used;
    return at.z > 0.5f && std::abs(at.y) < most && std::abs(at.x) < most * view_.aspect;
}

float Lookout::LengthFrom(glm::vec3 place) const {
    const glm::vec3 view = Normal(middle_ - place);
    float seen = 0, all = 0;
    for (const glm::vec3 point : him_.Points()) {
        const glm::vec3 from = point - middle_, across = glm::cross(from, view);
        seen += glm::dot(across, across);
        all += glm::dot(from, from);
    }
    const float length = all > 0 ? std::sqrt(seen / all) : 1;
    const std::optional<animation::BodyPoints>& body = him_.Body();
    if (!body)
        return length;
    // With spread legs he is long enough, but his hips may hide the rest of him.
    return std::min(length, glm::length(glm::cross(Normal(body->crown - body->hips), view)));
}

int Lookout::Clutter(glm::vec3 eye) const {
    const float near = std::min(2.5f, 0.65f * glm::distance(eye, middle_));
    const picture::Surroundings before = around_.Before(eye, near, eye);
    const glm::quat turn = Transform::Looking(middle_ - eye).value_or(glm::quat(1, 0, 0, 0));
    const float half = std::tan(glm::radians(view_.fieldOfView) / 2);
    int parts = 0;
    for (const float up : {0.f, 0.8f})
        for (const float aside : {-0.9f, -0.5f, 0.f, 0.5f, 0.9f}) {
            const glm::vec3 way = Normal({aside * half * view_.aspect, up * half, 1});
            parts += !before.IsFree(eye, eye + turn * way * near);
        }
    return parts;
}

/// The rest of what a place costs: what of him is hidden, what fills the picture, and a thing on the way
/// there.
float Lookout::RestOfCost(glm::vec3 place, glm::vec3 eye, float most) const {
    constexpr float ofAll = 2 * HalfOfHim, ofClutter = 0.3f, ofDetour = 0.5f;
    if (!around_.HasRoom(place, elbowRoom))
        return std::numeric_limits<float>::max();
    float cost = ofAll * HiddenFrom(place);
    if (cost < most)
        cost += ofClutter * static_cast<float>(Clutter(place));
    return cost < most && !around_.IsFree(eye, place) ? cost + ofDetour : cost;
}

float Lookout::CostOf(glm::vec3 place) const {
    constexpr float most = std::numeric_limits<float>::max();
    if (!IsNear(place))
        return most;
    const auto before = std::ranges::count_if(
        others_, [&](const Bystander& one) { return !one.Lies() && one.IsNearer(place, him_); });
    return std::min(LeastCostOf(place, place) + ofOther * static_cast<float>(before) +
                        RestOfCost(place, place, most),
                    most);
}

/// Costs that are soon known: each metre that it is higher than wished, and each from the eye, what is nearer
/// or farther, what is lost of his length, and each other one who has to be left out, or can't be.
float Lookout::LeastCostOf(glm::vec3 place, glm::vec3 eye) const {
    constexpr float ofHeight = 1.25f, ofNear = 9, ofFar = 5, ofWay = 0.2f;
    constexpr float ofLength = 1.5f, ofHeap = 8, shortest = 0.6f;
    constexpr float ofSpoilt = 2, ofStaying = 5;
    const float length = LengthFrom(place), farther = glm::distance(place, middle_) / view_.away - 1;
    float cost = ofHeight * std::max(0.f, place.y - floor_ - view_.height) +
                 (farther > 0 ? ofFar : ofNear) * farther * farther + ofWay * glm::distance(place, eye) +
                 ofLength * (1 - length) + ofHeap * std::max(0.f, shortest - length);
    for (const Bystander& one : others_)
        if (one.StandsBefore(place, him_))
            cost += one.HasToStay() ? ofStaying : ofOther;
        else if (one.DistanceTo(place) < Bystander::FillsPicture)
            cost += ofOther;
    if (IsSpoilt(place))
        cost += ofSpoilt;
    return cost;
}

void Lookout::Begin(glm::vec3 wayOfFall, glm::vec3 eye) {
    constexpr float most = 1.8f * HalfOfHim; // of who sits in a car little more than his head is seen
    struct Turn {
        float degrees, cost; ///< the cost says how much worse it is where all are free
    };
    static constexpr float heights[]{0, 0.8f, 1.6f, 2.4f}, distances[]{1, 0.8f, 1.35f, 0.7f, 0.6f};
    static constexpr Turn turns[]{{50, 0},     {68, 0},     {85, 0.1f}, {105, 0.2f}, {125, 0.4f},
                                  {145, 0.4f}, {160, 0.5f}, {32, 0.3f}, {15, 0.6f}};
    eye_ = eye;
    places_.clear();
    for (const float height : heights)
        for (const float distance : distances) {
            const float up = floor_ + view_.height + height - middle_.y, away = view_.away * distance,
                        flat = std::sqrt(std::max(away * away - up * up, 1.f));
            for (const Turn& turn : turns)
                for (const float side : {1.f, -1.f}) {
                    const glm::vec3 where =
                        middle_ + glm::vec3(0, up, 0) -
                        glm::angleAxis(glm::radians(side * turn.degrees), glm::vec3(0, 1, 0)) * wayOfFall *
                            flat;
                    places_.push_back({where, turn.cost + LeastCostOf(where, eye)});
                }
        }
    std::ranges::sort(places_, std::greater(), &Place::cost);
    best_.reset();
    least_ = most;
}

bool Lookout::GoOn(int places) {
    for (; !places_.empty() && places_.back().cost < least_ && places > 0; --places) {
        const Place place = places_.back();
        places_.pop_back();
        if (const float cost = place.cost + RestOfCost(place.where, eye_, least_ - place.cost); cost < least_)
            least_ = cost, best_ = place.where;
    }
    return !places_.empty() && places_.back().cost < least_;
}

std::optional<glm::vec3> Lookout::Find(glm::vec3 wayOfFall, glm::vec3 eye) {
    Begin(wayOfFall, eye);
    GoOn(std::numeric_limits<int>::max());
    return best_;
}
