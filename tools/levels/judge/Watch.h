#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Looks and moves like the target, and has to live.
bool IsDouble(const Person& other, const Person& target);

/// How a target stands to be shot, or a picture to be taken, five times a second.
struct TimeLine {
    static constexpr double Step = 0.2;
    /// Of a picture: clean; somebody in front, or another subject in the frame; out of sight; not open.
    enum Mark : char { Clean = '#', Crowded = '+', Small = 'o', Unknown = '?', Hidden = '.' };
    struct Chance {
        double from, seconds;
    };

    const Person* target; ///< null where a spot is to be photographed
    std::string name{};
    int picture = 0; ///< its number; 0 without the camera
    std::string marks{};
    bool isEverLarge = false; ///< enough to be told from others

    double ShortestChance() const { return picture > 0 ? 4 : 2.5; }
    std::vector<Chance> Chances() const; ///< that are long enough
};

/// What is seen when nobody shoots.
struct Watch {
    explicit Watch(const Case& played);

    std::vector<TimeLine> lines;
    int inFirstPicture = 0;        ///< people
    bool isTargetInMiddle = false; ///< of the first picture, and there to be shot
    int collisions = 0;            ///< times that somebody is seen to walk through another

private:
    void SeeFirstPicture(const Trial& trial);
    void CountCollisions(const Trial& trial);

    std::set<std::pair<const void*, const void*>> touching_;
};

} // namespace levels
