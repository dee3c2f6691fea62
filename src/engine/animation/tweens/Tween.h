#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Ease.h"

#include <functional>

struct Clock;

namespace animation {

/// How a tween runs: `{.seconds = 0.4f, .ease = Ease::SineInOut, .times = 0, .returns = true}`.
struct Pace {
    float seconds = 1;
    Ease ease = Ease::QuadOut;
    float wait = 0;        ///< seconds before it begins, from what it finds then
    bool realTime = false; ///< goes on while game time stands still
    int times = 1;         ///< 0: endlessly
    bool returns = false;  ///< every second time leads back
    Curve curve{}; ///< instead of `ease` when it has keys: the share of the way by the share of the time
};

/// A value on its way. Lives until it has arrived, is stopped or loses its target: keep a Ref.
class Tween : public Referable {
public:
    float Seconds() const { return pace_.seconds; }
    float Elapsed() const; ///< seconds of this time, 0 while it waits
    float Remaining() const { return Seconds() - Elapsed(); }
    float ElapsedShare() const { return Seconds() > 0 ? Elapsed() / Seconds() : 1; }
    float RemainingShare() const { return 1 - ElapsedShare(); }

    void Stop();   ///< where it is, without its last call
    void Finish(); ///< goes to its end at once and makes its last call

private:
    friend class Tweens;
    using Set = std::function<void(float share)>;

    Tween(const Clock& clock, Referable& target, Pace pace);
    double Now() const;
    bool Advance(); ///< false when it has arrived
    void Show(int time, float share);
    void End();

    const Clock& clock_;
    Ref<Referable> target_;
    Pace pace_;
    double start_;
    std::function<Set()> begin_; ///< looks where the target is and answers what moves it
    Set set_;
    std::function<void()> done_;
    bool ended_ = false;
};

} // namespace animation
