#pragma once

#include "gameplay/missions/actions/ActionBase.h"

/// Leaps along an arc from where the actor stands. Nothing frightens it meanwhile, and nothing stops the arc:
/// who dies in the air is carried to its end.
class Jump : public ActionBase {
public:
    enum class State { None, Delay, Origin, Jump, End, Complete };

    struct JumpAction : ActionEntry {
        float originWaitTime = 0; ///< seconds before the leap, with `originAnimId`
        std::string originAnimId, jumpAnimId;
        float endWaitTime = 0; ///< seconds after the landing; counts only with an `endAnimId`
        std::string endAnimId;
        float jumpTime = 1;           ///< seconds in the air
        Ref<SceneObject> startPoint;  ///< the actor himself, from the leap on
        Ref<SceneObject> middlePoint; ///< the arc rises half as high as this
        Ref<SceneObject> endPoint;

        State state = State::None;
        float timer = 0;
        State AfterDelay() const { return originWaitTime > 0 ? State::Origin : State::Jump; }
        const FieldList& Fields() const;
    };

    std::vector<JumpAction> jumpActions;

    void Enter() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    JumpAction* Entry(std::size_t index) override;

private:
    JumpAction& CurJumpAction() { return jumpActions[CurIndex()]; }
    void ChangeState(State state);
    void WaitFor(float seconds, State next);
    void TakeOff();
    void Land();
    void Complete();
};
