#include "levels/judge/Laws.h"

namespace levels {

constinit const Law VehicleLaw{};

} // namespace levels
