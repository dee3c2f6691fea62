#include "levels/judge/Laws.h"

namespace levels {

constinit const Law AnswerLaw{};

} // namespace levels
