#pragma once

#include "app/UpperFloors.h"

/// What the shell asks of the floors above it, answered by those that exist.
class Floors : public UpperFloors {
public:
    void MissionChosen() override;
    bool IsAgentLoop() override;
    std::string AgentScene() override;
    void ClearAgentRun() override;
    void ClearPools() override;
    void ApplicationLeft() override;
    void LogPage(PageType page) override;
    std::string CurrentWeapon() override;
    std::vector<std::string> BundleNames(BundledContent content, std::string_view id) override;
};
