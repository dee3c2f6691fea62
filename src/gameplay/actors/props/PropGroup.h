#pragma once

#include "core/EventsManager.h"
#include "engine/world/Component.h"

class NpcController;
class ScenePropController;

/// Tells when all of its things have given way, or those that are left can't fell its victim, and what they
/// do has had its time: it throws `TargetDead` with itself as the sender. Once.
class PropGroup : public Component {
public:
    std::vector<Ref<ScenePropController>> props;
    Ref<NpcController> victim; ///< null: nobody in particular
    float seconds = 4;         ///< after each

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    bool IsSpent() const;
    void Tell();

    bool isTold_ = false;
};
