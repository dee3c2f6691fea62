#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Whoever has to live is hurt only by somebody who is there, and whom a bullet can meet: else nobody can
/// help.
class Blows {
public:
    void See(const Trial& trial); ///< a few times a second, and before anybody is healed
    void Remember(const Trial& trial);

    std::map<std::string, std::string> faults; ///< by who strikes

private:
    std::map<std::string, float> health_;  ///< of those who have to live
    std::map<std::string, int> unstopped_; ///< blows, by who strikes
    std::map<std::string, float> taken_;   ///< of each, who would be dead when it is all that he had
};

} // namespace levels
