// Whom and what the car meets: figures, obstacles, and those who cling to it.
#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "core/Layers.h"
#include "engine/animation/tweens/Tweens.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/racing/CameraRacing.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingObstaclePass.h"
#include "gameplay/racing/road/RacingObstacleSpringboard.h"
#include "gameplay/racing/road/RacingZombieCtrl.h"

namespace {

// Null when the object carries no collider of a figure, or when that collider belongs to some
// other kind of figure; OnContact then ignores the touch.
RacingZombieCtrl* FigureOf(const SceneObject& bone) {
    const auto* part = bone.Get<NpcCollider>();
    return part ? dynamic_cast<RacingZombieCtrl*>(part->GetNpcCtrl()) : nullptr;
}

// Hands back a reference, so that RunOver can raise the counter in place. A kind without its own
// case counts as normal.
int& KillsOf(RacingCtrl& race, RacingZombiesType kind) {
    switch (kind) {
    case RacingZombiesType::Chase: return race.killZombiesChase;
    case RacingZombiesType::Bomb: return race.killZombiesBomb;
    case RacingZombiesType::Strong: return race.killZombiesStrong;
    default: return race.killZombiesNormal;
    }
}

} // namespace

void RacingCarCtrl::Shake(ShakeLevel level) {
    if (const Ref<CameraRacing> camera = CameraRacing::Instance)
        camera->ShakeRotation(level);
}

void RacingCarCtrl::OnContact(const Contact& contact) {
    const SceneObject& other = contact.collider.Object();
    // A car that waits or is wrecked takes no notice of what it touches.
    if (State != CarState::Running && State != CarState::Jumping)
        return;
    if (other.tag == NameOf(TagType::Tag_NpcBody) || other.tag == NameOf(TagType::Tag_NpcHead)) {
        if (RacingZombieCtrl* figure = FigureOf(other))
            RunOver(*figure);
        return;
    }
    auto* obstacle =
        other.tag == NameOf(TagType::Tag_Obstacle) ? other.GetAbove<RacingObstacleCtrl>() : nullptr;
    if (!obstacle)
        return;
    // Solid obstacles hurt only on the road; in the air the touch is dropped. Springboards work in
    // both states, so a second board met in mid-jump starts the jump anew.
    if (contact.solid) {
        if (State == CarState::Running)
            Crash(*obstacle);
    } else if (const auto* board = dynamic_cast<RacingObstacleSpringboard*>(obstacle)) {
        Jump(*board);
    } else if (RacingCtrl& race = *RacingCtrl::Instance;
               dynamic_cast<RacingObstaclePass*>(obstacle) && !race.infinite && !race.isTriggerEnd) {
        // Only a race with an end can be won here, and isTriggerEnd, set when the win is settled,
        // keeps a second gate from reporting it again.
        race.SetCurMissionState(MissionState::Pass);
    }
}

/// Once, although a person is many colliders.
void RacingCarCtrl::RunOver(RacingZombieCtrl& figure) {
    constexpr float strongestBlow = 1000;
    const NpcCollider* head =
        figure.Model() ? figure.Model()->GetBodyColliderByBone(animation::Limb::Head) : nullptr;
    // The head gives the place of the blow and of the effect, so a figure without one is left
    // alone.
    if (!head || figure.immuneCarHit ||
        std::ranges::find(hitedZombiesPool_, Ref(&figure)) != hitedZombiesPool_.end())
        return;
    // Clears out entries whose figure no longer exists, so that the list doesn't grow through a
    // long race.
    std::erase_if(hitedZombiesPool_, [](const auto& gone) { return !gone; });
    hitedZombiesPool_.push_back(&figure);
    const glm::vec3 place = head->GetPlace().Position();
    // The smaller factor evens out the higher speed: with the default top speeds both come to 360,
    // as 6 * 60 or 4 * 90.
    const float force = runningMode == RunningMode::Burst ? 4 : 6;
    // The damage is all the health the figure has left, and the direction runs from the car to the
    // head.
    figure.OnHit(figure.curHp, place, head->CurCollider(), std::min(force * Speed.z, strongestBlow),
                 Normal(place - GetPlace().Position()), HitPos::Body, HitType::Vehicle);
    EffectManager::Instance()->PlayEffect("150", &head->Object(), {}, {}, 2, 2);
    ++KillsOf(*RacingCtrl::Instance, figure.type);
    // While the nitro burns this gain doesn't last, since StepBurst works out the energy afresh
    // from its timer.
    AddEnergy(energyKillZombie);
    Shake(ShakeLevel::LEVEL_1);
    AudioManager::Instance()->PlaySound(figure.GetHitedSoundIndex(), false, 0.2f);
}

