#pragma once

#include "core/EventsManager.h"
#include "gameplay/missions/actions/AnimElement.h"

struct ActionElement {
    enum class ActionType { ThrowEvent, PlayAnim = 5 };

    ActionType Type = ActionType::ThrowEvent;
    float delay = 0; ///< seconds until the event is thrown
    EventsManager::Event Event;
    AnimElement animElement; ///< of PlayAnim: for whoever makes the actor wait here

    /// Throws the event, about `performer`.
    void PerformAction(SceneObject& performer) const;
    const FieldList& Fields() const;
};

/// Between the two are numbers without a meaning.
constexpr auto NamesOf(ActionElement::ActionType) {
    return std::to_array<std::string_view>({"ThrowEvent", "-", "-", "-", "-", "PlayAnim"});
}

/// What happens when an actor reaches a point.
struct MissionAction {
    std::vector<ActionElement> Actions;

    void PerformAction(SceneObject& performer) const;
    const FieldList& Fields() const;
};
