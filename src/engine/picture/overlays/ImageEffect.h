#pragma once

#include "engine/world/Component.h"

#include <glm/glm.hpp>

namespace picture {

/// The picture as a camera has finished it, with what an effect can do to it.
class Image {
public:
    virtual ~Image() = default;
    virtual glm::ivec2 Size() const = 0;
    virtual void Multiply(glm::vec3 colour) = 0; ///< 1 leaves it as it is, 0 is black
    /// Mixes in a copy that is pulled towards `middle` (shares of the picture, from the bottom left).
    /// `strength` 1 blurs plainly, 0 not at all; the copy is made smaller by `downSampling` halvings.
    virtual void BlurRadially(float strength, float mix, glm::vec2 middle, int downSampling) = 0;
    /// Paints the rim, as when the player is hurt. `strength` 0 to 1.
    virtual void PaintEdge(glm::vec3 colour, float strength) = 0;
};

/// A full-screen effect of the camera beside it. Runs for each picture that the camera draws, in the order in
/// which the effects were switched on; never without a graphics card.
class ImageEffect : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void OnImage(Image& image) = 0;
};

} // namespace picture
