#pragma once

#include "engine/world/Component.h"

/// Brings the listener to where the player or the kill camera is, every few seconds. It always listens in the
/// direction in which the player looks: what stands on the right is heard on the right.
class AudioListenerController : public Component {
public:
    float interval = 3; ///< seconds of game time

    void OnAfterFrame() override;
    const FieldList& Fields() const override;

private:
    float timer_ = 0;
};
