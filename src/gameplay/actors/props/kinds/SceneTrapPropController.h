#pragma once

#include "gameplay/actors/props/LinkedPropController.h"

class NpcController;
namespace physics {
class Body;
}

/// What people stand on or lean against: they fall to their death when it gives way. They are linked by
/// `TrapPropLink`, or by climbing, and whoever has his feet on a cover or a board falls in any case. The
/// pieces of its model that are bodies fall too. A ladder and a board fall as a whole, and they alone tell
/// their links.
class SceneTrapPropController : public LinkedPropController {
public:
    enum class Type { None, Ladder, ManholeCover, Railing, WoodenBoard };

    // Authored.
    std::vector<Ref<SceneObject>> trapRelateList; ///< people
    Ref<physics::Body> rigidbody;                 ///< else it gets one of 1 kg
    glm::vec3 forceProp{0};                       ///< newtons, for one physics step
    glm::vec3 forceNpc{0};                        ///< the direction in which they are thrown

    Type type = Type::None;

    void HandleRelationTrap(bool relate, SceneObject& person);
    bool Bears(const NpcController& npc) const; ///< he would fall with it now
    /// For a moment he still falls with it: who has climbed up and goes on working there is linked anew,
    /// and whoever steps off a cover has one foot on it. Who turns away from a railing does until he is a
    /// step away: he would stand where it was.
    void LetGo(SceneObject& person);
    void ShowTips(PropTipsType kind) override;
    const FieldList& Fields() const override;

protected:
    void Init() override;
    void DoLogic() override;
    void HandleOrder(EventsManager::EventType event, SceneObject& target, std::string_view word) override;

private:
    bool IsUnderfoot(const NpcController& npc) const;
    bool IsWalkedOn() const { return type == Type::ManholeCover || type == Type::WoodenBoard; }
    bool Falls() const { return type == Type::Ladder || type == Type::WoodenBoard; }
    void CreateRigidbody();
    void DropPeople();
    void ForgetAfter(float seconds, Ref<SceneObject> person, glm::vec3 from);
    std::vector<Ref<SceneObject>> letGo_; ///< just now
};
