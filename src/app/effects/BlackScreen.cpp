/*
 * Darkens the camera's picture by a share that a coroutine moves along a curve. Play keeps the end
 * callback and fades to black; the start callback runs once that fade is done. EndBlack, reached
 * from the frame timer or from the BlackScreenEnd notification, then runs the end callback and
 * fades back.
 */
#include "app/effects/BlackScreen.h"

#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "engine/world/World.h"

FIELDS(BlackScreen, curve2Black, curve2White, speed2Black, speed2White, waitInterval)

void BlackScreen::OnCreated() {
    Instance = this;
    Listen(EngineNotifications::BlackScreenEnd, &BlackScreen::EndBlack);
}

void BlackScreen::OnFrame() {
    if (!waits_)
        return;
    waited_ += GetWorld().clock.delta;
    if (waited_ < waitInterval)
        return;
    waits_ = false;
    waited_ = 0;
    EndBlack();
}

void BlackScreen::OnImage(picture::Image& image) {
    if (darkPercent_ > 0)
        image.Multiply(glm::vec3(1 - darkPercent_));
}

void BlackScreen::Play(Action start, Action end, bool timer) {
    endCallback_ = std::move(end);
    Start(Fade(true, [self = Ref<BlackScreen>(this), start = std::move(start), timer] {
        if (start)
            start();
        // The start callback may have destroyed this component, so the reference is tested only
        // after it ran.
        if (self && timer) {
            self->waits_ = true;
            self->waited_ = 0;
        }
    }));
}

void BlackScreen::Test() {
    Play([] { DebugUtil::LogError("Black start."); }, [] { DebugUtil::LogError("Black end."); }, true);
}

void BlackScreen::EndBlack() {
    // Emptied before it is called, so it runs once for each Play.
    if (const Action end = std::exchange(endCallback_, {}))
        end();
    Start(Fade(false, [] {}));
}

Routine BlackScreen::Fade(bool toBlack, Action complete) {
    const Curve& curve = toBlack ? curve2Black : curve2White;
    const float speed = toBlack ? speed2Black : speed2White;
    // A speed of 0.5 takes about two seconds to bring t to 1. The test stands after the write, so
    // the curve's end value is applied before the loop ends.
    for (float t = 0;; t += GetWorld().clock.delta * speed) {
        const float share = glm::clamp(curve.At(std::min(t, 1.0f)), 0.0f, 1.0f);
        darkPercent_ = toBlack ? share : 1 - share;
        if (t >= 1)
            break;
        co_await NextFrame();
    }
    complete();
    DebugUtil::Log(toBlack ? "Effect2Black Complete." : "Effect2White Complete.");
}
