/*
 * Keeps the list of objects linked to a thing and tells each of them when the derived class calls
 * TellLinked. Orders arrive as events, are filtered by HandleNotifEvent and go to the derived
 * HandleOrder, which can pass links on to HandleTriggerLink.
 */
#include "gameplay/actors/props/LinkedPropController.h"

FIELDS_AFTER(ScenePropController, LinkedPropController, triggerRelateList)

void LinkedPropController::OnFirstFrame() {
    ScenePropController::OnFirstFrame();
    Listen(EventsManager::Instance()->NotifEvent, &LinkedPropController::HandleNotifEvent);
}

void LinkedPropController::HandleNotifEvent(const EventsManager::Thrown& event) {
    if (event->sender == &Object() && event->target && event->parameters.size() == 1)
        HandleOrder(event->eventType, *event->target, event->parameters.front());
}

// Once the thing is active, "1" is answered at once and not stored. "0" still unlinks, and other
// words are ignored.
void LinkedPropController::HandleTriggerLink(SceneObject& target, std::string_view word) {
    if (word == "1" && isActive)
        Tell(&target);
    else if (word == "1" || word == "0")
        HandleRelationTrigger(word == "1", target);
}

// Linking twice keeps one entry, and unlinking a stranger does nothing.
void LinkedPropController::Relate(std::vector<Ref<SceneObject>>& list, bool relate, SceneObject& object) {
    const auto found = std::ranges::find(list, Ref(&object));
    if (relate && found == list.end())
        list.push_back(&object);
    else if (!relate && found != list.end())
        list.erase(found);
}

void LinkedPropController::TellLinked() {
    while (!triggerRelateList.empty()) { // whoever is told may unlink others
        const Ref<SceneObject> first = triggerRelateList.front();
        // Taken out before it is told, so the list may change meanwhile without upsetting the
        // loop.
        triggerRelateList.erase(triggerRelateList.begin());
        Tell(first.Get());
    }
}

void LinkedPropController::Tell(SceneObject* linked) {
    if (linked)
        EventsManager::Instance()->ThrowEvent(EventsManager::EventType::PropTriggered, linked, &Object());
}
