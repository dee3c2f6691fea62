#pragma once

#include "gameplay/missions/actions/ActionBase.h"
#include "gameplay/missions/actions/AnimElement.h"

/// Does something on the spot: plays animations for a while, always beginning with the first one. An order
/// that is entered again while it plays goes on undisturbed.
class Anim : public ActionBase {
public:
    enum class State { None, Delay, Anim, Complete };

    struct AnimAction : ActionEntry {
        AnimElement animElement;

        State state = State::None;
        AnimPlayback playback;
        const FieldList& Fields() const;
    };

    std::vector<AnimAction> animActions;

    void Enter() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    AnimAction* Entry(std::size_t index) override;

private:
    void ChangeState(AnimAction& action, State state) const;
};
