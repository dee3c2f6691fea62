#include "gameplay/actors/props/PropGroup.h"

#include "gameplay/actors/props/ScenePropController.h"

using Type = EventsManager::EventType;

FIELDS(PropGroup, props, seconds)

void PropGroup::OnCreated() { Listen(EventsManager::Instance()->NotifEvent, &PropGroup::HandleNotifEvent); }

void PropGroup::HandleNotifEvent(const EventsManager::Thrown& event) {
    const auto hasGivenWay = [](const Ref<ScenePropController>& prop) { return !prop || prop->isActive; };
    if (event->eventType != Type::TargetDead || isTold_ || !std::ranges::all_of(props, hasGivenWay))
        return;
    isTold_ = true;
    After(seconds, [this] { EventsManager::Instance()->ThrowEvent(Type::TargetDead, nullptr, &Object()); });
}
