#pragma once

#include "gameplay/actors/props/ScenePropController.h"

/// A shot switches it, once. A radio frightens those around it, whether it begins or stops.
class SceneSwitchPropController : public ScenePropController {
public:
    enum class Type { None, Radio };
    enum class Status { OFF, ON };

    Status curStatus = Status::OFF; ///< authored
    Type type = Type::None;

    void ShowTips(PropTipsType kind) override;
    const FieldList& Fields() const override;

protected:
    void Init() override;
    void DoLogic() override;

private:
    void ShowStatus() { Animate("status", static_cast<int>(curStatus)); }
};

constexpr auto NamesOf(SceneSwitchPropController::Status) {
    return std::to_array<std::string_view>({"OFF", "ON"});
}
