/*
 * Adds a chase to the ordinary road zombie: from Seek it goes to Run, Jump and Attack. DoSeek
 * starts the run, DoRun takes a seat on the car, OnJump hangs the zombie under that seat, and
 * DoAttack then hurts the car at intervals. LeaveCar and OnDie stop a jump that is still under
 * way.
 */
#include "gameplay/racing/road/RacingZombieChase.h"

#include "app/audio/AudioManager.h"
#include "engine/animation/tweens/Tweens.h"
#include "engine/world/World.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"

using animation::Tweens;

FIELDS_AFTER(RacingZombieCtrl, RacingZombieChase, jumpDistance)

namespace {

constexpr float Passed = 5; ///< metres by which the car must be ahead
constexpr float Faster = 1; ///< metres a second, than the car's top speed
constexpr float JumpSeconds = 0.65f, TurnSeconds = 0.2f;

float Distance(const Component& a, const Component& b) {
    return glm::distance(a.GetPlace().Position(), b.GetPlace().Position());
}

} // namespace

void RacingZombieChase::OnFirstFrame() {
    RacingZombieCtrl::OnFirstFrame();
    sideDistance_ = GetWorld().random.Range(2.f, 4.f);
    // Without a row for this type, the damage and interval given in the class stay in force.
    if (const RacingZombieEntity* row = RacingMgr::Instance()->GetZombieEntity(type)) {
        damage_ = row->damage;
        attackInterval_ = row->atkInterval;
    }
}

bool RacingZombieChase::WantsToRun() const {
    const RacingCarCtrl* car = RacingRoad::Car();
    // With the car at z 100 and a jumpDistance of 10, it must be below z 95 and within 20 metres,
    // and a seat must be free.
    return car && !wasShakenOff_ && car->runningMode != RacingCarCtrl::RunningMode::Burst &&
           car->GetAttachPoint(*this) >= 0 &&
           GetPlace().Position().z < car->GetPlace().Position().z - Passed &&
           Distance(*this, *car) <= 2 * jumpDistance;
}

void RacingZombieChase::DoSeek(float seconds) {
    if (WantsToRun())
        ChangeState(StateID::Run);
    else
        RacingZombieCtrl::DoSeek(seconds);
}

void RacingZombieChase::OnRun() {
    timer_ = 0;
    immuneCarHit = true;
    // A top speed of 30 gives 31, so it can gain even on a car at full speed.
    if (const RacingCarCtrl* car = RacingRoad::Car())
        runSpeed = car->MaxSpeed + Faster;
    Show(StateID::Run);
}

void RacingZombieChase::DoRun(float seconds) {
    RacingCarCtrl* car = RacingRoad::Car();
    if (!car)
        return ChangeState(StateID::Idle);
    const glm::vec3 place = GetPlace().Position();
    glm::vec3 goal = car->GetPlace().Position();
    // It stays on the side where it already is: at x 1, with the car at x 2 and a distance of 3,
    // it heads for x -1.
    goal.x += place.x < goal.x ? -sideDistance_ : sideDistance_;
    goal.y = place.y;
    RotateToTarget(goal, seconds);
    Forward(seconds);
    if (Distance(*this, *car) > jumpDistance)
        return;
    // Asked again, as the seat that was free when the run began may be taken by now.
    seat_ = car->GetAttachPoint(*this);
    if (seat_ < 0)
        return ChangeState(StateID::Idle);
    // The pool and AttachPoints share this index, and OnJump uses it unchecked, so it must be
    // settled before the change of state.
    car->attachZombiesPool[static_cast<std::size_t>(seat_)] = this;
    ChangeState(StateID::Jump);
}

void RacingZombieChase::OnJump() {
    timer_ = 0;
    Show(StateID::Jump);
    // The parent comes first, so that a place of zero means the seat itself, even while the car
    // drives on.
    Object().SetParent(RacingRoad::Car()->AttachPoints[static_cast<std::size_t>(seat_)].Get());
    jump_ = Tweens::Move(Object(), glm::vec3(0), {.seconds = JumpSeconds},
                         [this] { ChangeState(StateID::Attack); });
    turn_ = Tweens::Turn(Object(), glm::vec3(0), {.seconds = TurnSeconds});
}

void RacingZombieChase::OnAttack() {
    timer_ = 0;
    GetPlace().SetLocalPosition(glm::vec3(0));
    GetPlace().SetLocalAngles(glm::vec3(0));
    Show(StateID::Attack);
}

void RacingZombieChase::DoAttack(float seconds) {
    timer_ += seconds;
    // The timer also runs while nobody drives, so a hit that is overdue falls as soon as driving
    // goes on.
    if (timer_ < attackInterval_ || !RacingCtrl::IsDriving())
        return;
    timer_ = 0;
    AudioManager::Instance()->PlaySound(GameSound::ChaseZombieAtk);
    if (RacingCarCtrl* car = RacingRoad::Car())
        car->OnHurt(damage_, RacingCarCtrl::HurtType::Zombie);
}

void RacingZombieChase::OnDie() {
    StopJump();
    RacingZombieCtrl::OnDie();
}

void RacingZombieChase::LeaveCar() {
    // WantsToRun reads this, so the walk that follows Idle does not become another chase.
    wasShakenOff_ = true;
    // A move that ran to its end would switch to Attack, so it is stopped before the state
    // changes.
    StopJump();
    if (IsAlive())
        ChangeState(StateID::Idle);
}

/// It would be pulled to a place that the car has left.
void RacingZombieChase::StopJump() {
    // Both are null until the first jump.
    for (const auto& tween : {jump_, turn_})
        if (tween)
            tween->Stop();
}
