/*
 * Carries an obstacle from its creation to its removal. The name of its object decides its kind,
 * and the kind decides its row, with damage and hit sound, and its shake level. A hit by the car
 * goes through CollideWithCar, which throws the obstacle by way of PushAside; contact with a bone
 * of a zombie leads to Meet, where the zombie either turns away or is struck.
 */
#include "gameplay/racing/road/RacingObstacleCtrl.h"

#include "app/audio/AudioManager.h"
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/racing/CameraRacing.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"
#include "gameplay/racing/road/RacingZombieCtrl.h"

FIELDS(RacingObstacleCtrl, apply, HurtValue, SlowDownValue, HitPower, MassForceProportion,
       MassForceProportionBurst, ExplosionDirection)

namespace {

constexpr float PushRadius = 10;
constexpr float SecondsUntilGone = 2;
constexpr float ForceOnRider = 100;

} // namespace

// The first kind, in the order of the enumeration, whose name occurs anywhere in the object's name
// wins, so "Car03 (1)" gives Car03. The search starts at 1 to pass over None, which is the answer
// when nothing fits.
RacingObstacleType RacingObstacleCtrl::GetObstacleType() const {
    const auto names = NamesOf(RacingObstacleType{});
    for (std::size_t i = 1; i < names.size(); ++i)
        if (Object().name.find(names[i]) != std::string::npos)
            return static_cast<RacingObstacleType>(i);
    return RacingObstacleType::None;
}

ShakeLevel RacingObstacleCtrl::GetShakeLevel2Car() const {
    using enum RacingObstacleType;
    switch (GetObstacleType()) {
    case JZX:
    case Car03:
    case Car04:
    case LZ01: return ShakeLevel::LEVEL_3;
    case Car01:
    case Car02:
    case Car05:
    case Car07:
    case Car08:
    case Car09:
    case Car10:
    case Car11:
    case Car12: return ShakeLevel::LEVEL_2;
    case LJX01:
    case LJX02:
    case LuZhui01:
    case LZ02:
    case LZ03:
    case TieWang:
    case TieZhaLan: return ShakeLevel::LEVEL_1;
    default: return ShakeLevel::NONE;
    }
}

void RacingObstacleCtrl::OnCreated() {
    Object().tag = NameOf(TagType::Tag_Obstacle);
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Obstacle));
    entity_ = RacingMgr::Instance()->GetObstacleEntity(GetObstacleType());
    if (entity_)
        HurtValue = entity_->damage;
}

void RacingObstacleCtrl::OnPhysicsStep() {
    if (RacingRoad::IsBehind(*this))
        Object().Destroy();
}

void RacingObstacleCtrl::PushAside(SceneObject& thing, float newtonsPerKilogram, glm::vec3 offset) {
    auto* body = thing.Get<physics::Body>();
    const RacingCarCtrl* car = RacingRoad::Car();
    if (!body || !car)
        return;
    const glm::vec3 place = thing.place.Position();
    // Mirrors the source of the push to the car's side: with the car at x = 1, the thing at x = 3
    // and an offset of 2, the burst comes from x = 1 and drives the thing outwards.
    if (car->GetPlace().Position().x < place.x)
        offset.x = -offset.x;
    body->Burst(body->Mass() * newtonsPerKilogram, place + offset, PushRadius);
}

void RacingObstacleCtrl::CollideWithCar() {
    if (entity_)
        AudioManager::Instance()->PlaySound(static_cast<GameSound>(entity_->hitSound));
    const RacingCarCtrl* car = RacingRoad::Car();
    const bool bursts = car && car->runningMode == RacingCarCtrl::RunningMode::Burst;
    PushAside(Object(), bursts ? MassForceProportionBurst : MassForceProportion, ExplosionDirection);
    if (!bursts)
        return;
    // On the dead layer the wreck no longer counts as an obstacle by its layer during the seconds
    // it still flies.
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Dead));
    After(SecondsUntilGone, [this] { Object().Destroy(); });
}

void RacingObstacleCtrl::OnContact(const Contact& contact) {
    const auto* bone = contact.collider.Object().Get<NpcCollider>();
    if (auto* zombie = dynamic_cast<RacingZombieCtrl*>(bone ? bone->GetNpcCtrl() : nullptr))
        Meet(*zombie);
}

void RacingObstacleCtrl::Meet(RacingZombieCtrl& zombie) {
    const glm::vec3 place = GetPlace().Position();
    if (!zombie.immuneCarHit)
        return zombie.AvoidObstacle(place);
    NpcCollider* spine = zombie.IsAlive() && zombie.Model()
                             ? zombie.Model()->GetBodyColliderByBone(animation::Limb::Spine)
                             : nullptr;
    if (!spine)
        return;
    AudioManager::Instance()->PlaySound(GameSound::ChaseZombieHited);
    const glm::vec3 point = spine->GetPlace().Position();
    // The damage is all that the zombie has left, and the direction runs from the obstacle to its
    // spine.
    zombie.OnHit(zombie.curHp, point, spine->CurCollider(), ForceOnRider, Normal(point - place), HitPos::Body,
                 HitType::Collide);
    if (RacingCarCtrl* car = RacingRoad::Car())
        car->ShakeDownZombie(zombie);
}
