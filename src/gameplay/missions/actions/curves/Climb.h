#pragma once

#include "gameplay/missions/actions/Movement.h"

class SceneTrapPropController;

/// Gets hold of the ladder, goes straight up or down, and arrives by height alone. Until the order is
/// complete the climber falls with the ladder, wherever another script leads him: give him no flight.
class Climb : public Movement {
public:
    struct ClimbAction : MoveAction {
        Ref<SceneTrapPropController> prop;
        const FieldList& Fields() const;
    };

    std::vector<ClimbAction> climbActions;

    ClimbAction* CurClimbAction() { return Entry(CurIndex()); }
    void Enter() override;
    const FieldList& Fields() const override;

protected:
    ClimbAction* Entry(std::size_t index) override;
    void DoComplete(MoveAction& action) override;

private:
    Ref<SceneTrapPropController> Ladder(); ///< of people only
};
