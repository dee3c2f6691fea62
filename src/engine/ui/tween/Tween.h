#pragma once

#include "engine/base/Ease.h"
#include "engine/ui/tween/Action.h"

#include <glm/vec2.hpp>

struct Clock;

namespace ui {

using ::Ease;

/// A target that tells by which clock its tweens run.
class Moving : public Referable {
public:
    virtual bool IsInRealTime() const { return false; }
};

/// A value on its way from one to another. It shows nothing by itself: its steps do.
///     Tween::Run(0.f, 100.f, 0.5f).For(*bar).OnStep({this, [this](Tween& t) { Show(t.Value()); }});
/// It begins in the next tween stage of a frame with its first value and ends exactly on its last one. Keep
/// it as Ref<Tween>, which reads empty from its end on.
class Tween : public Referable {
public:
    static Tween& Run(glm::vec2 from, glm::vec2 to, float seconds);
    static Tween& Run(float from, float to, float seconds) {
        return Run(glm::vec2(from), glm::vec2(to), seconds);
    }
    /// A pause: does nothing but call its end action.
    static Tween& Wait(float seconds) { return Run(0.f, 0.f, seconds); }

    static bool IsTweened(const Referable& target);
    /// Stops all tweens of a target where they are; with `toEnd` at their ends, with their end actions.
    static void StopAll(const Referable& target, bool toEnd = false);

    /// The tween ends silently when its target is gone.
    Tween& For(const Referable& target);
    Tween& For(const Moving& target); ///< and runs by its clock
    Tween& With(Ease ease);           ///< QuadOut when not told
    Tween& After(float seconds);
    Tween& OnBegin(Action<Tween&> action);
    Tween& OnStep(Action<Tween&> action); ///< every frame, first and last value included
    Tween& OnEnd(Action<Tween&> action);  ///< once

    float Value() const { return value_.x; }
    glm::vec2 Value2() const { return value_; }

    float Duration() const { return seconds_; }
    float Elapsed() const; ///< seconds since it began, at most its duration
    float Remaining() const { return seconds_ - Elapsed(); }
    float Share() const; ///< of its time
    float RemainingShare() const { return 1 - Share(); }

    void Pause(bool paused) { isPaused_ = paused; }
    void Stop(bool toEnd = false); ///< only with `toEnd` the end action runs

private:
    friend class Tweens;
    void Advance(const Clock& clock);
    void Show(float time);
    void End();

    glm::vec2 from_{0}, to_{0}, value_{0};
    float seconds_ = 0, delay_ = 0, time_ = 0;
    Ease ease_ = Ease::QuadOut;
    bool isPaused_ = false, hasBegun_ = false, hasEnded_ = false, hasTarget_ = false;
    Ref<Referable> target_;
    Ref<Moving> moving_; ///< the target, when it is one
    Action<Tween&> begin_, step_, end_;
};

} // namespace ui
