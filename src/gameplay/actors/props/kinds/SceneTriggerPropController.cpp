/*
 * Derives a kind of prop from its id in Init and lets that kind decide what follows. Orders come
 * in as events, by which a road block takes up a link and an iron net changes its state. The frame
 * logic then either spreads panic or tells the links.
 */
#include "gameplay/actors/props/kinds/SceneTriggerPropController.h"

void SceneTriggerPropController::Init() {
    ScenePropController::Init();
    type = TypeOfId(400, Type::WineBottle, Type::IronNet);
}

void SceneTriggerPropController::HandleOrder(EventsManager::EventType event, SceneObject& target,
                                             std::string_view word) {
    using enum EventsManager::EventType;
    if (type == Type::Roadblock && event == TriggerPropLink)
        HandleTriggerLink(target, word);
    else if (type == Type::IronNet && event == PropTriggered && (word == "1" || word == "2"))
        Animate("state", word == "1" ? 1 : 2);
}

void SceneTriggerPropController::DoLogic() {
    ScenePropController::DoLogic();
    if (Frightens())
        SpreadPanic();
    else if (type == Type::Roadblock)
        TellLinked();
}

void SceneTriggerPropController::ShowTips(PropTipsType kind) {
    if (showTips && (Frightens() || type == Type::Roadblock) && !PiecesToMark(kind).empty())
        ShowOutline();
}
