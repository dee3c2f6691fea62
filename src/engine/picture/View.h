#pragma once

#include "engine/picture/Camera.h"

namespace picture {

class OutlineView;
class Scope;

const Scope* ScopeOf(const Camera& camera); ///< the one it looks through now, or null

/// What one camera sees in one frame.
struct View {
    const Camera* camera = nullptr; ///< null for objects in the interface
    Lens lens;
    glm::vec2 size{1}; ///< pixels
    std::uint32_t mask = layers::All;
    Clear clear = Clear::Depth;
    const Scope* scope = nullptr;          ///< null without one
    const OutlineView* outlines = nullptr; ///< null draws none
    glm::mat4 toScreen{1};
    Frustum frustum{glm::mat4(1)};

    View(const Camera& camera, glm::ivec2 size);
    View(const Lens& lens, glm::ivec2 size);

    /// The lowest place of the horizon, as a share of the picture's height from its lower edge.
    float HorizonAt() const;
    /// Of something that is so high and so far away.
    float PixelsOf(float height, float distance) const { return size.y * height / lens.HeightAt(distance); }
};

} // namespace picture
