#pragma once

#include "core/Types.h"

#include <string>
#include <vector>

enum class BundledContent;

/// What the shell has to ask of floors above it. Each answer here is harmless; the game's main program
/// derives from this and answers for what exists. Only the shell asks here: rules, missions and windows call
/// their managers themselves. News goes up as an event, and a mission asks its screens through FightSigns.
class UpperFloors {
public:
    virtual ~UpperFloors() = default;

    static UpperFloors& Get();
    /// `floors` must outlive the world; null brings the harmless answers back.
    static void Set(UpperFloors* floors);

    /// A row was chosen for the next mission; the pacing of offers counts it.
    virtual void MissionChosen() {}
    virtual bool IsAgentLoop() { return false; }
    virtual std::string AgentScene() { return {}; } ///< of the run's current level
    virtual void ClearAgentRun() {}
    /// Bullets and curve movers of the scene that was left.
    virtual void ClearPools() {}
    virtual void ApplicationLeft() {} ///< minimised or suspended: tells the host how far the player is
    virtual void LogPage(PageType) {} ///< tells the host what the player sees
    virtual std::string CurrentWeapon() { return {}; }
    virtual std::vector<std::string> BundleNames(BundledContent, std::string_view /*id*/) { return {}; }
};
