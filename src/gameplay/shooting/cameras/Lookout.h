#pragma once

#include "core/Layers.h"
#include "engine/picture/things/Surroundings.h"

class SceneObject;

/// Looks for a place near somebody from which he is seen whole.
class Lookout {
public:
    /// The layers of what a camera cannot stand in.
    static constexpr std::uint32_t Walls = 1u << static_cast<int>(LayerType::Layer_Scene) |
                                           1u << static_cast<int>(LayerType::Layer_Prop) |
                                           1u << static_cast<int>(LayerType::Layer_Vehicle);

    /// Whoever else stands right before the eye, or between it and one of the points, is to be left out of
    /// the picture.
    static bool Hides(glm::vec3 feet, glm::vec3 eye, const std::vector<glm::vec3>& points);
    static bool StandsIn(glm::vec3 feet, const std::vector<glm::vec3>& points); ///< of one who lies
    static bool IsRightBefore(glm::vec3 eye, glm::vec3 feet) { return Distance(eye, feet) < NearEye; }
    static float Distance(glm::vec3 eye, glm::vec3 feet); ///< metres to the nearest of somebody who stands
    static constexpr float NearEye = 2.3f;
    static std::vector<glm::vec3> PointsOf(const SceneObject& person); ///< from head to feet
    /// Of a swimmer only what is above the water counts, or the view would go below it.
    static void LiftToWater(std::vector<glm::vec3>& points);
    static glm::vec3 MiddleOf(const std::vector<glm::vec3>& points);
    static float HeightOf(const std::vector<glm::vec3>& points); ///< from the lowest up to the highest
    /// A share of the way that leads round somebody, as the straight one may lead through him.
    static glm::vec3 GoRound(glm::vec3 middle, glm::vec3 from, glm::vec3 to, float share);

    /// What the eye looks through. Everything else is metres.
    struct View {
        float fieldOfView = 45, aspect = 16 / 9.f;
        float away = 3, height = 0.7f; ///< from his middle, and above the floor, where that is free
    };

    /// `points` are his, as he lies or will lie; `others` the feet of those who may hide him.
    Lookout(const View& view, std::vector<glm::vec3> points, std::vector<glm::vec3> others);

    /// How many of his points are not seen from there. His head counts for three, and his own shoulders may
    /// hide it.
    int HiddenFrom(glm::vec3 place) const;
    int Worth() const;                  ///< as much is hidden when nothing of him is seen
    bool IsNear(glm::vec3 place) const; ///< or he would be too small, but not so near that he is too large
    bool ShowsWhole(glm::vec3 place) const { return IsNear(place) && HiddenFrom(place) == 0; }

    /// From the side 1; who is seen along his length is a short heap.
    float LengthFrom(glm::vec3 place) const;
    /// Parts of the picture, of ten, that a wall right before the eye fills.
    int Clutter(glm::vec3 eye) const;

    /// Aside of the way that he fell; higher, if nothing else is free. The nearest of equally good ones to
    /// where the eye is now. Empty when he is hardly seen from anywhere.
    std::optional<glm::vec3> Find(glm::vec3 wayOfFall, glm::vec3 eye) const;

private:
    float CostOf(glm::vec3 place, glm::vec3 eye, float most) const;
    bool IsInPicture(glm::vec3 eye, glm::vec3 point) const;
    bool IsBehindShoulders(glm::vec3 eye) const;
    int Worth(std::size_t point) const;

    View view_;
    std::vector<glm::vec3> points_, others_;
    glm::vec3 middle_{0};
    float floor_ = 0;
    picture::Surroundings around_;
};
