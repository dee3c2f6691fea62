// What opens, turns, smokes or plays on a call.
#include "levels/writing/Words.h"

namespace levels {

constinit const Topic MachineWords{};

} // namespace levels
