#pragma once

#include "engine/models/Model.h"

#include <optional>

namespace picture {

class ModelRenderer;

/// Whether it hides what stands behind it, on a layer of the mask. People and what one sees through do not.
bool IsSolid(const ModelRenderer& renderer, std::uint32_t mask);

/// Where it first comes between the two places, seen from either side: a share of the way.
std::optional<float> FirstBetween(const ModelRenderer& renderer, glm::vec3 from, glm::vec3 to);
bool StandsBetween(const ModelRenderer& renderer, glm::vec3 from, glm::vec3 to);

/// Of a body in its pose, with all that it wears.
struct SkinHit {
    float distance = 0; ///< metres from the start of the ray
    std::size_t bone = 0;
};
/// Nothing when the ray passes it, or when nothing has bones there.
std::optional<SkinHit> HitSkin(const ModelRenderer& renderer, glm::vec3 from, glm::vec3 direction);

struct Sighting {
    glm::vec3 point, normal;
    models::Matter matter = models::Matter::Stone;
    float distance = 0; ///< metres from the start of the ray
};

/// The first face of a model that a ray meets. The physics knows what stops somebody; this knows what is
/// seen: also water, leaves and awnings, and what they are made of. People and what one sees through do not
/// count.
std::optional<Sighting> FirstSeen(glm::vec3 from, glm::vec3 direction, float length, std::uint32_t mask);

} // namespace picture
