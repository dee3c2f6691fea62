#pragma once

#include "engine/animation/BodyPoints.h"

#include <optional>
#include <vector>

/// Whom a film shows: his body as it is now or, before he falls, all places that he may reach.
class Subject {
public:
    explicit Subject(const SceneObject& person); ///< without a body it is the place of the object
    explicit Subject(const animation::BodyPoints& body);
    explicit Subject(std::vector<glm::vec3> places);

    const std::vector<glm::vec3>& Points() const { return points_; }
    const std::optional<animation::BodyPoints>& Body() const { return body_; }
    glm::vec3 Middle() const;
    float Height() const; ///< metres from his lowest point up to the highest
    bool Lies() const { return Height() < Sitting; }
    static constexpr float Sitting = 0.8f; ///< metres from the ground to the crown of who sits on it

    /// A place of him that is seen or not.
    struct Spot {
        glm::vec3 place;
        float worth;
        bool isHead = false;
    };
    /// All over his body. His head counts as much as his trunk.
    std::vector<Spot> Spots() const;

    Subject Moved(glm::vec3 way) const;
    /// Of a swimmer only what is above the water counts, or the view would go below it.
    Subject AboveWater() const;
    /// How far that one of his points has moved which moved most.
    float FarthestFrom(const Subject& before) const;

private:
    template <class Change> Subject Changed(Change change) const;

    std::optional<animation::BodyPoints> body_;
    std::vector<glm::vec3> points_;
};
