#include "gameplay/shooting/cameras/Lookout.h"

#include "engine/animation/Body.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/world/SceneObject.h"

namespace {

constexpr float nearest = 0.5f, farthest = 1.5f; ///< times as far away as wished
constexpr float elbowRoom = 0.3f;
constexpr float tall = 1.8f, girth = 0.35f; ///< people
constexpr float limb = 0.1f;                ///< from its skin to its bone

constexpr std::size_t hips = 0, spine = 3, head = 6, whole = 9; ///< as PointsOf tells them

} // namespace

Lookout::Lookout(const View& view, std::vector<glm::vec3> points, std::vector<glm::vec3> others)
    : view_(view), points_(std::move(points)), others_(std::move(others)), middle_(MiddleOf(points_)),
      floor_(std::ranges::min(points_, {}, &glm::vec3::y).y - limb),
      around_(middle_, view.away * farthest + elbowRoom, Walls) {}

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

int Lookout::Worth(std::size_t point) const { return points_.size() == whole && point == head ? 3 : 1; }

int Lookout::Worth() const {
    int worth = 0;
    for (std::size_t i = 0; i < points_.size(); ++i)
        worth += Worth(i);
    return worth;
}

int Lookout::HiddenFrom(glm::vec3 place) const {
    int hidden = 0;
    for (std::size_t i = 0; i < points_.size(); ++i)
        if (!IsInPicture(place, points_[i]) || (i == head && IsBehindShoulders(place)) ||
            !around_.IsFree(place, points_[i]))
            hidden += Worth(i);
    return hidden;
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

/// Of an eye that looks at his middle.
bool Lookout::IsInPicture(glm::vec3 eye, glm::vec3 point) const {
    constexpr float used = 0.85f; // the rest is margin
    const glm::quat turn = Transform::Looking(middle_ - eye).value_or(glm::quat(1, 0, 0, 0));
    const glm::vec3 at = glm::conjugate(turn) * (point - eye);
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
    const glm::quat turn = Transform::Looking(middle_ - eye).value_or(glm::quat(1, 0, 0, 0));
    const float half = std::tan(glm::radians(view_.fieldOfView) / 2);
    int parts = 0;
    for (const float up : {0.f, 0.8f})
        for (const float aside : {-0.9f, -0.5f, 0.f, 0.5f, 0.9f}) {
            const glm::vec3 way = Normal({aside * half * view_.aspect, up * half, 1});
            parts += !around_.IsFree(eye, eye + turn * way * near);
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

/// Costs: each point of him that is hidden, each other one who has to be left out, what is lost of his
/// length, each metre from the eye, a thing on the way there, and what fills the picture.
float Lookout::CostOf(glm::vec3 place, glm::vec3 eye, float most) const {
    constexpr float ofPoint = 2, ofOther = 0.5f, ofLength = 1.5f, ofWay = 0.1f, ofDetour = 0.5f,
                    ofClutter = 0.3f;
    float cost = ofWay * glm::distance(place, eye) + ofLength * (1 - LengthFrom(place)) +
                 ofOther * static_cast<float>(std::ranges::count_if(
                               others_, [&](glm::vec3 feet) { return Hides(feet, place, points_); }));
    if (cost < most && !around_.HasRoom(place, elbowRoom))
        return std::numeric_limits<float>::max();
    if (cost < most)
        cost += ofPoint * static_cast<float>(HiddenFrom(place));
    if (cost < most)
        cost += ofClutter * static_cast<float>(Clutter(place));
    return cost < most && !around_.IsFree(eye, place) ? cost + ofDetour : cost;
}

std::optional<glm::vec3> Lookout::Find(glm::vec3 wayOfFall, glm::vec3 eye) const {
    struct Choice {
        float value, cost; ///< the cost says how much worse it is where all are free
    };
    static constexpr Choice heights[]{{0, 0}, {0.8f, 1}, {1.6f, 2}, {2.4f, 3}};
    static constexpr Choice distances[]{{1, 0}, {0.8f, 0.4f}, {1.35f, 0.6f}, {0.6f, 1.2f}};
    static constexpr Choice turns[]{{50, 0},      {-50, 0},    {85, 0.1f},   {-85, 0.1f}, {125, 0.4f},
                                    {-125, 0.4f}, {160, 0.5f}, {-160, 0.5f}, {15, 0.6f}};
    std::optional<glm::vec3> best;
    float least = static_cast<float>(Worth()); // half of him
    for (const Choice& height : heights)
        for (const Choice& distance : distances)
            for (const Choice& turn : turns) {
                const float up = floor_ + view_.height + height.value - middle_.y,
                            away = view_.away * distance.value,
                            flat = std::sqrt(std::max(away * away - up * up, 1.f));
                const glm::vec3 place =
                    middle_ + glm::vec3(0, up, 0) -
                    glm::angleAxis(glm::radians(turn.value), glm::vec3(0, 1, 0)) * wayOfFall * flat;
                const float own = height.cost + distance.cost + turn.cost;
                const float cost = own < least ? own + CostOf(place, eye, least - own) : own;
                if (cost < least)
                    least = cost, best = place;
            }
    return best;
}
