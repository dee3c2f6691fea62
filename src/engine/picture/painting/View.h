#pragma once

#include "engine/picture/painting/Clear.h"
#include "engine/picture/solid/Lens.h"
#include "engine/world/Layers.h"

class SceneObject;

namespace picture {

class OutlineView;
class Scope;

const Scope* ScopeOf(const SceneObject& camera); ///< the one it looks through now, or null

/// What one camera sees in one frame.
struct View {
    const SceneObject* camera = nullptr; ///< null for objects in the interface
    Lens lens;
    glm::vec2 size{1}; ///< pixels
    std::uint32_t mask = layers::All;
    Clear clear = Clear::Depth;
    glm::vec3 background{0};
    const Scope* scope = nullptr;          ///< null without one
    const OutlineView* outlines = nullptr; ///< null draws none
    glm::mat4 toScreen{1};
    Frustum frustum{glm::mat4(1)};

    View(const Lens& lens, glm::ivec2 size);
    /// With the scope and the outlines that its camera has.
    View(const SceneObject& camera, const Lens& lens, glm::ivec2 size);

    /// Whether nothing of earlier views is left to see.
    bool HidesOthers() const { return clear == Clear::Sky || clear == Clear::Colour; }
    /// The lowest place of the horizon, as a share of the picture's height from its lower edge.
    float HorizonAt() const;
    /// Of something that is so high and so far away.
    float PixelsOf(float height, float distance) const { return size.y * height / lens.HeightAt(distance); }
};

} // namespace picture
