#include "levels/judge/Laws.h"

namespace levels {

constinit const Law MachineLaw{};

} // namespace levels
