/*
 * Runs scripted shows on its object, one current action at a time. A thrown event is compared with
 * the triggers a frame later; a match makes that action current and enters it, through a delay if
 * it has one. OnFrame then plays its entries in turn through EffectManager, and shown_ holds the
 * one that is visible. Every way to the end goes through ChangeState, which hides that one.
 */
#include "app/effects/Effect.h"

#include "app/effects/EffectManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"

FIELDS(Effect, effectActions)
FIELDS(Effect::EffectAction, triggerEvents, delay, effectElement)
FIELDS(Effect::EffectElement, type, mode, perspective, time, scale, pos, effectParams)
FIELDS(Effect::EffectParam, once, id, duration)

void Effect::OnCreated() {
    for (EffectAction& action : effectActions)
        EventsManager::InitEvents(action.triggerEvents, &Object(), &Object());
}

void Effect::OnFirstFrame() {
    if (EventsManager* events = EventsManager::Instance())
        Listen(events->NotifEvent, &Effect::HandleNotifEvent);
    Listen(EngineNotifications::MissionStateChanged, &Effect::MissionStateChangedCallback);
}

// A stop is handled at once, a start one frame later from the captured event. The stop counts only
// if this very object sent the event.
void Effect::HandleNotifEvent(const EventsManager::Thrown& event) {
    AfterFrames(1, [this, event] { TestTriggers(*event); });
    using enum EventsManager::EventType;
    if ((event->eventType == TargetDead || event->eventType == StopEffect) &&
        event->sender.Get() == &Object())
        ChangeState(State::Complete);
}

void Effect::TestTriggers(const EventsManager::Event& event) {
    for (std::size_t i = 0; i < effectActions.size(); ++i)
        if (std::ranges::any_of(effectActions[i].triggerEvents, [&](const EventsManager::Event& trigger) {
                return trigger.VerifyTo(event);
            })) {
            current_ = static_cast<int>(i);
            Enter();
        }
}

void Effect::Enter() {
    if (!isActorAble(Object()))
        return;
    // The delay field itself is counted down, so with a delay of 2 the first trigger waits two
    // seconds and later ones, finding 0 or less, go straight to Effect.
    ChangeState(Current().delay > 0 ? State::Delay : State::Effect);
    DebugUtil::Log("Effect Enter.=>" + Object().name);
}

// Entering the state that already holds does nothing, so a trigger during a running show does not
// restart it and a finished one is not hidden twice. Before the first trigger current_ is -1 and
// there is no action to change.
void Effect::ChangeState(State state) {
    if (current_ < 0 || Current().state == state)
        return;
    Current().state = state;
    if (state != State::Complete)
        return;
    HideShown();
    DebugUtil::Log("Effect Complete.=>" + Object().name);
}

/// From then on others may play it.
void Effect::HideShown() {
    // The reference is dropped too, so that a later call cannot hide an effect that someone else
    // has since taken from the pool.
    if (const Ref<EffectController> shown = std::exchange(shown_, {}))
        shown->Hide();
}

void Effect::OnFrame() {
    if (current_ < 0)
        return;
    const State state = Current().state;
    if (state == State::Delay)
        LogicDelay();
    else if (state == State::Effect)
        LogicEffect();
}

void Effect::LogicDelay() {
    float& delay = Current().delay;
    delay -= GetWorld().clock.delta;
    if (delay <= 0)
        ChangeState(State::Effect);
}

void Effect::LogicEffect() {
    EffectAction& action = Current();
    std::vector<EffectParam>& entries = action.effectElement.effectParams;
    const float delta = GetWorld().clock.delta;
    action.timerAction += delta;
    // This test must come before the list is indexed, as it catches an empty list and the index
    // -1. The timers and the index are reset so that the next trigger begins with the first entry.
    if (action.timerAction >= action.effectElement.time || action.effectIndex < 0 || entries.empty()) {
        action.timerAction = action.timerEffect = 0;
        action.effectIndex = 0;
        return ChangeState(State::Complete);
    }
    if (action.timerEffect > 0) {
        action.timerEffect -= delta;
        return;
    }
    HideShown();
    EffectParam& entry = entries[static_cast<std::size_t>(action.effectIndex)];
    entry.used = entry.once;
    PlayEntry(entry);
    action.timerEffect = entry.duration;
    action.effectIndex = action.effectElement.mode == Mode::RandomPlay
                             ? GetWorld().random.Range(0, static_cast<int>(entries.size()))
                             : GetNextEffectIndex(entries, action.effectIndex);
}

// No live time is given here: HideShown ends what is played. If the manager returns null, shown_
// stays empty and hiding does nothing.
void Effect::PlayEntry(const EffectParam& entry) {
    const EffectElement& element = Current().effectElement;
    const float scale = element.scale == 0 ? 1 : element.scale;
    EffectManager& effects = *EffectManager::Instance();
    if (element.type == Type::LockOn) {
        shown_ = effects.PlayLockEffect(&Object(), element.pos, glm::vec3(0), scale);
        DebugUtil::Log("Lock Effect: Target:" + Object().name);
    } else {
        shown_ = effects.PlayEmojiEffect(entry.id, &Object(), element.pos, glm::vec3(0), scale,
                                         element.perspective);
        DebugUtil::Log("Emoji Effect: EmojiID:" + std::to_string(entry.id) + " Target:" + Object().name);
    }
}

/// The next one that may still be played, going round; the one just played comes last.
int Effect::GetNextEffectIndex(const std::vector<EffectParam>& entries, int index) {
    // The steps run up to and including count, so a lone entry that may repeat follows itself.
    // With three entries and index 2 it tries 0, 1 and then 2.
    const int count = static_cast<int>(entries.size());
    for (int step = 1; step <= count; ++step)
        if (const int next = (index + step) % count; !entries[static_cast<std::size_t>(next)].used)
            return next;
    return -1;
}

// Only the change straight out of Sniping ends the show; a camera state reached from another state
// leaves it running.
void Effect::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (old == MissionState::Sniping &&
        (current == MissionState::KillCam || current == MissionState::DeathCam))
        ChangeState(State::Complete);
}
