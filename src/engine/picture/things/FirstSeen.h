#pragma once

#include "engine/models/Model.h"

#include <optional>

namespace picture {

class ModelRenderer;

/// Whether it hides what stands behind it, on a layer of the mask. People and what one sees through do not.
bool IsSolid(const ModelRenderer& renderer, std::uint32_t mask);

/// Whether it stands between the two places, seen from either side.
bool StandsBetween(const ModelRenderer& renderer, glm::vec3 from, glm::vec3 to);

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