// In a burst the car loses neither speed nor health; only the obstacle is told. Otherwise the
// speed drops even if OnHurt ignores the blow because the car still blinks.
void RacingCarCtrl::Crash(RacingObstacleCtrl& obstacle) {
    if (runningMode == RunningMode::Normal) {
        Speed.z = std::max(0.f, Speed.z - obstacle.SlowDownValue);
        OnHurt(obstacle.HurtValue, HurtType::Obstacle);
        if (curHp <= 0) {
            // OnHurt has gone through Die by now, which frees the rotation and sets the body's
            // speed. Thrown earlier, the wreck would have its flight overwritten.
            ThrowOver(obstacle.GetPlace().Position().x);
        } else if (obstacle.HitPower > 0 && body_) {
            constexpr float powerOfOne = 5;
            // Pushes against the heading. This goes into the body's own speed, which StepRunning
            // lets fade, and not into Speed.
            body_->Strike(-GetPlace().Forward() * obstacle.HitPower * powerOfOne);
            Shake(ShakeLevel::LEVEL_2);
        }
        Shake(obstacle.GetShakeLevel2Car());
    }
    obstacle.CollideWithCar();
}

/// A wreck flies, to the side where nothing stands.
void RacingCarCtrl::ThrowOver(float obstacleX) {
    if (!body_)
        return;
    Random& random = GetWorld().random;
    const glm::vec3 place = GetPlace().Position();
    // The blast sits on the obstacle's side, below and ahead, and so drives the wreck the other
    // way. A car at x = -1 with the obstacle at 0 gets a blast between -1 and 1. The force grows
    // with the mass, so heavy and light cars fly alike.
    const float side = place.x < obstacleX ? random.Range(0.f, 2.f) : random.Range(-2.f, 0.f);
    body_->Burst(body_->Mass() * static_cast<float>(random.Range(1000, 1500)), place + glm::vec3(side, -2, 4),
                 10);
}

// --- Those who cling to it

int RacingCarCtrl::GetAttachPoint(const RacingZombieCtrl& zombie) const {
    // With five points, seats 0 and 1 are on the left and 2 to 4 on the right. A full side gives
    // -1 even if the other has room.
    const std::size_t half = attachZombiesPool.size() / 2;
    const bool isLeft = zombie.GetPlace().Position().x < GetPlace().Position().x;
    for (std::size_t seat = isLeft ? 0 : half; seat < (isLeft ? half : attachZombiesPool.size()); ++seat)
        if (!attachZombiesPool[seat])
            return static_cast<int>(seat);
    return -1;
}

void RacingCarCtrl::ShakeDownZombie(RacingZombieCtrl& zombie) {
    const auto seat = std::ranges::find(attachZombiesPool, Ref(&zombie));
    // One that doesn't cling, or was already shaken off, is left untouched.
    if (seat == attachZombiesPool.end())
        return;
    *seat = nullptr;
    zombie.LeaveCar();
    // Under the car's parent it no longer travels along with the car.
    zombie.Object().SetParent(Object().Parent());
}

void RacingCarCtrl::ShakeDownZombies() {
    for (std::size_t seat = 0; seat < attachZombiesPool.size(); ++seat) {
        // A copy, because ShakeDownZombie empties the seat while the figure is still needed for
        // the throw.
        const Ref<RacingZombieCtrl> zombie = attachZombiesPool[seat];
        if (!zombie)
            continue;
        ShakeDownZombie(*zombie);
        const float side = seat < attachZombiesPool.size() / 2 ? -shakeDownOffset_x : shakeDownOffset_x;
        // Read after the change of parent, as local positions count from the new one. With the
        // defaults, a figure from the left half ends 4 to the left, 0.5 up and 15 ahead after a
        // second.
        const glm::vec3 from = zombie->GetPlace().Local().position;
        animation::Tweens::Move(zombie->Object(),
                                from + glm::vec3(side, shakeDownOffset_y, shakeDownOffset_z),
                                {.seconds = shakeDown_Duration, .ease = Ease::QuartOut}, [zombie] {
                                    // The figure may have vanished before the throw ends.
                                    if (zombie)
                                        zombie->Recycle();
                                });
    }
}
