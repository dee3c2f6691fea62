#include "core/EventsManager.h"

#include "core/DebugUtil.h"

FIELDS(EventsManager::Event, eventType, target, sender, parameters)

bool EventsManager::Event::VerifyTo(const Event& other) const {
    return eventType == other.eventType && (!sender || sender == other.sender) &&
           parameters.size() <= other.parameters.size() &&
           std::equal(parameters.begin(), parameters.end(), other.parameters.begin());
}

void EventsManager::Init() { DebugUtil::Log("EventsManager inited."); }

void EventsManager::InitEvents(std::vector<Event>& events, SceneObject* target, SceneObject* sender) {
    for (Event& event : events) {
        const EventType type = event.eventType;
        if (type == EventType::LevelStart || type == EventType::LevelPassed ||
            type == EventType::GoToNextLevel)
            continue;
        if (!event.target)
            event.target = target;
        if (!event.sender && type != EventType::CausePanic)
            event.sender = sender;
    }
}

void EventsManager::ThrowEvent(const Event& newEvent) { NotifEvent.Raise(std::make_shared<Event>(newEvent)); }

void EventsManager::ThrowEvent(EventType eventType, SceneObject* target, SceneObject* sender,
                               std::vector<std::string> parameters) {
    ThrowEvent({eventType, target, sender, std::move(parameters)});
}
