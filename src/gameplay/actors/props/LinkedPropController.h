#pragma once

#include "core/EventsManager.h"
#include "gameplay/actors/props/ScenePropController.h"

/// A thing to which objects link themselves, to be told `PropTriggered` when it gives way. A link is an event
/// with the THING as sender, the object as target, and "1" to link or "0" to unlink.
class LinkedPropController : public ScenePropController {
public:
    std::vector<Ref<SceneObject>> triggerRelateList; ///< authored, and linked since

    void HandleRelationTrigger(bool relate, SceneObject& object) {
        Relate(triggerRelateList, relate, object);
    }

    void OnFirstFrame() override;
    const FieldList& Fields() const override;

protected:
    /// An event that has this thing as sender, a target, and one parameter.
    virtual void HandleOrder(EventsManager::EventType type, SceneObject& target, std::string_view word) = 0;
    void HandleTriggerLink(SceneObject& target, std::string_view word); ///< who comes late is told at once
    void TellLinked();
    static void Relate(std::vector<Ref<SceneObject>>& list, bool relate, SceneObject& object);

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void Tell(SceneObject* linked);
};
