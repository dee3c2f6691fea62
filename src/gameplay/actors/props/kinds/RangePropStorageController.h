#pragma once

#include "engine/world/SceneObject.h"

class NpcController;
class SceneRangePropController;

/// What a burst thing leaves behind. It strikes ten times a second: a blast once, and sets off the drums
/// around it; current and gas until the level ends. It spares the player, vehicles and all other things.
class RangePropStorageController : public Component {
public:
    enum class Type { None, Bomb, Electric, Gas };
    enum class State { None, Active, Idle };

    void Init(SceneRangePropController& prop, Type type);
    void OnFrame() override;

private:
    void Show();
    std::vector<Ref<NpcController>> PeopleInside() const;
    bool Reaches(const Component& other) const;
    void HurtPeople() const;
    void BlowPeopleAway() const;
    void SetOffDrums();

    Ref<SceneRangePropController> propCtrl_;
    Type type_ = Type::None;
    State state_ = State::None;
    float timer_ = 0;
};

constexpr auto NamesOf(RangePropStorageController::Type) {
    return std::to_array<std::string_view>({"None", "Bomb", "Electric", "Gas"});
}
