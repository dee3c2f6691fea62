/*
 * Ties a list of routes to Movement, with a check on entry and a log line on completion.
 */
#pragma once

#include "gameplay/missions/actions/Movement.h"

/// Walks from point to point.
class Move : public Movement {
public:
    std::vector<MoveAction> moveActions;

    void Enter() override;
    const FieldList& Fields() const override;

protected:
    MoveAction* Entry(std::size_t index) override;
    void DoComplete(MoveAction& action) override;
};
