/*
 * Collects joint positions in the world from the bone objects of a Body, so they also hold when
 * something other than a clip moves the bones.
 */
#include "engine/animation/BodyPoints.h"

#include "engine/animation/Body.h"

namespace animation {

std::optional<BodyPoints> BodyPoints::Of(const SceneObject& person) {
    constexpr glm::vec3 crown{0, 0.2f, 0}; // metres from the neck
    const auto* body = person.GetBelow<Body>();
    bool isWhole = body;
    const auto at = [&](Limb limb, glm::vec3 aside = glm::vec3(0)) {
        const SceneObject* bone = body ? body->BoneObject(limb) : nullptr;
        // One missing bone spoils the whole result. Its zero vector only fills the gap and never
        // reaches the caller.
        isWhole &= bone != nullptr;
        return bone ? bone->place.World().ToWorld(aside) : glm::vec3(0);
    };
    using enum Limb;
    const BodyPoints points{.hips = at(Hips),
                            .spine = at(Spine),
                            .neck = at(Head),
                            .crown = at(Head, crown),
                            .knees = {at(LowerLegLeft), at(LowerLegRight)},
                            .ankles = {at(FootLeft), at(FootRight)},
                            .elbows = {at(LowerArmLeft), at(LowerArmRight)}};
    return isWhole ? std::optional(points) : std::nullopt;
}

} // namespace animation
