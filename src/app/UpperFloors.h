#pragma once

#include "core/Types.h"

#include <string>
#include <vector>

enum class BundledContent;

/// What the shell has to ask of floors above it; the game's main program answers. Only the shell asks here:
/// rules, missions and windows call their managers themselves. News goes up as an event, and a mission asks
/// its screens through FightSigns.
class UpperFloors {
public:
    virtual ~UpperFloors() = default;

    static UpperFloors& Get();
    /// `floors` must outlive the world; null brings NoFloors back.
    static void Set(UpperFloors* floors);

    /// A row was chosen for the next mission; the pacing of offers counts it.
    virtual void MissionChosen() = 0;
    virtual bool IsAgentLoop() = 0;
    virtual std::string AgentScene() = 0; ///< of the run's current level
    virtual void ClearAgentRun() = 0;
    /// Bullets and curve movers of the scene that was left.
    virtual void ClearPools() = 0;
    virtual void ApplicationLeft() = 0;      ///< minimised or suspended: tells the host how far the player is
    virtual void LogPage(PageType page) = 0; ///< tells the host what the player sees
    virtual std::string CurrentWeapon() = 0;
    virtual std::vector<std::string> BundleNames(BundledContent content, std::string_view id) = 0;
};

/// A shell with nothing above it, as some tests have it.
class NoFloors : public UpperFloors {
public:
    void MissionChosen() override {}
    bool IsAgentLoop() override { return false; }
    std::string AgentScene() override { return {}; }
    void ClearAgentRun() override {}
    void ClearPools() override {}
    void ApplicationLeft() override {}
    void LogPage(PageType) override {}
    std::string CurrentWeapon() override { return {}; }
    std::vector<std::string> BundleNames(BundledContent, std::string_view) override { return {}; }
};
