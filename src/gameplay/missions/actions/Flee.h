#pragma once

#include "gameplay/missions/actions/Movement.h"

/// Runs away, and once whatever the order's mode.
class Flee : public Movement {
public:
    enum class FindPathMode {
        Waypoints, ///< along its points, from the nearest one on
        Algorithm  ///< to one of its points, which is drawn, by the scene's PathController
    };

    struct FleeAction : MoveAction {
        bool lookAtPanicSource = true; ///< during the wait at the start
        FindPathMode findPathMode = FindPathMode::Waypoints;
        /// Shown while he lets somebody run ahead who has to fall, and in whose way he would be for the
        /// player; empty: he makes no way.
        std::string duckAnimId;

        bool UsesGrid() const { return findPathMode == FindPathMode::Algorithm; }
        const FieldList& Fields() const;
    };

    std::vector<FleeAction> fleeActions;

    void Enter() override;
    const FieldList& Fields() const override;

protected:
    FleeAction* Entry(std::size_t index) override;
    void LogicOrigin(MoveAction& action) override;
    void LogicMove(MoveAction& action) override;
    std::string GetMoveAnim(MoveAction& action) const override;
    float GetMoveSpeedMultiple(MoveAction& action) const override;
    void DoComplete(MoveAction& action) override;

private:
    static FleeAction& Own(MoveAction& action) { return static_cast<FleeAction&>(action); }
    bool MakesWay(const FleeAction& action);
    bool RunsWithTarget() const; ///< in the player's line to him
    float DucksAhead() const;    ///< seconds that somebody right before him still does
    int NearestPoint(const FleeAction& action) const;
    bool FindWay(FleeAction& action);         ///< logs why there is none
    Waypoint* Goal(MoveAction& action) const; ///< whose animation and speed count

    int targetPoint_ = -1; ///< of the order's waypoints, on the grid
    std::vector<glm::vec3> path_;
    float ducks_ = 0; ///< for so many more seconds
};

constexpr auto NamesOf(Flee::FindPathMode) {
    return std::to_array<std::string_view>({"Waypoints", "Algorithm"});
}
