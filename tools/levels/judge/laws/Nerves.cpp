#include "levels/judge/Laws.h"

namespace levels {

constinit const Law NerveLaw{};

} // namespace levels
