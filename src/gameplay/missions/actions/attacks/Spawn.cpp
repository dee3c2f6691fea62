/*
 * Sends in waves of cloned people when an event matches an order's triggers. TestTriggers makes
 * that order current, and OnFrame then runs its delay and the pauses between waves. A death that
 * leaves the whole wave fallen sets ready2Spawn_, which starts the pause; SpawnNpc clears it again
 * with each wave. The order is complete as soon as its last wave is sent, not when that wave has
 * fallen.
 */
#include "gameplay/missions/actions/attacks/Spawn.h"

#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/fights/NpcGroup.h"
#include "gameplay/actors/props/ScenePropController.h"

#include <utility>

FIELDS(Spawn::SpawnAction, triggerEvents, delay, allNpcList, maxWave, minNpcCount, maxNpcCount, spawnInterval,
       spawnContainer)
FIELDS(Spawn, spawnActions)

bool Spawn::SpawnAction::CheckAllNpcDie() const { return NpcGroup::CheckAllNpcDie(curNpcList); }

void Spawn::OnCreated() {
    for (SpawnAction& order : spawnActions) {
        EventsManager::InitEvents(order.triggerEvents, &Object(), &Object());
        for (const Ref<NpcController>& pattern : order.allNpcList)
            if (pattern)
                pattern->SetInvincible(true);
    }
}

void Spawn::OnFirstFrame() { Listen(EventsManager::Instance()->NotifEvent, &Spawn::HandleNotifEvent); }

void Spawn::HandleNotifEvent(const EventsManager::Thrown& event) {
    // Triggers are tested a frame later, on a captured copy of the handle, after this event has
    // been dealt with for the order that is current now.
    AfterFrames(1, [this, event] { TestTriggers(*event); });
    SpawnAction* order = CurSpawnAction();
    if (!order || event->eventType != EventsManager::EventType::TargetDead)
        return;
    if (event->sender == &Object())
        ChangeState(*order, State::Complete);
    else if (order->CheckAllNpcDie())
        ready2Spawn_ = true;
}

void Spawn::TestTriggers(const EventsManager::Event& event) {
    for (std::size_t i = 0; i < spawnActions.size(); ++i) {
        // If one event matches several orders, each is entered and the last stays current, which
        // is the one that OnFrame advances.
        if (std::ranges::any_of(spawnActions[i].triggerEvents, [&event](const EventsManager::Event& each) {
                return each.VerifyTo(event);
            })) {
            current_ = i;
            Enter(spawnActions[i]);
        }
    }
}

bool Spawn::IsBroken() const {
    const auto* npc = Object().Get<NpcController>();
    const auto* prop = Object().Get<ScenePropController>();
    // A prop counts as broken while its isActive is set.
    return (npc && !npc->IsAlive()) || (prop && prop->isActive);
}

void Spawn::Enter(SpawnAction& order) {
    if (IsBroken() || order.allNpcList.empty() || order.state == State::Complete)
        return;
    // A repeated trigger changes nothing while the order is in the same state: it neither restarts
    // the delay nor forces a wave.
    ChangeState(order, order.delay > 0 ? State::Delay : State::Spawn);
    DebugUtil::Log("Spawn Enter.=>" + Object().name);
}

void Spawn::ChangeState(SpawnAction& order, State state) {
    // The new state is stored before it acts, because SpawnNpc may itself go on to Complete, as it
    // does at once with a maxWave of 1.
    if (std::exchange(order.state, state) == state)
        return;
    if (state == State::Spawn)
        SpawnNpc(order);
    else if (state == State::Complete)
        DebugUtil::Log("Spawn Complete.=>" + Object().name);
}

void Spawn::OnFrame() {
    SpawnAction* order = CurSpawnAction();
    const float seconds = GetWorld().clock.delta;
    if (order && order->state == State::Delay) {
        order->delay -= seconds;
        if (order->delay <= 0)
            ChangeState(*order, State::Spawn);
    } else if (order && order->state == State::Spawn && ready2Spawn_) {
        AwaitNextWave(*order, seconds);
    }
}

void Spawn::AwaitNextWave(SpawnAction& order, float seconds) {
    order.spawnTimer += seconds;
    if (order.spawnTimer < order.spawnInterval)
        return;
    order.spawnTimer = 0;
    // Somebody may be alive again or new by now; then another full interval passes before the next
    // look.
    if (order.CheckAllNpcDie())
        SpawnNpc(order);
}

void Spawn::SpawnNpc(SpawnAction& order) {
    ready2Spawn_ = false;
    if (order.curWave >= order.maxWave)
        return;
    ClearPrevNpcList(order);
    // With the defaults this draws from GetRandom(1, 6). An empty slot among the patterns makes
    // the wave smaller, but the wave still counts.
    const int count = GameUtil::GetRandom(order.minNpcCount, order.maxNpcCount + 1);
    for (const int drawn : GameUtil::GetRandom(count, 0, static_cast<int>(order.allNpcList.size())))
        if (const Ref<NpcController>& pattern = order.allNpcList[static_cast<std::size_t>(drawn)])
            order.curNpcList.emplace_back(&SendIn(
                pattern->Object(), order.spawnContainer ? order.spawnContainer.Get() : Object().Parent()));
    if (++order.curWave >= order.maxWave)
        ChangeState(order, State::Complete);
}

NpcController& Spawn::SendIn(const SceneObject& pattern, SceneObject* parent) {
    World& world = World::Current();
    // Keeps the pattern's local placement under the new parent. The pattern must have an
    // NpcController, which is dereferenced unchecked.
    SceneObject& copy = world.Clone(pattern, parent, pattern.place.Local());
    auto& npc = *copy.Get<NpcController>();
    npc.SetInvincible(false);
    copy.SetActive(true);
    // The frame between gives components that subscribe in OnFirstFrame, as Spawn does, time to
    // listen.
    npc.AfterFrames(1, [&copy] {
        EventsManager::Instance()->ThrowEvent(EventsManager::EventType::NpcSpawned, &copy, &copy);
    });
    return npc;
}

void Spawn::ClearPrevNpcList(SpawnAction& order) {
    // The list is emptied before anybody is hidden, so the order holds no one from the old wave
    // meanwhile.
    for (const Ref<NpcController>& npc : std::exchange(order.curNpcList, {}))
        if (npc)
            npc->Hide();
}
