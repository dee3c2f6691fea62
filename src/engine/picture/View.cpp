#include "engine/picture/View.h"

#include "engine/picture/Outline.h"
#include "engine/picture/Scope.h"
#include "engine/world/SceneObject.h"

namespace picture {

View::View(const Lens& from, glm::ivec2 pixels)
    : lens(from), size(pixels), toScreen(from.ToScreen(size.x / size.y)), frustum(toScreen) {}

View::View(const Camera& from, glm::ivec2 pixels) : View(from.GetLens(), pixels) {
    camera = &from;
    mask = from.mask;
    clear = from.clear;
    const Scope* const beside = from.Object().Get<Scope>();
    scope = beside && beside->IsActive() ? beside : nullptr;
    const OutlineView* const outliner = from.Object().Get<OutlineView>();
    outlines = outliner && outliner->IsActive() ? outliner : nullptr;
}

} // namespace picture
