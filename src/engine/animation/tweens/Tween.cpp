#include "engine/animation/tweens/Tween.h"

#include "engine/world/World.h"

#include <cmath>

namespace animation {

Tween::Tween(const Clock& clock, Referable& target, Pace pace)
    : clock_(clock), target_(&target), pace_(std::move(pace)), start_(0) {
    pace_.seconds = std::isfinite(pace_.seconds) ? std::max(0.f, pace_.seconds) : 0;
    start_ = Now() + (std::isfinite(pace_.wait) ? std::max(0.f, pace_.wait) : 0);
}

double Tween::Now() const { return pace_.realTime ? clock_.realNow : clock_.now; }

float Tween::Elapsed() const {
    const double passed = std::max(0., Now() - start_), seconds = pace_.seconds;
    if (seconds <= 0 || (pace_.times > 0 && passed >= seconds * pace_.times))
        return pace_.seconds;
    return static_cast<float>(std::fmod(passed, seconds));
}

bool Tween::Advance() {
    constexpr double tolerance = 1e-6; // frames rarely add up to the wanted second
    const double passed = Now() - start_;
    if (passed < -tolerance || ended_)
        return !ended_;
    const double rounds = pace_.seconds > 0 ? std::max(0., passed) / pace_.seconds : 1e9;
    if (pace_.times > 0 && rounds + tolerance >= pace_.times)
        End();
    else
        Show(static_cast<int>(std::min(rounds, 1e9)), static_cast<float>(rounds - std::floor(rounds)));
    return !ended_;
}

void Tween::Show(int time, float share) {
    if (begin_)
        set_ = std::exchange(begin_, {})();
    if (pace_.returns && time % 2)
        share = 1 - share;
    if (set_)
        set_(pace_.curve.keys.empty() ? Eased(pace_.ease, share) : pace_.curve.At(share));
}

void Tween::End() {
    ended_ = true;
    Show(std::max(0, pace_.times - 1), 1);
    if (const auto done = std::exchange(done_, {}))
        done();
}

void Tween::Stop() { ended_ = true; }

void Tween::Finish() {
    if (!ended_ && target_)
        End();
}

} // namespace animation
