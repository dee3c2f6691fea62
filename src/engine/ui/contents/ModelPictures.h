#pragma once

#include "engine/ui/drawing/Atlas.h"

namespace ui {

/// Pictures of templates, for loaders and pictures: `model://portrait/people/Courier` is the template
/// `people/Courier` from the view `portrait` of `content/ui/views.json`. Each is drawn once for each size,
/// into the atlas, and then costs what an icon costs. What has to move stands in a Holder.
class ModelPictures {
public:
    static bool Is(std::string_view address); ///< has the form of such an address
    /// Why nothing can be drawn; empty when view and template exist. Needs the world, but no graphics card.
    static std::string FaultOf(std::string_view address);
    static glm::vec2 SizeOf(std::string_view address); ///< in points, of one without a fault

    /// Empty until `DrawWanted` has come to it.
    static Region Show(const std::string& address, glm::ivec2 pixels);

    // For the root.
    /// Draws what the screen lacks: all of it, or what fits into a frame while the atlas works ahead. Whether
    /// there was any.
    static bool DrawWanted();
    static void ForgetWanted(); ///< the screen is collected anew
};

} // namespace ui
