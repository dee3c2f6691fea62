#pragma once

#include "core/Types.h"

#include <string>
#include <vector>

enum class BundledContent;
struct MissionEntity;
namespace ui {
class Object;
}

/// What the shell has to ask of floors above it. Each answer here is harmless; the game's main program
/// derives from this and answers for what exists.
class UpperFloors {
public:
    virtual ~UpperFloors() = default;

    static UpperFloors& Get();
    /// `floors` must outlive the world; null brings the harmless answers back.
    static void Set(UpperFloors* floors);

    /// A row was chosen for the next mission; the pacing of offers counts it.
    virtual void MissionChosen() {}
    virtual bool IsMissionPassed(const MissionEntity&) { return false; }
    virtual bool IsAgentLoop() { return false; }
    virtual std::string AgentScene() { return {}; } ///< of the run's current level
    virtual void ClearAgentRun() {}
    /// Into the first level that is not passed yet, as long as there is no home screen to choose one on.
    virtual void PlayNextLevel() {}
    /// Bullets and curve movers of the scene that was left.
    virtual void ClearPools() {}
    virtual void ClearGearDisplay() {}
    virtual void ApplicationLeft() {} ///< minimised or suspended: tells the host how far the player is
    virtual void LogPage(PageType) {} ///< tells the host what the player sees
    virtual void ShowGuideHand(ui::Object& /*button*/) {}
    virtual std::string CurrentWeapon() { return {}; }
    virtual std::vector<std::string> BundleNames(BundledContent, std::string_view /*id*/) { return {}; }
    struct Pictures {
        std::string icon, background;
    };
    /// Of a piece of gear or a car that was won.
    virtual Pictures RewardPictures(GetRewardType, const std::string& /*id*/) { return {}; }
};
