/*
 * Judges whether another person gets in the way of a camera. The constructor reduces him to
 * upright posts, one for who stands and six for a body with known bones; the queries test these
 * against the eye and the points of the one who is filmed.
 */
#include "gameplay/shooting/cameras/Bystander.h"

#include "engine/animation/Animator.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace {

constexpr float Tall = 1.8f, Girth = 0.35f; ///< metres

} // namespace

Bystander::Bystander(const NpcController& person)
    : feet_{person.GetPlace().Position()}, lies_(!person.IsAlive() && person.GetAnimator()),
      hasToStay_(MissionCtrl::Current() && MissionCtrl::Current()->CheckProtectTarget(person)) {
    constexpr float flesh = 0.2f; // metres above a bone
    if (!lies_)
        return;
    // Without body points, the single post at his place remains.
    if (const auto body = animation::BodyPoints::Of(person.GetAnimator()->Object())) {
        feet_ = {body->hips, body->crown, body->elbows[0], body->elbows[1], body->knees[1], body->ankles[1]};
        // A bone at height 0.3 puts the foot at -1.3, so the top of the post is at 0.5.
        for (glm::vec3& feet : feet_)
            feet.y += flesh - Tall;
    }
}

float Bystander::DistanceTo(glm::vec3 eye) const {
    float least = std::numeric_limits<float>::max();
    for (glm::vec3 feet : feet_) {
        // Takes the height on the post nearest to the eye: an eye at 1.5 is measured level, one at
        // 3 from the top at 1.8.
        feet.y += glm::clamp(eye.y - feet.y, 0.f, Tall);
        least = std::min(least, glm::distance(eye, feet));
    }
    return least;
}

bool Bystander::StandsBefore(glm::vec3 eye, const Subject& him) const {
    const auto isBetween = [&](glm::vec3 feet, glm::vec3 point) {
        const glm::vec2 from(eye.x, eye.z), way = glm::vec2(point.x, point.z) - from,
                                            to = glm::vec2(feet.x, feet.z) - from;
        // How far along the line of sight, seen from above, the post comes closest. The small
        // floor avoids a division by zero when the point is straight below the eye.
        const float share = glm::clamp(glm::dot(to, way) / std::max(glm::dot(way, way), 1e-6f), 0.f, 1.f);
        const float there = glm::mix(eye.y, point.y, share) - feet.y;
        // A share of 1 means level with the point or beyond it, which hides nothing. From an eye
        // at 2 to a point at 1, halfway is at 1.5 and meets a post that stands at 0.
        return share < 1 && glm::distance(to, way * share) < Girth && there > 0 && there < Tall;
    };
    return std::ranges::any_of(feet_, [&](glm::vec3 feet) {
        return std::ranges::any_of(him.Points(), [&](glm::vec3 point) { return isBetween(feet, point); });
    });
}

bool Bystander::StandsIn(const Subject& him) const {
    return std::ranges::any_of(him.Points(), [&](glm::vec3 point) {
        return std::hypot(point.x - feet_.front().x, point.z - feet_.front().z) < Girth &&
               std::abs(point.y - feet_.front().y) < Tall;
    });
}

bool Bystander::IsNearer(glm::vec3 eye, const Subject& him) const {
    constexpr float inPicture = 0.76f; // cosine of the way from its middle to its corner
    constexpr float nearer = 0.85f;    // shares of the way to him
    const glm::vec3 way = him.Middle() - eye;
    return std::ranges::any_of(feet_, [&](glm::vec3 feet) {
        const glm::vec3 to = feet + glm::vec3(0, Tall, 0) - eye;
        // With him 10 metres away, the top of the post must be within 8.5 metres and about 40
        // degrees of the way to him.
        return glm::length(to) < nearer * glm::length(way) && glm::dot(Normal(to), Normal(way)) > inPicture;
    });
}
