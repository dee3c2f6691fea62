#pragma once

#include "levels/judge/Onlooker.h"

namespace levels {

/// Sees whether people do in later rounds what they did in the first. Words and tip tell of that one.
class Rounds : public Onlooker<Rounds> {
public:
    static constexpr double Pause = 0.2;
    void Look();

    std::set<std::string> faults;

private:
    /// A line of his timetable, while it lasts.
    struct Stay {
        int line = -1; ///< none
        double since = 0;
    };
    /// How it was when he was there first.
    struct First {
        glm::vec3 ahead;
        std::map<std::string, glm::vec3> callers; ///< where they were who call him on
    };
    void Compare(const Person& person, int line);

    std::map<std::string, Stay> stays_;
    std::map<std::pair<std::string, int>, First> first_;
};

} // namespace levels
