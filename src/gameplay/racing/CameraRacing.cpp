/*
 * Moves the racing camera on three levels that don't disturb each other. The root follows the car
 * in physics steps, the stand glides between its normal and its burst place, and the camera object
 * itself shakes. The blur is eased in the same physics steps after ChangeRadialBlurState has asked
 * for a change. Nothing follows or eases until Init has given it a car.
 */
#include "gameplay/racing/CameraRacing.h"

#include "app/effects/RadialBlurEffect.h"
#include "engine/animation/tweens/Tweens.h"
#include "engine/world/World.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/RacingSceneCtrl.h"

using animation::Tweens;

FIELDS(CameraRacing::ShakeParam, shakeLevel, CameraShakeRotation, ShakeRotationTime)
FIELDS_AFTER(CameraBase, CameraRacing, SmoothTimeX, SmoothTimeY, shakeParamList, maxBlurFactor, minBlurFactor,
             smoothTimeBlur, t_Default, t_Burst, t_Duration, ease2Normal, ease2Burst)

namespace {

constexpr float swingsPerSecond = 10;
constexpr float turnSpeed = 6; ///< share of the turn towards the winner, in a second

} // namespace

void CameraRacing::OnCreated() {
    Instance = this;
    CameraBase::OnCreated();
    // The camera needs two parents above it: the stand, then the root.
    stand_ = Object().Parent();
    root_ = stand_->Parent();
    radialBlur_ = Object().Get<RadialBlurEffect>();
    if (radialBlur_) {
        radialBlur_->blurFactor = 0;
        radialBlur_->SetEnabled(false);
    }
}

void CameraRacing::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    SetClippingPanels(0.1f, RacingCtrl::GetViewDis());
    if (RacingSceneCtrl::Instance)
        RacingSceneCtrl::Instance->Init(*root_);
}

void CameraRacing::Init(RacingCarCtrl& car) { targetCar_ = &car; }

void CameraRacing::OnPhysicsStep() {
    if (!targetCar_)
        return;
    constexpr auto seconds = static_cast<float>(Clock::PhysicsStep);
    Follow(seconds);
    if (isChangeBlurState_ && radialBlur_)
        EaseBlur(seconds);
}

void CameraRacing::Follow(float seconds) {
    const RacingCtrl* race = RacingCtrl::Instance.Get();
    const MissionState state = race ? race->CurMissionState() : MissionState::None;
    const glm::vec3 car = targetCar_->GetPlace().Position();
    // Follows during the race once the car is past z = 0, and after a defeat. After a win the root
    // stays and the stand turns to the car; in other states nothing moves.
    if ((state == MissionState::Sniping && car.z > 0) || state == MissionState::Fail) {
        const glm::vec3 from = root_->place.Position();
        // The share is capped at 1, so a long step can't overshoot. With a SmoothTimeX of 5 and a
        // step of 0.02 seconds it closes a tenth of the gap; z is taken over whole.
        root_->place.SetPosition({glm::mix(from.x, car.x, std::min(1.f, SmoothTimeX * seconds)),
                                  glm::mix(from.y, car.y, std::min(1.f, SmoothTimeY * seconds)), car.z});
    } else if (state == MissionState::Pass) {
        // A glide that still runs would also turn the stand and work against the look at the car.
        Tweens::StopAll(*stand_);
        Place& own = stand_->place;
        if (const auto look = Transform::Looking(car - own.Position()))
            own.SetRotation(Between(own.Rotation(), *look, turnSpeed * seconds));
    }
}

void CameraRacing::EaseBlur(float seconds) {
    constexpr float close = 0.001f;
    float& factor = radialBlur_->blurFactor;
    const float wanted = blurs_ ? maxBlurFactor : minBlurFactor;
    factor = glm::mix(factor, wanted, std::min(1.f, smoothTimeBlur * seconds));
    // On the way out, 0.001 from the goal is near enough, and the effect is switched off. On the
    // way in, the easing runs until the value is exactly reached.
    if (std::abs(factor - wanted) > (blurs_ ? 0 : close))
        return;
    factor = wanted;
    isChangeBlurState_ = false;
    radialBlur_->SetEnabled(blurs_);
}

void CameraRacing::ChangeRadialBlurState(bool on) {
    // Asking for the state it already has does nothing.
    if (std::exchange(blurs_, on) == on)
        return;
    isChangeBlurState_ = true;
    // Switched on at once so that the rise is seen; switching off is left to EaseBlur, after the
    // fade.
    if (on && radialBlur_)
        radialBlur_->SetEnabled(true);
}

void CameraRacing::ShakeRotation(ShakeLevel level) {
    const auto found = std::ranges::find(shakeParamList, level, &ShakeParam::shakeLevel);
    if (shake_ || level == ShakeLevel::NONE || found == shakeParamList.end())
        return;
    // Half a second makes 5 swings.
    const int swings = static_cast<int>(std::lround(swingsPerSecond * found->ShakeRotationTime));
    shake_ = Tweens::ShakeAngles(Object(), found->CameraShakeRotation, swings, found->ShakeRotationTime);
}

void CameraRacing::UpdateCameraTrans(bool burst) {
    const Ref<SceneObject>& to = burst ? t_Burst : t_Default;
    if (!to)
        return;
    const animation::Pace pace{.seconds = t_Duration, .ease = burst ? ease2Burst : ease2Normal};
    // The old glide stops where it is and the new one starts from there, so a short burst doesn't
    // jump.
    Tweens::StopAll(*stand_);
    Tweens::Move(*stand_, to->place.Local().position, pace);
    Tweens::Turn(*stand_, to->place.Local().Angles(), pace);
}
