#include "gameplay/shooting/cameras/Lookout.h"

#include "engine/animation/Body.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/world/SceneObject.h"

namespace {

constexpr float nearest = 0.5f, farthest = 1.5f; ///< times as far away as wished
constexpr float elbowRoom = 0.3f;
constexpr float tall = 1.8f, girth = 0.35f; ///< people
constexpr float limb = 0.1f;                ///< from its skin to its bone

/// As PointsOf tells them: of the left and the right first the left.
constexpr std::size_t hips = 0, knees = 1, spine = 3, elbows = 4, head = 6, feet = 7, whole = 9;

} // namespace

Lookout::Lookout(const View& view, std::vector<glm::vec3> points, std::vector<Feet> others)
    : view_(view), points_(std::move(points)), others_(std::move(others)), spots_(SpotsOf(points_)),
      middle_(MiddleOf(points_)), floor_(std::ranges::min(points_, {}, &glm::vec3::y).y - limb),
      around_(middle_, view.away * farthest + elbowRoom, Walls) {
    for (const Spot& spot : spots_)
        reach_ = std::max(reach_, glm::distance(spot.place, middle_));
}

std::vector<glm::vec3> Lookout::PointsOf(const SceneObject& person) {
    enum { Hips, KneeLeft = 3, KneeRight, Spine, ElbowLeft = 8, ElbowRight, Head, FootLeft = 13, FootRight };
    constexpr glm::vec3 crown{0, 0.2f, 0};
    std::vector<glm::vec3> points;
    if (const auto* body = person.GetBelow<animation::Body>())
        for (const int bone :
             {Hips, KneeLeft, KneeRight, Spine, ElbowLeft, ElbowRight, Head, FootLeft, FootRight})
            if (const SceneObject* object = body->BoneObject(static_cast<std::size_t>(bone)))
                points.push_back(object->place.World().ToWorld(bone == Head ? crown : glm::vec3(0)));
    if (points.empty())
        points.push_back(person.place.Position());
    return points;
}

glm::vec3 Lookout::MiddleOf(const std::vector<glm::vec3>& points) {
    glm::vec3 sum(0);
    for (const glm::vec3 point : points)
        sum += point;
    return sum / static_cast<float>(std::max<std::size_t>(1, points.size()));
}

void Lookout::LiftToWater(std::vector<glm::vec3>& points) {
    constexpr float above = 2, deepest = 5, over = 0.05f;
    const glm::vec3 sky = MiddleOf(points) + glm::vec3(0, above, 0);
    constexpr std::uint32_t scene = 1u << static_cast<int>(LayerType::Layer_Scene); // his boat may be a wreck
    const auto first = picture::FirstSeen(sky, {0, -1, 0}, above + deepest, scene);
    if (first && first->matter == models::Matter::Water)
        for (glm::vec3& point : points)
            point.y = std::max(point.y, first->point.y + over);
}

float Lookout::FarthestApart(const std::vector<glm::vec3>& one, const std::vector<glm::vec3>& other) {
    float most = one.size() == other.size() ? 0 : std::numeric_limits<float>::max();
    for (std::size_t i = 0; i < std::min(one.size(), other.size()); ++i)
        most = std::max(most, glm::distance(one[i], other[i]));
    return most;
}

float Lookout::HeightOf(const std::vector<glm::vec3>& points) {
    const auto [lowest, highest] = std::ranges::minmax(points, {}, &glm::vec3::y);
    return highest.y - lowest.y;
}

glm::vec3 Lookout::GoRound(glm::vec3 middle, glm::vec3 from, glm::vec3 to, float share) {
    from -= middle, to -= middle;
    const float begin = std::atan2(from.x, from.z),
                turn = std::remainder(std::atan2(to.x, to.z) - begin, glm::two_pi<float>()),
                away = glm::mix(std::hypot(from.x, from.z), std::hypot(to.x, to.z), share);
    return middle + glm::vec3(away * std::sin(begin + turn * share), glm::mix(from.y, to.y, share),
                              away * std::cos(begin + turn * share));
}

float Lookout::Distance(glm::vec3 eye, glm::vec3 feet) {
    feet.y += glm::clamp(eye.y - feet.y, 0.f, tall);
    return glm::distance(eye, feet);
}

std::vector<Lookout::Spot> Lookout::SpotsOf(const std::vector<glm::vec3>& points) {
    std::vector<Spot> spots;
    if (points.size() != whole) {
        for (const glm::vec3 point : points)
            spots.push_back({point, 1});
        return spots;
    }
    constexpr float halfHead = 0.1f, halfTrunk = 0.11f; // metres
    const glm::vec3 along = Normal(points[head] - points[spine]),
                    aside = Normal(glm::cross(along, glm::vec3(0, 1, 0)));
    spots.push_back({points[head] + halfHead * along, 1, true});
    for (const float side : {-1.f, 1.f})
        spots.push_back({points[head] + side * halfHead * aside, 1, true});
    for (const float side : {-1.f, 0.f, 1.f}) {
        const glm::vec3 way = side * halfTrunk * aside;
        spots.push_back({points[hips] + way, 0.3f});
        spots.push_back({Between(points[hips], points[spine], 0.5f) + way, 0.3f});
        spots.push_back({Between(points[spine], points[head], 0.5f) + way, 0.4f});
    }
    for (const std::size_t side : {0u, 1u}) {
        const glm::vec3 knee = points[knees + side], foot = points[feet + side];
        for (const glm::vec3 place : {Between(points[hips], knee, 0.5f), knee, Between(knee, foot, 0.5f),
                                      foot, points[elbows + side]})
            spots.push_back({place, 0.5f});
    }
    return spots;
}

