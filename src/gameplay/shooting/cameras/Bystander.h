#pragma once

#include "gameplay/shooting/cameras/Subject.h"

class NpcController;

/// Somebody else than the one whom a film shows, who may be in the way. He counts as a post of a man's size;
/// who lies counts as some that stand in pits, up to a hand above his bones.
class Bystander {
public:
    static constexpr float FillsPicture = 2.3f; ///< metres before the eye, when he stands

    explicit Bystander(const NpcController& person);

    bool Lies() const { return lies_; }
    bool HasToStay() const { return hasToStay_; } ///< in the picture: whom the player had to protect
    float DistanceTo(glm::vec3 eye) const;
    bool StandsBefore(glm::vec3 eye, const Subject& him) const; ///< between the two
    bool StandsIn(const Subject& him) const;                    ///< who lies
    bool IsNearer(glm::vec3 eye, const Subject& him) const;     ///< in the picture, and looks larger than he

private:
    std::vector<glm::vec3> feet_;
    bool lies_, hasToStay_;
};
