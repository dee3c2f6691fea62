#pragma once

#include "engine/base/Random.h"

#include <string>
#include <vector>

namespace sound {

/// How a thing rings on after it was hit or plucked. Times are those until -60 dB.
struct Ring {
    float pitch;  ///< Hertz
    float decay;  ///< seconds
    float bright; ///< 0 dull, 1 sharp
};

/// The sources that sound by themselves: `pluck` is a string, the others are bodies of wood, metal and so on.
bool IsStruck(const std::string& source);
void Strike(std::vector<float>& samples, const std::string& source, const Ring& ring, Random& random);

} // namespace sound
