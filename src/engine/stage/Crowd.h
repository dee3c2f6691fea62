#pragma once

#include "engine/stage/Stage.h"

#include <random>

namespace stage {

/// Asks passers-by onto a stage, never into walls, water or each other. The same seed gives the same people.
class Crowd {
public:
    explicit Crowd(Stage& stage);

    /// Some walk, some talk in groups, some wait, on free ground within a disc.
    void AddPassersBy(int count, glm::vec3 middle, float radius, unsigned seed);
    /// People on the spots of the place: benches, tables, stalls. `share` of them is taken.
    void FillSpots(float share, glm::vec3 middle, float radius, unsigned seed);

private:
    using Random = std::mt19937;
    void AddAnybody(Random& random, const Placement& where, const std::string& clip, float speed = 0);
    void AddWalker(Random& random, const Placement& where, bool hurries);
    int AddGroup(Random& random, glm::vec3 middle, int most);
    bool HasGround(glm::vec3 at) const;
    bool HasRoom(glm::vec3 at, float radius) const;
    bool CanWalk(const Placement& from) const;

    Stage& stage_;
    std::vector<const models::Face*> floors_; ///< What people can stand on.
    std::vector<glm::vec3> ways_;             ///< Where passers-by will walk: nobody else is put there.
};

} // namespace stage
