#pragma once

#include "levels/judge/Onlooker.h"

namespace levels {

/// Sees who is inside somebody else for longer than one who passes him.
class Crowding : public Onlooker<Crowding> {
public:
    static constexpr double Pause = 0.5;
    void Look();

    std::set<std::string> pairs; ///< so far, who stand so
    std::set<std::string> asOne; ///< so far, also who walk or run so

private:
    /// Whether a pair that is seen now has been so for too long.
    bool Lasts(const std::string& pair, const std::map<std::string, double>& before,
               std::map<std::string, double>& now) const;

    std::map<const void*, glm::vec3> stood_; ///< everybody, at the last look
    std::map<std::string, double> since_;    ///< of each pair that stands so now
    std::map<std::string, double> together_; ///< of each pair that is so now
};

} // namespace levels
