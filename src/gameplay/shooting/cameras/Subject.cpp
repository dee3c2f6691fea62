/*
 * Turns a person, a body or a bare list of places into points that can be measured, moved and
 * weighed. With a body, the points are derived from it in the constructor, and changed copies go
 * through a constructor again, so that both stay in step. Middle, Height and FarthestFrom read the
 * points, while Spots prefers the body.
 */
#include "gameplay/shooting/cameras/Subject.h"

#include "core/Layers.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/world/SceneObject.h"

using animation::BodyPoints;

// The object's place is the fallback of one point; a body, if there is one, replaces the whole
// subject.
Subject::Subject(const SceneObject& person) : Subject(std::vector{person.place.Position()}) {
    if (const std::optional<BodyPoints> body = BodyPoints::Of(person))
        *this = Subject(*body);
}

// The neck is left out. FarthestFrom compares by index, so this order has to be the same for every
// body.
Subject::Subject(const BodyPoints& body)
    : body_(body), points_{body.hips,      body.knees[0], body.knees[1],  body.spine,    body.elbows[0],
                           body.elbows[1], body.crown,    body.ankles[0], body.ankles[1]} {}

Subject::Subject(std::vector<glm::vec3> places) : points_(std::move(places)) {}

// Without points the divisor is 1, which gives the origin instead of a division by zero.
glm::vec3 Subject::Middle() const {
    glm::vec3 sum(0);
    for (const glm::vec3 point : points_)
        sum += point;
    return sum / static_cast<float>(std::max<std::size_t>(1, points_.size()));
}

// Needs at least one point, as minmax is undefined for an empty range.
float Subject::Height() const {
    const auto [lowest, highest] = std::ranges::minmax(points_, {}, &glm::vec3::y);
    return highest.y - lowest.y;
}

std::vector<Subject::Spot> Subject::Spots() const {
    constexpr float halfHead = 0.1f, halfTrunk = 0.11f; // metres
    std::vector<Spot> spots;
    if (!body_) {
        for (const glm::vec3 point : points_)
            spots.push_back({point, 1});
        return spots;
    }
    const glm::vec3 along = Normal(body_->crown - body_->spine),
                    aside = Normal(glm::cross(along, glm::vec3(0, 1, 0)));
    // Four spots of 0.75 make 3 for the head; the three rows of the trunk make 3 * (0.3 + 0.3 +
    // 0.4) = 3 as well.
    for (const glm::vec3 way : {along, -along, aside, -aside})
        spots.push_back({body_->crown + halfHead * way, 0.75f, true});
    for (const float side : {-1.f, 0.f, 1.f}) {
        const glm::vec3 way = side * halfTrunk * aside;
        spots.push_back({body_->hips + way, 0.3f});
        spots.push_back({Between(body_->hips, body_->spine, 0.5f) + way, 0.3f});
        spots.push_back({Between(body_->spine, body_->crown, 0.5f) + way, 0.4f});
    }
    for (const std::size_t side : {0u, 1u}) {
        const glm::vec3 knee = body_->knees[side], ankle = body_->ankles[side];
        for (const glm::vec3 place :
             {Between(body_->hips, knee, 0.5f), knee, Between(knee, ankle, 0.5f), ankle, body_->elbows[side]})
            spots.push_back({place, 0.5f});
    }
    return spots;
}

// Works on a copy and includes the neck, which the points lack.
template <class Change> Subject Subject::Changed(Change change) const {
    if (body_) {
        BodyPoints body = *body_;
        for (glm::vec3* point : {&body.hips, &body.spine, &body.neck, &body.crown})
            change(*point);
        for (auto* pair : {&body.knees, &body.ankles, &body.elbows})
            std::ranges::for_each(*pair, change);
        return Subject(body);
    }
    std::vector<glm::vec3> places = points_;
    std::ranges::for_each(places, change);
    return Subject(std::move(places));
}

Subject Subject::Moved(glm::vec3 way) const {
    return Changed([way](glm::vec3& point) { point += way; });
}

Subject Subject::AboveWater() const {
    constexpr float above = 2, deepest = 5, over = 0.05f;                           // metres
    constexpr std::uint32_t scene = 1u << static_cast<int>(LayerType::Layer_Scene); // his boat may be a wreck
    // The ray starts 2 m above his middle and ends 5 m below it.
    const auto first =
        picture::FirstSeen(Middle() + glm::vec3(0, above, 0), {0, -1, 0}, above + deepest, scene);
    if (!first || first->matter != models::Matter::Water)
        return *this;
    // With the surface at 1, an ankle at 0.4 rises to 1.05 and a crown at 1.3 stays.
    return Changed([&](glm::vec3& point) { point.y = std::max(point.y, first->point.y + over); });
}

// Points without a partner in the other subject are ignored; without any pair it is 0.
float Subject::FarthestFrom(const Subject& before) const {
    float most = 0;
    for (std::size_t i = 0; i < std::min(points_.size(), before.points_.size()); ++i)
        most = std::max(most, glm::distance(points_[i], before.points_[i]));
    return most;
}
