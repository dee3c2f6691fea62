/*
 * Stores the colour that multiplies a drawable, raising its version only when the colour really
 * changes.
 */
#include "engine/picture/things/Drawable.h"

namespace picture {

bool Drawable::SetColour(std::string_view name, glm::vec4 colour) {
    if (name != "_Color")
        return false;
    if (colour != colour_)
        LooksDifferent();
    colour_ = colour;
    return true;
}

} // namespace picture
