#pragma once

#include "core/EventsManager.h"
#include "engine/world/Component.h"

class ScenePropController;

/// Tells when all of its things have given way, and what they do has had its time: it throws `TargetDead`
/// with itself as the sender. Once.
class PropGroup : public Component {
public:
    std::vector<Ref<ScenePropController>> props;
    float seconds = 4; ///< after the last one

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);

    bool isTold_ = false;
};
