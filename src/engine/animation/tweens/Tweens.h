#pragma once

#include "engine/animation/tweens/Tween.h"

#include <glm/vec3.hpp>

class SceneObject;

namespace animation {

/// Moves values over time, once a frame, after all scripts. A tween ends with its target, so what it calls
/// may capture it. Times add up to sequences:
///     Tweens::Resize(button, glm::vec3(1.5f), {.seconds = 0.4f});
///     Tweens::Resize(button, glm::vec3(1), {.seconds = 0.4f, .wait = 0.4f});
///     Tweens::After(0.8f, *this, [this] { Show(); });
/// Routines wait for one with `co_await Until([tween] { return !tween; })`.
class Tweens {
public:
    using Call = std::function<void()>;

    /// `set` gets the share of the way from 0 to 1 (and beyond, with some eases).
    static Ref<Tween> Run(Referable& target, const Pace& pace, std::function<void(float)> set,
                          Call done = {});
    static Ref<Tween> Number(Referable& target, float from, float to, const Pace& pace,
                             std::function<void(float)> set, Call done = {});

    /// To a place, angles (pitch, yaw, roll; the shortest way) or scale as seen from the parent.
    static Ref<Tween> Move(SceneObject& object, glm::vec3 to, const Pace& pace, Call done = {});
    static Ref<Tween> Turn(SceneObject& object, glm::vec3 toDegrees, const Pace& pace, Call done = {});
    static Ref<Tween> Resize(SceneObject& object, glm::vec3 to, const Pace& pace, Call done = {});

    /// Swings that die away and leave the object as it was. Metres or degrees for each axis.
    static Ref<Tween> Shake(SceneObject& object, glm::vec3 metres, int swings, float seconds, Call done = {});
    static Ref<Tween> ShakeAngles(SceneObject& object, glm::vec3 degrees, int swings, float seconds,
                                  Call done = {});

    static Ref<Tween> After(float gameSeconds, Referable& target, Call call);
    static Ref<Tween> AfterRealSeconds(float seconds, Referable& target, Call call);

    static void StopAll(const Referable& target);

private:
    class List;
    static Ref<Tween> Start(Referable& target, const Pace& pace, std::function<Tween::Set()> begin,
                            Call done);
};

} // namespace animation
