#pragma once

#include "engine/world/Component.h"

#include <glm/vec4.hpp>

namespace picture {

/// What cameras can show: models, particles, trails. `SetEnabled` shows and hides it; the layer of its object
/// decides which cameras see it.
class Drawable : public Component {
public:
    /// Sets a colour of the material by its name; false when it has none of that name. All have `_Color`,
    /// which multiplies: alpha 0 hides, in between it is translucent.
    virtual bool SetColour(std::string_view name, glm::vec4 colour);

    glm::vec4 Colour() const { return colour_; }
    /// Grows with every change of how this looks, but not with its place.
    std::uint32_t Version() const { return version_; }

protected:
    void LooksDifferent() { ++version_; }

private:
    glm::vec4 colour_{1};
    std::uint32_t version_ = 1;
};

} // namespace picture
