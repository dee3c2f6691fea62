#pragma once

#include "gameplay/missions/actions/ActionBase.h"

/// Falls from a ledge, alive or dead. It is its own one order, and its events stay as authored: a trigger
/// without a sender hears everybody.
class Drop : public ActionBase, public ActionEntry {
public:
    enum class State { None, Origin, Drop, End, Complete };

    float originWaitTime = 0; ///< seconds before the fall; counts only with an `originAnimId`
    std::string originAnimId, dropAnimId;
    Ref<SceneObject> endPoint;
    float dropTime = 1;    ///< seconds
    std::string endAnimId; ///< with one the fall kills a person, and the order is never complete

    State state = State::None;

    void Enter() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    ActionEntry* Entry(std::size_t index) override { return index == 0 ? this : nullptr; }
    void Init() override { FindActor(); }

private:
    void ChangeState(State next);
    void Fall();
    void HitGround();

    float timer_ = 0;
};
