#pragma once

#include "core/Layers.h"
#include "engine/picture/things/Surroundings.h"
#include "gameplay/shooting/cameras/Bystander.h"

/// Looks for a place near somebody from which he is seen whole.
class Lookout {
public:
    /// The layers of what a camera cannot stand in.
    static constexpr std::uint32_t Walls = 1u << static_cast<int>(LayerType::Layer_Scene) |
                                           1u << static_cast<int>(LayerType::Layer_Prop) |
                                           1u << static_cast<int>(LayerType::Layer_Vehicle);

    /// What the eye looks through. Everything else is metres.
    struct View {
        float fieldOfView = 45, aspect = 16 / 9.f;
        float away = 3, height = 0.7f; ///< from his middle, and above the floor, where that is free
    };

    Lookout(const View& view, Subject him, std::vector<Bystander> others);

    /// Which share of him is not seen from there. His own shoulders may hide his head.
    float HiddenFrom(glm::vec3 place) const;
    bool IsNear(glm::vec3 place) const; ///< or he would be too small, but not so near that he is too large
    bool ShowsWhole(glm::vec3 place) const { return IsNear(place) && HiddenFrom(place) == 0; }

    /// What spoils the picture from there, in all; a metre too high costs about 1.
    float CostOf(glm::vec3 place) const;
    static constexpr float HalfOfHim = 15; ///< costs as much when it is hidden
    /// Parts of the picture, of ten, that a wall right before the eye fills.
    int Clutter(glm::vec3 eye) const;

    /// Aside of the way that he fell; higher, if nothing else is free. The nearest of equally good ones to
    /// where the eye is now. Empty when he is hardly seen from anywhere.
    std::optional<glm::vec3> Find(glm::vec3 wayOfFall, glm::vec3 eye);
    /// The same in steps, as it takes milliseconds where much stands about.
    void Begin(glm::vec3 wayOfFall, glm::vec3 eye);
    bool GoOn(int places); ///< whether there are more to try
    std::optional<glm::vec3> Best() const { return best_; }

private:
    struct Place {
        glm::vec3 where;
        float cost; ///< at least
    };

    /// From the side 1; who is seen along his length is a short heap.
    float LengthFrom(glm::vec3 place) const;
    /// He looks small there, or somebody else who lies looks larger.
    bool IsSpoilt(glm::vec3 place) const;
    float LeastCostOf(glm::vec3 place, glm::vec3 eye) const;
    float RestOfCost(glm::vec3 place, glm::vec3 eye, float most) const;
    bool IsInPicture(glm::vec3 at) const;
    bool IsBehindShoulders(glm::vec3 eye) const;

    View view_;
    Subject him_;
    std::vector<Bystander> others_;
    std::vector<Subject::Spot> spots_;
    glm::vec3 middle_{0};
    float floor_ = 0, reach_ = 0; ///< he lies within this from his middle
    picture::Surroundings around_;

    glm::vec3 eye_{0};
    std::vector<Place> places_; ///< still to be tried, the best one last
    std::optional<glm::vec3> best_;
    float least_ = 0; ///< what it costs
};
