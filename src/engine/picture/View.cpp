/*
 * Gathers what one camera needs for drawing a frame: its lens, mask and matrices, and the scope
 * and outlines beside it if they are active. The constructor for a bare lens does the shared part,
 * and the one for a camera adds the rest.
 */
#include "engine/picture/View.h"

#include "engine/picture/Outline.h"
#include "engine/picture/Scope.h"
#include "engine/world/SceneObject.h"

namespace picture {

const Scope* ScopeOf(const Camera& camera) {
    const Scope* const beside = camera.Object().Get<Scope>();
    return beside && beside->IsActive() ? beside : nullptr;
}

View::View(const Lens& from, glm::ivec2 pixels)
    : lens(from), size(pixels), toScreen(from.ToScreen(size.x / size.y)), frustum(toScreen) {}

View::View(const Camera& from, glm::ivec2 pixels) : View(from.GetLens(), pixels) {
    camera = &from;
    mask = from.mask;
    clear = from.clear;
    scope = ScopeOf(from);
    const OutlineView* const outliner = from.Object().Get<OutlineView>();
    outlines = outliner && outliner->IsActive() ? outliner : nullptr;
}

float View::HorizonAt() const {
    const glm::mat3 axes(glm::mat3_cast(lens.rotation));
    // A lens with a height, or an eye tipped about on its side or further, gets 0.
    if (lens.height > 0 || axes[1].y < 0.01f)
        return 0;
    const float up = std::tan(glm::radians(lens.fieldOfView) / 2), side = up * size.x / size.y;
    // Takes the lower end of a tilted horizon, in screen units from -1 to 1. A level eye gives 0,
    // hence a share of 0.5; looking up moves it down.
    const float lowest = -(axes[2].y + std::abs(axes[0].y) * side) / (axes[1].y * up);
    return glm::clamp((lowest + 1) / 2, 0.f, 1.f);
}

} // namespace picture
