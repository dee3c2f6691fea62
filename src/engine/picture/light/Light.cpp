/*
 * Describes the fields of a Light and finds one by its name in the content list, throwing when
 * there is none.
 */
#include "engine/picture/light/Light.h"

#include "engine/picture/light/ContentList.h"

namespace picture {

FIELDS(Light, name, towardsSun, sun, above, below, wrap, skyTop, skyMiddle, horizon, disc, towardsDisc,
       discSize, hazeStart, hazeDistance, hazeMost, unlit, lit, lamps, snow)

const Light& Light::Of(std::string_view name) {
    // Searches in the order of the list, so the first of two equal names wins.
    for (const Light& light : ContentList<Light>("effects/lights")) {
        if (light.name == name)
            return light;
    }
    throw std::invalid_argument("there is no time of day '" + std::string(name) + "' in effects/lights.json");
}

} // namespace picture
