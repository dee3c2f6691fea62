/*
 * Moves a board through its states: Init lays it flat and starts the rise, OnFrame leans it and
 * times the changes, and Hide or OnHit sends it down. ChangeState makes each change, restarts the
 * timer and, at the end, tells the owner through the callback given to Init.
 */
#include "gameplay/side/range/TargetBase.h"

#include "app/audio/AudioManager.h"
#include "engine/animation/tweens/Tweens.h"
#include "engine/physics/Collider.h"
#include "engine/world/World.h"

FIELDS(TargetBase, colour, slideEase)

namespace {

constexpr float Flat = 90, Struck = -90; ///< degrees about its own foot
constexpr float RiseSeconds = 0.5f, FallSeconds = 1, SoundDelay = 0.15f;

} // namespace

physics::Collider* TargetBase::CurCollider() const { return Object().Get<physics::Collider>(); }

void TargetBase::Init(float moveDuration, Call hited, Call ended) {
    moveDuration_ = moveDuration;
    hited_ = std::move(hited);
    ended_ = std::move(ended);
    GetPlace().SetLocalAngles({0, 0, Flat});
    ChangeState(State::Enter);
}

void TargetBase::OnFrame() {
    timer_ += GetWorld().clock.delta;
    switch (curState_) {
    case State::Enter:
        Lean(0, 2.5f);
        if (timer_ >= RiseSeconds)
            ChangeState(State::Reveal);
        break;
    // Lean covers a share of what is left in each frame, so the board is not quite upright after
    // RiseSeconds and goes on rising here.
    case State::Reveal: Lean(0, 2.5f); break;
    case State::Hide:
    case State::Hited:
        curState_ == State::Hide ? Lean(Flat, 5.5f) : Lean(Struck, 8);
        if (timer_ >= FallSeconds)
            ChangeState(State::End); // which destroys it
        break;
    default: break;
    }
}

/// Fast at first, and slower the nearer it comes.
void TargetBase::Lean(float degrees, float speed) {
    GetPlace().SetLocalRotation(Between(GetPlace().Local().rotation, Transform::FromAngles({0, 0, degrees}),
                                        speed * GetWorld().clock.delta));
}

// End is final, and asking for the current state again does not restart its timer. The call to
// ended_ must stay last, because the board is destroyed in it and its members are gone afterwards.
void TargetBase::ChangeState(State state) {
    if (curState_ == State::End || curState_ == state)
        return;
    curState_ = state;
    timer_ = 0;
    if (state == State::Reveal)
        Slide();
    else if (state == State::End)
        ended_(*this);
}

void TargetBase::Slide() {
    if (moveDuration_ <= 0)
        return;
    // Only z is mirrored: a board that starts at z = -2 goes to z = 2 and comes back.
    const glm::vec3 here = GetPlace().Local().position;
    sliding_ =
        animation::Tweens::Move(Object(), {here.x, here.y, -here.z},
                                {.seconds = moveDuration_, .ease = slideEase, .times = 0, .returns = true});
}

void TargetBase::StopSliding() {
    if (sliding_)
        sliding_->Stop();
}

void TargetBase::Hide() {
    // A struck board keeps falling to its own side. One that is still rising can be hidden, and
    // then has no slide to stop.
    if (curState_ == State::Hited || curState_ == State::End)
        return;
    StopSliding();
    ChangeState(State::Hide);
}

void TargetBase::OnHit(float, glm::vec3, physics::Collider*, float, glm::vec3, HitPos, HitType) {
    // The first hit leaves Reveal, so a second bullet into the same board does not count again.
    if (curState_ != State::Reveal)
        return;
    After(SoundDelay, [] { AudioManager::Instance()->PlaySound(GameSound::HitTarget); });
    StopSliding();
    // The state changes before the owner is told, so a Hide called from hited_ would leave this
    // board alone.
    ChangeState(State::Hited);
    hited_(*this);
}
