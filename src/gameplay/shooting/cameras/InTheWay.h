#pragma once

#include "engine/base/Ref.h"

#include <glm/glm.hpp>

#include <vector>

class NpcController;
namespace picture {
class Drawable;
}

/// Leaves out of a camera's picture who would fill it, standing right before the eye, or hides whom it shows.
class InTheWay {
public:
    /// `points` are of whom it shows. The others fade in these seconds, and come back when they have gone on.
    void LeaveOut(glm::vec3 eye, const std::vector<glm::vec3>& points, float seconds);
    void BringBack(); ///< at once

private:
    struct One {
        Ref<NpcController> who;
        float share = 1;                                                   ///< of him that still shows
        std::vector<std::pair<Ref<picture::Drawable>, glm::vec4>> parts{}; ///< with the colours that they had
        void Show(float wanted);
    };
    std::vector<One> all_;
};
