#include "levels/judge/Laws.h"

namespace levels {

constinit const Law RowLaw{};

} // namespace levels