float Lookout::HiddenFrom(glm::vec3 place) const {
    const picture::Surroundings before = around_.Before(middle_, reach_, place);
    const glm::quat turn = Transform::Looking(middle_ - place).value_or(glm::quat(1, 0, 0, 0));
    const bool isHeadless = IsBehindShoulders(place);
    float hidden = 0, all = 0;
    for (const Spot& spot : spots_) {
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
    return points_.size() == whole &&
           glm::dot(Normal(points_[head] - points_[spine]), Normal(points_[head] - eye)) > along;
}

bool Lookout::IsNear(glm::vec3 place) const {
    const float away = glm::distance(place, middle_) / view_.away;
    return away > nearest && away < farthest;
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
    for (const glm::vec3 point : points_) {
        const glm::vec3 from = point - middle_, across = glm::cross(from, view);
        seen += glm::dot(across, across);
        all += glm::dot(from, from);
    }
    const float length = all > 0 ? std::sqrt(seen / all) : 1;
    if (points_.size() != whole)
        return length;
    // With spread legs he is long enough, but his hips may hide the rest of him.
    return std::min(length, glm::length(glm::cross(Normal(points_[head] - points_[hips]), view)));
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

bool Lookout::StandsIn(glm::vec3 feet, const std::vector<glm::vec3>& points) {
    return std::ranges::any_of(points, [&](glm::vec3 point) {
        return std::hypot(point.x - feet.x, point.z - feet.z) < girth && std::abs(point.y - feet.y) < tall;
    });
}

bool Lookout::Hides(glm::vec3 feet, glm::vec3 eye, const std::vector<glm::vec3>& points) {
    return IsRightBefore(eye, feet) || std::ranges::any_of(points, [&](glm::vec3 point) {
               const glm::vec2 from(eye.x, eye.z), way = glm::vec2(point.x, point.z) - from,
                                                   to = glm::vec2(feet.x, feet.z) - from;
               const float share =
                   glm::clamp(glm::dot(to, way) / std::max(glm::dot(way, way), 1e-6f), 0.f, 1.f);
               const float there = glm::mix(eye.y, point.y, share) - feet.y;
               return share < 1 && glm::distance(to, way * share) < girth && there > 0 && there < tall;
           });
}

/// The rest of what a place costs: what of him is hidden, what fills the picture, and a thing on the way
/// there.
float Lookout::CostOf(glm::vec3 place, glm::vec3 eye, float most) const {
    constexpr float ofAll = 2 * HalfOfHim, ofClutter = 0.3f, ofDetour = 0.5f;
    if (!around_.HasRoom(place, elbowRoom))
        return std::numeric_limits<float>::max();
    float cost = ofAll * HiddenFrom(place);
    if (cost < most)
        cost += ofClutter * static_cast<float>(Clutter(place));
    return cost < most && !around_.IsFree(eye, place) ? cost + ofDetour : cost;
}

/// Costs that are soon known: what is lost of his length, each other one who has to be left out, and each
/// metre from the eye.
float Lookout::LeastCostOf(glm::vec3 place, glm::vec3 eye) const {
    constexpr float ofLength = 1.5f, ofHeap = 8, ofOther = 0.5f, ofWay = 0.2f;
    const float length = LengthFrom(place);
    return ofLength * (1 - length) + ofHeap * std::max(0.f, Short - length) +
           ofWay * glm::distance(place, eye) +
           ofOther * static_cast<float>(std::ranges::count_if(others_, [&](const Feet& one) {
               return std::ranges::any_of(one, [&](glm::vec3 feet) { return Hides(feet, place, points_); });
           }));
}

void Lookout::Begin(glm::vec3 wayOfFall, glm::vec3 eye) {
    struct Choice {
        float value, cost; ///< the cost says how much worse it is where all are free
    };
    static constexpr Choice heights[]{{0, 0}, {0.8f, 1}, {1.6f, 2}, {2.4f, 3}};
    static constexpr Choice distances[]{{1, 0}, {0.8f, 0.4f}, {1.35f, 0.6f}, {0.7f, 0.8f}, {0.6f, 1.4f}};
    static constexpr Choice turns[]{{50, 0},     {68, 0},     {85, 0.1f}, {105, 0.2f}, {125, 0.4f},
                                    {145, 0.4f}, {160, 0.5f}, {32, 0.3f}, {15, 0.6f}};
    eye_ = eye;
    places_.clear();
    for (const Choice& height : heights)
        for (const Choice& distance : distances) {
            const float up = floor_ + view_.height + height.value - middle_.y,
                        away = view_.away * distance.value,
                        flat = std::sqrt(std::max(away * away - up * up, 1.f));
            for (const Choice& turn : turns)
                for (const float side : {1.f, -1.f}) {
                    const glm::vec3 where =
                        middle_ + glm::vec3(0, up, 0) -
                        glm::angleAxis(glm::radians(side * turn.value), glm::vec3(0, 1, 0)) * wayOfFall *
                            flat;
                    places_.push_back(
                        {where, height.cost + distance.cost + turn.cost + LeastCostOf(where, eye)});
                }
        }
    std::ranges::sort(places_, std::greater(), &Place::cost);
    best_.reset();
    least_ = HalfOfHim;
}

bool Lookout::GoOn(int places) {
    for (; !places_.empty() && places_.back().cost < least_ && places > 0; --places) {
        const Place place = places_.back();
        places_.pop_back();
        if (const float cost = place.cost + CostOf(place.where, eye_, least_ - place.cost); cost < least_)
            least_ = cost, best_ = place.where;
    }
    return !places_.empty() && places_.back().cost < least_;
}

std::optional<glm::vec3> Lookout::Find(glm::vec3 wayOfFall, glm::vec3 eye) {
    Begin(wayOfFall, eye);
    GoOn(std::numeric_limits<int>::max());
    return best_;
}
