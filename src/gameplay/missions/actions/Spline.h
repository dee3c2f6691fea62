#pragma once

#include "gameplay/missions/actions/Movement.h"

/// Follows a smooth curve through the points, which must not move meanwhile.
class Spline : public Movement {
public:
    struct SplineAction : MoveAction {
        std::vector<glm::vec3> splinePoints; ///< the curve in small steps
        int currentPoint = 0;                ///< of these the one ahead
        glm::vec3 startPosition{0};
        glm::vec3 targetPosition{0}; ///< runs ahead on the curve, and the actor after it
        glm::vec3 lookDirection{0, 0, 1};
        std::vector<int> effectWaypoints; ///< reached last: one, or several that lie together
    };

    std::vector<SplineAction> splineActions;

    void Enter() override;
    const FieldList& Fields() const override;

protected:
    SplineAction* Entry(std::size_t index) override;
    void LogicMove(MoveAction& action) override;
    void DoComplete(MoveAction& action) override;

private:
    void GeneratePoints(SplineAction& spline) const;
    void VisitPoints(SplineAction& spline, float reach);
    void Arrive(SplineAction& spline, int index);
    void EndCheck(SplineAction& spline) const;
    static void UpdateNodeIndex(SplineAction& spline, int reached);
};
