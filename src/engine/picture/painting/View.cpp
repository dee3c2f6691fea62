/*
 * Builds what a camera sees in one frame. The matrix needs the size and the frustum needs the
 * matrix, so the order of these members in the struct matters. A scope or outline view that is not
 * active counts as none.
 */
#include "engine/picture/painting/View.h"

#include "engine/picture/overlays/Scope.h"
#include "engine/picture/things/Outline.h"
#include "engine/world/SceneObject.h"

namespace picture {

namespace {

template <class T> const T* ActiveOn(const SceneObject& object) {
    const T* const found = object.Get<T>();
    return found && found->IsActive() ? found : nullptr;
}

} // namespace

const Scope* ScopeOf(const SceneObject& camera) { return ActiveOn<Scope>(camera); }

View::View(const Lens& from, glm::ivec2 pixels)
    : lens(from), size(pixels), toScreen(from.ToScreen(size.x / size.y)), frustum(toScreen) {}

View::View(const SceneObject& from, const Lens& look, glm::ivec2 pixels) : View(look, pixels) {
    camera = &from;
    scope = ScopeOf(from);
    outlines = ActiveOn<OutlineView>(from);
}

float View::HorizonAt() const {
    const glm::mat3 axes(glm::mat3_cast(lens.rotation));
    // An up axis that is level or points down would make the division below useless.
    if (lens.height > 0 || axes[1].y < 0.01f)
        return 0;
    const float up = std::tan(glm::radians(lens.fieldOfView) / 2), side = up * size.x / size.y;
    // Takes the side where a tilted horizon lies lower, from -1 to 1. A level camera gives 0,
    // hence 0.5.
    const float lowest = -(axes[2].y + std::abs(axes[0].y) * side) / (axes[1].y * up);
    return glm::clamp((lowest + 1) / 2, 0.f, 1.f);
}

} // namespace picture
