#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Sees people who are to be photographed while a picture of them would be refused, though it shows them.
class Refusals {
public:
    static constexpr double Longest = 3;   ///< seconds in which he is seen in vain, where no words say when
    static constexpr float Largest = 0.6f; ///< of the frame's height that he fills, and is still too far away

    struct Subject {
        double seconds = 0; ///< in a row that he was seen and refused
        double alike = 0;   ///< in all, doing just what the picture is of
        float share = 0;    ///< of the frame that he fills with the least zoom that counts
    };

    void See(const Trial& trial, double step); ///< that many seconds after the last time
    std::map<int, Subject> Subjects() const;   ///< by the number of the picture

private:
    struct Seen {
        float share = 0;
        double inVain = 0, longest = 0;                    ///< seconds in a row
        std::map<std::string, double> wanted{}, refused{}; ///< seconds of each animation
    };
    std::map<int, Seen> seen_;
};

} // namespace levels
