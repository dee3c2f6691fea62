// What people notice, what frightens them, and how they get about.
#include "levels/writing/Words.h"

namespace levels {

constinit const Topic NerveWords{};

} // namespace levels
