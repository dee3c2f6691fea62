#pragma once

#include "engine/base/Ref.h"
#include "engine/world/SceneObject.h"
#include "gameplay/shooting/cameras/Subject.h"

class NpcController;
namespace picture {
class Drawable;
class Particles;
} // namespace picture

/// Leaves out of a camera's picture who would fill it, standing right before the eye, or hides whom it shows,
/// as smoke and fire do, a sign that lies on him whom it felled, and what somebody has dropped. Whom the
/// player had to protect it leaves where he is.
class InTheWay {
public:
    /// `shown` is a person, or his body. The others fade in these seconds, and come back when they have gone
    /// on.
    void LeaveOut(glm::vec3 eye, const SceneObject& shown, const Subject& him, float seconds);
    /// A closed vehicle that hides who sits in it becomes as glass, from now on.
    void LookInto(SceneObject& vehicle) { vehicle_ = &vehicle; }
    void BringBack(); ///< at once

private:
    struct One {
        Ref<SceneObject> what;
        bool hides = true;                                                 ///< now
        float share = 1;                                                   ///< of it that still shows
        float least = 0;                                                   ///< and will for good
        std::vector<std::pair<Ref<picture::Drawable>, glm::vec4>> parts{}; ///< with the colours that they had
        void Show(float wanted);
    };
    bool Hides(const NpcController& person, glm::vec3 eye, const Subject& him) const;
    static bool Hides(const SceneObject& thing, glm::vec3 eye, const Subject& him);
    static bool Hides(const picture::Particles& cloud, glm::vec3 eye, glm::vec3 middle);
    void AddThings(glm::vec3 eye, const Subject& him);
    void Add(SceneObject& object, const SceneObject* but = nullptr, float least = 0);
    bool IsOut(const picture::Drawable& part) const;

    Ref<SceneObject> vehicle_;
    std::vector<One> all_;
};
