/*
 * Lists the fields of Quality and serves its levels from the content list "effects/quality".
 */
#include "engine/picture/Quality.h"

#include "engine/picture/ContentList.h"

namespace picture {

FIELDS(Quality, name, samples, shadowPixels, softShadows, scale, softwarePixels, viewDistance)

const std::vector<Quality>& Quality::Levels() { return ContentList<Quality>("effects/quality"); }

} // namespace picture
