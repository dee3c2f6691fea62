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
    using Callers = std::map<std::string, glm::vec3>; ///< where they are who call him on
    /// A line of his timetable, while it lasts.
    struct Stay {
        int line = -1; ///< none
        double since = 0;
        bool isSeen = false;
        Callers callers{}; ///< where he waits for one of them, as they are now
    };
    void CompareView(const Person& person, int line);
    void CompareCallers(const Person& person, const Stay& stay);

    std::map<std::string, Stay> stays_;
    std::map<std::pair<std::string, int>, glm::vec3> views_; ///< where he looked first
    std::map<std::pair<std::string, int>, Callers> callers_; ///< at first
};

} // namespace levels
