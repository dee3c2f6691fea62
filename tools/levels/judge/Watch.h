#pragma once

#include "levels/judge/Blows.h"
#include "levels/judge/Falls.h"
#include "levels/judge/Means.h"
#include "levels/judge/Misses.h"
#include "levels/judge/Refusals.h"
#include "levels/judge/Strollers.h"
#include "levels/judge/Traffic.h"

namespace levels {

/// Looks like him, and moves like him, too.
bool IsDouble(const Person& other, const Person& target);
/// Enough to be told from others by a detail, or by his outline where the level says so.
bool IsLarge(const Trial& trial, const Component& body);

/// How a target stands to be shot, or a picture to be taken, five times a second.
struct TimeLine {
    static constexpr double Step = 0.2;
    struct Chance {
        double from, seconds;
    };

    const Person* target; ///< null where a spot is to be photographed
    std::string name{};
    int picture = 0; ///< its number; 0 without the camera
    std::string marks{};
    bool isEverLarge = false;
    std::vector<Shot> after{}; ///< without these he gives no chance
    double began = 0;          ///< second of the fight

    double shortest = picture > 0 ? 4 : 2.5; ///< chance that counts
    std::vector<Chance> Chances() const;     ///< that are long enough
    std::vector<Shot> Order() const;         ///< that fells him
};

/// The first, and what it lacks of the second.
std::vector<Shot> Joined(std::vector<Shot> order, const std::vector<Shot>& more);

/// What is seen when nobody shoots, but for what is shot at the beginning.
struct Watch {
    explicit Watch(const Case& played, const std::vector<Shot>& before = {});

    /// Looks for what has to be shot first, so that those give a chance who have none yet.
    void LookFurther(const Case& played);
    bool HasChances() const; ///< at every target

    std::vector<TimeLine> lines;
    std::set<std::string> fallen;    ///< targets, though nobody shot at them
    int inFirstPicture = 0;          ///< people
    std::vector<std::string> unseen; ///< things that can be shot, and which it lacks
    bool hasBegun = false;           ///< somebody of the level does something in it soon
    static constexpr double SecondsToBegin = 6.5;
    bool isTargetInMiddle = false; ///< of the first picture, and there to be shot
    /// Of a target, while nobody has touched the mouse: how often he was in sight, and how often behind what:
    /// a button of the fight, or something that is drawn and no part of the place.
    struct Cover {
        int looks = 0, covered = 0;
        std::string what{};
    };
    std::map<std::string, Cover> covers;
    int collisions = 0;                   ///< times that somebody is seen to walk through another
    std::set<std::string> inOneSpot;      ///< pairs who stand inside each other,
    std::set<std::string> asOne;          ///< or also walk so
    double seconds = 0;                   ///< until it ended
    bool isWon = false;                   ///< by itself
    float askedClip = 0, askedHealth = 0; ///< by the mission that plays it
    Traffic traffic;
    Falls falls;
    Blows blows;
    Misses misses;
    Refusals refusals;
    Strollers strollers;

private:
    void SeeFirstPicture(const Trial& trial);
    void SeeTargets(Trial& trial);
    void SeeStage(const Trial& trial);
    void SeeCovers(const Trial& trial);
    void SeeShots(const Trial& trial);
    void CountCollisions(const Trial& trial);

    std::set<std::pair<const void*, const void*>> touching_;
    std::map<std::string, glm::vec3> stood_; ///< everybody, at first
};

} // namespace levels
