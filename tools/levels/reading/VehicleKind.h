#pragma once

#include "levels/places/Spots.h"

namespace levels {

/// A row of the table `Vehicle`, with what its template says. Places are seen from the vehicle.
struct VehicleKind {
    enum Category { Car = 1, Boat, Helicopter, Paraglider, Train };

    std::string name, row, model; ///< the last is the template's
    int category = 0;
    bool comesRound = false; ///< in the place of another one of its category
    glm::vec3 wheel{0};      ///< where the driver's feet are
    std::vector<glm::vec3> exits;
    glm::vec3 size{0}; ///< of its hull
    std::size_t weakPoints = 0;
    std::map<std::string, std::vector<Spot>> spots; ///< its children called "spot rail"
    std::map<std::string, int> doings;              ///< and their animations

    /// By their names.
    static std::map<std::string, VehicleKind> ReadAll(const Content& content);
    float Speed() const; ///< metres a second
};

} // namespace levels
