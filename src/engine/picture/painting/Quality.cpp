/*
 * Names the fields of a quality level, and gets the list of levels from the content.
 */
#include "engine/picture/painting/Quality.h"

#include "engine/picture/light/ContentList.h"

namespace picture {

FIELDS(Quality, name, samples, shadowPixels, softShadows, scale, softwarePixels, viewDistance)

const std::vector<Quality>& Quality::Levels() { return ContentList<Quality>("effects/quality"); }

} // namespace picture
