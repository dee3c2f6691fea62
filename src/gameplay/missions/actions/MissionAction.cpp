/*
 * Throws the events of a point, each after its own delay, and passes over entries of other types.
 */
#include "gameplay/missions/actions/MissionAction.h"

#include "core/CoroutineHelper.h"

FIELDS(ActionElement, Type, delay, Event, animElement)
FIELDS(MissionAction, Actions)

void ActionElement::PerformAction(SceneObject& performer) const {
    if (Type != ActionType::ThrowEvent)
        return;
    // A copy, since the callback may run after this call has returned and must not depend on the
    // element.
    EventsManager::Event event = Event;
    event.target = &performer;
    CoroutineHelper::StartYieldWaitSecondsCallback(delay,
                                                   [event] { EventsManager::Instance()->ThrowEvent(event); });
}

void MissionAction::PerformAction(SceneObject& performer) const {
    for (const ActionElement& element : Actions)
        element.PerformAction(performer);
}
