#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// What is drawn and not solid: whoever is shot has to fall on the floor that he stands on, and no bullet may
/// reach him through what hides him.
class Falls {
public:
    static constexpr int LooksOfStay = 3; ///< who climbs out through a lid is in it for a moment

    void See(Trial& trial, const std::string& name); ///< a few times a second

    std::map<std::string, std::string> faults; ///< by name

private:
    std::map<std::string, int> looksThrough_; ///< in a row, that would hit him
};

} // namespace levels
