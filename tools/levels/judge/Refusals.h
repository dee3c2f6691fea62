#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Sees people who are to be photographed while a picture of them would be refused, though it shows them.
class Refusals {
public:
    static constexpr double Longest = 1;    ///< seconds in which he does what is wanted, and in vain
    static constexpr float Largest = 0.25f; ///< of the frame's height: he is plain to see

    struct Subject {
        double alike = 0; ///< seconds in which he was seen and refused, doing just what the picture is of
        float share = 0;  ///< of the frame that he fills with the least zoom that counts
    };

    void See(const Trial& trial, double step); ///< that many seconds after the last time
    std::map<int, Subject> Subjects() const;   ///< by the number of the picture

private:
    struct Seen {
        float share = 0;
        std::map<std::string, double> wanted{}, refused{}; ///< seconds of each animation
    };
    std::map<int, Seen> seen_;
};

} // namespace levels
