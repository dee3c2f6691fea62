#pragma once

#include "engine/world/Component.h"

/// Who drives the car: the player, in what he wears. Stands on his figure.
class RacingPlayerCtrl : public Component {
public:
    enum class State { None, DriveNormal, DriveBurst, TrunLeft, TurnRight }; ///< numbers of his machine

    void ChangeState(State state);

    void OnCreated() override;
};
