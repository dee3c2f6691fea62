#pragma once

#include "gameplay/actors/props/ScenePropController.h"

/// Hangs above the street, and falls on whoever stands below. Two things move: this object follows its arc to
/// the end, whatever happens, while its model becomes a body on the way (see ScenePropCollider).
class SceneDropPropController : public ScenePropController {
public:
    enum class Type { FlowerPot, Billboard, AirConditioner };
    enum class State { Ready, Dropping, Collide, End };

    // Authored.
    Type type = Type::FlowerPot;            ///< counts only for an id of none of the three
    float damage = 100;                     ///< 0 is harmless, anything else is deadly
    float dropOffsetX = 1, dropOffsetZ = 1; ///< from here to where it lands, along the axes of the world
    float dropHeight = 0;                   ///< of where it lands, in the world
    float dropTime = 1;                     ///< seconds
    float rotateSpeed = 200; ///< degrees a second, forwards; a billboard stops when it lies flat
    float reboundForce = 0;  ///< metres a second, off the first one whom it strikes
    glm::vec3 reboundDir{0};

    State state = State::Ready;
    std::function<void()> activedCallback, collideCallback; ///< its model's: it falls, it strikes

    glm::vec3 EndPos() const { return endPos_; } ///< from its first frame on
    void ChangeState(State next);
    bool CheckHited(SceneObject& person) const;
    void RegisterHited(SceneObject& person);
    void ShowTips(PropTipsType kind) override;

    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    void Init() override;
    void DoLogic() override;

private:
    void RotateLogic();
    void CreatePanic(); ///< the first time only
    void Arrive();

    glm::vec3 startPos_{0}, midPos_{0}, endPos_{0};
    std::vector<Ref<SceneObject>> hitedList_;
    float pitch_ = 0; ///< degrees; counted, since a rotation that is read back folds at 90
    bool createdPanic_ = false, rotateOver_ = false;
};

constexpr auto NamesOf(SceneDropPropController::Type) {
    return std::to_array<std::string_view>({"FlowerPot", "Billboard", "AirConditioner"});
}
