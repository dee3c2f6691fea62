#pragma once

#include "engine/base/Fields.h"

#include <cstdint>

class World;

namespace picture {

/// From where a template is drawn for a window. How near the eye stands follows from the template itself.
struct StudioView {
    std::string name;
    glm::vec2 size{256};    ///< of the picture, in points
    glm::vec3 angles{0};    ///< of the eye as (pitch, yaw, roll): with a yaw of 180 it looks into a face
    float fieldOfView = 16; ///< vertical, in degrees
    float margin = 0.04f;   ///< share of the picture that stays free at each edge
    /// Metres. Above 0 only so much of the upper end is shown, and it fills the picture from the lower edge.
    float top = 0;
    std::string pose;               ///< of what has bones: `people/waiting` is a clip of `people.clips`
    std::vector<std::string> hides; ///< names of children that are left out

    const FieldList& Fields() const;
    /// One of `content/ui/views.json`, or null. Throws ContentError when that file is broken.
    static const StudioView* Find(std::string_view name);
};

/// Draws the models of a template at once, lit as in a studio, over nothing. None of its other components
/// runs, and nothing is left in the world. Answers what `Target::ReadWithAlpha` does.
std::vector<std::uint32_t> DrawInStudio(World& world, const SceneObject& original, const StudioView& view,
                                        glm::ivec2 pixels);

} // namespace picture
