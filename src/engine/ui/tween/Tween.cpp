#include "engine/ui/tween/Tween.h"

#include "engine/world/World.h"

namespace ui {

/// All tweens of a world, in the order of their start. Lives and dies with the world.
class Tweens : public Component {
public:
    static Tweens* Get() {
        static Ref<Tweens> tweens;
        if (!tweens && World::Exists() && !World::Current().IsEnding()) {
            SceneObject& object = World::Current().Create("Tweens");
            object.LiveAcrossScenes();
            tweens = &object.Add<Tweens>();
        }
        return tweens.Get();
    }

    void OnCreated() override { GetWorld().animate.Add({this, &Tweens::Advance}); }

    void Advance() {
        const std::size_t count = all.size(); // those started now wait for the next frame
        for (std::size_t i = 0; i < count; ++i)
            if (Tween& tween = *all[i]; !tween.hasEnded_)
                GetWorld().Try(tween, [&] { tween.Advance(GetWorld().clock); });
        std::erase_if(all, [](const auto& tween) { return tween->hasEnded_; });
    }

    template <class Call> void ForEachOf(const Referable& target, Call call) {
        for (std::size_t i = 0; i < all.size(); ++i)
            if (!all[i]->hasEnded_ && all[i]->target_.Get() == &target)
                call(*all[i]);
    }

    std::vector<std::unique_ptr<Tween>> all;
};

Tween& Tween::Run(glm::vec2 from, glm::vec2 to, float seconds) {
    static std::unique_ptr<Tween> idle; // for a world that ends: nothing moves any more
    Tweens* tweens = Tweens::Get();
    auto& place = tweens ? tweens->all.emplace_back() : idle;
    place = std::make_unique<Tween>();
    place->from_ = place->value_ = from;
    place->to_ = to;
    place->seconds_ = std::max(0.f, seconds);
    return *place;
}

bool Tween::IsTweened(const Referable& target) {
    bool found = false;
    if (Tweens* tweens = Tweens::Get())
        tweens->ForEachOf(target, [&](Tween&) { found = true; });
    return found;
}

void Tween::StopAll(const Referable& target, bool toEnd) {
    if (Tweens* tweens = Tweens::Get())
        tweens->ForEachOf(target, [&](Tween& tween) { tween.Stop(toEnd); });
}

Tween& Tween::For(const Referable& target) {
    target_ = const_cast<Referable*>(&target);
    hasTarget_ = true;
    return *this;
}
Tween& Tween::For(const Moving& target) {
    moving_ = const_cast<Moving*>(&target);
    return For(static_cast<const Referable&>(target));
}
Tween& Tween::With(Ease ease) { return ease_ = ease, *this; }
Tween& Tween::After(float seconds) { return delay_ = seconds, *this; }
Tween& Tween::OnBegin(Action<Tween&> action) { return begin_ = std::move(action), *this; }
Tween& Tween::OnStep(Action<Tween&> action) { return step_ = std::move(action), *this; }
Tween& Tween::OnEnd(Action<Tween&> action) { return end_ = std::move(action), *this; }

float Tween::Elapsed() const { return std::clamp(time_, 0.f, seconds_); }
float Tween::Share() const { return seconds_ > 0 ? Elapsed() / seconds_ : 1; }

void Tween::Advance(const Clock& clock) {
    if (hasTarget_ && !target_)
        return End();
    if (isPaused_)
        return;
    const float delta = moving_ && moving_->IsInRealTime() ? clock.realDelta : clock.delta;
    if (delay_ > 0 && (delay_ -= delta) > 0)
        return;
    if (!hasBegun_) {
        hasBegun_ = true;
        begin_(*this);
        if (!hasEnded_)
            Show(0);
        if (seconds_ > 0 || hasEnded_)
            return;
    }
    constexpr float rounding = 1e-5f;
    time_ += delta;
    if (time_ >= seconds_ - rounding)
        return Stop(true);
    Show(time_);
}

void Tween::Show(float time) {
    const float way = Eased(ease_, seconds_ > 0 ? time / seconds_ : 1);
    value_ = way == 1 ? to_ : from_ + (to_ - from_) * way;
    step_(*this);
}

void Tween::Stop(bool toEnd) {
    if (hasEnded_)
        return;
    if (toEnd) {
        time_ = seconds_;
        Show(seconds_);
        if (hasEnded_)
            return;
    }
    hasEnded_ = true; // before the action, which may stop this again
    if (toEnd)
        end_(*this);
    End();
}

void Tween::End() {
    hasEnded_ = true;
    Retire();
}

} // namespace ui
