#pragma once

#include "engine/ui/tween/Action.h"

#include <glm/vec2.hpp>

namespace ui {

class Object;

/// A finger, or the mouse with its button down. Points of the root.
struct Touch {
    int finger = 0;
    glm::vec2 place{0}, way{0}; ///< `way` since the last frame
};

/// A drag that began on an object: `object->Swipe().moved.Add(..)`.
class SwipeGesture : public Referable {
public:
    Signal<> began;
    Signal<glm::vec2> moved; ///< points since the last frame
    Signal<glm::vec2> ended; ///< speed at the end, points a second

private:
    friend class Object;
    glm::vec2 speed_{0};
    bool isUnderWay_ = false;
};

/// A finger that stays on an object: `object->LongPress().pressed.Add(..)`.
class LongPressGesture : public Referable {
public:
    float delay = 0.5f;    ///< seconds until it counts; 0: at once
    float interval = 0.1f; ///< seconds until it counts again; 0: every frame
    bool repeats = true;
    Signal<> pressed;
    Signal<> ended; ///< the finger has left after at least one press

private:
    friend class Object;
    float next_ = 0; ///< seconds until it counts
    int count_ = 0;
};

} // namespace ui
