#pragma once

#include "engine/base/Ref.h"

#include <glm/glm.hpp>

#include <vector>

class NpcController;
class SceneObject;
namespace picture {
class Drawable;
class Particles;
} // namespace picture

/// Leaves out of a camera's picture who would fill it, standing right before the eye, or hides whom it shows,
/// as smoke and fire do.
class InTheWay {
public:
    /// `shown` is a person, or his body, and lies at these points. The others fade in these seconds, and come
    /// back when they have gone on.
    void LeaveOut(glm::vec3 eye, const SceneObject& shown, const std::vector<glm::vec3>& points,
                  float seconds);
    void BringBack(); ///< at once

    /// Where somebody may stand in the way. Who lies there is as some who stand in pits, up to a hand above
    /// his bones.
    static std::vector<glm::vec3> FeetOf(const NpcController& person);

private:
    struct One {
        Ref<SceneObject> what;
        bool hides = true;                                                 ///< now
        float share = 1;                                                   ///< of it that still shows
        std::vector<std::pair<Ref<picture::Drawable>, glm::vec4>> parts{}; ///< with the colours that they had
        void Show(float wanted);
    };
    bool Hides(const NpcController& person, glm::vec3 eye, const std::vector<glm::vec3>& points) const;
    static bool Hides(const picture::Particles& cloud, glm::vec3 eye, glm::vec3 middle);
    void Add(SceneObject& object);

    std::vector<One> all_;
};
