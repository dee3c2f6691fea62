#pragma once

#include "engine/base/Fields.h"

namespace picture {

/// What the picture may cost. The levels stand in `content/effects/quality.json`, from the lowest to the
/// highest.
struct Quality {
    std::string name;
    int samples = 4;         ///< points a pixel for smooth edges; 0 for none
    int shadowPixels = 2048; ///< edge of the shadow maps; 0 draws no shadows
    bool softShadows = true;
    float scale = 1;        ///< size of the world's picture; the interface always has all pixels
    int softwarePixels = 0; ///< most that the world's picture has without a graphics card; 0: no limit
    float viewDistance = 1; ///< factor on how far small things are drawn, and drawn in detail

    const FieldList& Fields() const;
    static const std::vector<Quality>& Levels(); ///< throws ContentError when the file is broken
};

} // namespace picture
