#pragma once

#include "levels/judge/Onlooker.h"

namespace levels {

/// Sees who stands inside somebody else for longer than one who passes him.
class Crowding : public Onlooker<Crowding> {
public:
    static constexpr double Pause = 0.5;
    void Look();

    std::set<std::string> pairs; ///< so far

private:
    std::map<const void*, glm::vec3> stood_; ///< everybody, at the last look
    std::map<std::string, double> since_;    ///< of each pair that stands so now
};

} // namespace levels
