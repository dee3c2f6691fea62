#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Somebody on foot stands or walks inside its hull.
bool Holds(const Trial& trial, const VehicleController& vehicle, const NpcController& person);

/// What goes wrong with vehicles while nobody shoots.
class Traffic {
public:
    void See(const Trial& trial); ///< a few times a second

    std::set<std::string> faults;

private:
    std::map<std::string, glm::vec3> vehicles_, people_; ///< where they were; people who ride are left out
    /// Of a vehicle and what the place draws.
    struct Passage {
        bool wasFree = false;           ///< and seen, before it met that
        std::optional<glm::vec3> met{}; ///< where that stands
        bool isTold = false;
    };
    void SeeWhatStands(const Trial& trial, const VehicleController& vehicle, bool stands);

    std::map<std::string, Passage> passages_;
};

/// Whether all who have to live are alive when this one falls, who may be a driver.
bool SparesRiders(const Trial& trial, const NpcController& person);

} // namespace levels
