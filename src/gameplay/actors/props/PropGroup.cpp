/*
 * Waits for deaths, checks after a delay whether its props are used up, and then announces its own
 * end once.
 */
#include "gameplay/actors/props/PropGroup.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropController.h"

using Type = EventsManager::EventType;

FIELDS(PropGroup, props, victim, seconds)

void PropGroup::OnCreated() { Listen(EventsManager::Instance()->NotifEvent, &PropGroup::HandleNotifEvent); }

/// A thing that falls may still hit him.
void PropGroup::HandleNotifEvent(const EventsManager::Thrown& event) {
    if (event->eventType == Type::TargetDead && !isTold_ && IsSpent())
        After(seconds, [this] { Tell(); });
}

bool PropGroup::IsSpent() const {
    const auto isLeft = [](const Ref<ScenePropController>& prop) { return prop && !prop->isActive; };
    // With a victim who falls after 3 hits, 2 props left are too few; without a victim none may be
    // left.
    return std::ranges::count_if(props, isLeft) < (victim ? victim->HitsToFall() : 1);
}

void PropGroup::Tell() {
    // Several deaths may each have started a delay, and the first to get here tells.
    if (isTold_ || !IsSpent())
        return;
    isTold_ = true;
    EventsManager::Instance()->ThrowEvent(Type::TargetDead, nullptr, &Object());
}
