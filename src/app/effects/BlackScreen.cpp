#include "app/effects/BlackScreen.h"

#include "core/DebugUtil.h"
#include "core/EngineNotifications.h"
#include "engine/world/World.h"

FIELDS(BlackScreen, curve2Black, curve2White, speed2Black, speed2White, waitInterval)

void BlackScreen::OnCreated() {
    Instance = this;
    EngineNotifications::BlackScreenEnd.Add({this, &BlackScreen::EndBlack});
}

void BlackScreen::OnDestroyed() {
    EngineNotifications::BlackScreenEnd.Remove({this, &BlackScreen::EndBlack});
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
    Start(Effect2Black([self = Ref<BlackScreen>(this), start = std::move(start), timer] {
        if (start)
            start();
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
    if (const Action end = std::exchange(endCallback_, {}))
        end();
    Start(Effect2White());
}

Routine BlackScreen::Effect2Black(std::function<void()> complete) {
    for (float t = 0; t < 1; t += GetWorld().clock.delta * speed2Black) {
        darkPercent_ = glm::clamp(curve2Black.At(t), 0.0f, 1.0f);
        co_await NextFrame();
    }
    darkPercent_ = glm::clamp(curve2Black.At(1), 0.0f, 1.0f);
    complete();
    DebugUtil::Log("Effect2Black Complete.");
}

Routine BlackScreen::Effect2White() {
    for (float t = 0; t < 1; t += GetWorld().clock.delta * speed2White) {
        darkPercent_ = glm::clamp(1 - curve2White.At(t), 0.0f, 1.0f);
        co_await NextFrame();
    }
    darkPercent_ = glm::clamp(1 - curve2White.At(1), 0.0f, 1.0f);
    DebugUtil::Log("Effect2White Complete.");
}
