#pragma once

#include "engine/world/SceneObject.h"

#include <vector>

class NpcController;
struct EquipmentEntity;
namespace animation {
class Animator;
}

/// The gear of a player of the computer: a figure that moves as his body does, which is not seen itself.
class PvpVirtualPlayerEquipCtrl : public Component {
public:
    Ref<animation::Animator> animator; ///< authored

    void Init(NpcController& npc, const std::vector<const EquipmentEntity*>& gear);
    SceneObject* Hand() const; ///< where his weapon is held

    void OnCreated() override;
    /// The body fires, not its clothes.
    bool OnMessage(std::string_view name, std::string_view) override { return name == "DoShoot"; }
    const FieldList& Fields() const override;

private:
    void NpcAnimChangedCallback(NpcController* npc, const std::string& animId);

    Ref<NpcController> npcCtrl_;
};
