/*
 * A zombie that seeks until the car is at a randomly drawn distance, then attacks, bursts into a
 * cloud after half a second and is recycled.
 */
#include "gameplay/racing/road/RacingZombieBomb.h"

#include "app/effects/EffectManager.h"
#include "engine/world/World.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"

FIELDS_AFTER(RacingZombieCtrl, RacingZombieBomb, bombDisMin, bombDisMax, bombDuration)

namespace {

constexpr float SecondsUntilBurst = 0.5f;
constexpr float Near = 2; ///< metres around the distance that it has drawn
constexpr std::string_view Cloud = "142";

} // namespace

void RacingZombieBomb::OnSeek() {
    RacingZombieCtrl::OnSeek();
    // Drawn anew whenever seeking begins, so the zombies do not all burst at the same distance.
    distance_ = GetWorld().random.Range(bombDisMin, bombDisMax);
}

void RacingZombieBomb::DoSeek(float seconds) {
    const RacingCarCtrl* car = RacingRoad::Car();
    const float ahead = car ? GetPlace().Position().z - car->GetPlace().Position().z : 0;
    // With a distance of 10 drawn, it attacks while it is 8 to 12 m ahead of the car.
    if (car && std::abs(ahead - distance_) <= Near)
        ChangeState(StateID::Attack);
    else
        RacingZombieCtrl::DoSeek(seconds);
}

void RacingZombieBomb::OnAttack() {
    timer_ = 0;
    Show(StateID::Attack);
}

void RacingZombieBomb::DoAttack(float seconds) {
    timer_ += seconds;
    if (timer_ < SecondsUntilBurst)
        return;
    // The cloud has no parent and takes the zombie's place before Recycle gives the figure up.
    ChangeState(StateID::Die);
    EffectManager::Instance()->PlayEffect(Cloud, nullptr, GetPlace().Position(), glm::vec3(0), 1,
                                          bombDuration);
    Recycle();
}
