#include "levels/judge/Laws.h"

namespace levels {

constinit const Law GuardLaw{};

} // namespace levels
