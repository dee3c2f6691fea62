#pragma once

#include "gameplay/missions/actions/Movement.h"

/// Runs away: along its points, from the nearest one on, and once whatever the order's mode.
class Flee : public Movement {
public:
    struct FleeAction : MoveAction {};

    std::vector<FleeAction> fleeActions;

    void Enter() override;
    const FieldList& Fields() const override;

protected:
    FleeAction* Entry(std::size_t index) override;
    std::string GetMoveAnim(MoveAction& action) const override;
    void DoComplete(MoveAction& action) override;
};
