/*
 * Tells whether smoke or the like hides a point from the eye, taking each lasting cloud for a row
 * of balls along its way.
 */
#include "engine/picture/things/Active.h"
#include "engine/picture/things/Effect.h"
#include "engine/picture/things/Particles.h"
#include "engine/world/SceneObject.h"
#include "levels/judge/Means.h"

namespace levels {

namespace {

/// Metres from the middle of a cloud in which nothing is seen; 0: one looks through it.
float ThicknessOf(const picture::Effect& effect) {
    constexpr float smallestPuff = 0.8f, thinnest = 0.5f;
    float thickness = 0;
    // The thickest kind of puff decides: a last size of 3 gives 1.5 metres.
    for (const picture::EffectPart& part : effect.parts)
        if (part.model == "effects/puff" && part.alphaBegin >= thinnest && part.sizeEnd >= smallestPuff)
            thickness = std::max(thickness, part.sizeEnd / 2);
    return thickness;
}

} // namespace

bool IsVeiled(glm::vec3 eye, glm::vec3 point) {
    const glm::vec3 way = point - eye;
    for (const auto& cloud : picture::Active<picture::Particles>::all) {
        // One that plays only once is passed over, as it soon clears.
        const float thickness =
            cloud && cloud->IsPlaying() && cloud->Loops() ? ThicknessOf(*cloud->Shown()) : 0;
        // One ball for each thickness, up to half its reach.
        for (float metres = 0; thickness > 0 && metres < cloud->Shown()->Reach() / 2; metres += thickness) {
            const glm::vec3 middle = cloud->GetPlace().World().ToWorld({0, 0, metres});
            // Where the line comes nearest to the ball; outside 0 to 1 that is behind the eye or
            // beyond the point.
            const float share = glm::dot(middle - eye, way) / glm::dot(way, way);
            if (share > 0 && share < 1 && glm::distance(eye + way * share, middle) < thickness)
                return true;
        }
    }
    return false;
}

} // namespace levels
