// Bosses and waves.
#include "levels/writing/Words.h"

namespace levels {

constinit const Topic BossWords{};

} // namespace levels
