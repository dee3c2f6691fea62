#pragma once

#include "engine/input/Touch.h"
#include "engine/world/Component.h"

#include <functional>

/// Tells how the player drags over the open scene. Empty callbacks are skipped.
class TouchController : public Component {
public:
    struct Callbacks {
        std::function<void()> begin;
        std::function<void(glm::vec2)> move; ///< the way of this frame
        std::function<void(float)> scale;    ///< the wheel or a zoom gesture, in each frame
        std::function<void()> end;
    };

    void Init(Callbacks callbacks) { callbacks_ = std::move(callbacks); } ///< replaces the earlier ones

protected:
    void TellBegin() const;
    void TellMove(glm::vec2 way) const;
    void TellScale(float distance) const;
    void TellEnd() const;

private:
    Callbacks callbacks_;
};
