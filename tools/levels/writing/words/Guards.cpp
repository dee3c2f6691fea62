// Who is armed, and who has to be protected.
#include "levels/writing/Words.h"

namespace levels {

constinit const Topic GuardWords{};

} // namespace levels
