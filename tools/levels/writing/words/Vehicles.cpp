// Vehicles, their roads and their riders.
#include "levels/writing/Words.h"

namespace levels {

constinit const Topic VehicleWords{};

} // namespace levels
