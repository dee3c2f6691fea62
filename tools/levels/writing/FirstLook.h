#pragma once

#include "levels/writing/Draft.h"

namespace levels {

/// Up and to the right, as angles: what an object has to be turned by to look along this way.
glm::vec2 AnglesOf(glm::vec3 way);

/// Where the player looks before he has touched the mouse: where the level says, but past everybody. Who
/// presses at once, to see what happens, hits nobody.
glm::vec2 FirstLook(const Draft& draft, const std::vector<Person>& crowd);

} // namespace levels
