/*
 * Dresses a figure in the gear and makes it copy the body's animations. Init builds the suit and
 * remembers the body; from then on each animation change of that body is split into a state and an
 * action for the animator.
 */
#include "gameplay/pvp/PvpVirtualPlayerEquipCtrl.h"

#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/animation/Animator.h"
#include "gameplay/actors/NpcController.h"
#include "rules/arsenal/gear/GearLooks.h"

FIELDS(PvpVirtualPlayerEquipCtrl, animator)

void PvpVirtualPlayerEquipCtrl::OnCreated() {
    Listen(EngineNotifications::NpcAnimChanged, &PvpVirtualPlayerEquipCtrl::NpcAnimChangedCallback);
}

void PvpVirtualPlayerEquipCtrl::Init(NpcController& npc, const std::vector<const EquipmentEntity*>& gear) {
    npcCtrl_ = &npc;
    // The suit comes before the layer, which can only reach pieces that exist.
    GearLooks::CreateSuitPlay(gear, &Object());
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Npc));
}

SceneObject* PvpVirtualPlayerEquipCtrl::Hand() const {
    return animator ? animator->Object().Child("weapon") : nullptr;
}

void PvpVirtualPlayerEquipCtrl::NpcAnimChangedCallback(NpcController* npc, const std::string& animId) {
    // The news tells of other bodies as well, so only that of its own is followed.
    if (!animator || npcCtrl_ != npc)
        return;
    // The hundreds are the state, the rest the action: "103" gives 1 and 3, "2101" gives 21 and 1.
    const int id = GameUtil::ToInt(animId), state = id / 100;
    const auto set = [&](std::string_view parameter, int value) {
        animator->Set(parameter, static_cast<float>(value));
    };
    set("StateID", state);
    switch (state) {
    case 1:
    case 21: set("IdleAction", id % 100); break;
    case 3: set("AttackAction", id % 100); break;
    case 5: set("DieAction", id % 100); break;
    case 6: set("SpecialAction", id % 100); break;
    // Other states have no action of their own; StateID alone is set.
    default: break;
    }
}
