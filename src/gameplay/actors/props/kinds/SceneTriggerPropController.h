#pragma once

#include "gameplay/actors/props/LinkedPropController.h"

/// Breaks and hurts nobody. A bottle and a hydrant frighten, a road block tells its links, and an iron net
/// opens and shuts on `PropTriggered` with "1" and "2".
class SceneTriggerPropController : public LinkedPropController {
public:
    enum class Type { None, WineBottle, TrashCan, Roadblock, FireHydrant, StreetLamp, IronNet };

    Type type = Type::None;

    void ShowTips(PropTipsType kind) override;

protected:
    void Init() override;
    void DoLogic() override;
    void HandleOrder(EventsManager::EventType event, SceneObject& target, std::string_view word) override;

private:
    bool Frightens() const { return type == Type::WineBottle || type == Type::FireHydrant; }
};
