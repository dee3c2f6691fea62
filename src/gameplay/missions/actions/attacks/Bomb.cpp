/*
 * Winds up a charge on its actor and sets it off in a single frame. Enter and OnFrame take the
 * current order through Delay, Origin and Bomb, passing over a wait that has no time left. The
 * change to Bomb spreads the panic; the next active OnFrame calls Explode, which hurts people
 * first, then vehicles, props and the player, and completes the order. The orders share hasBomb_,
 * so the component gives one blast however many of them it holds.
 */
#include "gameplay/missions/actions/attacks/Bomb.h"

#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "core/DebugUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"

#include <utility>

FIELDS_AFTER(ActionEntry, Bomb::BombAction, originWaitTime, originAnimId, ATKValue, ATKRadius, panicLevel,
             panicRadius)
FIELDS(Bomb, bombActions)

Bomb::BombAction* Bomb::Entry(std::size_t index) {
    // Null past the last order. CurBombAction indexes without this test and so needs a valid
    // CurIndex().
    return index < bombActions.size() ? &bombActions[index] : nullptr;
}

bool Bomb::IsLit() const {
    // Reads the death from the sender as it is now: the trigger must be of type TargetDead, and
    // its sender must have an IBehaviorAble that is no longer alive.
    const auto hasBegun = [](const EventsManager::Event& trigger) {
        const auto* dead = trigger.sender ? trigger.sender->Get<IBehaviorAble>() : nullptr;
        return trigger.eventType == EventsManager::EventType::TargetDead && dead && !dead->IsAlive();
    };
    return !hasBomb_ && std::ranges::any_of(bombActions, [&](const BombAction& order) {
        return std::ranges::any_of(order.triggerEvents, hasBegun);
    });
}

void Bomb::Enter() {
    // Only a missing actor is turned away, not a dead one, whose bomb must still be able to start.
    if (!Actor())
        return;
    ActionBase::Enter();
    if (CurBombAction().delay > 0)
        ChangeState(State::Delay);
    else
        BeginAfterDelay();
    DebugUtil::Log("Bomb Enter.=>" + Actor()->Name());
}

void Bomb::BeginAfterDelay() {
    ChangeState(CurBombAction().originWaitTime > 0 ? State::Origin : State::Bomb);
}

void Bomb::ChangeState(State state) {
    BombAction& order = CurBombAction();
    order.state = state;
    if (state == State::Origin && Actor()->IsAlive()) {
        Actor()->ChangeAnim(order.originAnimId);
    } else if (MissionCtrl* mission = MissionCtrl::Current(); mission && state == State::Bomb) {
        mission->CreatePanic(GetPlace().Position(), order.panicRadius, order.panicLevel);
    } else if (state == State::Complete) {
        ThrowCompleteEvents(order);
        DebugUtil::Log("Bomb Complete.=>" + Actor()->Name());
    }
}

void Bomb::OnFrame() {
    if (CurStatus() != Status::Activate || !Actor())
        return;
    BombAction& order = CurBombAction();
    // Counts down in the order's own field, so time that was waited is spent for good, also when
    // the order is entered again. With 0.05 s left and frames of 0.02 s the wait ends in the third
    // frame, at -0.01.
    const auto runsOut = [seconds = GetWorld().clock.delta](float& left) { return (left -= seconds) <= 0; };
    if (order.state == State::Delay && runsOut(order.delay))
        BeginAfterDelay();
    else if (order.state == State::Origin && runsOut(order.originWaitTime))
        ChangeState(State::Bomb);
    else if (order.state == State::Bomb && !std::exchange(hasBomb_, true))
        Explode(order);
}

void Bomb::Explode(const BombAction& order) {
    EffectManager::Instance()->PlayEffect("101", nullptr, GetPlace().Position(), glm::vec3(0), 1, 3);
    AudioManager::Instance()->PlaySound3D(GameSound::YoutongBomb, GetPlace().Position());
    if (const MissionCtrl* mission = MissionCtrl::Current()) {
        HurtPeople(*mission, order);
        HurtOthers(*mission, order);
    }
    ChangeState(State::Complete); // although the carrier's death has ended this script
}

bool Bomb::Reaches(const Component& other, const BombAction& order) const {
    return GameObjectUtil::ReachTarget(GetPlace().Position(), other.GetPlace().Position(), order.ATKRadius);
}

void Bomb::HurtPeople(const MissionCtrl& mission, const BombAction& order) const {
    constexpr float force = 60;
    // A thigh 2 m away, level with the actor's position, is pushed along (2, 1.5) / 2.5 = (0.8,
    // 0.6).
    const glm::vec3 below = GetPlace().Position() - glm::vec3(0, 1.5f, 0); // so that it lifts them
    // Walks a copy, so that a hit which changes the mission's list cannot upset the loop. Whoever
    // has no bone to hit is passed over, the carrier too.
    for (const Ref<NpcController>& npc : std::vector(mission.AllNpcList)) {
        const NpcCollider* thigh = BoneToHit(npc.Get());
        // The carrier takes all the health he has left, without a test of distance.
        const bool isCarrier = thigh && &npc->Object() == &Object();
        if (isCarrier || (thigh && Reaches(*npc, order)))
            npc->OnHit(isCarrier ? npc->curHp : order.ATKValue, npc->GetPlace().Position(),
                       thigh->CurCollider(), force, Normal(thigh->GetPlace().Position() - below),
                       HitPos::Body, HitType::Npc);
    }
}

void Bomb::HurtOthers(const MissionCtrl& mission, const BombAction& order) const {
    // Generic because vehicles, props and the player are different types. Distance is taken
    // between the positions of the objects, not to their nearest surface.
    const auto hurt = [&](auto& other, float damage, glm::vec3 point = glm::vec3(0)) {
        if (Reaches(other, order))
            other.OnHit(damage, point, nullptr, 0, glm::vec3(0), HitPos::Body, HitType::Npc);
    };
    for (const Ref<VehicleController>& vehicle : std::vector(mission.AllVehicleList))
        if (vehicle)
            hurt(*vehicle, order.ATKValue);
    for (const Ref<ScenePropController>& prop : std::vector(mission.AllPropList))
        if (prop)
            hurt(*prop, prop->curHp, prop->GetPlace().Position());
    if (PlayerController* player = mission.PlayerCtrl())
        hurt(*player, order.ATKValue);
}
