#include "levels/judge/Laws.h"

namespace levels {

constinit const Law BossLaw{};

} // namespace levels
