/*
 * Shows, throws, blows up and hides a barrel. DoBomb swaps the two child models and then goes the
 * way of an ordinary hit, CollideWithCar, which starts the particles and pushes the body. Hide
 * merely switches the barrel off, so Activate can bring it back.
 */
#include "gameplay/racing/road/RacingObstacleInfo.h"

#include "engine/picture/things/Particles.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingObstacleCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"

FIELDS(RacingObstacleInfo, ExplosionPartical, MassForceProportion, ExplosionDirection)

namespace {

constexpr float LowestPlace = -5;

void Switch(const SceneObject& drum, const char* child, bool on) {
    if (SceneObject* found = drum.Child(child))
        found->SetActive(on);
}

} // namespace

void RacingObstacleInfo::Activate() {
    // The explosion is switched off first, or the barrel would reappear with it showing.
    if (ExplosionPartical)
        ExplosionPartical->Object().SetActive(false);
    Object().SetActive(true);
}

void RacingObstacleInfo::Hide() { Object().SetActive(false); }

void RacingObstacleInfo::CollideWithCar() {
    if (ExplosionPartical) {
        ExplosionPartical->Object().SetActive(true);
        ExplosionPartical->Play();
    }
    RacingObstacleCtrl::PushAside(Object(), MassForceProportion, ExplosionDirection);
}

void RacingObstacleInfo::DoBomb() {
    Switch(Object(), "YouTongBaoZha", true);
    Switch(Object(), "BossOilDrum", false);
    CollideWithCar();
}

void RacingObstacleInfo::OnPhysicsStep() {
    // Falling below -5 m also hides the barrel after a loss, when IsBehind no longer answers true.
    const RacingCtrl* race = RacingCtrl::Instance.Get();
    const bool isLost = race && race->CurMissionState() == MissionState::Fail;
    if (RacingRoad::IsBehind(*this) ||
        ((isLost || RacingCtrl::IsDriving()) && GetPlace().Position().y < LowestPlace))
        Hide();
}
